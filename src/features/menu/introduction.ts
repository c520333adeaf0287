/** The longest introduction that is shown whole, and where a longer one is cut; in widths of a character. */
const WHOLE = 57
const CUT = 53.5

const isNarrow = (letter: string): boolean => /[\w,./()*+#%&@?;]/.test(letter) && letter !== '_'

/** The beginning of a long introduction; nothing for one that needs no cutting. `byLetters`: they all count the same. */
export function shortened(text: string, byLetters = false): string | undefined {
  const letters = [...text]
  if (byLetters) return letters.length < WHOLE ? undefined : `${letters.slice(0, 53).join('')}...`
  if (letters.reduce((width, letter) => width + (isNarrow(letter) ? 0.5 : 1), 0) < WHOLE) return undefined
  let width = 0
  const end = letters.findIndex(letter => (width += isNarrow(letter) ? 0.55 : 1) >= CUT)
  return `${letters.slice(0, end - 1).join('')}...`
}

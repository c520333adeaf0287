/** In widths of a character: a longer introduction is cut after `CUT`. */
const WHOLE = 57
const CUT = 53.5

const isNarrow = (letter: string): boolean => /[\w,./()*+#%&@?;]/.test(letter) && letter !== '_'

/** The beginning of a long introduction; undefined if it needn't be cut. `byLetters`: counts all characters as equally wide. */
export function shortened(text: string, byLetters = false): string | undefined {
  const letters = [...text]
  if (byLetters) return letters.length < WHOLE ? undefined : `${letters.slice(0, 53).join('')}...`
  if (letters.reduce((width, letter) => width + (isNarrow(letter) ? 0.5 : 1), 0) < WHOLE) return undefined
  let width = 0
  const end = letters.findIndex(letter => (width += isNarrow(letter) ? 0.55 : 1) >= CUT)
  return `${letters.slice(0, end - 1).join('')}...`
}

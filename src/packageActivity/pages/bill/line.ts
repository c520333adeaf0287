/** A line of text with highlighted numbers between its parts. */
export interface Line { words: readonly string[], figures: (string | number)[] }

export const line = (words: TemplateStringsArray, ...figures: (string | number | undefined)[]): Line => ({ words, figures: figures.map(figure => figure ?? 0) })

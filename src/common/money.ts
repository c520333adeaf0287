/**
 * Inside the app money is whole fen. Yuan exist only in records of the back end and on the screen.
 */

/** Converts yuan, as a number or text, to fen; exact for every decimal text, 0 for an empty one. */
export function toFen(yuan: number | string | null | undefined): number {
  const [, sign = '', whole = '', decimals = ''] = String(yuan ?? '').trim().match(/^(-?)(\d*)(?:\.(\d*))?$/) ?? []
  // rounds by the third decimal, since calculated yuan can have many
  const fen = Number(whole || 0) * 100 + Math.round(Number(`${decimals}000`.slice(0, 3)) / 10)
  return sign ? -fen : fen
}

export function toYuan(fen: number): number {
  return Math.round(fen) / 100
}

/** Fen as a text in yuan: "12.50"; `short` drops zeros at the end, `none` is the text for 0. */
export function yuanText(fen: number | string | null | undefined, { short = false, none = '' } = {}): string {
  const yuan = toYuan(Number(fen) || 0)
  if (!yuan && none) return none
  return short ? String(yuan) : yuan.toFixed(2)
}

/** A figure of the back end, or "-" if it is missing or negative. */
export function known(figure: number | string | undefined): number | string {
  return figure !== undefined && Number.parseInt(String(figure)) >= 0 ? figure : '-'
}

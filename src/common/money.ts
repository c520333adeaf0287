/**
 * Money is whole fen inside the app. Yuan exist only where the back end wants or gives them, and on
 * the screen.
 */

/** A yuan amount, as a number or a text, in fen; exact for every decimal text, 0 for none. */
export function toFen(yuan: number | string | null | undefined): number {
  const [, sign = '', whole = '', decimals = ''] = String(yuan ?? '').trim().match(/^(-?)(\d*)(?:\.(\d*))?$/) ?? []
  // one digit more decides the rounding; yuan computed elsewhere may carry a long tail
  const fen = Number(whole || 0) * 100 + Math.round(Number(`${decimals}000`.slice(0, 3)) / 10)
  return sign ? -fen : fen
}

export function toYuan(fen: number): number {
  return Math.round(fen) / 100
}

/** Fen as a text in yuan: "12.50"; `short` leaves out zeros at the end, `none` stands for nothing. */
export function yuanText(fen: number | string | null | undefined, { short = false, none = '' } = {}): string {
  const yuan = toYuan(Number(fen) || 0)
  if (!yuan && none) return none
  return short ? String(yuan) : yuan.toFixed(2)
}

/** A figure that the back end gives, "-" for one that it doesn't know or that can't be. */
export function known(figure: number | string | undefined): number | string {
  return figure !== undefined && Number.parseInt(String(figure)) >= 0 ? figure : '-'
}

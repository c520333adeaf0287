import { toFen } from '@/common/money'

/** fen */
const HIGHEST = 2000000

/** Why an amount in yuan, as it was typed, can't be paid out of `settled` fen, which may be NaN; nothing when it can. */
export function amountFault(text: string, settled: number): string | undefined {
  if (!text) return '请输入提现金额'
  if (!/^\d+(?:\.+\d*)?$/.test(text) || /^0\d*$/.test(text) || /\.\d{3,}$/.test(text)) return '请输入正确的金额'
  if (Number.isNaN(Number(text))) return '请输入提现金额'
  const fen = toFen(text)
  if (fen <= 0) return '提现金额需大于0'
  if (fen > HIGHEST) return '提现金额需小于20000'
  if (!(fen <= settled)) return '提现金额不能大于可提现金额'
}

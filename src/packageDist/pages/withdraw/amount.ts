import { toFen } from '@/common/money'

/** fen */
const HIGHEST = 2000000

/** Why an amount (yuan, as typed) can't be withdrawn, or undefined. `settled`: fen that are available, NaN if unknown. */
export function amountFault(text: string, settled: number): string | undefined {
  if (!text) return '请输入提现金额'
  if (!/^\d+(?:\.+\d*)?$/.test(text) || /^0\d*$/.test(text) || /\.\d{3,}$/.test(text)) return '请输入正确的金额'
  if (Number.isNaN(Number(text))) return '请输入提现金额'
  const fen = toFen(text)
  if (fen <= 0) return '提现金额需大于0'
  if (fen > HIGHEST) return '提现金额需小于20000'
  if (!(fen <= settled)) return '提现金额不能大于可提现金额'
}

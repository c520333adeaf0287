import { yuanText } from '@/common/money'

/** What was paid for an order and its goods. Money in fen, by all ways of payment together. */
export interface Paid {
  money: number
  /** the part of `money` that was paid for the delivery */
  freight: number
  /** `money`: price of all pieces of a line, before a coupon; `refuseStatus`: 0 refund requested, 1 refunded */
  lines: { money: number, refuseStatus?: number }[]
}

/** The money paid, including the gift card, which records keep apart. */
export const paidMoney = ({ realTotalMoney = 0, giftCardAmount = 0 }: { realTotalMoney?: number, giftCardAmount?: number }): number =>
  realTotalMoney + giftCardAmount

/** What can be refunded of one line, or of everything that is left; `freight` is part of `money`. */
export function refundOf({ money, freight, lines }: Paid, index?: number): Omit<Paid, 'lines'> {
  const line = lines[index ?? -1]
  const others = lines.filter(one => one !== line)
  const asked = others.filter(({ refuseStatus }) => refuseStatus !== undefined).reduce((sum, one) => sum + one.money, 0)
  const left = Math.max(0, money - asked)
  if (!line) return { money: left, freight }
  // the last line to be refunded includes the freight
  const own = others.every(({ refuseStatus }) => refuseStatus === 1) ? freight : 0
  // at most what is left, since a coupon lowers the total and not the lines
  return { money: Math.min(line.money + own, left), freight: own }
}

/** A text for what was refunded: money and gift card (fen), coupons and points. */
export function backText(money: number, { giftCard = 0, coupons = 0, points = 0 }): string {
  const parts = [
    money || !giftCard ? `${yuanText(money)}元` : '',
    giftCard && `礼品卡${yuanText(giftCard)}元`,
    coupons && `${coupons}张优惠券`,
    points && `${points}积分`,
  ]
  return `退款: ${parts.filter(Boolean).join('+')}已退回至支付账户`
}

import { yuanText } from '@/common/money'

/** What was paid for an order, and for each of its goods. Money in fen, whichever way it was paid. */
export interface Paid {
  money: number
  /** the part of it that was for the delivery */
  freight: number
  /** what all pieces of a line cost, before a coupon; `refuseStatus`: 0 a refund is asked for, 1 it is done */
  lines: { money: number, refuseStatus?: number }[]
}

/** Records count the share of a gift card apart from the money that was paid. */
export const paidMoney = ({ realTotalMoney = 0, giftCardAmount = 0 }: { realTotalMoney?: number, giftCardAmount?: number }): number => realTotalMoney + giftCardAmount

/** What can be given back of the line at this place, or of all that is left; the freight is a part of it. */
export function refundOf({ money, freight, lines }: Paid, index?: number): Omit<Paid, 'lines'> {
  const line = lines[index ?? -1]
  const others = lines.filter(one => one !== line)
  const asked = others.filter(({ refuseStatus }) => refuseStatus !== undefined).reduce((sum, one) => sum + one.money, 0)
  const left = Math.max(0, money - asked)
  if (!line) return { money: left, freight }
  // the last one brings the freight along
  const own = others.every(({ refuseStatus }) => refuseStatus === 1) ? freight : 0
  // a coupon has lowered the order, not its lines
  return { money: Math.min(line.money + own, left), freight: own }
}

/** What has come back: money (fen) and where they were used a gift card (fen), coupons and points. */
export function backText(money: number, { giftCard = 0, coupons = 0, points = 0 }): string {
  const parts = [
    money || !giftCard ? `${yuanText(money)}元` : '',
    giftCard && `礼品卡${yuanText(giftCard)}元`,
    coupons && `${coupons}张优惠券`,
    points && `${points}积分`,
  ]
  return `退款: ${parts.filter(Boolean).join('+')}已退回至支付账户`
}

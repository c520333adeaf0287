import { isEquityCardPay, paymentApp, paymentApps, PayType } from './payTypes'

/** How an order is paid. */
export interface Way {
  /** empty if none of the offered ways can pay */
  payType: string
  /** "11": the payment app recharges the balance, which then pays */
  payGroupType: '' | '11'
}

/** The order's price and limits, and the customer's balance; amounts in fen. */
interface Means {
  /** undefined until the order has a price */
  totalMoney: number | undefined
  /** only the balance may pay */
  balanceOnly: boolean
  /** recharges the balance if only that may pay; friendship cards can't be used then either */
  fillsUp: boolean
  /** left for a payment app after the friendship card */
  mixedPaymentMoney: number
  /** pay types that the order accepts for that */
  paymentList: string[] | undefined
  /** undefined until known */
  isLogin: boolean | undefined
  /** undefined: unknown */
  balance: number | undefined
  /** the back end has answered without a balance, so it can't pay or be recharged */
  untold: boolean
  /** a gift card pays its part first */
  giftFlag: boolean
}

const by = (payType: string): Way => ({ payType, payGroupType: '' })

/** The way to pay: the customer's choice while it is possible, else another one. */
export function payWay({ totalMoney, balanceOnly, fillsUp, mixedPaymentMoney, paymentList, isLogin, balance, untold, giftFlag }: Means, ticked: Way): Way {
  const { payType, payGroupType } = ticked
  if (totalMoney === undefined || (balance === undefined && !untold)) return !payType && isLogin === false ? by(PayType.alipay) : ticked

  const short = balance === undefined || totalMoney > balance
  const app = paymentApps[paymentApp(payType) ?? 'alipay'].payType
  if (giftFlag) return by(balanceOnly && totalMoney ? '' : app)
  if (isLogin && isEquityCardPay(payType) && !(balanceOnly && fillsUp)) {
    // no payment app if the card has enough now
    return by(mixedPaymentMoney && (paymentList?.includes(payType) ?? true) ? payType : PayType.friendshipCard)
  }
  const fromBalance = balanceOnly || payGroupType || !payType || payType === PayType.balance
  if (isLogin && !short && fromBalance) return by(PayType.balance)
  // a guest has no balance to recharge
  if (!balanceOnly) return { payType: app, payGroupType: balance === undefined || isLogin === false ? '' : payGroupType }
  return short && fillsUp && balance !== undefined ? { payType: app, payGroupType: '11' } : by('')
}

import { isEquityCardPay, paymentApp, paymentApps, PayType } from './payment'

/** How an order is paid. */
export interface Way {
  /** nothing while nothing that is offered can pay */
  payType: string
  /** "11": the payment app recharges what is missing, then the balance pays */
  payGroupType: '' | '11'
}

/** What the order costs and allows, and what the customer has; amounts in fen. */
interface Means {
  /** nothing until the order has a price */
  totalMoney: number | undefined
  /** its promotions allow no payment app */
  balanceOnly: boolean
  /** what the balance lacks is recharged then, and friendship cards may not pay either */
  fillsUp: boolean
  /** what the friendship card leaves to a payment app, and the pay types that the order takes with it */
  mixedPaymentMoney: number
  paymentList: string[] | undefined
  /** undefined until that is known */
  isLogin: boolean | undefined
  /** undefined while nobody knows */
  balance: number | undefined
  /** the back end has answered without a balance: it can't pay, and nobody knows what it lacks */
  untold: boolean
  /** a gift card pays its share first */
  giftFlag: boolean
}

const by = (payType: string): Way => ({ payType, payGroupType: '' })

/** Keeps what is ticked as long as it can pay, else finds what can. */
export function payWay({ totalMoney, balanceOnly, fillsUp, mixedPaymentMoney, paymentList, isLogin, balance, untold, giftFlag }: Means, ticked: Way): Way {
  const { payType, payGroupType } = ticked
  if (totalMoney === undefined || (balance === undefined && !untold)) return !payType && isLogin === false ? by(PayType.alipay) : ticked

  const short = balance === undefined || totalMoney > balance
  const app = paymentApps[paymentApp(payType) ?? 'alipay'].payType
  if (giftFlag) return by(balanceOnly && totalMoney ? '' : app)
  if (isEquityCardPay(payType) && !(balanceOnly && fillsUp)) {
    // the app isn't asked for what the card can pay by now
    return by(mixedPaymentMoney && (paymentList?.includes(payType) ?? true) ? payType : PayType.friendshipCard)
  }
  const fromBalance = balanceOnly || payGroupType || !payType || payType === PayType.balance
  if (isLogin && !short && fromBalance) return by(PayType.balance)
  if (!balanceOnly) return { payType: app, payGroupType: balance === undefined ? '' : payGroupType }
  return short && fillsUp && balance !== undefined ? { payType: app, payGroupType: '11' } : by('')
}

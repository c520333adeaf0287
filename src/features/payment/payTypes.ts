import type { PayParams } from '@/api/records/order'
import type { OrderInfo, PaymentProvider } from '@/shell'

// The sandbox loads this file too, so it imports only types from the shell.

/** The back end's codes for ways to pay. */
export const PayType = {
  balance: '1',
  wechat: '2',
  alipay: '3',
  giftCard: '4',
  friendshipCard: '10',
} as const

interface PaymentApp {
  name: string
  picture: string
  /** pay type for the whole order */
  payType: string
  /** pay type for what a gift card leaves */
  besideGiftCard: string
  /** pay type for what a friendship card leaves */
  besideFriendshipCard: string
  /** converts the parameters of a payment to the form that the app needs */
  order: (params: PayParams) => OrderInfo
}

/** The payment apps, in the order in which they are offered. */
export const paymentApps: Record<PaymentProvider, PaymentApp> = {
  wxpay: {
    name: '微信',
    picture: '/pictures/pay-wechat.svg',
    payType: PayType.wechat,
    besideGiftCard: '5',
    besideFriendshipCard: '11',
    order: params => ({
      appid: params.appId,
      noncestr: params.nonceStr,
      package: params.packageStr,
      partnerid: params.partnerId,
      prepayid: params.prepayId,
      timestamp: params.timeStamp,
      sign: params.paySign,
    }),
  },
  alipay: {
    name: '支付宝',
    picture: '/pictures/pay-alipay.svg',
    payType: PayType.alipay,
    besideGiftCard: '6',
    besideFriendshipCard: '12',
    order: params => params.tradeNo,
  },
}

/** The payment app for a pay type; undefined for cards and the balance. */
export function paymentApp(payType: string | number): PaymentProvider | undefined {
  return (Object.keys(paymentApps) as PaymentProvider[]).find(app => {
    const { payType: alone, besideGiftCard, besideFriendshipCard } = paymentApps[app]
    return [alone, besideGiftCard, besideFriendshipCard].includes(String(payType))
  })
}

export function isEquityCardPay(payType: string | number): boolean {
  return [PayType.friendshipCard, ...Object.values(paymentApps).map(app => app.besideFriendshipCard)].includes(String(payType))
}

/** The names of the ways to pay, for the records of orders. */
const names: Record<string, string> = {
  [PayType.balance]: '余额支付',
  [PayType.giftCard]: '礼品卡支付',
  ...Object.fromEntries(Object.values(paymentApps).flatMap(({ name, payType, besideGiftCard }) => [[payType, `${name}支付`], [besideGiftCard, `礼品卡+${name}`]])),
}

export const payTypeName = (payType: number | string): string => names[payType] ?? '其他'

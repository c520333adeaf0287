import type { OrderDetail } from '../../src/api/records/order'
import type { Order } from './order'
import { payTypeName } from '../../src/features/payment/payTypes'

/** The codes of the ways to pay. The app has its own, so that a wrong one shows in a test. */
export const PayType = { balance: 1, wechat: 2, alipay: 3, giftCard: 4, friendshipCard: 10 }

/** The payment apps, with their codes for paying what a card leaves. */
const apps = [
  { alone: PayType.wechat, besideGiftCard: 5, besideFriendshipCard: 11 },
  { alone: PayType.alipay, besideGiftCard: 6, besideFriendshipCard: 12 },
]

/** The payment app beside a friendship card. */
const besideCard = (payType: number) => apps.find(({ besideFriendshipCard }) => besideFriendshipCard === payType)?.alone

/** The ways to pay with a friendship card: alone, or with a payment app. */
export const friendshipCardTypes = [PayType.friendshipCard, ...apps.map(({ besideFriendshipCard }) => besideFriendshipCard)]

/** Whether a payment app pays the whole order. */
export const isByApp = (payType: number): boolean => apps.some(({ alone }) => alone === payType)

/** The code for a gift card with a payment app; undefined if `payType` is no app. */
export const withGiftCard = (payType: number): number | undefined => apps.find(({ alone }) => alone === payType)?.besideGiftCard

/** The payment fields of an order's record: the name, and both parts if there are two. */
export function paymentOf({ payType, realTotalMoney, byApp = 0 }: Order): Pick<OrderDetail, 'payTypeName' | 'paymentList'> {
  const app = besideCard(payType)
  if (app) {
    const payIdName = payTypeName(app)
    return {
      payTypeName: `联谊卡+${payIdName.replace(/支付$/, '')}`,
      paymentList: [{ payIdName: '联谊卡', price: realTotalMoney - byApp }, { payIdName, price: byApp }],
    }
  }
  return { payTypeName: payType === PayType.friendshipCard ? '联谊卡支付' : payTypeName(payType) }
}

/** The name of a way to pay in the list of what a member has spent. */
export function methodOf(payType: number): string {
  if (isByApp(payType)) return `线上-${payTypeName(payType)}`
  return { [PayType.balance]: '会员储值', [PayType.friendshipCard]: '联谊卡' }[payType] ?? '其他'
}

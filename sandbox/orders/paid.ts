import type { OrderDetail } from '../../src/api/records/order'
import type { Order } from './order'
import { payTypeName } from '../../src/features/order/order'

/** Names for pay types that the app doesn't know. */
const cardNames: Record<number, string> = { 10: '联谊卡支付', 11: '联谊卡+微信', 12: '联谊卡+支付宝' }

/** The payment fields of an order's record: the name, and both parts if there are two. */
export function paymentOf({ payType, realTotalMoney, byApp }: Order): Pick<OrderDetail, 'payTypeName' | 'paymentList'> {
  return {
    payTypeName: cardNames[payType] ?? payTypeName(payType),
    paymentList: byApp ? [{ payIdName: '联谊卡', price: realTotalMoney - byApp }, { payIdName: payType === 11 ? '微信支付' : '支付宝支付', price: byApp }] : undefined,
  }
}

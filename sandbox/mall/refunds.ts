/*
 * Takes refund requests for mall orders and later accepts or refuses them. A request either covers
 * the whole order, which then waits in status 5, or one line, which is noted in kept while the
 * order keeps its status. A subscription goes the way of a line with id 1, but its amount comes
 * from refundable. Once all lines are refunded, the order ends in status 6, just as after a whole
 * refund.
 */
import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type * as mallApi from '../../src/api/mall'
import type { RefundReason } from '../../src/api/records/mallOrder'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import { toYuan } from '../../src/common/money'
import { paidMoney, refundOf } from '../../src/features/order/refund'
import { get, post, refuse } from '../backEnd'
import { demand } from '../demand'
import { giveBackPart } from '../ledger'
import { enter, findOrder, idOf, ordersOf } from '../orders/order'
import { partReturned } from '../orders/spending'
import { state } from '../state'
import { holdDeliveries, refundable, releaseDeliveries } from '../subscriptions/refund'
import { isUnused } from '../wallet/coupons'

/** The refund of one line; 0 requested, 1 refunded. */
interface LineRefund { money: number, status: 0 | 1 }

/**
 * By order number, then by the line's position counted from 1.
 */
const kept = state(() => ({ lines: new Map<string, Map<number, LineRefund>>() }))

/**
 * For an order without requests the map is a new one that isn't stored, so adding to it has no
 * lasting effect; apply stores its own map instead.
 */
export const lineRefunds = ({ orderNo }: Order): Map<number, LineRefund> => kept.lines.get(orderNo) ?? new Map()

/** The amount that can be refunded of an order, or of one line. */
const moneyOf = (order: Order, id?: number) =>
  refundOf(
    {
      money: paidMoney(order),
      freight: order.deliverMoney ?? 0,
      lines: order.kvoOrderGoodsList.map(({ activityPrice, price, quantity }, index) => ({
        money: (activityPrice ?? price) * quantity,
        refuseStatus: lineRefunds(order).get(index + 1)?.status,
      })),
    },
    id ? id - 1 : undefined,
  ).money

/**
 * Searches only the member's own mall orders, so the id of somebody else's order is answered like
 * one that doesn't exist.
 */
const orderById = (member: Member, id: unknown) => ordersOf(member).find(order => order.mall && idOf(order) === Number(id)) ?? refuse(500, '订单不存在')

/** For the last reason the customer must write a text. */
const names = ['不想要了', '商品信息拍错', '地址或电话填写错误', '没用或少用优惠', '缺货', '商品与描述不符', '商品破损或质量问题', '其他原因']
get<typeof mallApi.selectRefuseReason>('/corvel/mallOrder/mallOrder/order/selectRefuseReason', (): RefundReason[] =>
  names.map((name, index) => ({ code: index + 1, name })))

/** Only subscriptions have refund data; sent deliveries aren't refunded. */
post<typeof cycleBuyApi.findRefundInfoByOrderNo>('/corvel/mallOrder/findRefundInfoByOrderNo', ({ member, body }) => {
  return refundable(orderById(member, body.orderId)) ?? {}
})

function apply(member: Member, body: any): void {
  const order = orderById(member, body.orderId)
  const own = lineRefunds(order)
  // While a line is waiting, the whole order can't be asked for. A request that names a line
  // passes here and is checked against that line below.
  if (order.orderStatus === 5 || [...own.values()].some(({ status }) => status === 0 && !body.mallOrderGoodsDetailBOList)) refuse(500, '退款申请已提交，请勿重复申请')
  if (order.orderStatus < 1 || order.orderStatus === 6) refuse(500, '当前订单状态不支持退款')
  if (!isUnused(order)) refuse(500, '券已使用，无法退款')
  // Codes count from 1. A missing code gives the index NaN, finds no name and is refused too.
  if (!names[body.refuseReasonType - 1]) refuse(500, '请选择退款原因')
  const money = Number(body.refuseMoney)

  const subscription = refundable(order)
  // 0 stands for the whole order. Only the first line of the request is read.
  const id = Number((subscription ? [{ id: 1 }] : body.mallOrderGoodsDetailBOList)?.[0]?.id ?? 0)
  // Also true for a line that is already refunded, so each line is paid back at most once.
  if (own.has(id)) refuse(500, '退款申请已提交，请勿重复申请')
  if (id && !order.kvoOrderGoodsList[id - 1]) refuse(500, '订单中没有该商品')
  if (subscription) {
    // The customer agreed to a first delivery and an amount; if either has changed since, the
    // request must be made anew.
    if (!subscription.minTime || body.startTime !== subscription.minTime || money !== subscription.refuseMoney) refuse(500, '可退款的提货单有变动，请重新申请')
  } else if (money !== moneyOf(order, id)) {
    refuse(500, '退款金额有变动，请重新申请')
  }
  demand(body, {
    returnType: 1,
    refuseResult: 1,
    refuseOriginator: 1,
    totalMoney: money,
    refuseReasonDesc: Number(body.refuseReasonType) === names.length && body.refuseReasonDesc,
    // yuan
    mallOrderGoodsDetailBOList: !subscription && id ? [{ id, refuseMoney: toYuan(money) }] : undefined,
    needSave: !!subscription,
  })
  // From here on the request is changing data, so all checks have to come before.
  if (subscription) holdDeliveries(order)
  // removes the refusal of an earlier request
  order.mall = { ...order.mall, returnStatus: undefined, turnDownReason: undefined }
  if (!id) return enter(order, { orderStatus: 5 })
  // Copies the earlier lines into a new map, since own may be the unstored one.
  kept.lines.set(order.orderNo, new Map([...own, [id, { money, status: 0 }]]))
}
post<typeof mallApi.orderRefund>('/corvel/mallOrder/createReturnApply', ({ member, body }) => apply(member, body))
post<typeof cycleBuyApi.userApplyRefund>('/corvel/mallOrder/userApplyRefund', ({ member, body }) =>
  body.startTime ? apply(member, body) : refuse(500, '请选择退款开始期次'))

/** Accepts a requested refund, or refuses it with a reason. */
export function decideRefund(orderNo: string, turnDownReason?: string): void {
  const order = findOrder(orderNo)
  if (!order?.mall) return refuse(404, `There is no mall order ${orderNo}`)
  const before = Number(order.mall.oldStatus)
  if (order.orderStatus === 5 && !turnDownReason) return enter(order, { orderStatus: 6 })
  // A refused whole order goes back to the status noted in oldStatus.
  if (order.orderStatus === 5) {
    // restores the former state without its effects
    Object.assign(order, { orderStatus: before, mall: { ...order.mall, returnStatus: 2, turnDownReason } })
    return
  }
  const own = lineRefunds(order)
  for (const [id, line] of own) {
    // Refunded lines are skipped, so a later decision doesn't pay them a second time.
    if (line.status === 1) continue
    if (turnDownReason) {
      // Without the entry the line can be asked for again. Deleting the current entry doesn't
      // disturb the loop over a Map.
      own.delete(id)
    } else {
      line.status = 1
      // For subscriptions the pieces follow the money: 30 pieces paid with 12000 and a refund of
      // 4000 count as 10 pieces returned.
      const { integral, quantity = 0 } = order.kvoOrderGoodsList[id - 1] ?? {}
      giveBackPart(order, line.money, paidMoney(order), integral)
      // for a subscription, only the pieces that weren't delivered
      partReturned(order, refundable(order) ? Math.round(quantity * line.money / paidMoney(order)) : quantity, line.money)
    }
  }
  if (turnDownReason) order.mall = { ...order.mall, returnStatus: 2, turnDownReason }
  // Ends the hold that apply put on the deliveries, whichever way the decision went.
  if (refundable(order)) releaseDeliveries(order, !turnDownReason)
  // all lines are refunded
  else if (order.kvoOrderGoodsList.every((_, index) => own.get(index + 1)?.status === 1)) enter(order, { orderStatus: 6 })
}

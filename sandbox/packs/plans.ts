/*
 * Stores one pick-up plan for each order of a pack with goods and returns it to the app. Both
 * endpoints go through collected, which refuses orders whose pack has no goods. A plan can be
 * created once and not changed afterwards; until then a read offers the pack's whole choice of
 * goods.
 */
import type * as activApi from '../../src/api/activ'
import type { PickUpGoods, PickUpPlan } from '../../src/api/records/pack'
import type { Member } from '../records'
import { earliestPickUp } from '../../src/features/pack/firstPickUp'
import { get, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { demand } from '../demand'
import { orderOf } from '../orders/order'
import { state } from '../state'
import { packOf } from './catalogue'

type Saved = Pick<PickUpPlan, 'pickUpMode' | 'customizeDays' | 'pickUpTime'> & { goods: PickUpGoods }

const kept = state(() => ({ plans: new Map<string, Saved>() }))

function collected(member: Member, orderNo: unknown) {
  const order = orderOf(member, orderNo)
  const pack = packOf(order)
  return pack?.goods ? { order, pack, goods: pack.goods } : refuse(500, '该订单无需自提')
}

get<typeof activApi.cyclePickUpGetByOrderNo>('/corvel/order/cyclePickUpGetByOrderNo', ({ member, body }) => {
  const { order, pack, goods: all } = collected(member, body.orderNo)
  // Before a plan exists, goods is undefined and plan is empty, so the answer has no orderNo and
  // lists all goods instead of the chosen one.
  const { goods, ...plan } = kept.plans.get(order.orderNo) ?? {}
  const [line] = order.detailGroupDTOList
  return {
    ...plan,
    orderNo: goods && order.orderNo,
    pickUpGoods: goods ? [goods] : all,
    goodsImgUrl: line!.goodsImgUrl,
    goodName: line!.goodsName,
    price: line!.price,
    linePrice: pack.listPrice,
    realTotalMoney: order.realTotalMoney,
    quantity: line!.quantity,
    shopName: order.shopName,
  }
})

post<typeof activApi.cyclePickUpCreate>('/corvel/order/cyclePickUpCreate', ({ member, body }) => {
  const { order, goods: all } = collected(member, body.orderNo)
  if (kept.plans.has(order.orderNo)) refuse(500, '自提信息已添加，不能修改')
  // A pending or accepted refund leaves refuseStatus set and blocks the plan; a refused one clears
  // it.
  if (order.orderStatus !== 4 || order.refuseStatus !== undefined) refuse(500, '当前订单状态不支持自提')
  const goods = all.find(({ goodsCode }) => goodsCode === body.goodsCode) ?? refuse(500, '请选择自提产品')
  const pickUpMode = Number(body.pickUpMode)
  // Written as a negated >= because a missing time compares as false and so is refused too, which
  // a plain < would let through. The first ten characters are compared as text.
  if (!(body.pickUpTime?.slice(0, 10) >= earliestPickUp(pickUpMode, goods.stock, clock.now()))) refuse(500, '需要重新选择首次自提时间')
  demand(body, { goodsName: goods.goodsName })
  // the app sends one day more than the customer has chosen
  kept.plans.set(order.orderNo, {
    goods,
    pickUpMode,
    pickUpTime: body.pickUpTime,
    customizeDays: pickUpMode === 4 ? Number(body.customizeDays) - 1 : undefined,
  })
})

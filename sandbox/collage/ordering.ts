/*
 * Turns the body of a request into the price or the order of one place in a group. Both exported
 * functions return undefined if the body isn't for a group purchase, which lets the caller tell
 * this from a refusal. Making an order doesn't take a place: groups.ts does that when the order is
 * paid, and refunds it if the group has filled up or closed in the meantime.
 */
import type { OrderGroupLine, OrderPreview } from '../../src/api/records/order'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import type { Activity } from './activities'
import { refuse } from '../backEnd'
import { picture } from '../decoration/modules'
import { demand } from '../demand'
import { newOrder } from '../orders/order'
import { findStore } from '../stores/data'
import { activityOf, detailIdOf, goodsIdOf, isOver } from './activities'
import { findGroup, orderIn } from './groups'

/** The activity of an order; undefined if it isn't for a group. */
function wantedOf({ preGoodsBOList: [line] = [] }: any): Activity | undefined {
  const activity = activityOf(line?.activityId)
  // The ids from the body may be text, so "6100" matches 6100 after the conversion. An activity
  // with other goods or another group type counts as no group purchase.
  return activity && goodsIdOf(activity) === Number(line.goodsId) && [4, 7].includes(Number(line.groupType)) ? activity : undefined
}

/** The price of a place in a group, without coupons or cards. */
export function priceCollage(member: Member | undefined, body: any): OrderPreview | undefined {
  const activity = wantedOf(body)
  if (!activity) return undefined
  const { name, price, picture: drawn } = activity
  if (isOver(activity)) refuse(500, '活动已结束')
  // makeCollage compares the realTotalMoney of the order with this same price, so the two must
  // stay equal.
  return {
    couponFee: 0,
    discountAmount: 0,
    giftCardAmount: 0,
    deliverMoney: 0,
    packingMoney: 0,
    totalAmount: 1,
    totalMoney: price,
    realTotalMoney: price,
    phone: member?.mobile,
    orderGoodsDTOList: [{ goodsType: 7, goodsName: name, picUrl: picture(drawn), price, quantity: 1, activityId: activity.id }],
  }
}

/** The line of the order; `gpId` is absent until an order that opens a group is paid. */
export const collageLine = (activity: Activity, gpId?: string): OrderGroupLine => ({
  activityId: activity.id,
  goodsDetailId: detailIdOf(activity),
  goodsId: goodsIdOf(activity),
  gpId,
  goodsName: activity.name,
  goodsImgUrl: picture(activity.picture),
  surfacePic: picture(activity.picture),
  price: activity.price,
  quantity: 1,
})

/** Makes the order; refuses it if the group has no free place. */
export function makeCollage(member: Member | undefined, body: any): Order | undefined {
  const activity = wantedOf(body)
  if (!activity) return undefined
  // Comes after wantedOf, so a visitor is asked to sign in only for a group purchase, and before
  // the checks that read the member.
  if (!member) return refuse(4404, '请先登录')
  const store = findStore(body.shopCode) ?? refuse(500, '门店不存在')
  if (activity.newOnly && member.growth) refuse(500, '仅限新用户参与')
  if (isOver(activity)) refuse(500, '活动已结束')
  const group = body.gpId ? findGroup(body.gpId) ?? refuse(500, '该团不存在') : undefined
  // Comes before the check of the state, so a member of a complete group learns that he is in it,
  // not that he is late.
  if (group && orderIn(group, member)) refuse(500, '您已在该团中，快邀请好友一起拼')
  // Compares the activity objects themselves, so a group can't be joined with the goods or price
  // of another activity.
  if (group && (group.states !== 1 || group.activity !== activity)) refuse(500, '来晚啦，该团已满或已结束')
  if (Number(body.realTotalMoney) !== activity.price) refuse(500, '订单金额有变动，请重新确认')
  demand(body, {
    orderType: 5,
    orderSource: '1',
    platform: 'kvo-plus',
    shopName: store.storeName,
    mobile: member.mobile,
    preCreateBOList: body.preGoodsBOList,
    payTypeList: [body.payType],
    couponBillNoList: [],
  })
  // The first line exists here, since wantedOf found the activity through it.
  demand(body.preGoodsBOList[0], { gpId: body.gpId, quantity: 1 })
  return newOrder(member, store, {
    orderType: 5,
    payType: Number(body.payType),
    mobile: body.mobile,
    orderRemarks: body.orderRemarks,
    realTotalMoney: activity.price,
    couponFee: 0,
    detailGroupDTOList: [collageLine(activity, group?.gpId)],
  })
}

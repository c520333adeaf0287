/*
 * Answers the app's questions about group purchases: the page of a group or activity, how long a
 * group may wait, and the group behind an order. The handlers look up the group or activity first,
 * refuse the call if a needed one is missing, and then shape the record for the page. They change
 * no group themselves; that happens in groups.ts through payments, closed orders and a timer. The
 * import of ./seed is there for its effect, the groups that exist from the start.
 */
import type * as collageApi from '../../src/api/collage'
import type { MarketGpbuying } from '../../src/api/records/collage'
import type * as storeApi from '../../src/api/store'
import type { Member } from '../accounts'
import type { Activity } from './activities'
import type { Group } from './groups'
import { yuanText } from '../../src/common/money'
import { open, post, refuse } from '../backEnd'
import { picture } from '../decoration/modules'
import { orderOf } from '../orders/order'
import { activityOf, descOf, detailIdOf, goodsIdOf, isOver } from './activities'
import { findGroup, LIFE, orderIn } from './groups'
import './seed'

const NOTICE = `1. 选择商品开团或参团，付款后即占一个名额。
2. 开团后24小时内人满即成团，兑换券自动放入每位成员的账户。
3. 逾期未满或活动结束，款项原路退回。
4. 兑换券到店使用，30天内有效。`

/** 0 invites friends, 1 can join, 2 opens another group, 3 has the coupon, 4 the activity is over, 5 only for new members */
function buttonFor(activity: Activity, group?: Group, member?: Member): number {
  // Strangers' places have no order, so membership is found through the orders of the group.
  const isIn = !!group && !!member && !!orderIn(group, member)
  // Comes before the check of the activity, so a member of a complete group still gets 3 after the
  // activity is over. In a failed group he falls through and gets 4, 5 or 2 like anybody else.
  if (isIn && group.states !== 9) return group.states === 1 ? 0 : 3
  if (isOver(activity)) return 4
  if (activity.newOnly && member?.growth) return 5
  return group?.states === 1 ? 1 : 2
}

const recordOf = ({ activity, states, registerTime, closes }: Group): MarketGpbuying => ({ activityId: activity.id, states, registerTime, dismissTime: closes })

open.post<typeof collageApi.getInCollage>('/corvel/marketGpbuyingUnion/getGpbuyingUnionInfo', ({ member, body }) => {
  // An unknown gpId is refused and doesn't fall back to activityId. For a known group its own
  // activity counts, whatever activityId the body has.
  const group = body.gpId ? findGroup(body.gpId) ?? refuse(500, '拼团信息不存在') : undefined
  const activity = group?.activity ?? activityOf(body.activityId) ?? refuse(500, '活动不存在')
  const own = group && orderIn(group, member)
  return {
    pageButtonStatus: buttonFor(activity, group, member),
    gpDismissTimes: group?.closes,
    priceOrg: yuanText(activity.single),
    priceShow: yuanText(activity.price),
    goodsDetail: { goodsPictureUrlList: [picture(activity.picture)] },
    goodsDetailVirtualDTO: { goodsName: activity.name, goodsVirtualDTO: { id: goodsIdOf(activity), goodsDesc: descOf(activity), goodsAsq: 99 } },
    marketGpbuyingActivity: { gpPeoplenum: activity.size, notice: NOTICE },
    marketGpbuyingRecordReturnDTOList: group?.places.map(({ headPortrait }) => ({ headPortrait })),
    memberMarketGpbuyingRecordReturnDTOList: own && [{ orderNo: own.orderNo }],
    marketGpbuying: group && recordOf(group),
  }
})

open.post<typeof collageApi.getMarketGpbuyingActivity>('/corvel/marketGpbuyingUnion/getMarketGpbuyingActivity', ({ body }) => {
  const activity = activityOf(body.id) ?? refuse(500, '活动不存在')
  // LIFE is in ms, so one day gives 24 hours. NOTICE has the 24 hours as fixed text and must
  // change together with LIFE.
  return {
    endTime: activity.endTime,
    expireDay: 0,
    expireHour: LIFE / 3600000,
    expireMin: 0,
    marketGpbuyingGoodsDetailList: [{ goodsId: detailIdOf(activity) }],
  }
})

/** Only paid orders that weren't refunded have a group. */
open.post<typeof collageApi.queryByOrderNo>('/corvel/marketGpbuyingUnion/queryByOrderNo', ({ member, body }) => {
  const order = orderOf(member, body.orderNo)
  const [line] = order.detailGroupDTOList
  const group = findGroup(line?.gpId)
  if (order.orderType !== 5 || !line) return refuse(500, '拼团信息不存在')
  // An unpaid order that joins an existing group already has its gpId, so the status must be
  // tested too.
  if (order.orderStatus <= 0 || !group) return { activityId: line.activityId }
  // A payment that came too late is refunded while the group itself may be complete, so for this
  // order the state 2 is replaced by 9.
  return { ...recordOf(group), ...order.orderStatus === 5 && { states: 9 } }
})

/** No coupons for purchases in a group. */
post<typeof storeApi.getEnableCoupon>('/corvel/coupon/couponMemberEnabled', () => ({ data: { ableCouponList: [] } }))

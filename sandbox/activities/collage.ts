/*
 * Tells a viewer how a group purchase stands for him. The groups are set at a reset and not
 * changed here; the status is worked out anew for each request from size, closing time and
 * membership.
 */
import type * as collageApi from '../../src/api/collage'
import { memberById } from '../accounts'
import { open, refuse } from '../backEnd'
import { clock } from '../clock'
import { onReset, state } from '../state'

/** People who buy a coupon goods together. */
interface Group { activityId: number, size: number, closes: string, memberIds: number[] }

const kept = state(() => ({ groups: {} as Record<string, Group> }))

const HOUR = 3600000

/** The orders that belong to them stand in orders/seed.ts. */
onReset(() => Object.assign(kept.groups, {
  G61: { activityId: 61, size: 3, closes: clock.text(20 * HOUR), memberIds: [5, 1] },
  G62: { activityId: 62, size: 3, closes: clock.text(-HOUR), memberIds: [1, 3, 4] },
}))

/** 0 invites friends, 1 can join, 2 it is over, 3 it has succeeded */
function statusFor({ size, closes, memberIds }: Group, member?: { id: number }): number {
  const isIn = !!member && memberIds.includes(member.id)
  // Being full is checked before the closing time, so a completed group stays a success after it
  // closes: G62 closed an hour ago with 3 of 3, which gives member 1 a 3 and member 5 a 2.
  if (memberIds.length >= size) return isIn ? 3 : 2
  if (closes < clock.text()) return 2
  // G61 has 2 of 3 people, so before it closes member 5 gets 0, and member 7 or a guest gets 1.
  return isIn ? 0 : 1
}

open.post<typeof collageApi.getInCollage>('/corvel/marketGpbuyingUnion/getGpbuyingUnionInfo', ({ member, body }) => {
  const group = kept.groups[body.gpId] ?? refuse(500, '拼团信息不存在')
  return {
    pageButtonStatus: statusFor(group, member),
    gpDismissTimes: group.closes,
    priceOrg: '21.00',
    priceShow: '15.00',
    goodsDetail: { goodsPictureUrlList: ['/pictures/drink-yoghurt-mango.svg'] },
    goodsDetailVirtualDTO: { goodsName: '三人拼团·芒果酸奶昔', goodsVirtualDTO: { id: 7001, goodsDesc: '到店兑换芒果酸奶昔一杯', goodsAsq: 99 } },
    marketGpbuyingActivity: { gpPeoplenum: group.size },
    marketGpbuyingRecordReturnDTOList: group.memberIds.map(id => ({ headPortrait: memberById(id)?.headPortrait })),
  }
})

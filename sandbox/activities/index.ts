/*
 * Answers lookups of campaigns, hands new members their welcome coupons and shows one notice to a
 * chosen member. The bare imports run sibling modules for their side effects, such as registering
 * routes. The shared state remembers which gifts were granted and who has dismissed the notice, so
 * a repeated request neither grants again nor brings the notice back.
 */
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type { RegisterCoupon, RegisterGift } from '../../src/features/reward/registerGift'
import type { Member } from '../accounts'
import { open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { demand } from '../demand'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import './coupons'
import './memberActivities'
import './popups'
import './votes'

const kept = state(() => ({
  /** ids of members who have joined a register-gift activity */
  registered: new Set<string>(),
  seenNotices: new Set<number>(),
}))

// --- campaigns ---

const channels = new Map<string, { activityId: number | string, activityStatus: number }>([
  ['autumn', { activityId: 71, activityStatus: 1 }],
  ['summer', { activityId: 70, activityStatus: 2 }],
  ['community', { activityId: 'SQ01', activityStatus: 1 }],
  ['group', { activityId: 62, activityStatus: 1 }],
  ['lottery', { activityId: 8, activityStatus: 1 }],
  ['friends', { activityId: 1059, activityStatus: 1 }],
  ['packs', { activityId: 901, activityStatus: 1 }],
  ['oldpacks', { activityId: 901, activityStatus: 2 }],
  ['milk', { activityId: 12, activityStatus: 1 }],
])
// The keys are text, so the id is converted first. One activity can have two entries: "packs" and
// "oldpacks" both lead to 901, with status 1 and 2.
open.post<typeof activApi.getActivityPromotion>('/corvel/activity/getActivityPromotion', ({ body }) => channels.get(String(body.id)) ?? refuse(500, '活动不存在'))
open.post<typeof activApi.marketActivityDataAdd>('/corvel/activity/marketActivityDataAdd', ({ body }) =>
  demand(body, { activityType: Number(body.activityType) }))

// --- gifts for new members ---

open.post<typeof activApi.getActivityOngoing>('/corvel/activity/marketRegisterActivity/getActivityOngoing', ({ body }) =>
  String(body.shopCode) === '8883' ? { img: '/pictures/poster-newcomer.svg', activityId: 88 } : null)

/**
 * Face values are in yuan or a fraction here, while granted coupons have them in fen or percent;
 * grant converts them.
 */
const welcome: RegisterCoupon[] = [
  { couponType: 1, faceValue: 5, name: '新人鲜奶茶立减券', validTime: '30天内有效', useScope: '全部门店', useScopeList: { store: '全部门店', goods: '鲜奶茶' }, couponSum: 2 },
  { couponType: 2, faceValue: 0.85, name: '早餐时段折扣券', validTime: '30天内有效', useScope: '全部门店', timePeriodValid: '06:30-10:00' },
]

function grant(member: Member) {
  for (const { name, couponType, faceValue = 0 } of welcome) {
    // 5 yuan become 500 fen, and 0.85 becomes 85 percent.
    grantCoupon(member, { name, couponType, faceValue: faceValue * 100, from: 0, validTo: clock.text(30 * DAY) })
  }
}

post<typeof api.getRegisterCoupon>('/corvel/activity/joinRegisterActivity', ({ member, body }): RegisterGift | null => {
  if (!body.registerId) return null
  // The registration is set when a sign-in with a proven number creates the member; the seeded
  // members have none and are refused.
  if (!member.registration) refuse(500, '仅限新会员参与')
  const key = `${body.registerId}-${member.id}`
  // The key joins activity and member, so the coupons are granted once for each pair, while a
  // repeated call still gets the same answer.
  if (!kept.registered.has(key)) grant(member)
  kept.registered.add(key)
  return { popupType: 1, coupons: welcome }
})

// --- notices for some customers ---

open.get<typeof activApi.getAppNotice>('/corvel/market/crowd/operation/getAppNotice', ({ member }) =>
  member?.mobile !== '13800000004' || kept.seenNotices.has(member.id)
    ? null
    : {
        id: 31,
        startTime: clock.text(-DAY),
        endTime: clock.text(DAY),
        noticeStyle: 1,
        picture: '/pictures/drink-taro-taroballs.svg',
        title: '芋泥波波鲜奶回归',
        content: '黑金会员今日尝鲜，点击去看看',
        ejectPageUrl: JSON.stringify({ jumpUrl: '/pages/index/index/index' }),
        jumpPageUrl: JSON.stringify({ jumpUrl: '/packageOrder/pages/goodsList/goodsList?shopSn=310038883' }),
      })
// The braces keep the Set that add returns out of the answer.
post<typeof activApi.updateAppNotice>('/corvel/market/crowd/operation/updateAppNotice', ({ member }) => { kept.seenNotices.add(member.id) })

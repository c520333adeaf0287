/*
 * Keeps track of who invited whom and hands out the coupons for it. The `invited` event adds an
 * invitation and may give the friend a coupon; the inviter's coupon follows at once or with the
 * friend's first `spent` event, depending on the activity's `giftGrantType`. Both handlers and the
 * endpoints work on the same list in `kept`, which a reset fills again with the sample
 * invitations. The endpoints derive their counts from that list at each request, so no totals have
 * to be kept in step.
 */
import type * as api from '../../src/api'
import type { InviteGiftActivity } from '../../src/api/records/invitation'
import type { Member } from '../accounts'
import { linkTo } from '../../src/common/query'
import { memberById } from '../accounts'
import { get, open, pageOf, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

const protocol = {
  protocolName: '邀请有礼活动规则',
  protocolContent:
    '<p>1. 好友通过您的卡片、二维码或海报注册成为会员，即算邀请成功。</p><p>2. 好友完成首次消费后，您可获得一张鲜奶茶立减券；好友注册即得新人券。</p><p>3. 每位会员最多获得 <b>20</b> 张礼券，最多 <b>30</b> 位好友可获得新人券。</p><p>4. 同一手机号仅可被邀请一次，内部员工不参与本次活动。</p>',
}

const running: InviteGiftActivity = {
  status: 2,
  giftGrantType: 2,
  headPic: '/pictures/strip-invite.svg',
  posterPic: '/pictures/square-invite.svg',
  blacklistType: 1,
  limitGiftCount: 20,
  limitInviteCount: 30,
  lotteryId: 8,
  marketProtocol: protocol,
}

/** 1058: gifts for a friend's first purchase, 1059: for his registration, 1060: over. */
const activities = new Map<string, InviteGiftActivity>([
  ['1058', running],
  ['1059', { ...running, giftGrantType: 1, lotteryId: undefined }],
  ['1060', { ...running, status: 4 }],
])

/** 1 hasn't bought anything yet, 2 has bought something, 3 registered, 4 was a member before */
type Kind = 1 | 2 | 3 | 4

interface Invitation {
  activityId: string
  inviter: number
  /**
   * The sample friends have no `id`, so they can't be matched with a member; a friend added by an
   * event has one.
   */
  friend: Pick<Member, 'nickName' | 'headPortrait'> & { id?: number }
  kind: Kind
  time: string
  /** the inviter got a coupon for it */
  rewarded?: boolean
}

/**
 * The first 12 become rewarded buyers and the last 2 are still without a purchase. Their times run
 * from 20 to 7 days ago, oldest first, like invitations that are appended later.
 */
const guests = ['小月亮', '早起的陈先生', 'Bartholomew Featherstonehaugh', '阿黎', '一只想喝草莓牛奶的小熊猫和她的朋友们', '南风', '豆豆妈', '张大力', '七喜', '林深见鹿', '乐乐', '拾光', '米粒', '今天也要吃早餐']

/** The invitations of 13800000004. */
const kept = state(() => ({
  invitations: guests.map((nickName, index): Invitation => ({
    activityId: '1058',
    inviter: 4,
    friend: { nickName, headPortrait: `/pictures/avatar-${index % 8}.svg` },
    kind: index < 12 ? 2 : 1,
    time: clock.text((index - 20) * DAY),
    rewarded: index < 12,
  })),
}))

/**
 * A request can hold the activity's id as a number, but it is stored as a string, hence the
 * conversion.
 */
const invitationsOf = (inviter: number, activityId: unknown) => kept.invitations.filter(one => one.inviter === inviter && one.activityId === String(activityId))
const rewardsOf = (inviter: number, activityId: unknown) => invitationsOf(inviter, activityId).filter(({ rewarded }) => rewarded)

function reward(invitation: Invitation) {
  const { inviter, activityId } = invitation
  // Counts the rewards that exist before this one. With the 12 of the sample and a limit of 20,
  // eight more friends bring a coupon for 1058; after that the invitation stays without
  // `rewarded`.
  if (rewardsOf(inviter, activityId).length >= activities.get(activityId)!.limitGiftCount!) return
  invitation.rewarded = true
  grantCoupon(memberById(inviter)!, { name: '邀请有礼·鲜奶茶立减券', couponType: 1, faceValue: 500, from: 0, validTo: clock.text(30 * DAY) })
}

on('invited', ({ friend, inviteUserId, activityId, isNew }) => {
  const activity = activities.get(String(activityId))
  const inviter = memberById(inviteUserId)
  // An unknown activity gives NaN here and is dropped like one that is over. A friend counts once
  // across all activities, so a second invitation by anybody is ignored.
  if (Number(activity?.status) !== 2 || !inviter || inviter === friend || kept.invitations.some(one => one.friend.id === friend.id)) return
  const byRegistration = activity!.giftGrantType === 1
  const invitation: Invitation = { activityId: String(activityId), inviter: inviter.id, friend, kind: isNew ? byRegistration ? 3 : 1 : 4, time: clock.text() }
  kept.invitations.push(invitation)
  if (!isNew) return
  // The new invitation is already in the list and counts itself, so the 30th friend still gets a
  // coupon and the 31st doesn't. Members from before (kind 4) take no place.
  if (invitationsOf(inviter.id, activityId).filter(({ kind }) => kind !== 4).length <= activity!.limitInviteCount!) {
    grantCoupon(friend, { name: '新会员充值立减券', couponType: 1, faceValue: 1000, from: 10000, scenario: 2, validTo: clock.text(30 * DAY) })
  }
  if (byRegistration) reward(invitation)
})

on('spent', ({ order, orders }) => {
  const invitation = kept.invitations.find(({ friend, kind }) => friend.id === order.memberId && kind === 1)
  // The check of `memberId` matters: a guest's order has none, and undefined would match a sample
  // friend without an `id`.
  if (orders < 1 || !order.memberId || !invitation) return
  // Leaving kind 1 makes later purchases of this friend find nothing, even if the limit prevented
  // the reward.
  invitation.kind = 2
  reward(invitation)
})

open.post<typeof api.inviteActivity>('/corvel/activity/marketInviteGift/get', ({ body }) => activities.get(String(body.id)) ?? refuse(500, '活动不存在'))

post<typeof api.inviteGift>('/corvel/activity/marketInviteRecord/query', ({ member, body }) => {
  const all = invitationsOf(member.id, body.activityId)
  const of = (kind: Kind) => all.filter(one => one.kind === kind)
  // `of` filters into a new array, so reversing it for newest first leaves the stored order alone.
  // The sums below cover all kinds, whichever one is listed.
  const { list, total } = pageOf(of(Number(body.inviteGiftType) as Kind).reverse(), body)
  return {
    couponSum: rewardsOf(member.id, body.activityId).length,
    noConsumeSum: of(1).length,
    consumeSum: of(2).length,
    registerSum: of(3).length,
    oldUserSum: of(4).length,
    marketInviteRecordPageInfo: {
      pages: Math.ceil(total / Number(body.pageSize)),
      list: list.map(({ friend: { headPortrait, nickName }, time }) => ({ headPortrait, nickName, createTime: time })),
    },
  }
})

// Where gifts are for purchases the count is that of rewards, otherwise that of invited friends
// who were not members before.
get<typeof api.getInviteRecordInfo>('/corvel/market/getInviteRecordInfo', ({ member, body }) => ({
  inviteCount:
    Number(body.giftGrantType) === 2
      ? rewardsOf(member.id, body.activityId).length
      : invitationsOf(member.id, body.activityId).filter(({ kind }) => kind !== 4).length,
}))

/** The QR code has the same link to the home tab as the shared card. */
get<typeof api.QRCodeImage>('/corvel/activity/getQRCodeImage', ({ body: { userId, activityId, userNickName } }) => {
  const invitation = linkTo('', { userId, activityId, inviteFlag: 1, inviteUserName: userNickName })
  return [{ path: `/pictures/code-${encodeURIComponent(invitation)}.svg` }]
})

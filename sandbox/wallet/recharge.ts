/*
 * Runs a recharge from the offered amounts to the gifts. Requests first show the amounts, coupons
 * and activity; creating the order then checks the amount, the fields and either a coupon or the
 * chosen gifts, which are kept under the order number. When the order completes, the face value of
 * its coupon is booked, while gifts wait until the member claims them for the paid order. Stock
 * and remaining recharges live in the activities of rechargeGifts.ts and go down on the claim, not
 * when the order is made.
 */
import type * as api from '../../src/api'
import type * as couponApi from '../../src/api/coupon'
import type * as signedApi from '../../src/api/signed'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import type { Coupon } from './coupons'
import type { Activity, Rank, Welfare } from './rechargeGifts'
import { toYuan } from '../../src/common/money'
import { memberById } from '../accounts'
import { open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { demand } from '../demand'
import { on } from '../events'
import { book, entriesOf } from '../ledger'
import { grantChance } from '../lotteries/chances'
import { placeToPay } from '../orders/create'
import { closeOrder, findOrder, newNumber, newOrder, orderOf, rechargeLines } from '../orders/order'
import { refuseTooMuch } from '../orders/payment'
import { isByApp, PayType } from '../orders/payTypes'
import { state } from '../state'
import { nearest } from '../stores'
import { findStore, metresTo, stores } from '../stores/data'
import { grantCoupon, isGoodNow } from './coupons'
import { activityOf, findActivity, isShort, welfareOf } from './rechargeGifts'

/** m; a store farther away isn't used for a recharge */
const NEAR = 3000

/** fen */
const tiers = [5000, 10000, 20000, 30000, 50000].map((price, index) => ({ id: 701 + index, price, content: price === 10000 ? '人气' : undefined }))

// --- what can be recharged ---

/** The unpaid recharge that has used a coupon. */
function waitingFor({ usedBy }: Coupon): Order | undefined {
  const order = findOrder(usedBy)
  return order?.orderStatus === 0 ? order : undefined
}

/** Coupons for a recharge, including those of unpaid recharges. */
function rechargeCoupons(member: Member | undefined): Coupon[] {
  const coupons = member?.coupons.filter(({ scenario }) => scenario === 2) ?? []
  // The times are compared as text, which works because they run from year to second with fixed
  // widths.
  return coupons.filter(coupon => coupon.validTo > clock.text() && (!coupon.usedBy || waitingFor(coupon)))
}
/**
 * At 5000 fen a coupon with `from` 10000 doesn't count; at exactly 10000 it does.
 */
const couponsFor = (member: Member | undefined, price: number) => rechargeCoupons(member).filter(coupon => price >= coupon.from && isGoodNow(coupon))

open.post<typeof api.postRechargeList>('/corvel/user/RechargeList', ({ member }) => ({ list: tiers.map(({ id, price, content }) => {
  const ableCouponNum = couponsFor(member, price).length
  return { id, price: toYuan(price), content, creditable: ableCouponNum > 0, ableCouponNum }
}) }))

post<typeof couponApi.getRechargeCoupon>('/corvel/coupon/couponMemberEnabledRecharge2', ({ member, body }) => {
  // An unknown amount becomes Infinity, which meets the minimum of each coupon, so only isGoodNow
  // still decides which are able.
  const price = tiers.find(({ id }) => id === Number(body.id ?? body.priceCode))?.price ?? Infinity
  const able = couponsFor(member, price)
  const records = rechargeCoupons(member).map(coupon => ({
    able: able.includes(coupon),
    couponBillNo: coupon.billNo,
    couponId: coupon.name,
    name: coupon.name,
    faceValue: toYuan(coupon.faceValue),
    disableDate: coupon.validTo.slice(0, 10),
    platforms: 'kvoFoodWx,kvoFoodZfb,kvoApp',
  }))
  return { data: { ableCouponList: records.filter(one => one.able), disableCouponList: records.filter(one => !one.able) } }
})

function awardOf({ award, name, picture, stock, safe }: Welfare) {
  // An award has no tag, so the field it carries picks the shape; what is neither a coupon nor a
  // lottery chance is taken as money.
  const shown = 'coupon' in award
    ? { awardType: 1, couponName: award.coupon.name, couponPic: picture, couponNum: award.count, couponExpireTime: '30天内有效' }
    : 'lotteryId' in award
      ? { awardType: 2, lotteryDrawPic: '/pictures/strip-lottery.svg', lotteryActivityId: award.lotteryId }
      : { awardType: 3, rechargeName: name, rechargePic: picture }
  return { ...shown, granting: 0, e3plusStock: stock, safeInventory: safe }
}

const welfareRecord = (one: Welfare) => ({
  id: one.id,
  welfareName: one.name,
  welfarePic: one.picture,
  welfareGroupName: one.group,
  rankStatus: one.rule,
  marketRechargeGiftAwardVos: [awardOf(one)],
})

const rankRecord = (rank: Rank) => ({
  id: rank.id,
  rechargeAmount: toYuan(rank.amount),
  recommend: rank.recommended ? 1 : 0,
  recommendDisplayPosition: rank.recommended?.position,
  cornerText: rank.cornerText,
  subhead: rank.subhead,
  welfareAllPic: rank.picture,
  marketRechargeGiftWelfareVos: welfareOf(rank).map(welfareRecord),
  marketRechargeGiftWelfareVoMap: Object.fromEntries(Object.entries(rank.groups).map(([key, group]) => [key, group.map(welfareRecord)])),
})

/** The gifts for a recharge; an activity of the nearest store replaces the requested one. */
open.post<typeof api.getRechargeGift>('/corvel/market/marketRechargeGift/getRechargeGift', ({ body }) => {
  // A latitude that is missing or 0 means that no position is known, so no nearest store is
  // sought.
  const [next] = Number(body.latitude) ? nearest(body) : []
  // A shop code counts only together with a scene type. Otherwise the nearest store is used if it
  // is less than 3000 m away; without one the requested activity applies.
  const store = findStore(body.sceneType && body.shopCode) ?? (next && metresTo(next, body) < NEAR ? next : undefined)
  const activity = activityOf(store?.storeShortCode) ?? findActivity(body.activityId)
  return {
    storeStoreSimpleDTO: store && { storeCode: store.storeCode },
    marketRechargeGiftVo: activity && {
      id: activity.id,
      marketProtocol: { protocolName: activity.name, protocolContent: activity.text },
      marketRechargeGiftRankVos: activity.ranks.filter(({ left }) => left > 0).map(rankRecord),
    },
  }
})

/** The id of the requested rank if it is available, else of a higher one, else -1. */
post<typeof api.nextAvailablePriceRank>('/corvel/market/rechargeGift/marketRechargeGift/nextAvailablePriceRank', ({ body }) => {
  const ranks = findActivity(body.activityId)?.ranks ?? refuse(500, '活动已结束')
  const wanted = ranks.find(({ id }) => id === Number(body.activityRankId)) ?? refuse(500, '活动已更新')
  // The ranks are listed by rising amount, so the first match is the lowest. If 322 (10000 fen)
  // has none left, the answer is 323 (20000 fen).
  return ranks.find(({ amount, left }) => amount >= wanted.amount && left > 0)?.id ?? -1
})

// --- recharging ---

/** The gifts of a recharge; `granted` once they were claimed. */
interface Gifts { activity: Activity, rank: Rank, welfare: Welfare[], granted?: ReturnType<typeof awardOf>[] }

const kept = state(() => ({ gifts: new Map<string, Gifts>() }))

/**
 * Undefined means a recharge without gifts, either because none were asked for or because the rank
 * has run out. A choice that doesn't fit the activity is refused instead.
 */
function giftsOf(member: Member, price: number, { activityId, activityRankId, activityWelfareIdList: ids = [] }: any): Gifts | undefined {
  if (!activityId || !activityRankId) return undefined
  const activity = findActivity(activityId)
  const rank = activity?.ranks.find(({ id, amount }) => id === Number(activityRankId) && amount === price)
  const welfare = rank && welfareOf(rank).filter(({ id }) => ids.map(Number).includes(id))
  // Each gift is found at most once, so the lengths differ for an unknown id, one of another rank
  // or a repeated one: [3202, 3202] finds 1 gift for 2 ids.
  if (!activity || !rank || welfare?.length !== ids.length || welfare!.some(isShort)) return refuse(500, '页面信息变更,请重新确认')
  // The first gift gives the rule for its whole group. 3202 and 3203 share a group with rule 1, so
  // together they are refused, while choosing none passes.
  const tooMany = Object.values(rank.groups).some(group => group[0]!.rule === 1 && group.filter(one => welfare!.includes(one)).length > 1)
  if (tooMany) refuse(500, '不满足活动参与条件')
  const first = activity.first && entriesOf(member, 'balance').findLast(({ kind }) => kind === 'recharge')
  if (first) refuse(500, `你的首次充值时间为${first.time}，本活动仅限首次充值参加`)
  return rank.left > 0 ? { activity, rank, welfare: welfare! } : undefined
}

/** The fields of a recharge in the order of the signature. */
const SIGNED = [
  'id',
  'channel',
  'couponBillNoList',
  'isVerified',
  'isShowModel',
  'isHeader',
  'shopCode',
  'promotionChannel',
  'orderSource',
  'activityId',
  'activityRankId',
  'activityWelfareIdList',
  'rechargeGray',
  'sceneType',
  'isEncrypt',
  'payType',
  'isJava',
  'platform',
]

function checkRecharge({ sign, ...body }: any): void {
  // Joining the keys checks names and order at once: an extra field, or `payType` before `id`,
  // makes the texts differ. A field that is left out is missing on both sides and passes.
  if (Object.keys(body).join() !== SIGNED.filter(field => field in body).join()) refuse(500, '签名错误')
  demand(body, {
    shopCode: findStore(body.shopCode)?.storeCode,
    orderSource: 4,
    rechargeGray: 1,
    payType: isByApp(body.payType) ? body.payType : PayType.wechat,
    platform: 'kvo-plus',
  })
}

post<typeof signedApi.rechargeConfirm>('/corvel/order/createStoreOrder2', ({ member, body }) => {
  const { price } = tiers.find(tier => tier.id === Number(body.id)) ?? refuse(500, '页面信息变更,请重新确认')
  refuseTooMuch(member, price)
  checkRecharge(body)
  const [billNo] = body.couponBillNoList ?? []
  // A coupon excludes gifts: with one, the activity fields aren't even looked at.
  const gifts = billNo ? undefined : giftsOf(member, price, body)
  const coupon = billNo && (couponsFor(member, price).find(one => one.billNo === billNo) ?? refuse(500, '优惠券不可用于本次充值'))
  const before = coupon && waitingFor(coupon)
  // The coupon may still hang on an older unpaid recharge. That order is closed before the new one
  // takes the coupon, so that it isn't tied to two open orders.
  if (before) closeOrder(before)
  const order = newOrder(member, findStore(body.shopCode) ?? stores[0]!, {
    orderNo: newNumber('cz'),
    orderType: 1,
    payType: body.payType,
    couponBillNoList: billNo ? [billNo] : [],
    realTotalMoney: price,
    kvoOrderGoodsList: rechargeLines(price),
  })
  if (gifts) kept.gifts.set(order.orderNo, gifts)
  return placeToPay(member, order)
}, { signed: true })

/** A recharge coupon adds money to the balance. */
on('orderCompleted', (order: Order) => {
  // Other orders arrive here too; the order number and scenario 2 pick out the coupon. Only its
  // face value is booked, such as 500 fen on top of a recharge of 10000.
  const member = memberById(order.memberId)
  for (const coupon of member?.coupons ?? []) {
    if (coupon.usedBy === order.orderNo && coupon.scenario === 2) book(member!, 'balance', coupon.faceValue, 'recharge', order)
  }
})

/** Gives the gifts of a paid recharge; a repeated request gets the same answer. */
post<typeof api.receiveWelfareGrayB>('/corvel//market/rechargeGift/receiveWelfareGrayB', ({ member, body }) => {
  const order = orderOf(member, body.orderNo)
  const gifts = kept.gifts.get(order.orderNo)
  // The sent ids are only compared with the kept gifts; what is handed out is the kept list.
  const isOwn = (id: unknown) => gifts?.welfare.some(one => one.id === Number(id))
  if (order.orderStatus !== 4 || !gifts || !body.activityWelfareIds?.every(isOwn)) return refuse(500, '该订单没有可领取的福利')
  // Must come before the count goes down, so that a repeated claim neither uses up a recharge nor
  // grants the gifts twice.
  if (gifts.granted) return gifts.granted
  gifts.rank.left--
  return gifts.granted = gifts.welfare.map(one => grant(member, order, one))
})

function grant(member: Member, order: Order, welfare: Welfare) {
  const { award } = welfare
  // Goes down first, so the returned record shows the stock after this gift.
  welfare.stock--
  if ('coupon' in award) {
    // The 30 days have to match the text that awardOf shows for coupons.
    for (let n = 0; n < award.count; n++) grantCoupon(member, { ...award.coupon, validTo: clock.text(30 * DAY) })
  }
  if ('lotteryId' in award) grantChance(member, award.lotteryId)
  if ('fen' in award) book(member, 'balance', award.fen, 'recharge', order)
  return awardOf(welfare)
}

/*
 * Answers the requests for the annual bill and its prize. A bill is fixed data with changes for
 * some members; the prize follows from the member's id, is drawn on the first request and then
 * kept. An address can only be saved after that, as it is checked against the kept prize and
 * written into it.
 */
import type * as api from '../../src/api/activ'
import type { AnnualBill, AnnualBillPrize } from '../../src/api/records/bill'
import type { Member } from '../accounts'
import type { CouponKind } from '../records'
import { get, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** The bill of a member with purchases. */
const year: AnnualBill = {
  isOldUser: 1,
  isCost: 1,
  firstTime: '2019-06-08 09:05:12',
  totalDays: 1302,
  days: 96,
  useTimes: 73,
  preferenceType: 1,
  preferenceTime: '2022-04-16 08:36:20',
  preferenceGoods: '招牌鲜奶茶',
  maxGoods: '今日鲜牛奶 260ml',
  costTimes: 48,
  isTopTen: 1,
  activityTimes: 5,
  memberPoints: 2860,
  memberDayTimes: 7,
  maxGoodsType: 'A',
  goodsTypeCount: 12,
  ranking: 0,
  goodsHeat: 25460,
  heatAverage: 8600,
  totalCost: 128600,
}

/** Differences for each member, so that all versions of the bill can be seen; listed in sandbox/README.md. */
const bills: Record<string, Partial<AnnualBill>> = {
  13800000001: { preferenceType: 0, preferenceTime: '2022-03-05 06:08:00' },
  13800000003: { isCost: 0, totalCost: 0, goodsHeat: 0, maxGoodsType: undefined },
  13800000004: {
    preferenceType: 2,
    preferenceTime: '2022-11-02 21:47:00',
    preferenceGoods: '黑芝麻核桃鲜牛奶（早餐热饮限定超长名字版本）(下架)',
    maxGoods: '黑芝麻核桃鲜牛奶（早餐热饮限定超长名字版本）',
    isTopTen: 0,
    maxGoodsType: 'I',
    goodsTypeCount: 36,
    ranking: 1,
  },
  13800000005: { activityTimes: 0, memberDayTimes: 0, maxGoodsType: 'D', ranking: 7 },
  13800000006: { maxGoodsType: 'G', ranking: 2, costTimes: 126 },
  13800000007: { maxGoodsType: 'C', ranking: 3 },
}
const nobody: AnnualBill = { isOldUser: 0, isCost: 0, heatAverage: 8600 }

// The member's entry is laid over the full bill, so an explicit undefined there takes
// `maxGoodsType` out of the JSON answer. A member without an entry gets `nobody`.
get<typeof api.getAnnualBill>('/corvel/annualInfo/getAnnualBill', ({ member: { mobile, nickName } }) => ({
  memberName: nickName,
  ...(Object.hasOwn(bills, mobile) ? { ...year, ...bills[mobile] } : nobody),
}))

/** The prizes: goods sent by post, coupons, or only a greeting. */
const prizes: (AnnualBillPrize & { coupon?: Omit<CouponKind, 'name'> })[] = [
  { prizeType: 0, prizeName: '小牛公仔' },
  { prizeType: 3, prizeName: '新年祝福' },
  { prizeType: 2, prizeName: '充值立减券', coupon: { couponType: 1, faceValue: 500, from: 2000, scenario: 2 } },
  { prizeType: 0, prizeName: '牛奶杯' },
  { prizeType: 1, prizeName: '鲜牛奶兑换券', coupon: { couponType: 6, faceValue: 0, from: 0 } },
]

const kept = state(() => ({ drawn: {} as Record<number, AnnualBillPrize> }))

/** Draws the prize of a member, once. */
function draw(member: Member): AnnualBillPrize {
  // Nothing is random: member 1 gets the first prize, 3 the recharge coupon, and 6 the first prize
  // again, as (6 - 1) % 5 is 0.
  const { coupon, prizeType, prizeName = '' } = prizes[(member.id - 1) % prizes.length]!
  if (coupon) grantCoupon(member, { ...coupon, name: prizeName, validTo: clock.text(30 * DAY) })
  // A new object, so that an address saved later doesn't end up in the shared list of prizes.
  return { prizeType, prizeName, address: '', isGift: 0 }
}

// `??=` calls draw only while nothing is kept, so a repeated request grants no second coupon. Once
// an address is saved, the answer contains it.
post<typeof api.getAnnualBillPrize>('/corvel/annualInfo/getAnnualBillPrize', ({ member }) => kept.drawn[member.id] ??= draw(member))

post<typeof api.saveAddress>('/corvel/annualInfo/saveAddress', ({ member, body }) => {
  const prize = kept.drawn[member.id]
  // Only goods (type 0) are posted, and the name and type in the request must match the prize that
  // was drawn.
  if (!prize || prize.prizeType !== 0 || body.prizeName !== prize.prizeName || Number(body.prizeType) !== 0) return refuse(500, '您没有需要寄送的奖品')
  if (prize.isGift) refuse(500, '收货地址已提交，无法修改')
  if (!body.address) refuse(500, '请选择收货地址')
  // Changes the kept prize in place; `isGift` 1 then blocks a second address.
  Object.assign(prize, { address: body.address, isGift: 1 })
})

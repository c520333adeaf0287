/*
 * Offers pools of coupons that members of one level can claim again in each week or month, and
 * answers with the texts on benefits. The list and the claim count through the same fetched map.
 * Its keys contain the start of the present term, so a new term starts at zero without anything
 * being reset.
 */
import type * as api from '../../src/api'
import type * as couponApi from '../../src/api/coupon'
import type { EquityCouponPool, PoolCoupon } from '../../src/api/records/level'
import type { Member } from '../accounts'
import { chainTime } from '../../src/common/date'
import { open, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** Coupons that members of one level can claim every week or month; face values in yuan, or as the factor paid. */
interface Pool {
  level: number
  name: string
  renewed: 'week' | 'month'
  /**
   * The number of times is for each member and term. A picture, where there is one, is shown as
   * the card's surface.
   */
  coupons: { code: string, name: string, couponType: number, faceValue?: number, picture?: string, times: number }[]
}

export const pools: Record<string, Pool> = {
  501: { level: 2, name: '银卡好券', renewed: 'month', coupons: [
    { code: 'YK1', name: '鲜奶茶立减券', couponType: 1, faceValue: 3, times: 1 },
    { code: 'YK2', name: '早餐折扣券', couponType: 2, faceValue: 0.9, times: 2 },
  ] },
  502: { level: 3, name: '金卡好券', renewed: 'week', coupons: [
    { code: 'JK1', name: '鲜奶茶立减券', couponType: 1, faceValue: 5, times: 2 },
    { code: 'JK2', name: '全场折扣券', couponType: 2, faceValue: 0.85, times: 1 },
    { code: 'JK3', name: '新品试饮券', couponType: 6, picture: '/pictures/drink-milktea-taro.svg', times: 1 },
  ] },
  503: { level: 4, name: '黑金好券', renewed: 'month', coupons: [
    { code: 'HJ1', name: '任意饮品兑换券', couponType: 6, times: 2 },
  ] },
}

/**
 * Counts of past terms stay in the map under keys that are no longer asked for.
 */
const fetched = state(() => ({ times: new Map<string, number>() }))

/** The start of the present week (Monday) or month. */
const termOf = ({ renewed }: Pool) =>
  renewed === 'month'
    ? chainTime(clock.now()).startOf('month')
    : chainTime(clock.now())
        .startOf('day')
        .subtract((chainTime(clock.now()).day() + 6) % 7, 'day')
/**
 * The pool isn't part of the key, so coupon codes must be unique across pools. In a weekly pool
 * termOf goes back (day + 6) % 7 days: none on Monday (1), 6 on Sunday (0).
 */
const keyOf = (member: Member | undefined, id: string, code: string) => `${member?.id} ${code} ${termOf(pools[id]!).format('YYYY-MM-DD')}`
/**
 * The start takes 19 characters and the hyphen one, so the claim below cuts out the end with
 * slice(20). A change of this format breaks that cut.
 */
const validTime = (pool: Pool) =>
  `${termOf(pool).format('YYYY-MM-DD')} 00:00:00-${termOf(pool).add(1, pool.renewed).subtract(1, 'day').format('YYYY-MM-DD')} 23:59:59`

open.get<typeof api.getUserCouponsPoolList>('/corvel/decoration/diypagePage/getUserCouponsPoolListNew', ({ member }) => {
  const answer: EquityCouponPool = {}
  for (const [id, pool] of Object.entries(pools)) {
    const couponsInfo: Record<string, PoolCoupon> = {}
    // Without a login the key starts with "undefined", under which nothing is counted, so the full
    // number is shown.
    for (const { code, name, couponType, faceValue, picture, times } of pool.coupons) {
      couponsInfo[code] = {
        couponCode: code,
        couponReturn: { name, couponType, faceValue, validTime: validTime(pool), cardSurfaceUrlList: picture ? [picture] : [] },
        residueCount: times - (fetched.times.get(keyOf(member, id, code)) ?? 0),
        totalCount: times,
        matchingUserLevel: [pool.level],
      }
    }
    // Keyed by level, so a second pool for the same level would replace the first in the answer.
    answer[`level${pool.level}`] = { disableEquityIdList: [], equityInfo: { [id]: { couponsInfo } } }
  }
  return answer
})

post<typeof couponApi.getuserEquityCouponReceive>('/corvel/coupon/userEquityCouponReceive', ({ member, body }) => {
  const id = String(body.equityPoolId)
  const pool = pools[id]
  const coupon = pool?.coupons.find(({ code }) => code === body.couponCode)
  if (!pool || !coupon) return refuse(500, '优惠券不存在')
  // The level must match exactly; a higher level can't claim the coupons of a lower one.
  if (pool.level !== member.level) refuse(500, '您的会员等级暂不可领取')
  const key = keyOf(member, id, coupon.code)
  // Counts the present claim too. With 2 times allowed, the third claim gives 3 and is refused
  // before anything is stored.
  const times = (fetched.times.get(key) ?? 0) + 1
  if (times > coupon.times) refuse(500, '您已领取过该优惠券')
  fetched.times.set(key, times)
  // Yuan become fen and factors become percent: 3 gives 300, 0.9 gives 90. Coupons without a face
  // value get 0.
  grantCoupon(member, {
    name: coupon.name,
    couponType: coupon.couponType,
    faceValue: (coupon.faceValue ?? 0) * 100,
    from: 0,
    validTo: validTime(pool).slice(20),
  })
  // Success is sent through refuse as well, with code 200, to pass a message along with the number
  // of claims left.
  return refuse(200, '领取成功', coupon.times - times)
})

/** Descriptions of benefits that are loaded when the customer opens them. */
const descriptions: Record<string, string> = {
  5: '<p>新品上市前可到店免费试饮一杯。</p>',
  6: '<p>您的来电与留言优先接听、优先处理。<br><a href="/pages/my/vipCode/vipCode">到店请出示会员码</a></p>',
}
open.get<typeof api.getuserEquityDescription>('/corvel/equity/getById', ({ body }) =>
  descriptions[body.id] ? { description: '', equityPool: { description: descriptions[body.id] } } : refuse(500, '权益不存在'))

/**
 * The amounts in this text are fixed and don't follow the rules in the code, so both have to be
 * changed together.
 */
const guide = `
<h3>会员等级</h3>
<p>会员共分四级，按滚动365天内使用储值余额购买实物商品的实付金额计算：</p>
<table><tr><th>等级</th><th>余额消费</th></tr><tr><td>Ossel粉会员</td><td>注册即享</td></tr><tr><td>银卡会员</td><td>满1元</td></tr><tr><td>金卡会员</td><td>满200元</td></tr><tr><td>黑金会员</td><td>满500元</td></tr></table>
<h3>保级</h3>
<p>金卡、黑金会员自升级之日起12个月内余额消费分别满200元、500元，等级有效期顺延一年。</p>
<h3>积分</h3>
<p>使用储值余额购买实物商品，实付金额每满10元可得1积分。会员生日周内，金卡会员得1.5倍、黑金会员得2倍积分。</p>`
open.get<typeof api.getAppEquity>('/corvel/equity/getAppEquity', () => ({ equityDescription: [{ description: guide }] }))

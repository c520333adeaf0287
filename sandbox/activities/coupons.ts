import type * as activApi from '../../src/api/activ'
import type { CouponClaimPicture } from '../../src/api/records/decoration'
import type { Member } from '../accounts'
import { get, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { benefitOf, claim } from '../communities/benefits'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** Coupons on decorated pages; each member can claim one of each kind. Face values in fen or percent. */
const offers = [
  { code: 'LQ01', name: '鲜奶茶立减券', couponType: 1, faceValue: 500, from: 2000 },
  { code: 'LQ02', name: '早餐8.5折券', couponType: 2, faceValue: 85, from: 0 },
  { code: 'LQ03', name: '满50减10券', couponType: 1, faceValue: 1000, from: 5000 },
  { code: 'LQ04', name: '新品尝鲜券', couponType: 6, faceValue: 0, from: 0, gone: true },
]

const claimed = state(() => ({ by: new Set<string>() }))
const key = (member: Member | undefined, code: string) => `${member?.id} ${code}`

/** The picture that claims a coupon; a "slip" is narrower than a "ticket". */
export const couponPicture = (code: string, member?: Member, form: 'ticket' | 'slip' = 'ticket'): CouponClaimPicture => ({
  name: offers.find(offer => offer.code === code)!.name,
  activityId: code,
  picUrl: `/pictures/${form}-${code}.svg`,
  hotJumpType: 1,
  couponReceivedFlag: claimed.by.has(key(member, code)),
})

get<typeof activApi.joinActivityApplet>('/corvel/communityActivity/joinActivityApplet', ({ member, body }) => {
  const offer = offers.find(offer => offer.code === body.requestCode)
  // benefits of community groups are claimed by the same path
  if (!offer) return claim(member, benefitOf(body.requestCode))
  const { code, gone, ...coupon } = offer
  if (claimed.by.has(key(member, code))) refuse(500, '您已领取过该优惠券')
  if (gone) refuse(500, '优惠券已抢光，下次早点来哦')
  claimed.by.add(key(member, code))
  grantCoupon(member, { ...coupon, validTo: clock.text(30 * DAY) })
  return null
})

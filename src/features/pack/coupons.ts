import type { PackedCoupon } from './PackCoupons.vue'
import type { CouponInfo } from '@/api/records/pack'
import { faceText } from '@/features/coupon/coupon'

/** The coupons of a pack as its card shows them. */
export const packedCoupons = (coupons: CouponInfo[] = []): PackedCoupon[] => coupons.map(({ couponsName, couponType, faceValue, number, validDate, type }) => {
  const several = (number ?? 0) > 1
  return {
    face: faceText(couponType, faceValue, 'yuan'),
    count: several ? `X${number}张` : undefined,
    name: `${couponsName}${several ? `*${number}` : ''}`,
    validDate,
    gift: type === 2,
  }
})

import type { CouponPointsSummary } from '@/api/records/member'
import type { CouponPage, RechargeCouponOffer } from '@/api/records/wallet'
import { get, post } from './endpoint'

// Coupons

/** The user's coupons page by page, with the count per coupon kind; `api/activ` has another function of this name. */
export const getCouponList = get<CouponPage>('/corvel/coupon/query2', { none: { list: [] } })
/** Coupon counts per kind for the tabs of the coupon pages (`usable` 1 or 0). */
export const brandCode = get('/corvel/coupon/couponSum', { sets: { brandCode: 'kvo' } })
/** The user's coupon count and points. */
export const getUserCouponSumPointsAPI = get<CouponPointsSummary>('/corvel/coupon/getUserCouponSumPoints', { reads: true })
/** The coupons usable for a recharge. */
export const getRechargeCoupon = post<RechargeCouponOffer>('/corvel/coupon/couponMemberEnabledRecharge2', { none: {} })
/** Claims a benefit coupon; the answer is the number left. */
export const getuserEquityCouponReceive = post<number>('/corvel/coupon/userEquityCouponReceive', { number: true })
/** Sets an expiry reminder for a coupon. */
export const saveCouponUsableNoticeRecord = post('/corvel/coupon/saveCouponUsableNoticeRecord')

import type { JumpLink } from '@/api/records/decoration'
import type { Answer } from '@/api/types'
import type { CouponTerms } from '@/features/coupon/coupon'
import { getRegisterCoupon } from '@/api'
import { USUAL } from '@/api/endpoint'
import { globalData } from '@/globalData'

export interface RegisterCoupon extends CouponTerms {
  couponType: number
  /** yuan, or the factor paid */
  faceValue?: number
  cardSurfaceUrlList?: string[]
  name: string
  useScope?: string
  couponSum?: number
}

export interface RegisterGift {
  /** 1 coupons, else a picture */
  popupType: number
  coupons?: RegisterCoupon[]
  popupPicture?: string
  popupLink?: JumpLink['jumpUrl']
  aliCardId?: string
}

/** Claims the register gift of a new member; no `data`: there is none. Can be repeated, as the back end gives it only once. */
export function joinRegisterActivity(shopId: string | number = globalData.shopId || ''): Promise<Answer<RegisterGift>> {
  return getRegisterCoupon({ ...USUAL, isShowModel: true, shopId, registerId: globalData.registerId || '' }) as Promise<Answer<RegisterGift>>
}

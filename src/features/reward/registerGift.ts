import type { JumpLink } from '@/api/records/decoration'
import type { Answer } from '@/api/types'
import type { CouponTerms } from '@/features/coupon/coupon'
import { getRegisterCoupon } from '@/api'
import { USUAL } from '@/api/endpoint'
import { globalData } from '@/globalData'

export interface RegisterCoupon extends CouponTerms {
  couponType: number
  /** yuan, or the share that is paid */
  faceValue?: number
  cardSurfaceUrlList?: string[]
  name: string
  useScope?: string
  couponSum?: number
}

export interface RegisterGift {
  /** 1 coupons, anything else a picture */
  popupType: number
  coupons?: RegisterCoupon[]
  popupPicture?: string
  popupLink?: JumpLink['jumpUrl']
  aliCardId?: string
}

/** Joins the register-gift activity that brought the new member, and answers what he gets; without data that is nothing. Who joins again gets nothing twice. */
export function joinRegisterActivity(shopId: string | number = globalData.shopId || ''): Promise<Answer<RegisterGift>> {
  return getRegisterCoupon({ ...USUAL, isShowModel: true, shopId, registerId: globalData.registerId || '' }) as Promise<Answer<RegisterGift>>
}

import type { JumpLink } from '@/api/records/decoration'
import type { CouponTerms } from '@/common/coupon'
import { getRegisterCoupon } from '@/api'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'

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

/** Joins the register-gift activity that brought the new member, and answers what he gets. */
export async function joinRegisterActivity(shopId: string | number = globalData.shopId || ''): Promise<RegisterGift | undefined> {
  const answer = await getRegisterCoupon({ isHeader: true, isVerified: 1, isShowModel: true, shopId, registerId: globalData.registerId || '' })
  if (!answer.ok) void shell.toast(answer.message)
  else if (!answer.data) void shell.switchTab(HOME)
  return answer.data as RegisterGift | undefined
}

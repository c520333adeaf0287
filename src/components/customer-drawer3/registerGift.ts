import type { JumpLink } from '@/api/records/decoration'
import { getRegisterCoupon } from '@/api'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'

export interface RegisterCoupon {
  couponType: number
  /** yuan, or the share that is paid */
  faceValue?: number
  cardSurfaceUrlList?: string[] | null
  name: string
  validTime?: string
  useScope?: string
  useScopeList?: { store?: string, goods?: string } | null
  /** 3: for the mall, in the ways of `deliveryType` */
  writeOffScenario?: number
  deliveryType?: number | null
  timePeriodValid?: string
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

const mallScopes = ['限会员商城使用', '限快递到家商品', '限到店自提商品']

/** Where a coupon can be used; nothing when it doesn't say. */
export function scopeText({ useScopeList, writeOffScenario, deliveryType }: RegisterCoupon): string {
  if (!useScopeList) return ''
  return writeOffScenario === 3 ? mallScopes[deliveryType ?? 0] ?? '' : [useScopeList.store, useScopeList.goods].filter(Boolean).join('｜')
}

import type { UserCoupon } from './wallet'

/** A coupon as a checkout offers it. */
export interface OfferedCoupon extends UserCoupon {
  /** why this order can't use it */
  unavailableReason?: string
  /** 0: it can't be chosen either */
  canUseFlag?: number
}

/** The coupons of a member at a checkout, and the one that the back end suggests. */
export interface CouponOffer {
  ableCouponList?: OfferedCoupon[]
  couponBillNo?: string
  couponType?: number
  /** yuan; for a discount the factor paid */
  faceValue?: number
  /** fen; the hint shows only for orders above this amount */
  amount?: number
}

/** A gift card as a checkout offers it. */
export interface OfferedGiftCard {
  id: number
  giftCardNo: string
  surfacePic?: string
  /** fen */
  balance: number
  /** YYYY-MM-DD HH:mm:ss */
  validEndTime?: string
  /** 0 must be activated, 1 is being given away, 2 belongs to its holder, 3 and 4 have expired */
  status: number
  cardHolderId?: number
}

/** One of two lists in the answer: first the unusable cards, then the usable ones. */
export interface GiftCardOffer { count?: number, giftCardBuyRecordList?: OfferedGiftCard[] }

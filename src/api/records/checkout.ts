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
  /** yuan; of a discount the share that is paid */
  faceValue?: number
  /** fen; there is no word of it for orders up to this amount */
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

/** The answer holds two: the cards that can't be used, then those that can. */
export interface GiftCardOffer { count?: number, giftCardBuyRecordList?: OfferedGiftCard[] }

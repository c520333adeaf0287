export interface RewardPrize {
  id: number
  /** 1 coupon, 2 lottery chance, 3 points */
  type: number
  integral?: number
  couponsName?: string
  /** for an issued coupon: start of its validity */
  enableDate?: string
  /** end of its validity */
  validDate?: string
  lotteryName?: string
  lotteryId?: number
}

export interface RewardNotice {
  /** 1 is a list of prizes, anything else a picture */
  popupType: number
  prizeList?: RewardPrize[]
  popupPicture?: string
  popupLink?: string
}

interface Prize { id?: number, name: string, num?: number }

export interface OrderPrize {
  couponList?: Prize[]
  lotteryList?: Prize[]
  integralList?: { num?: number }[]
}

export interface PayGiftCoupon {
  couponType: number
  /** tenths for discount coupons, fen for all others */
  faceValue: number
  name: string
  couponSum: number
}

export interface PayGiftActivity {
  couponReturnList?: PayGiftCoupon[]
  marketPayPolitelyVoteDTO?: { id: number, startTime?: string, endTime?: string, activityName?: string }
}

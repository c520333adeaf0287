/** A coupon that a community's benefit brings. */
export interface CommunityCoupon {
  name: string
  /** see `couponTypeName()` */
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue: number
  /** where it can be used, in few words */
  ableChannels?: string
  validTime?: string
  /** number of coupons of this kind */
  num?: number
  /** used: 0 in a store, 1 for a delivery, 2 for a recharge, 3 in the mall */
  writeOffScenario?: number
  /** page on which a mall coupon is used */
  url?: string
}

/** What the chain gives to members of a store's community group. */
export interface CommunityActivity {
  id: number
  /** 2 runs, 3 pauses, else it hasn't begun or is over */
  activityStatus: number
  /** picture above the coupons */
  indexBackPic?: string
  /** picture that fills a page */
  kvoBackPic?: string
  /** the rules as HTML, partly escaped with backslashes */
  context?: string
  couponsDTOList?: CommunityCoupon[]
  /** whether the member's level may take part */
  levelLimitFlag?: boolean
  /** for a claim with photos: the least number of photos */
  limitPicCount?: number
  pageTitle?: string
}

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
  /** how many of it */
  num?: number
  /** 0 in a store, 1 delivered, 2 a recharge, 3 the mall */
  writeOffScenario?: number
  /** of the mall: the page on which it is used */
  url?: string
}

/** What the chain gives to those who have joined the group of a store. */
export interface CommunityActivity {
  id: number
  /** 2 runs, 3 pauses, else it hasn't begun or is over */
  activityStatus: number
  /** above the coupons, and filling a page */
  indexBackPic?: string
  kvoBackPic?: string
  /** the rules as HTML, some of it escaped by backslashes */
  context?: string
  couponsDTOList?: CommunityCoupon[]
  /** the member's level may take part */
  levelLimitFlag?: boolean
  /** of a claim by photos: how many at least, and the page's title */
  limitPicCount?: number
  pageTitle?: string
}

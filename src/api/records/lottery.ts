export interface LotteryActivity {
  activityCode: string
  /** 1 not started, 2 running, 3 paused, 4 ended */
  activityStatus: number
  /** 2: sharing the lottery earns draws */
  accessRules?: number
  /** 1: the lottery can be shared */
  shareFlag?: number
  shareTitle?: string
  sharepicUrl?: string
  /** 1: points can be exchanged for draws */
  integralRuleSwitch?: number
  integralRuleContent?: { integralNumForOneTimes?: number }
  /** 1: not for the chain's staff */
  blacklistType?: number
  /** YYYY-MM-DD HH:mm:ss */
  endTime?: string
}

/** A cell of the prize board, in reading order without the middle one. */
export interface LotteryPrizeCell {
  prizeId: number
  image?: string
  /** only in the first cell: two pictures joined by ",", first the page's background */
  background?: string
}

export interface DrawResult {
  prizeId: number
  /** 1 no prize; in a `PrizeRecord` 1 is a coupon */
  prizeType: number
  prizeName?: string
  prizeImage?: string
}

export interface LotteryWinner { mobile: string, prizeName: string }

/** A prize that a member has won. */
export interface PrizeRecord {
  id: number
  /** what `id` is called in the list of all lotteries */
  recordId?: number
  activityId: number
  activityStatus?: number
  /** 1 coupon, 2 goods, 3 points */
  prizeType: number
  prizeName: string
  image?: string
  lotteryDate?: string
  /** for goods: 1 collected in a store, 2 sent by post */
  receiveType?: number
  /** how the goods are collected */
  receiveExplain?: string
  /** for points: 1 credited, 0 failed */
  receivingStatus?: number
  addressName?: string
  addressMobile?: string
  addressProvince?: string
  addressCity?: string
  addressDistrict?: string
  addressBusiness?: string
  addressEstate?: string
  addressAddress?: string
  logisticsName?: string
  logisticsNo?: string
  /** MM-DD */
  expectShippingDate?: string
  /** the last moment to claim it */
  deadlineDate?: string
}

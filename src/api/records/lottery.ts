export interface LotteryActivity {
  activityCode: string
  /** 1 not started, 2 running, 3 paused, 4 ended */
  activityStatus: number
  /** 2: who shares it earns draws */
  accessRules?: number
  /** 1: there is a card to be shared */
  shareFlag?: number
  shareTitle?: string
  sharepicUrl?: string
  /** points can be given for draws */
  integralRuleSwitch?: number
  integralRuleContent?: { integralNumForOneTimes?: number }
  /** 1: not for the chain's own people */
  blacklistType?: number
  /** YYYY-MM-DD HH:mm:ss */
  endTime?: string
}

/** A cell of the board, in its order from the top left, the middle left out. */
export interface LotteryPrizeCell {
  prizeId: number
  image?: string
  /** of the first: two pictures, joined by ",", of which the first lies behind the page */
  background?: string
}

export interface DrawResult {
  prizeId: number
  /** 1 is no prize; a record calls a coupon so */
  prizeType: number
  prizeName?: string
  prizeImage?: string
}

export interface LotteryWinner { mobile: string, prizeName: string }

/** A prize that a member has won. */
export interface PrizeRecord {
  id: number
  /** the name of the same record in the list of all lotteries */
  recordId?: number
  activityId: number
  activityStatus?: number
  /** 1 coupon, 2 a thing, 3 points */
  prizeType: number
  prizeName: string
  image?: string
  lotteryDate?: string
  /** of a thing: 1 collected in a store, 2 sent by post */
  receiveType?: number
  /** how it is collected */
  receiveExplain?: string
  /** of points: 1 credited, 0 that has failed */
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

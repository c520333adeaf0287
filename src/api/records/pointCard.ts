/** The member's running point card; it counts money spent, or orders. */
export interface ResidentPointCard {
  joinId: number
  joinActivityId?: number
  /** 1 running, 8 completed, 9 failed, 10 no rewards left */
  status: number
  /** 0: the member hasn't been told yet that it is completed */
  isSee?: number
  /** 1: the member has received the reward */
  receivingStatus?: number
  /** what it counts: 0 money, 1 orders */
  pointCardActivityType?: number
  pointCardType?: number
  /** fen or orders still missing */
  amountDifference?: number
  /** seconds left */
  timeDifference?: number
}

/** The progress of a point card; money in fen. */
export interface PointCardProgress {
  /** what it counts: 0 money, 1 orders */
  pointCardActivityType: number
  activityMoney?: number
  cumulativeMoney?: number
  activityCount?: number
  cumulativeCount?: number
}

/** A purchase or refund that counts for a point card. */
interface PointCardRecord {
  /** YYYY-MM-DD HH:mm:ss */
  payTime?: string
  /** fen */
  money: number
  shopName?: string
  /** 1 bought, 2 refunded, 3 added by the chain */
  orderType: number
  /** false: doesn't count for the card */
  isAccumulation?: boolean
}

/** A point card, joined or not. */
export interface PointCardDetail extends PointCardProgress {
  /** only once joined: 1 running, 2 activity ended, 8 completed, 9 failed, 10 no rewards left */
  status?: number
  /** only once joined: seconds left */
  timeDifference?: number
  activityName?: string
  activityPic?: string
  /** days to complete it, from joining on */
  activityValidity?: number
  /** 0: reminders are off */
  isSign?: number
  isShare?: boolean
  shareTitle?: string
  sharePic?: string
  /** the prize: `number` in all, `receiveNumber` already claimed; `receivingStatus` 1: the member has received it */
  marketWelfareCouponDTO?: { number?: number, receiveNumber?: number, imageUrl?: string, couponsName?: string, receivingStatus?: number, cardDetailId?: number }
  marketProtocolDTO?: { protocolName?: string, protocolContent?: string }
  recordDTOList?: PointCardRecord[]
}

/** The reward of a completed point card. */
export interface PointCardSuccess { imageUrl?: string, couponsName?: string, recordId?: number }

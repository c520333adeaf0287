/** The member's running point card; it collects what is spent, or orders. */
export interface ResidentPointCard {
  joinId: number
  joinActivityId?: number
  /** 1 running, 8 completed, 9 failed, 10 nothing left to win */
  status: number
  /** 0: nobody has told him yet that it is completed; 1: he has the reward */
  isSee?: number
  receivingStatus?: number
  /** 0 collects money, 1 orders */
  pointCardActivityType?: number
  pointCardType?: number
  /** fen or orders still to go; seconds left */
  amountDifference?: number
  timeDifference?: number
}

/** How far a point card is; money in fen. */
export interface PointCardProgress {
  /** 0 collects money, 1 orders */
  pointCardActivityType: number
  activityMoney?: number
  cumulativeMoney?: number
  activityCount?: number
  cumulativeCount?: number
}

/** What was bought for a point card, or given back. */
interface PointCardRecord {
  /** YYYY-MM-DD HH:mm:ss */
  payTime?: string
  /** fen */
  money: number
  shopName?: string
  /** 1 bought, 2 refunded, 3 added by the chain */
  orderType: number
  /** false: it doesn't count for the card */
  isAccumulation?: boolean
}

/** A point card, whether the member has joined it or not. */
export interface PointCardDetail extends PointCardProgress {
  /** of a card that was joined: 1 running, 2 its activity has ended, 8 completed, 9 failed, 10 nothing left to win */
  status?: number
  /** of such a card: seconds left */
  timeDifference?: number
  activityName?: string
  activityPic?: string
  /** days from joining on */
  activityValidity?: number
  /** 0: the member doesn't want to be reminded */
  isSign?: number
  isShare?: boolean
  shareTitle?: string
  sharePic?: string
  /** the prize: how many there are, how many are gone, and 1 where the member has his */
  marketWelfareCouponDTO?: { number?: number, receiveNumber?: number, imageUrl?: string, couponsName?: string, receivingStatus?: number, cardDetailId?: number }
  marketProtocolDTO?: { protocolName?: string, protocolContent?: string }
  recordDTOList?: PointCardRecord[]
}

/** What a completed point card has brought. */
export interface PointCardSuccess { imageUrl?: string, couponsName?: string, recordId?: number }

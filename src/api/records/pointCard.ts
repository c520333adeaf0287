/** The member's running point card; it collects what is spent, or orders. */
export interface ResidentPointCard {
  joinId: number | string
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

/** What a completed point card has brought. */
export interface PointCardSuccess { imageUrl?: string, couponsName?: string, recordId?: number | string }

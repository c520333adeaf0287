/** The member's running point card; it collects what is spent, or orders. */
export interface ResidentPointCard {
  joinId: number | string
  /** 1 running, 8 completed */
  status: number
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

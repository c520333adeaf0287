/** A member's year. Two campaigns read it, each with a meaning of its own for `costTimes` and `preferenceGoods`. */
export interface AnnualBill {
  memberName?: string
  /** 0 a new member */
  isOldUser?: number
  /** 1: has bought something */
  isCost?: number
  /** YYYY-MM-DD HH:mm:ss */
  firstTime?: string
  totalDays?: number
  /** days on which the member came to a store */
  days?: number
  /** orders by phone */
  useTimes?: number
  /** the visit that is told: 0 earlier than usual, 1 plain, 2 later */
  preferenceType?: number
  preferenceTime?: string
  preferenceGoods?: string
  maxGoods?: string
  costTimes?: number
  /** 1: the favourite is among the ten best sellers */
  isTopTen?: number
  /** seasonal editions that were tried */
  activityTimes?: number
  memberPoints?: number
  memberDayTimes?: number
  /** A to I */
  maxGoodsType?: string
  goodsTypeCount?: number

  // the energy bill
  /** what the energy is compared with: 0 to 3, else people warmed */
  ranking?: number
  /** kcal */
  goodsHeat?: number
  heatAverage?: number
  /** none or 0: nothing was spent */
  totalCost?: number
}

export interface AnnualBillPrize {
  /** 0 is posted, 1 and 2 are coupons, 3 needs nothing more */
  prizeType?: number
  prizeName?: string
  address?: string
  /** 1: the address is saved for good */
  isGift?: number
}

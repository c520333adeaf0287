/** A member's year. Two campaigns use it; `costTimes` and `preferenceGoods` differ in meaning between them. */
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
  /** time of the visit that is told: 0 earlier than usual, 1 usual, 2 later */
  preferenceType?: number
  preferenceTime?: string
  preferenceGoods?: string
  maxGoods?: string
  costTimes?: number
  /** 1: the favourite goods is one of the ten best sellers */
  isTopTen?: number
  /** seasonal goods that the member has tried */
  activityTimes?: number
  memberPoints?: number
  memberDayTimes?: number
  /** A to I */
  maxGoodsType?: string
  goodsTypeCount?: number

  // only for the energy bill
  /** what the energy is compared with: 0 to 3 a thing, else the number of people it would warm */
  ranking?: number
  /** kcal */
  goodsHeat?: number
  heatAverage?: number
  /** absent or 0: nothing was spent */
  totalCost?: number
}

export interface AnnualBillPrize {
  /** 0 sent by post, 1 and 2 coupons, 3 nothing more to do */
  prizeType?: number
  prizeName?: string
  address?: string
  /** 1: the address was saved and can't be changed */
  isGift?: number
}

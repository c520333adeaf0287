/** Groups in which a goods of the mall is bought together. Money in fen, times YYYY-MM-DD HH:mm:ss. */
import type { GroupActivity } from './mall'

/** One member's order in a group; status and numbers are those of the group. */
export interface ClubOrder {
  id: number
  orderId: number | string
  clubGroupId: string
  clubTogetherId: number
  ladderId: number
  /** people needed */
  needNumber: number
  /** people who have joined */
  number: number
  /** 1 forming, 2 complete, 3 failed; 4 this order was refunded */
  status: number
  userAvatar?: string
  userNickname?: string
  endTime?: string
}

/** A group, as it looks to the member who asks. */
export interface ClubTogetherPageInfo {
  /** the captain's first */
  clubOrderList?: ClubOrder[]
  allCancel?: boolean
  onlyOneOrderButRefund?: boolean
  clubEndTime?: string
  lastAllowedCount?: number
  /** people who have bought the goods in a group */
  buyCount?: number
  buyerAvatar?: string[]
  commanderNickName?: string
  /** the member's own order; `togetherStatus`: the chosen group was full, so he was moved to another (1) or opened a new one (2) */
  selfOrder?: { orderNo: string, orderId: number | string, togetherStatus?: number }
  goodsName?: string
  goodsPicture?: string
  minGroupPrice?: number
  /** what the group saves */
  discountPrice?: number
  /** price without a group */
  rawPrice?: number
  clubTogetherDetail?: GroupActivity
}

/** A group that others have opened and that still has places. */
export interface OpenClub {
  /** the captain's order first */
  orderList?: ClubOrder[]
  lastCount: number
  endTime: string
}

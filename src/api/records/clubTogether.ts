/** Groups in which a goods of the mall is bought together. Money in fen, times YYYY-MM-DD HH:mm:ss. */
import type { GroupActivity } from './mall'

/** A member's order in a group, with what holds for the whole group. */
export interface ClubOrder {
  id: number
  orderId: number | string
  clubGroupId: string
  clubTogetherId: number
  ladderId: number
  /** people that it takes, and that have joined */
  needNumber: number
  number: number
  /** 1 forming, 2 complete, 3 failed; 4: this order's money has gone back */
  status: number
  userAvatar?: string
  userNickname?: string
  endTime?: string
}

/** A group as one viewer sees it. */
export interface ClubTogetherPageInfo {
  /** the captain's first */
  clubOrderList?: ClubOrder[]
  /** all orders were cancelled; the only one was refunded */
  allCancel?: boolean
  onlyOneOrderButRefund?: boolean
  clubEndTime?: string
  lastAllowedCount?: number
  /** people who have bought the goods in any group */
  buyCount?: number
  buyerAvatar?: string[]
  commanderNickName?: string
  /** the viewer's own; `togetherStatus`: the chosen group was full, so that he came 1 into another one, 2 to lead a new one */
  selfOrder?: { orderNo: string, orderId: number | string, togetherStatus?: number }
  goodsName?: string
  goodsPicture?: string
  minGroupPrice?: number
  /** saved by it */
  discountPrice?: number
  /** bought alone */
  rawPrice?: number
  clubTogetherDetail?: GroupActivity
}

/** A group that others have opened and that still has places. */
export interface OpenClub {
  /** the captain's first */
  orderList?: ClubOrder[]
  lastCount: number
  endTime: string
}

/** A member's time capsule; to change it, the whole record is sent. */
export interface TermBeginsRecord {
  /** the wish */
  termMessage?: string
  /** 1: written this term; else an earlier one */
  isNew?: number
  /** the member's comment on the earlier wish */
  comment?: string
  userName?: string
  /** coupon for the wish: 0 can be claimed, 1 received, 2 none left; `prizeStatus2`: the same for the comment */
  prizeStatus?: number
  prizeStatus2?: number
}

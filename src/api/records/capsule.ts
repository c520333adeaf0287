/** A member's time capsule. A change sends the whole record back. */
export interface TermBeginsRecord {
  /** the wish */
  termMessage?: string
  /** 1: for this term; otherwise it was written for an earlier one */
  isNew?: number
  /** what the member says of an earlier wish */
  comment?: string
  userName?: string
  /** the coupon for a wish, and the one for a comment: 0 to be had, 1 received, 2 all gone */
  prizeStatus?: number
  prizeStatus2?: number
}

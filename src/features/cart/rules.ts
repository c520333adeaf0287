/** Where the cart of a page follows other rules than the menu's. */
export interface CartRules {
  /** whatever changes goes to the promotion with which the whole cart saves most */
  choosesBest?: boolean
  /** where the customer can choose, full-minus promotions come first */
  fullMinusFirst?: boolean
  /** what lines under a promotion say of themselves to the back end */
  isPackage?: 0 | 1
  /** one mark for all time-limited discounts */
  limitedMark?: string
}

export const SEARCH_RULES: CartRules = { choosesBest: true }
export const SCAN_RULES: CartRules = { fullMinusFirst: true }
export const CHECKOUT_RULES: CartRules = { isPackage: 0, limitedMark: '限时折扣' }

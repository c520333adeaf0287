/** How the cart of a page differs from the menu's. */
export interface CartRules {
  /** each change moves the line to the promotion that saves most in the whole cart */
  choosesBest?: boolean
  /** lists full-minus promotions before time-limited discounts */
  fullMinusFirst?: boolean
  /** `isPackage` that lines under a promotion send to the back end */
  isPackage?: 0 | 1
  /** one label for all time-limited discounts */
  limitedMark?: string
}

export const SEARCH_RULES: CartRules = { choosesBest: true }
export const SCAN_RULES: CartRules = { fullMinusFirst: true }
export const CHECKOUT_RULES: CartRules = { isPackage: 0, limitedMark: '限时折扣' }

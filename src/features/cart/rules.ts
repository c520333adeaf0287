/** How the cart of a page differs from the menu's. */
export interface CartRules {
  /** each change moves the line to the promotion that saves most in the whole cart */
  choosesBest?: boolean
  /** lists full-minus promotions before time-limited discounts */
  fullMinusFirst?: boolean
}

export const SEARCH_RULES: CartRules = { choosesBest: true }
export const SCAN_RULES: CartRules = { fullMinusFirst: true }

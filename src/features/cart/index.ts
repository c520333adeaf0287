/**
 * The money rules of a store cart. A cart is a plain record that is never changed: each change gives a
 * new one, or a refusal that says why, and `settle` works out everything that follows from its lines.
 *
 *     let cart: Cart = {}
 *     const change = addPieces(cart, line, 2)        // setQuantity sets the count instead; 0 takes it out
 *     if (change.refused !== undefined) toast(change.refused)
 *     else cart = change.cart
 *     totals(cart)                                    // { payable, regular, pieces }, in fen
 *     alternatives(cart, line)                        // each with the cart as it would be
 *     const handoff: CartHandoff = { cartDataTemp: orderLines(cart), cartData: cart }
 *     cart = settle(kept)                             // a cart that was kept, or put together by hand
 *
 * Pages whose carts differ from the menu's pass their `CartRules` last.
 */
export { type ActivityAlternative, alternatives, bestAlternative } from './alternatives'
export { addPieces, type Change, chooseGift, counts, orderLines, setQuantity, totals } from './cart'
export { isGiftKind } from './fullMinus'
export { settle } from './pricing'
export { discountedPrice, newGroup, NO_ACTIVITY, promotionsOf } from './promotions'
export { type LineNews, renew } from './renew'
export * from './rules'
export { goodsKey, stockKey, takesOf } from './stock'
export type * from './types'

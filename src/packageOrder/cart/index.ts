/**
 * The money rules of a store cart. A cart is a plain record that is never changed: each change gives a
 * new one, or a refusal that says why, and `settle` works out everything that follows from its lines.
 */
export { type ActivityAlternative, alternatives } from './alternatives'
export { addPieces, type Change, chooseGift, counts, goodsKey, moveTo, NO_STOCK, orderLines, piecesOf, setQuantity, settle, stockLeft, totals } from './cart'
export { isGiftKind, share } from './fullMinus'
export { discountedPrice, newGroup, NO_ACTIVITY, type Promotion, promotionsOf } from './promotions'
export { stockKey, takesOf } from './stock'
export type * from './types'

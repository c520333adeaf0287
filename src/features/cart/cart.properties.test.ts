/*
 * Draws random menus and random quantity changes, fills carts through setQuantity and checks what
 * has to hold for whatever comes out: discounts add up, prices stay within bounds, stock isn't
 * oversold and the order of changes doesn't matter. Goods 1 is sold by itself, given as a gift and
 * part of the set meal, so that all three compete for the same 6 pieces.
 */
import type { Cart, CartLine } from '.'
import type { GiftGoodsEntry } from '@/api/records/menu'
import fc from 'fast-check'
import { expect, it } from 'vitest'
import { toFen } from '@/common/money'
import { orderLines, setQuantity, stockKey, takesOf, totals } from '.'

/**
 * The activityId drawn here is replaced in the menu by the rule's position, 1 to 3, so two rules
 * never share an id while goods of one promotion agree on its terms.
 */
const rule = fc.record({
  activityId: fc.integer({ min: 1, max: 3 }),
  fullMinusActivityType: fc.integer({ min: 1, max: 6 }),
  fullMinusType: fc.constantFrom(1, 2),
  fullMinusCount: fc.integer({ min: 1, max: 5 }),
  fullMinusAmount: fc.integer({ min: 1, max: 3000 }),
  fullMinusDiscount: fc.integer({ min: 0, max: 100 }).map(percent => percent / 100),
  fullMinusMoneyLimit: fc.option(fc.integer({ min: 1, max: 2000 }), { nil: undefined }),
  marketFullGiftActivityVo: fc.constant<GiftGoodsEntry[]>([
    { goodsId: 1, goodsName: '赠品', goodsPictureUrlList: [], goodsEntryRelationDTOList: [{ goodsId: 1, goodsStock: 6, amount: 1, price: 500 }] },
  ]),
})

// a set meal of two pieces of the first goods and one of the second
const meal: CartLine = {
  goodsId: 90,
  goodsGroupId: 90,
  propertyId: 1,
  isGroup: 1,
  name: '',
  pic: '',
  desc: '',
  quantity: 0,
  oldPrice: '20.00',
  price: '',
  attributeId: [],
  goodsStock: 6,
  preGoodsGroupBOList: [1, 1, 2].map(goodsId => ({ goodsId, specGroupItemId: [], attributeId: [], goodsStock: 6, quantity: 1 })),
}

// all goods of one promotion know the same rules
const menu = fc.tuple(fc.array(rule, { minLength: 3, maxLength: 3 }), fc.array(fc.record({
  fen: fc.integer({ min: 1, max: 5000 }),
  promotion: fc.integer({ min: 0, max: 3 }),
  limited: fc.option(fc.integer({ min: 0, max: 5000 })),
}), { minLength: 6, maxLength: 6 })).map(([rules, goods]) => goods.map(({ fen, promotion, limited }, index): CartLine => ({
  goodsId: index + 1,
  name: '',
  pic: '',
  desc: '',
  quantity: 0,
  oldPrice: (fen / 100).toFixed(2),
  price: '',
  specGroupItemId: [],
  attributeId: [],
  goodsStock: 6,
  marketFullMinusActivityList: promotion ? [{ ...rules[promotion - 1]!, activityId: promotion }] : [],
  marketTimeLimitDiscountList: limited === null ? [] : [{ activityId: 9, activityPrice: limited, discountsMoneyLimit: 700 }],
})).concat(meal))
/**
 * Pairs of an index in the menu and the quantity wanted, not the pieces to add. Index 6 is the set
 * meal, and 0 pieces takes the goods out.
 */
const taps = fc.array(fc.tuple(fc.integer({ min: 0, max: 6 }), fc.integer({ min: 0, max: 4 })), { maxLength: 14 })

/**
 * A refused change is skipped and the cart goes on as it was, since a refusal carries no cart.
 */
const fill = (goods: CartLine[], changes: [number, number][], start: Cart = {}) => changes.reduce<Cart>((cart, [index, pieces]) => {
  const change = setQuantity(cart, goods[index]!, pieces)
  return change.refused === undefined ? change.cart : cart
}, start)

it('spreads each discount to the fen, charges nobody less than nothing and sells no stock twice', () => {
  fc.assert(fc.property(menu, taps, (goods, changes) => {
    const cart = fill(goods, changes)
    for (const group of Object.values(cart)) {
      const lines = Object.values(group.goodsInfoData)
      // Compared in fen, because sums of yuan in floating point can miss by a tiny fraction.
      expect(lines.reduce((sum, line) => sum + toFen(line.discountAmount), 0)).toBe(toFen(group.discountsMoneyTotal))
      for (const line of lines) {
        expect(line.discountAmount).toBeGreaterThanOrEqual(0)
        expect(line.realPayAmount).toBeGreaterThanOrEqual(0)
        expect(toFen(line.price)).toBeGreaterThanOrEqual(0)
        expect(toFen(line.price)).toBeLessThanOrEqual(toFen(line.oldPrice))
      }
    }
    const { payable, regular } = totals(cart)
    expect(payable).toBeGreaterThanOrEqual(0)
    expect(payable).toBeLessThanOrEqual(regular)

    // Adds up the pieces by SKU over paid goods, set meals and gifts, as they all draw on one
    // stock.
    const used: Record<string, number> = {}
    for (const line of orderLines(cart)) {
      // The pieces are those for one unit of the line, hence the product with its quantity below.
      const takes = 'giftGoods' in line ? [{ key: stockKey(line.goodsId, line.specGroupItemId), pieces: 1 }] : takesOf(line)
      for (const { key, pieces } of takes) used[key] = (used[key] ?? 0) + pieces * line.quantity
    }
    // The 6 is the goodsStock that the goods, the parts of the meal and the gift are all given
    // above.
    for (const pieces of Object.values(used)) expect(pieces).toBeLessThanOrEqual(6)
  }))
})

// Each goods may occur only once here, because a second quantity would replace the first and
// reversing would change the result. Goods 1 and the meal are left out of the draw and quantities
// end at 4, below the stock of 6.
it('costs the same whatever the order of taps, and nothing is left of what was taken out again', () => {
  fc.assert(
    fc.property(
      menu,
      fc.uniqueArray(fc.tuple(fc.integer({ min: 1, max: 5 }), fc.integer({ min: 1, max: 4 })), { selector: ([index]) => index }),
      (goods, changes) => {
        const cart = fill(goods, changes)
        expect(totals(fill(goods, [...changes].reverse()))).toEqual(totals(cart))
        // The first goods after index 0 that isn't in use; if 1 to 5 are all taken, it is the set
        // meal at 6.
        const free = goods.findIndex((_, index) => index > 0 && !changes.some(([used]) => used === index))
        if (free > 0) {
          expect(
            fill(
              goods,
              [
                [free, 2],
                [free, 0],
              ],
              cart,
            ),
          ).toEqual(cart)
        }
      },
    ),
  )
})

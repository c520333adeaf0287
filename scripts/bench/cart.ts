/*
 * Times changes in carts of 60 and 120 lines. `fill` builds a cart from made-up goods with
 * promotions, `time` takes the median of 200 changes to it, and `cartTimes` returns the time for
 * 60 lines with the ratio of the two sizes.
 */
import type { Cart, CartLine } from '../../src/features/cart'
import { alternatives, setQuantity } from '../../src/features/cart'

/**
 * Goods 4 get a time-limited price of 604 and activities 5 and 9; goods 5 get no such price, and
 * activities 6 and 9.
 */
const offers = (index: number): Partial<CartLine> => ({
  marketTimeLimitDiscountList: index % 4 ? [] : [{ activityId: 50, label: '限时', activityPrice: 600 + index }],
  marketFullMinusActivityList: [1 + (index % 6), 9].map(activityId => ({
    activityId,
    goodsMark: `活动${activityId}`,
    fullMinusActivityType: (activityId % 4) + 1,
    fullMinusType: 1,
    fullMinusCount: 2,
    fullMinusDiscount: 0.8,
    fullMinusAmount: 300,
  })),
})

const line = (goodsId: number): CartLine => ({
  goodsId,
  name: `商品${goodsId}`,
  pic: '',
  desc: '',
  quantity: 0,
  oldPrice: (8 + goodsId / 100).toFixed(2),
  price: 0,
  specGroupItemId: [],
  attributeId: [],
  goodsStock: 99,
  ...offers(goodsId),
})

function fill(lines: number): Cart {
  let cart: Cart = {}
  for (let id = 1; id <= lines; id++) {
    const change = setQuantity(cart, line(id), 1 + id % 3)
    if (change.refused === undefined) cart = change.cart
  }
  return cart
}

/** Median in ms of a change of the cart and the choice of a line's promotion. */
function time(lines: number): number {
  const cart = fill(lines)
  const all = Array.from({ length: 200 }, (_, run) => {
    const start = performance.now()
    const change = setQuantity(cart, line(1 + run % lines), 2 + run % 5)
    if (change.refused === undefined) alternatives(change.cart, line(1 + run % lines))
    return performance.now() - start
  })
  return all.sort((a, b) => a - b)[100]!
}

export function cartTimes() {
  // Its result is dropped: it warms the code up, as a slow first measurement of 60 lines would
  // make `growth` look smaller.
  time(60)
  const change = time(60)
  return { change, growth: time(120) / change }
}

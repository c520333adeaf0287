/*
 * Checks the price text from amounts in fen: 1000 to 1500 with 200 and 700 off comes to 800 at
 * both ends, so a single price is shown.
 */
import { expect, it } from 'vitest'
import { priceText } from './price'

it.each([
  ['one price', [1000, 1000], '￥10.00'],
  ['several', [1000, 1500], '￥10.00~15.00'],
  ['the same off both ends', [1000, 1500, 200, 200], '￥8.00~13.00'],
  ['what makes both ends alike', [1000, 1500, 200, 700], '￥8.00'],
  ['nothing off the cheapest', [1000, 1500, 0, 200], '￥10.00~15.00'],
  ['all of it off', [1000, 1000, 1000, 1000], '￥0.00'],
])('%s', (_, [itemPriceMin, itemPriceMax, discountsPriceMin, discountsPriceMax], text) => {
  expect(priceText({ itemPriceMin, itemPriceMax, discountsPriceMin, discountsPriceMax })).toBe(text)
})

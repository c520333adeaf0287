/*
 * Works through small carts with known sums, stock limits and promotion choices, and compares them
 * with figures calculated by hand. line() turns short data into a goods, cartOf() puts goods in
 * one after the other through setQuantity, and promotion() and limited() make offers to spread
 * into them. Calls hand back the next cart, so a test can go on from an earlier one. Money is in
 * fen in the rules, totals and savings, but in yuan in the prices of lines and in an alternative's
 * discountsMoneyTotal.
 */
import type { Cart, CartLine, CartRules } from '.'
import type { FullMinusActivity, GiftGoodsEntry, TimeLimitDiscount } from '@/api/records/menu'
import { describe, expect, it } from 'vitest'
import { NO_STOCK } from '@/common/stock'
import {
  addPieces,
  alternatives,
  bestAlternative,
  chooseGift,
  goodsKey,
  orderLines,
  renew,
  SCAN_RULES,
  SEARCH_RULES,
  setQuantity,
  settle,
  totals,
} from '.'

type Goods = Partial<CartLine> & { id: number, yuan: string }

/**
 * The yuan become both oldPrice and price. The spread comes last, so a test can override any
 * default, such as the stock of 99.
 */
function line({ id, yuan, ...more }: Goods): CartLine {
  return {
    goodsId: id,
    name: `商品${id}`,
    pic: '',
    desc: '',
    quantity: 0,
    oldPrice: yuan,
    price: yuan,
    specGroupItemId: [],
    attributeId: [],
    goodsStock: 99,
    ...more,
  }
}

/** A cart with these goods, added one after the other. */
function cartOf(...goods: [Goods, pieces: number][]): Cart {
  return goods.reduce<Cart>((cart, [one, pieces]) => {
    const change = setQuantity(cart, line(one), pieces)
    // Throws so that a refused goods ends the test at once instead of leaving a smaller cart to be
    // compared.
    if (change.refused !== undefined) throw new Error(change.refused)
    return change.cart
  }, {})
}

/**
 * The result is spread into a goods. The id 7 shows up in the group keys that tests use below,
 * such as '97' for gifts.
 */
const promotion = (more: Partial<FullMinusActivity>) => ({
  marketFullMinusActivityList: [{ activityId: 7, goodsMark: '活动', fullMinusActivityType: 1, ...more }],
})
const limited = (more: Partial<TimeLimitDiscount>) => ({ marketTimeLimitDiscountList: [{ activityId: 3, label: '限时', ...more }] })

describe('what a cart costs', () => {
  // The discount is the share still to be paid: 10.00 and 15.00 make 25.00, times 0.8 is 20.00.
  const rate = promotion({ fullMinusActivityType: 1, fullMinusType: 1, fullMinusCount: 2, fullMinusDiscount: 0.8 })
  // With fullMinusType 2 the count is an amount in fen, not a number of pieces: three at 6.60
  // reach 19.80 exactly, which is enough.
  const rateByAmount = promotion({ fullMinusActivityType: 1, fullMinusType: 2, fullMinusCount: 1980, fullMinusDiscount: 0.9 })
  // Applies once for each full pair: 5 pieces hold two pairs, so 50.00 less 6.00 leaves 44.00, or
  // 8.80 a piece.
  const off = promotion({ fullMinusActivityType: 2, fullMinusType: 1, fullMinusCount: 2, fullMinusAmount: 300 })
  const offByAmount = promotion({ fullMinusActivityType: 2, fullMinusType: 2, fullMinusCount: 1000, fullMinusAmount: 1500 })
  // Halves only one piece: 36.00 less half of 8.00 is 32.00. Spread by price, the lines cost 7.11
  // and 10.67 a piece, and the first is expected as 7.12 because unit prices are rounded up.
  const cheapest = promotion({ fullMinusActivityType: 3, fullMinusCount: 2, fullMinusDiscount: 0.5 })
  // Halves one piece for each 2, so four pieces at 8.00 lose 4.00 twice.
  const cheapestEach = promotion({ fullMinusActivityType: 4, fullMinusCount: 2, fullMinusDiscount: 0.5 })

  // The payable sum is in fen, the prices are yuan per piece. Rounded prices can't be added up to
  // the payable sum: three at 0.67 make 2.01 where 2.00 is due. Half of 0.05 is 2.5 fen, taken off
  // as 3, so two pieces cost 7 fen. In the last example 4.00 would be saved, but the smaller cap
  // allows 3.00; the prices stay at 8 all the same.
  it.each<[string, [Goods, number][], { payable: number, prices: number[], capped?: boolean }]>([
    ['no promotion', [[{ id: 1, yuan: '6.60' }, 3]], { payable: 1980, prices: [6.6] }],
    [
      '20 % off from 2 pieces',
      [
        [{ id: 1, yuan: '10.00', ...rate }, 1],
        [{ id: 2, yuan: '15.00', ...rate }, 1],
      ],
      { payable: 2000, prices: [8, 12] },
    ],
    ['20 % off, one piece short', [[{ id: 1, yuan: '10.00', ...rate }, 1]], { payable: 1000, prices: [10] }],
    ['10 % off from 19.80, reached to the fen', [[{ id: 1, yuan: '6.60', ...rateByAmount }, 3]], { payable: 1782, prices: [5.94] }],
    ['3 off for each 2 pieces', [[{ id: 1, yuan: '10.00', ...off }, 5]], { payable: 4400, prices: [8.8] }],
    [
      'the same, capped at 5',
      [[{ id: 1, yuan: '10.00', ...promotion({ ...off.marketFullMinusActivityList[0], fullMinusMoneyLimit: 500 }) }, 5]],
      { payable: 4500, prices: [9], capped: true },
    ],
    [
      '1 off three goods of 1, unit prices rounded up',
      [1, 2, 3].map(id => [{ id, yuan: '1.00', ...promotion({ fullMinusActivityType: 2, fullMinusType: 1, fullMinusCount: 3, fullMinusAmount: 100 }) }, 1]),
      { payable: 200, prices: [0.67, 0.67, 0.67] },
    ],
    ['more off than it costs', [[{ id: 1, yuan: '12.00', ...offByAmount }, 1]], { payable: 0, prices: [0] }],
    [
      'half off the cheapest',
      [
        [{ id: 1, yuan: '8.00', ...cheapest }, 3],
        [{ id: 2, yuan: '12.00', ...cheapest }, 1],
      ],
      { payable: 3200, prices: [7.12, 10.67] },
    ],
    ['half off the cheapest, half a fen in the customer\'s favour', [[{ id: 1, yuan: '0.05', ...cheapest }, 2]], { payable: 7, prices: [0.04] }],
    ['half off the cheapest of each 2', [[{ id: 1, yuan: '8.00', ...cheapestEach }, 4]], { payable: 2400, prices: [6] }],
    ['a limited price', [[{ id: 1, yuan: '15.00', ...limited({ activityPrice: 990 }) }, 2]], { payable: 1980, prices: [9.9] }],
    ['a limited price above the regular one', [[{ id: 1, yuan: '9.00', ...limited({ activityPrice: 990 }) }, 1]], { payable: 900, prices: [9] }],
    ['a limited factor without a price', [[{ id: 1, yuan: '8.80', ...limited({ activityDiscount: 0.9 }) }, 1]], { payable: 792, prices: [7.92] }],
    [
      'the smallest cap of a limited group',
      [
        [{ id: 1, yuan: '10.00', ...limited({ activityPrice: 800, discountsMoneyLimit: 500 }) }, 1],
        [{ id: 2, yuan: '10.00', ...limited({ activityPrice: 800, discountsMoneyLimit: 300 }) }, 1],
      ],
      { payable: 1700, prices: [8, 8], capped: true },
    ],
  ])('%s', (_, goods, { payable, prices, capped = false }) => {
    const cart = cartOf(...goods)
    // The goods of an example share one promotion, or have none, so the first group is the one to
    // look at.
    const [group] = Object.values(cart)
    expect(totals(cart).payable).toBe(payable)
    expect(Object.values(group!.goodsInfoData).map(({ price }) => Number(price))).toEqual(prices)
    expect(group!.isMaxDiscount).toBe(capped ? 1 : 0)
  })
})

describe('gifts', () => {
  // One gift in two variants, 9 pieces of the first and a single one of the second, so that
  // choosing the second can run short.
  const egg: GiftGoodsEntry = {
    goodsId: 50,
    goodsName: '溏心蛋',
    goodsPictureUrlList: ['egg'],
    specGroupList: [{ specName: '口味', specGroupItemList: [{ id: 1, itemValue: '原味' }, { id: 2, itemValue: '卤味' }] }],
    goodsEntryRelationDTOList: [
      { goodsId: 50, specGroupItem: '1', specGroupItemName: '原味', goodsStock: 9, amount: 1, price: 300 },
      { goodsId: 50, specGroupItem: '2', specGroupItemName: '卤味', goodsStock: 1, amount: 1, price: 350 },
    ],
  }
  const buyThree = promotion({ fullMinusActivityType: 5, fullMinusCount: 3, marketFullGiftActivityVo: [egg] })
  const spend = promotion({ fullMinusActivityType: 6, fullMinusAmount: 1980, marketFullGiftActivityVo: [egg] })
  // At 6.60 a piece, three pieces meet both rules: the count of 3 and exactly 19.80.
  const milk = (gift: typeof buyThree) => ({ id: 1, yuan: '6.60', ...gift })

  // Two pieces cost 13.20, which leaves the 6.60 to 19.80 that the third tip names.
  it.each([
    ['not reached', buyThree, 2, '再买1件送1件', 0],
    ['reached twice', buyThree, 6, '已买6件送2件', 2],
    ['an amount not reached', spend, 2, '再购6.60元送1件', 0],
    ['an amount reached to the fen', spend, 3, '已满19.8元送1件', 1],
  ])('%s', (_, rule, pieces, tips, given) => {
    const cart = cartOf([milk(rule), pieces])
    // A gift counts in giftCountAll and not as money saved, so the discount stays 0.
    expect(cart['97']).toMatchObject({ tips, giftCountAll: given, discountsMoneyTotal: 0 })
    // Two gifts of the same kind make one further order line, not two.
    expect(orderLines(cart)).toHaveLength(given ? 2 : 1)
  })

  it('keeps the chosen gift and gives no more of it than there is', () => {
    // Six pieces earn two gifts, but the chosen variant has one in stock: realQuantity keeps what
    // was earned, quantity and the tip say what is given.
    const cart = chooseGift(cartOf([milk(buyThree), 6]), '97', 0, { specGroupItemId: ['2'], attributeId: [] })
    expect(Object.values(cart['97']!.giftGoodsList!)).toMatchObject([{ desc: '卤味', quantity: 1, realQuantity: 2, oldPrice: '3.50' }])
    expect(cart['97']!.tips).toBe('已买6件送1件')
  })

  it('keeps the chosen gift also while nothing earns it', () => {
    const chosen = chooseGift(cartOf([milk(buyThree), 3]), '97', 0, { specGroupItemId: ['2'], attributeId: [] })
    // Goes down to 0 pieces and back to 3, so the choice has to outlast a cart in which no paid
    // line is left.
    const again = [0, 3].reduce<Cart>((cart, pieces) => {
      const change = setQuantity(cart, line(milk(buyThree)), pieces)
      expect(change.refused).toBeUndefined()
      return 'cart' in change ? change.cart : cart
    }, chosen)
    expect(Object.values(again['97']!.giftGoodsList!)).toMatchObject([{ desc: '卤味', quantity: 1 }])
  })

  it('gives from what the paid pieces of the same goods leave', () => {
    // The gift is the goods itself. Two pieces would earn one, but the 3 paid pieces use up the
    // stock of 3.
    const same = { ...egg, goodsId: 1, specGroupList: undefined, goodsEntryRelationDTOList: [{ goodsId: 1, goodsStock: 3, amount: 1, price: 660 }] }
    const cart = cartOf([
      { id: 1, yuan: '6.60', goodsStock: 3, ...promotion({ fullMinusActivityType: 5, fullMinusCount: 2, marketFullGiftActivityVo: [same] }) },
      3,
    ])
    expect(cart['97']!.giftCountAll).toBe(0)
  })
})

describe('stock', () => {
  // Goods id and specGroupItemId make the SKU that has the stock; another attributeId makes
  // another line of the same SKU.
  const tea = line({ id: 1, yuan: '12.00', goodsStock: 3, specGroupItemId: ['5'], attributeId: ['31'] })
  // Names the tea's SKU twice, so one set takes 2 of the 3 pieces.
  const set = line({
    id: 9,
    yuan: '20.00',
    isGroup: 1,
    goodsGroupId: 9,
    propertyId: 1,
    goodsStock: 3,
    preGoodsGroupBOList: [1, 2].map(() => ({ goodsId: 1, specGroupItemId: ['5'], attributeId: [], goodsStock: 3, quantity: 1 })),
  })
  // Turns a refusal into an empty cart, which spares each test the check; a test that then looks
  // for a line fails.
  const filled = (change: ReturnType<typeof setQuantity>) => change.refused === undefined ? change.cart : {}

  it('is shared by all lines of a SKU and by the parts of set meals', () => {
    const cart = filled(setQuantity({}, tea, 2))
    // Both attempts would need 4 pieces: 2 are in the cart and 2 more are asked for, as tea or
    // inside a set.
    expect(setQuantity(cart, { ...tea, attributeId: ['32'] }, 2)).toEqual({ refused: NO_STOCK })
    expect(setQuantity(cart, set, 1)).toEqual({ refused: NO_STOCK })
    const mixed = filled(setQuantity(filled(setQuantity({}, tea, 1)), set, 1))
    // One tea and one set use exactly 3 pieces, so neither line can grow beyond its 1.
    expect(Object.values(mixed.NoActivity!.goodsInfoData).map(({ isMax, goodsStockMax }) => [isMax, goodsStockMax])).toEqual([[true, 1], [true, 1]])
  })

  it('is known to all lines of a SKU and to gifts as it was last seen', () => {
    const gift = promotion({
      fullMinusActivityType: 5,
      fullMinusCount: 1,
      marketFullGiftActivityVo: [
        { goodsId: 1, goodsName: '', goodsPictureUrlList: [], goodsEntryRelationDTOList: [{ goodsId: 1, goodsStock: 99, amount: 1, price: 1200 }] },
      ],
    })
    // No specGroupItemId, so that the goods is the same SKU as the gift, which names none.
    const milk = { ...tea, specGroupItemId: [], ...gift, goodsStock: 99 }
    // The second line brings the newer stock of 3, which then also holds for the first line and
    // the gift, both told 99. Two paid pieces earn two gifts, but only one piece is left to give.
    const cart = filled(setQuantity(filled(setQuantity({}, milk, 1)), { ...milk, attributeId: ['32'], goodsStock: 3 }, 1))
    expect(Object.values(cart['97']!.goodsInfoData)).toMatchObject([{ isMax: true, goodsStockMax: 1 }, { isMax: true }])
    expect(cart['97']!.giftCountAll).toBe(1)
  })

  it('never keeps a line from shrinking', () => {
    const cart = filled(setQuantity({}, tea, 3))
    const shrunk = { ...tea, goodsStock: 1 }
    // Going from 3 to 2 is accepted although only 1 is in stock, since a customer must be able to
    // take pieces out.
    expect(filled(setQuantity(cart, shrunk, 2)).NoActivity!.goodsInfoData[goodsKey(tea)]!.quantity).toBe(2)
    expect(filled(setQuantity(cart, shrunk, 0))).toEqual({})
  })
})

it('moves all lines of a SKU between its promotions, even when they share an id', () => {
  const off = promotion({ fullMinusActivityType: 2, fullMinusType: 1, fullMinusCount: 2, fullMinusAmount: 500 }).marketFullMinusActivityList
  // the back end may list a promotion twice
  const offers = { ...limited({ activityId: 7, activityPrice: 900 }), marketFullMinusActivityList: [...off, ...off] }
  // The limited offer has id 7 as well, yet its group is '47', so the two promotions stay apart.
  const cart = cartOf([{ id: 1, yuan: '10.00', attributeId: ['1'], ...offers }, 1], [{ id: 1, yuan: '10.00', attributeId: ['2'], ...offers }, 1])
  const [first] = Object.values(cart['47']!.goodsInfoData)
  const choices = alternatives(cart, first!)
  // For two pieces the limited price saves 1.00 each and the other promotion 5.00 once. The one
  // listed twice is offered once, and "no promotion" comes last with nothing saved.
  expect(choices.map(({ goodsMark, discountsMoneyTotal, current, saving }) => [goodsMark, discountsMoneyTotal, current, saving])).toEqual([
    ['限时', 2, true, 200],
    ['活动', 5, false, 500],
    ['', 0, false, 0],
  ])
  expect(bestAlternative(cart, first!)!.goodsMark).toBe('活动')
  const without = choices[2]!.cart
  expect(Object.keys(without)).toEqual(['NoActivity'])
  expect(Object.values(without.NoActivity!.goodsInfoData)).toMatchObject([
    { price: 10, realPayAmount: 10, discountAmount: 0, noDiscount: true, hasMoreActivity: 1, groupType: 4 },
    { price: 10 },
  ])
  // The line passed in comes from the earlier cart. Only its SKU is used to find the group, so the
  // result tells where the SKU stands now.
  expect(alternatives(without, first!)[2]!.current).toBe(true)
})

it('offers a promotion for what the whole cart saves by it, not for what its other goods save anyway', () => {
  const off = promotion({ fullMinusActivityType: 2, fullMinusType: 1, fullMinusCount: 2, fullMinusAmount: 500 })
  const milk = { id: 2, yuan: '10.00', ...limited({ activityPrice: 800 }), ...off }
  // The two pieces of goods 1 cost 15.00 with their 5.00 off, and the milk 8.00 at its limited
  // price: 23.00.
  const cart = cartOf([{ id: 1, yuan: '10.00', ...off }, 2], [milk, 1])
  expect(totals(cart).payable).toBe(2300)
  // As a third piece in the other promotion the milk completes no further pair, so the cart costs
  // 25.00, the same as with no promotion for it. That choice therefore shows 0, although its group
  // saves 5.00.
  expect(alternatives(cart, line(milk)).map(({ goodsMark, discountsMoneyTotal, cart }) => [goodsMark, discountsMoneyTotal, totals(cart).payable]))
    .toEqual([['限时', 2, 2300], ['活动', 0, 2500], ['', 0, 2500]])
})

describe('the rules of a page', () => {
  // Half off from 20.00: one milk at 10.00 gets nothing from it, two save 10.00, against 1.00 a
  // piece by the limited price.
  const half = promotion({ fullMinusActivityType: 1, fullMinusType: 2, fullMinusCount: 2000, fullMinusDiscount: 0.5 })
  const milk = line({ id: 1, yuan: '10.00', ...half, ...limited({ activityPrice: 900 }) })
  const put = (pieces: number, rules = {}, cart: Cart = {}) => {
    const change = setQuantity(cart, milk, pieces, rules)
    return change.refused === undefined ? change : { cart: {}, group: undefined }
  }

  it('say which promotion is offered first; a goods starts under the same one everywhere', () => {
    const offers = (rules: CartRules) => alternatives(put(2, rules).cart, milk, rules).map(({ goodsMark, current }) => [goodsMark, current])
    // The rules change the order of the offers, not the promotion that applies: the limited price
    // stays the current one under both.
    expect(offers({})).toEqual([['限时', true], ['活动', false], ['', false]])
    expect(offers(SCAN_RULES)).toEqual([['活动', false], ['限时', true], ['', false]])
  })

  it('leave a line where the search has put it while that saves something, and one that was put there by hand anyway', () => {
    const two = put(2, SEARCH_RULES).cart
    // Three pieces still save under the promotion that the search chose. One piece is below 20.00
    // and saves nothing there, so the line returns to its first promotion.
    expect(put(3, {}, two).group!.goodsMark).toBe('活动')
    expect(put(1, {}, two).group!.goodsMark).toBe('限时')
    // alternatives() marks moved lines as byHand unless told otherwise, and withoutIdle() leaves
    // such lines alone, even with one piece that saves nothing.
    const byHand = alternatives(put(2).cart, milk)[1]!.cart
    expect(put(1, {}, byHand).group!.goodsMark).toBe('活动')
  })

  it('let a search move what is put in to where the whole cart saves most', () => {
    const one = put(1, SEARCH_RULES)
    expect(one.group!.goodsMark).toBe('限时')
    // also after the customer has chosen otherwise
    const without = alternatives(one.cart, milk).at(-1)!.cart
    // The second piece makes half off the better choice, 10.00 saved against 2.00, and the search
    // moves the line although the customer had chosen no promotion.
    const two = put(2, SEARCH_RULES, without)
    expect([two.group!.goodsMark, totals(two.cart).payable]).toEqual(['活动', 1000])
    // the menu goes on with the same sums
    expect(settle(two.cart)).toEqual(two.cart)
    expect(put(0, SEARCH_RULES, two.cart).cart).toEqual({})
  })
})

describe('what is known of a line by now', () => {
  const off = promotion({ fullMinusActivityType: 2, fullMinusType: 1, fullMinusCount: 2, fullMinusAmount: 300 })
  const before = { id: 1, yuan: '10.00', ...limited({ activityPrice: 900 }), ...off }

  // Two pieces at the limited 9.00 cost 18.00, whatever the regular price. Once that offer has
  // ended, the other promotion takes over: 20.00 less 3.00. With one left in stock the quantity
  // drops to 1, and undefined news takes the goods out.
  it.each<[string, Partial<Goods> | undefined, number]>([
    ['nothing new', {}, 1800],
    ['another price', { yuan: '12.00' }, 1800],
    ['the discount has ended', { marketTimeLimitDiscountList: [] }, 1700],
    ['it gives more', limited({ activityPrice: 800 }), 1600],
    ['one is left', { goodsStock: 1 }, 900],
    ['it isn\'t sold any more', undefined, 0],
  ])('%s', (_, news, payable) => {
    const cart = cartOf([before, 2])
    // The key is that of goods 1 without specification or attributes. An entry that holds
    // undefined means it isn't sold any more, so it has to be in the map.
    expect(totals(renew(cart, new Map([['1--', news && line({ ...before, ...news })]]))).payable).toBe(payable)
  })

  it('keeps the lines of one SKU together, whichever of them it is told about', () => {
    const [less, full] = ['1', '2'].map(id => ({ ...before, attributeId: [id] }))
    const now = line({ ...less!, marketTimeLimitDiscountList: [] })
    // Only the first line is told that the limited price has ended. All three pieces have to move
    // to the other promotion, 30.00 less 3.00; a second line left behind at 9.00 would make it
    // 26.00.
    const change = addPieces(renew(cartOf([less!, 1], [full!, 1]), new Map([[goodsKey(now), now]])), now, 1)
    expect('cart' in change && totals(change.cart)).toMatchObject({ payable: 2700, pieces: 3 })
  })

  it('leaves the choices of the customer', () => {
    const cart = cartOf([before, 2])
    // Tries each choice, "no promotion" included: news that changes nothing must not move a line
    // back to a better offer.
    for (const { cart: chosen } of alternatives(cart, line(before))) expect(renew(chosen, new Map([['1--', line(before)]]))).toEqual(chosen)
  })
})

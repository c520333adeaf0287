/*
 * Runs the rules of the mall against small hand-made records: choosing a variant, pricing it,
 * building its order line, offering buttons, cutting quantities to stock and limit, and naming the
 * day of dispatch. The builders `sku` and `goods` give a plain default that a case changes by a
 * few fields. Prices are in fen, so 5000 reads as 50 in the expected texts. Discounts and dispatch
 * depend on the time, so the clock is set before the first test and moved again by the last table.
 */
import type { Offer } from './offers'
import type { Choice } from './orderLine'
import type { Buyer, Cost, Offers, Way } from './prices'
import type { GroupActivity, MallDiscount, MallGoods, MallGoodsSku, MallSkuCheck, PointsActivity } from '@/api/records/mall'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { setClock } from '@/common/clock'
import { timeOf } from '@/common/date'
import { entriesOf, ladderOf } from './group'
import { isLimitReached, limitText, offersOf } from './offers'
import { cartOrderLine, orderLine } from './orderLine'
import { cartCostOf, costOf, discountOf, isForOthers, memberBuyFlag, pointsActivityOf } from './prices'
import { settleLines } from './settle'
import { shipText, stockText } from './shipping'
import { tileCost } from './tiles'
import { choiceOf, choiceText, defaultChoice, findVariant, variantsOf, variantWith } from './variants'

/**
 * The day is fixed and the cases choose the time. At 12:00:30 the discount `running` is thirty
 * seconds old and `over` ended thirty seconds ago, so a change of the starting time can turn many
 * price cases round.
 */
const at = (time: string) => setClock(timeOf(`2026-12-23 ${time}`))
// Set once and not before each test: the dispatch table at the end moves the clock, so a test that
// is added after it would start at 12:01:00.
beforeAll(() => at('12:00:30'))
afterAll(() => setClock())

const sku = (more: Partial<MallGoodsSku> = {}): MallGoodsSku => ({ id: 1, goodsId: 7, skuCode: 'A', price: 5000, stockWithLock: 9, ...more })
const goods = (more: Partial<MallGoods> = {}): MallGoods => ({ id: 7, goodsName: '杯子', goodsType: 1, status: 1, goodsStock: 9, ...more })

describe('variants', () => {
  // Item ids count up from the id of the group: group 20 has the items 20 and 21, group 10 has 10
  // and 11.
  const group = (id: number, specName: string, ...items: string[]) => ({
    id,
    specName,
    specGroupItemList: items.map((itemValue, index) => ({ id: id + index, itemValue })),
  })
  // Group 20 stands before group 10, so the expected choices follow the order of the groups and
  // not that of their ids.
  const groups = [group(20, '颜色', '红', '绿'), group(10, '大小', '小', '大')]
  // The ids are the places in the list: 0 is "20,11", 1 is "21,10", 2 is "20,10". The pair 21 and
  // 11 isn't made, which the cases below need.
  const variants = ['20,11', '21,10', '20,10'].map((specGroupItem, id) => sku({ id, specGroupItem }))

  // "20,10" is the last in the list and still comes first, so the order of the variants doesn't
  // decide. Without it the last group moves on before the first one does, which gives 20,11 and
  // not 21,10. A key written as "10,21" is still answered in the order of the groups, as [21, 10].
  it.each<[string, MallGoodsSku[], number[]]>([
    ['the first items of all groups', variants, [20, 10]],
    ['the next that are made, the last group changing first', variants.slice(0, 2), [20, 11]],
    ['a key that lists them the other way round', [sku({ specGroupItem: '10,21' })], [21, 10]],
    ['nothing, where nothing is made', [], []],
  ])('begin with %s', (_, made, items) => expect(defaultChoice(groups, made)).toEqual(items))

  it('are found by their items only', () => {
    expect(findVariant(variants, [21, 10])?.id).toBe(1)
    expect(findVariant(variants, [21, 11])).toBeUndefined()
    // Goods without any groups have a variant without a key, which an empty choice must find.
    expect(findVariant([sku()], [])?.id).toBe(1)
    expect(choiceText(groups, choiceOf(groups, variants[1]))).toBe('绿；小')
  })

  // A row gives the variants that are made, the place of the tapped group, the tapped item and the
  // variant that results; the first variant is the present one. From 20,11 a tap on 21 would need
  // 21,11, which isn't made. If 20,10 exists, the customer can get to 21,10 by changing the other
  // item first, so the tap is refused. If it doesn't, no single change leads there, and the tap
  // changes both items.
  it.each([
    ['changes one item', ['20,10', '20,11', '21,10'], 1, 11, '20,11'],
    ['is refused where another item has to change first', ['20,11', '20,10', '21,10'], 0, 21, undefined],
    ['changes all where nothing else leads there', ['20,11', '21,10'], 0, 21, '21,10'],
  ])('%s by a tap', (_, made, place, item, found) => {
    const all = made.map((specGroupItem, id) => sku({ id, specGroupItem }))
    expect(variantWith(all, choiceOf(groups, all[0]), place, item)?.specGroupItem).toBe(found)
  })

  // A pack has no list of variants, so one is made from the goods: its code, its sale price as the
  // price, its first picture, and 0 as the id.
  it('of a prepaid pack are the pack itself', () => {
    const [pack] = variantsOf(goods({ goodsType: 2, goodsSkuCode: 'P', salePrice: 12800, stockWithLock: 3, goodsPictureUrlList: ['a.svg'] }))
    expect(pack).toMatchObject({ id: 0, goodsId: 7, skuCode: 'P', price: 12800, stockWithLock: 3, picUrl: 'a.svg' })
  })
})

/**
 * The three differ in their dates: this one runs, the next begins in a day, the third has ended.
 * Their labels differ too, so an expected text shows which of them were used.
 */
const running: MallDiscount = { id: 31, label: 'A,B', startTime: '2026-12-23 12:00:00', endTime: '2026-12-24 12:00:00' }
const coming: MallDiscount = { id: 32, label: 'C', startTime: '2026-12-24 12:00:00' }
const over: MallDiscount = { id: 33, label: 'D', startTime: '2026-12-01 12:00:00', endTime: '2026-12-23 12:00:00' }
/**
 * Keeps the dates and labels of the discount but takes the id 34, by which the order line test
 * tells it from the discount for all. `vipRank` lists levels, so 3 and 4 may have it.
 */
const forGold = (discount: MallDiscount): MallDiscount => ({ ...discount, id: 34, vipRank: '3,4' })
/**
 * All discounts of a variant share one reduced price; which of them applies changes the dates and
 * the marks, not the 4000.
 */
const reduced = (...list: MallDiscount[]) => ({ activityPrice: 4000, timeLimitDiscountMallVOList: list })
/**
 * Kind 0 costs 300 points alone; the other kinds add 990 fen, shown as 9.9.
 */
const exchange = (kind: number): PointsActivity => ({
  id: 9,
  activityType: 4,
  pointsExchangeType: kind,
  dtoList: [{ skuCode: 'A', pointCost: 300, additionalCost: kind ? 990 : 0, stockWithLock: 2 }],
})
/**
 * `costOf` takes the exchange of a single variant, so the entry of the list is joined with the
 * kind, which stands on the activity.
 */
const forPoints = (kind: number) => ({ exchange: { ...exchange(kind).dtoList![0]!, pointsExchangeType: kind } })
/**
 * Opening this group costs 3900 and joining it 4000, so a case shows by its price which of the two
 * was taken.
 */
const entry = { id: 11, skuId: 1, number: 3, price: 5000, groupPrice: 4000, captainPrice: 3900, stock: 5 }
const member = { memberLevel: 2, memberPrice: 4500, memberType: 1 }

describe('what a variant costs', () => {
  // Silver is level 2, outside the "3,4" of `forGold`, and gold is level 3, within it. The guest
  // has no level at all, which isn't the same as a level that is refused.
  const [guest, silver, gold] = [{}, { level: 2 }, { level: 3 }]
  /** "40.00 was 50.00 A,B": the price, the one struck through, and the labels of the discount */
  const told = ({ price: { fen, points, was }, from, memberLevel, discount }: Cost) => [
    points && `${points}+`,
    `${fen / 100}${from ? '起' : ''}`,
    was && `was ${was / 100}`,
    memberLevel && `for ${memberLevel}`,
    discount && `${discount.runs ? 'until' : 'from'} ${(discount.runs ? discount.endTime : discount.startTime) ?? '?'} ${discount.marks}`,
  ].filter(Boolean).join(' ')

  // With several running discounts the last gives the end, here unknown and written "?", while the
  // marks of all are joined without removing doubles: A,B and B,C become A,B,B,C. The one still to
  // come adds nothing. A member price wins even over a lower discount, 45 against 40. A guest sees
  // the discount for gold, silver doesn't. A member price that costs points takes the place of an
  // exchange, one without points doesn't. A captain price of 0 means none of its own, so opening
  // costs the 4000 of joining.
  it.each<[string, Partial<Offers>, Buyer, string]>([
    ['its price', {}, guest, '50'],
    ['its price beside a list price', { scribedPrice: 6000 }, guest, '50 was 60'],
    ['a discount that runs', reduced(running), guest, `40 was 50 until ${running.endTime} A,B`],
    [
      'the last of several, with the marks of all',
      reduced(running, { ...running, endTime: undefined, label: 'B,C' }, coming),
      silver,
      '40 was 50 until ? A,B,B,C',
    ],
    ['one that has still to begin', reduced(coming), silver, `50 from ${coming.startTime} C`],
    ['one that has ended', reduced(over), silver, '50'],
    ['one for gold, to gold', reduced(forGold(running)), gold, `40 was 50 until ${running.endTime} A,B`],
    ['one for gold, to silver', reduced(forGold(running)), silver, '50'],
    ['one for gold, to whom nobody knows yet', reduced(forGold(running)), guest, `40 was 50 until ${running.endTime} A,B`],
    ['one for gold that has still to begin, to silver', reduced(forGold(coming)), silver, '50'],
    ['one for all after one for gold has ended', reduced(forGold(over), running), silver, `40 was 50 until ${running.endTime} A,B`],
    ['a member price, whatever discount runs', { ...member, ...reduced(running) }, silver, '45 was 50 for 2'],
    ['a member price with points, the lowest of several', { ...member, pointCost: 50, memberPriceName: '45起' }, silver, '50+ 45起 was 50 for 2'],
    ['no offer to who wants none', { ...member, ...reduced(running) }, { level: 2, way: 'original' }, '50'],
    ['an exchange for points alone', forPoints(0), { way: 'points' }, '300+ 0 was 50'],
    ['an exchange for points and money', forPoints(2), { way: 'points' }, '300+ 9.9 was 50'],
    ['an exchange beside a member price', { ...member, ...forPoints(2) }, { way: 'points' }, '300+ 9.9 was 50'],
    ['a member price with points in place of an exchange', { ...member, pointCost: 50, ...forPoints(2) }, { way: 'points' }, '50+ 45 was 50 for 2'],
    ['a group that is opened', { group: entry, ...member }, { way: 'group' }, '39 was 50'],
    ['a group that is opened for the price of all', { group: { ...entry, captainPrice: 0 } }, { way: 'group' }, '40 was 50'],
    ['a group that is joined', { group: entry }, { way: 'group', joins: true }, '40 was 50'],
  ])('%s', (_, offers, buyer, text) => expect(told(costOf({ price: 5000, ...offers }, buyer))).toBe(text))

  // Silver is shut out when a discount runs and none of those running is for him. One for all
  // beside it lifts that, in either order, and one that has ended or has still to begin shuts
  // nobody out.
  it.each<[string, MallDiscount[], boolean]>([
    ['a discount that runs for gold', [forGold(running)], true],
    ['one that has ended', [forGold(over)], false],
    ['one that has still to begin', [forGold(coming)], false],
    ['one beside which gold has a second', [running, forGold(running)], false],
    ['one beside which gold has the first', [forGold(running), running], false],
  ])('silver and %s', (_, timeLimitDiscountMallVOList, excluded) => {
    expect(isForOthers({ timeLimitDiscountMallVOList }, 2)).toBe(excluded)
    // Gold may use the discounts of all these rows, so he is shut out in none.
    expect(isForOthers({ timeLimitDiscountMallVOList }, 3)).toBe(false)
  })

  // The discount for gold stands last. Silver can't have it and orders with 31, gold orders with
  // 34, and both pay 4000. The id matters because the order names the discount it was made with.
  it('of several discounts everybody orders the last for his level', () => {
    const line = {
      id: 1,
      goodsId: 7,
      goodsName: '',
      goodsType: 1,
      skuId: 1,
      skuCode: 'A',
      quantity: 1,
      storeCode: '-1',
      storeName: '',
      salePrice: 5000,
      ...reduced(running, forGold(running)),
    }
    expect([2, 3].map(level => cartOrderLine(line, 1, level))).toMatchObject([{ activityId: 31, cost: { fen: 4000 } }, { activityId: 34, cost: { fen: 4000 } }])
  })

  // the same goods as its page, a list and the cart describe it
  it.each<[string, Partial<Offers>, Buyer]>([
    ['a guest', reduced(forGold(running)), guest],
    ['silver', reduced(forGold(running)), silver],
    ['gold', reduced(forGold(running)), gold],
    ['a member with a price of his own', { ...member, ...reduced(running) }, silver],
  ])('is the same everywhere for %s', (_, offers, buyer) => {
    // The list names the same things differently: the reduced price is `activityMinPrice`, and the
    // discounts lie within the variants. They are taken out here so that the tile gets them in its
    // own form and not twice.
    const { activityPrice, timeLimitDiscountMallVOList, ...rest } = offers
    const all = told(costOf({ price: 5000, ...offers }, buyer))
    expect(
      told(
        tileCost(
          { ...rest, goodsId: 7, goodsName: '', salePrice: 5000, activityMinPrice: activityPrice, goodsSkuInfoList: [{ timeLimitDiscountMallVOList }] },
          buyer.level,
        ),
      ),
    ).toBe(all)
    const line = { id: 1, goodsId: 7, goodsName: '', goodsType: 1, skuId: 1, skuCode: 'A', quantity: 1, storeCode: '-1', storeName: '' }
    // The cart keeps the names of the offers but calls the price `salePrice`. If one of the three
    // ways of pricing is changed alone, this test fails.
    expect(told(cartCostOf({ ...line, ...offers, salePrice: 5000 }, buyer.level))).toBe(all)
  })

  it('an exchange shows in which way its money is paid', () => {
    // Kind 1 is paid from stored value and kind 2 in yuan. The amount is the same 990 in both, so
    // the unit is all that tells them apart.
    expect([1, 2].map(kind => costOf({ price: 5000, ...forPoints(kind) }, { way: 'points' }).price.unit)).toEqual(['储值', '元'])
  })

  // The entry of `exchange` has 2 pieces left, so the activity itself comes back, the same object.
  // With its single entry at 0 the goods is treated as having no exchange.
  it('an exchange without any piece left is none', () => {
    const activity = exchange(0)
    expect(pointsActivityOf(goods({ pointsActivityInfo: activity }))).toBe(activity)
    expect(pointsActivityOf(goods({ pointsActivityInfo: { ...activity, dtoList: [{ skuCode: 'A', pointCost: 300, stockWithLock: 0 }] } }))).toBeUndefined()
  })

  // The flag is 0 for a purchase at the member price and 1 otherwise. Paying with points isn't
  // enough to decide: with a `pointCost` of 50 on the variant the points belong to the member
  // price and give 0, without it they belong to an exchange and give 1. Choosing the original
  // price gives 1 even to a member.
  it.each<[string, Partial<MallGoodsSku>, Way, 0 | 1]>([
    ['a member\'s purchase', member, 'cash', 0],
    ['a member price that the customer has seen', { memberLevel: 2 }, 'cash', 0],
    ['one that costs points, too', { memberLevel: 2, pointCost: 50 }, 'points', 0],
    ['an exchange beside a member price', member, 'points', 1],
    ['the original price', member, 'original', 1],
    ['anybody else', {}, 'cash', 1],
  ])('tells the checkout of %s', (_, more, way, flag) => expect(memberBuyFlag(sku(more), way)).toBe(flag))
})

/**
 * Variant 1 can be bought in groups of 3 and of 5, variant 2 in a group of 3. The ladders link a
 * size to its id: 551 to 3, 552 to 5.
 */
const activity: GroupActivity = {
  id: 55,
  status: 2,
  goodSkuList: [entry, { ...entry, id: 12, number: 5, captainPrice: 3500 }, { ...entry, id: 13, skuId: 2 }],
  ladderList: [
    { id: 551, number: 3 },
    { id: 552, number: 5 },
  ],
  goodsList: [{ goodId: 7, goodsName: '拼团杯', goodsType: 1 }],
}

// Entry 13 belongs to variant 2 and drops out. Whoever joins a group is bound to its size, and
// that size comes as the text "5" while the entries hold numbers. Entry 12 has the size 5, hence
// ladder 552.
it('groups come in the sizes that a variant has, a group that is joined in its own', () => {
  expect(entriesOf(activity, sku()).map(({ id }) => id)).toEqual([11, 12])
  expect(entriesOf(activity, sku(), { clubGroupId: 'g', ladderNum: '5' }).map(({ id }) => id)).toEqual([12])
  expect(ladderOf(activity, activity.goodSkuList![1]!)).toBe(552)
})

describe('order lines', () => {
  // The way through JSON compares the line as it looks once written as text, where fields without
  // a value are gone. `more` is spread last, so a row can replace any part of the choice.
  const line = (way: Way, more: Partial<Choice> = {}, variant = sku({ activityPrice: 4000, timeLimitDiscountMallVOList: [running], skuTotalPrice: 5000 })) =>
    JSON.parse(
      JSON.stringify(
        orderLine(
          {
            goods: goods({ scribedPrice: 6000, saleType: 2 }),
            variant,
            quantity: 2,
            text: '红',
            way,
            cost: { fen: 3900 },
            discount: discountOf(variant),
            ...more,
          },
          { storeCode: '8883', storeName: '一店' },
        ),
      ),
    )
  // The part shared by all ways of buying. The cost is the 3900 handed in with the choice, not
  // worked out again, while `salePrice` stays at the 5000 of the variant except in a group.
  const plain = {
    goodsId: 7,
    goodsName: '杯子',
    goodsType: 1,
    quantity: 2,
    cost: { fen: 3900 },
    salePrice: 5000,
    skuCode: 'A',
    skuName: '红',
    saleType: 2,
    storeCode: '8883',
    storeName: '一店',
  }
  // The list price and the total go along with a normal purchase; at the original price and for
  // points they must be absent.
  const told = { scribedPrice: 6000, skuTotalPrice: 5000 }

  // A group line takes its name from the activity and not from the goods, and has 5000 as the
  // price struck through in place of the list price of 6000. Its ladder is 551, since the entry is
  // for 3 members.
  const inGroup = { ...plain, skuTotalPrice: 5000, goodsName: '拼团杯', scribedPrice: 5000, clubTogetherId: 55, ladderId: 551 }

  // The original price leaves out the discount although it runs. For points, 300 and 990 are those
  // of one piece, not multiplied by the quantity of 2. `openGroup` is 1 with an empty group id for
  // a new group and 2 with the id for one that is joined.
  it.each<[string, Parameters<typeof line>, object]>([
    ['with the discount that runs', ['cash'], { ...plain, ...told, activityId: 31, activityType: 2 }],
    ['without one that hasn\'t begun', ['cash', {}, sku({ skuTotalPrice: 5000, timeLimitDiscountMallVOList: [coming] })], { ...plain, ...told }],
    ['at the original price', ['original'], plain],
    [
      'for points',
      ['points', { points: exchange(1) }],
      { ...plain, activityId: 9, activityType: 4, pointsExchangeType: 1, pointCost: 300, additionalCost: 990 },
    ],
    ['that opens a group', ['group', { group: activity, entry }], { ...inGroup, salePrice: 3900, openGroup: 1, clubGroupId: '' }],
    ['that joins one', ['group', { group: activity, entry, clubGroupId: 'g1' }], { ...inGroup, salePrice: 3900, openGroup: 2, clubGroupId: 'g1' }],
  ])('%s', (_, choice, wanted) => expect(line(...choice)).toEqual(wanted))
})

describe('what a customer can do', () => {
  const customer = { userId: 1, known: true, level: 2, points: 300 }
  // Writes an offer as its text, its action and its note. A text without an action, such as that
  // of the cart in a presale, is a button that does nothing or a mere statement. `points` is what
  // the purchase needs, and `customer.points` what he owns.
  const offers = (more: Partial<Parameters<typeof offersOf>[0]> = {}) =>
    offersOf({ goods: goods(), onSale: true, inStock: true, excluded: false, points: 300, customer, ...more }).map(({ text, note, act }: Offer) =>
      [text, act, note].filter(Boolean).join(' '),
    )
  // With 0 the goods can also be bought for money, so two buttons are expected; with 1 the
  // exchange is the one way.
  const shared = { ...exchange(0), pointsExclusiveExchange: 0 }
  const alone = { ...exchange(0), pointsExclusiveExchange: 1 }

  // The rows fix which reason wins. Off the shelf comes before sold out and before an exchange. An
  // exchange outweighs a discount for others on the page of the goods, but not in a list. Missing
  // points are the need less what he owns: 334 - 300 = 34. Points that nobody knows, NaN, don't
  // hold a purchase back. A customer who isn't known yet gets no button for an exchange, not even
  // one to sign in, while a guest and a member without an id both do.
  it.each<[string, Parameters<typeof offers>[0], string[]]>([
    ['anything', {}, ['加入购物车 cart', '立即购买 cash']],
    ['a presale', { goods: goods({ saleType: 2 }) }, ['加入购物车', '立即购买 cash']],
    ['a prepaid pack', { goods: goods({ goodsType: 2 }) }, ['立即购买 cash']],
    ['what is off the shelf, whatever else', { goods: goods({ status: 0 }), inStock: false, activity: alone }, ['商品已下架']],
    ['what is sold out', { inStock: false }, ['商品已售罄']],
    ['what he has bought before, as often as he may', { goods: goods({ buyLimitFlag: 1, buyLimitCount: 2, userBuyCount: 2 }) }, ['您已达到最大购买限制']],
    ['a discount for others', { excluded: true }, ['仅限定会员专享']],
    ['a member price, short of points', { points: 334 }, ['原价购买 original', '积分不足 还需要34积分']],
    ['a member price, when nobody knows his points', { customer: { ...customer, points: Number.NaN } }, ['加入购物车 cart', '立即购买 cash']],
    ['an exchange', { activity: alone }, ['立即兑换 points']],
    ['an exchange, or money', { activity: shared }, ['原价购买 original', '积分兑换 points']],
    ['an exchange, or a member price', { activity: shared, memberPrice: 4500 }, ['立即购买 cash ¥45.00', '积分兑换 points']],
    ['an exchange, while others have a discount', { activity: alone, excluded: true }, ['立即兑换 points']],
    ['the same in a list', { activity: alone, excluded: true, inList: true }, ['仅限定会员专享']],
    ['an exchange, short of points', { activity: shared, points: 350 }, ['原价购买 original', '积分不足 还需要50积分']],
    ['an exchange for higher levels', { activity: { ...shared, activeUserType: 2 } }, ['金卡及以上会员可兑换']],
    ['an exchange, as a guest', { activity: alone, customer: { userId: '', guest: true, known: true, points: 0 } }, ['登录后兑换 signIn']],
    ['an exchange, as a member whom the back end doesn\'t name', { activity: alone, customer: { userId: '', known: true, points: 0 } }, ['重新加载 signIn']],
    ['an exchange, before it is known what he has', { activity: alone, customer: { ...customer, known: false } }, []],
  ])('about %s', (_, more, wanted) => expect(offers(more)).toEqual(wanted))

  // After 3 of 5 pieces 2 are left, and the text names them. At 5 it names the limit itself.
  // Beyond it, at 6, there is no text, but the limit still counts as reached.
  it.each([[3, '限购:当前最多可购买2件', false], [5, '限购:最多可购买5件', true], [6, '', true]])('a limit of 5 after %i', (userBuyCount, text, reached) => {
    const limited = goods({ buyLimitFlag: 1, buyLimitCount: 5, userBuyCount })
    expect([limitText(limited), isLimitReached(limited)]).toEqual([text, reached])
  })
})

describe('settling', () => {
  const wanted = (quantity: number, skuCode = 'A', goodsId = 7) => ({ goodsId, skuCode, quantity })
  const answer = (skuCode: string, more: Partial<MallSkuCheck> = {}): MallSkuCheck => ({ goodsId: 7, skuCode, status: 1, stock: 10, ...more })
  // Leaves 5 - 2 = 3 pieces, counted for the goods and so shared by its variants.
  const limit = { buyLimitFlag: 1, buyLimitCount: 5, userBuyCount: 2 }

  // The states are 0 for all that was wanted, 1 sold out, 2 off the shelf, 3 cut to the stock and
  // 4 cut to the limit. Lines use up the limit in their order: A takes 2 of the 3, so B gets 1 of
  // its 3. A line that is sold out takes none, which leaves B all 3. Where both apply, the smaller
  // number also gives the state: a stock of 1 under a limit of 3 is state 3. Six bought under a
  // limit of 5 gives 0, not -1.
  it.each<[string, ReturnType<typeof wanted>[], MallSkuCheck[], [quantity: number, state: number][]]>([
    ['what is there', [wanted(3)], [answer('A')], [[3, 0]]],
    ['less than wanted', [wanted(5)], [answer('A', { stock: 2 })], [[2, 3]]],
    ['a limit over all variants', [wanted(2), wanted(3, 'B')], [answer('A', limit), answer('B', limit)], [[2, 0], [1, 4]]],
    ['what is gone uses up no limit', [wanted(3), wanted(3, 'B')], [answer('A', { ...limit, stock: 0 }), answer('B', limit)], [[0, 1], [3, 0]]],
    ['off the shelf before anything else', [wanted(9)], [answer('A', { ...limit, status: 0, stock: 0 })], [[0, 2]]],
    ['the smaller of limit and stock', [wanted(9)], [answer('A', { ...limit, stock: 1 })], [[1, 3]]],
    ['a limit that is used up', [wanted(1)], [answer('A', { ...limit, userBuyCount: 6 })], [[0, 4]]],
  ])('%s', (_, lines, check, result) => expect(settleLines(lines, check).map(({ quantity, state }) => [quantity, state])).toEqual(result))
})

// Dispatch moves to the next day between 12:00:30 and 12:01:00, so the minute of noon still counts
// for today. Stock in the store adds that the goods can be collected, its absence replaces the
// date, and undefined leaves the plain date. A presale names its own day, cut from the delivery
// time; without one, the remark on collecting stands alone.
it.each([
  ['12:00:30', { saleType: 1 }, undefined, '预计 2026年12月23日 发货'],
  ['12:01:00', { saleType: 1 }, true, '预计 2026年12月24日 发货，门店今日有货可提'],
  ['12:00:30', { saleType: 1 }, false, '暂无现货,当天发货'],
  ['12:01:00', { saleType: 1 }, false, '暂无现货,次日发货'],
  ['12:01:00', { saleType: 2, deliveryTime: '2027-03-08 10:00:00' }, false, '预计 2027-03-08 发货'],
  ['12:01:00', { saleType: 2 }, true, '门店今日有货可提'],
])('at %s %o with stock %s: %s', (time, sale, hasStock, text) => {
  // Must come before the texts are made, since they are worked out from the clock.
  at(time)
  expect(stockText(sale, hasStock)).toBe(text)
  // Without word of the stock both functions must say the same, so this is checked for the row
  // that leaves it undefined.
  if (hasStock === undefined) expect(shipText(sale)).toBe(text)
})

import type { Offer } from './offers'
import type { Choice } from './orderLine'
import type { MallPrice, Way } from './prices'
import type { GroupActivity, MallDiscount, MallGoods, MallGoodsSku, MallSkuCheck, PointsActivity } from '@/api/records/mall'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { setClock } from '@/common/clock'
import { entriesOf, ladderOf, lowestPrice } from './group'
import { isLimitReached, limitText, offersOf } from './offers'
import { orderLine } from './orderLine'
import { discountMarks, discountOf, isForLevel, memberBuyFlag, pointsActivityOf, priceOf } from './prices'
import { settleLines } from './settle'
import { shipText, stockText } from './shipping'
import { choiceOf, choiceText, defaultChoice, findVariant, variantsOf, variantWith } from './variants'

const at = (time: string) => setClock(new Date(`2026-12-23T${time}`).getTime())
beforeAll(() => at('12:00:30'))
afterAll(() => setClock())

const sku = (more: Partial<MallGoodsSku> = {}): MallGoodsSku => ({ id: 1, goodsId: 7, skuCode: 'A', price: 5000, stockWithLock: 9, ...more })
const goods = (more: Partial<MallGoods> = {}): MallGoods => ({ id: 7, goodsName: '杯子', goodsType: 1, status: 1, goodsStock: 9, ...more })

describe('variants', () => {
  const group = (id: number, specName: string, ...items: string[]) => ({ id, specName, specGroupItemList: items.map((itemValue, index) => ({ id: id + index, itemValue })) })
  const groups = [group(20, '颜色', '红', '绿'), group(10, '大小', '小', '大')]
  const variants = ['20,11', '21,10', '20,10'].map((specGroupItem, id) => sku({ id, specGroupItem }))

  it.each<[string, MallGoodsSku[], number[]]>([
    ['the first items of all groups', variants, [20, 10]],
    ['the next that are made, the last group changing first', variants.slice(0, 2), [20, 11]],
    ['a key that lists them the other way round', [sku({ specGroupItem: '10,21' })], [21, 10]],
    ['nothing, where nothing is made', [], []],
  ])('begin with %s', (_, made, items) => expect(defaultChoice(groups, made)).toEqual(items))

  it('are found by their items only', () => {
    expect(findVariant(variants, [21, 10])?.id).toBe(1)
    expect(findVariant(variants, [21, 11])).toBeUndefined()
    expect(findVariant([sku()], [])?.id).toBe(1)
    expect(choiceText(groups, choiceOf(groups, variants[1]))).toBe('绿；小')
  })

  it.each([
    ['changes one item', ['20,10', '20,11', '21,10'], 1, 11, '20,11'],
    ['is refused where another item has to change first', ['20,11', '20,10', '21,10'], 0, 21, undefined],
    ['changes all where nothing else leads there', ['20,11', '21,10'], 0, 21, '21,10'],
  ])('%s by a tap', (_, made, place, item, found) => {
    const all = made.map((specGroupItem, id) => sku({ id, specGroupItem }))
    expect(variantWith(all, choiceOf(groups, all[0]), place, item)?.specGroupItem).toBe(found)
  })

  it('of a prepaid pack are the pack itself', () => {
    const [pack] = variantsOf(goods({ goodsType: '2', goodsSkuCode: 'P', salePrice: 12800, stockWithLock: 3, goodsPictureUrlList: ['a.svg'] }))
    expect(pack).toMatchObject({ id: 0, goodsId: 7, skuCode: 'P', price: 12800, stockWithLock: 3, picUrl: 'a.svg' })
  })
})

const running: MallDiscount = { id: 31, label: 'A,B', startTime: '2026-12-23 12:00:00', endTime: '2026-12-24 12:00:00' }
const coming: MallDiscount = { id: 32, label: 'B', startTime: '2026-12-24 12:00:00' }
const over: MallDiscount = { id: 33, startTime: '2026-12-01 12:00:00', endTime: '2026-12-23 12:00:00' }
const exchange = (kind: number): PointsActivity => ({ id: 9, activityType: 4, pointsExchangeType: kind, dtoList: [{ skuCode: 'A', pointCost: 300, additionalCost: kind ? 990 : 0, stockWithLock: 2 }] })
const entry = { id: 11, skuId: 1, number: 3, price: 5000, groupPrice: 4000, captainPrice: 3900, stock: 5 }
const member = { memberLevel: 2, memberPrice: 4500, memberType: 1 }

describe('prices', () => {
  it.each<[string, Partial<MallGoodsSku>, Way, Partial<MallPrice>]>([
    ['its price', { scribedPrice: 6000 }, 'cash', { fen: 5000, was: 6000 }],
    ['a running discount', { activityPrice: 4000, timeLimitDiscountMallVOList: [running] }, 'cash', { fen: 4000, was: 5000 }],
    ['the full price before a discount begins', { activityPrice: 4000, timeLimitDiscountMallVOList: [coming] }, 'cash', { fen: 5000 }],
    ['the full price after it has ended', { activityPrice: 4000, timeLimitDiscountMallVOList: [over] }, 'cash', { fen: 5000 }],
    ['the member price, also while a discount runs', { ...member, activityPrice: 4000, timeLimitDiscountMallVOList: [running] }, 'cash', { fen: 4500, was: 5000 }],
    ['a member price with points, the lowest of several', { ...member, pointCost: 50, memberPriceName: '45起' }, 'cash', { fen: 4500, points: 50, unit: '元', from: true }],
    ['its own price, whoever buys at the original one', { ...member, activityPrice: 4000, timeLimitDiscountMallVOList: [running] }, 'original', { fen: 5000 }],
  ])('%s', (_, more, way, price) => expect(priceOf(sku(more), { way })).toMatchObject(price))

  it.each([
    [0, { fen: 0, points: 300 }],
    [1, { fen: 990, points: 300, unit: '储值' }],
    [2, { fen: 990, points: 300, unit: '元' }],
  ])('an exchange of kind %i', (kind, price) => expect(priceOf(sku(), { way: 'points', activity: exchange(kind) })).toMatchObject({ ...price, was: 5000 }))

  it('a group costs its opener less than who joins it', () => {
    expect(priceOf(sku(), { way: 'group', entry })).toEqual({ fen: 3900, was: 5000 })
    expect(priceOf(sku(), { way: 'group', entry, joins: true }).fen).toBe(4000)
    expect(priceOf(sku(), { way: 'group', entry: { ...entry, captainPrice: 0 } }).fen).toBe(4000)
  })

  it('an exchange without any piece left is none', () => {
    const activity = exchange(0)
    expect(pointsActivityOf(goods({ pointsActivityInfo: activity }))).toBe(activity)
    expect(pointsActivityOf(goods({ pointsActivityInfo: { ...activity, dtoList: [{ skuCode: 'A', pointCost: 300, stockWithLock: 0 }] } }))).toBeUndefined()
  })

  it.each<[string, Partial<MallGoodsSku>, Way, 0 | 1]>([
    ['a member\'s purchase', member, 'cash', 0],
    ['a member price that is none of his', { memberLevel: 2 }, 'cash', 1],
    ['the same for points', { memberLevel: 2 }, 'points', 0],
    ['the original price', member, 'original', 1],
    ['anybody else', {}, 'cash', 1],
  ])('tells the checkout of %s', (_, more, way, flag) => expect(memberBuyFlag(sku(more), way)).toBe(flag))
})

describe('discounts', () => {
  it('count while they run, the last of them first', () => {
    const own = (list: MallDiscount[]) => discountOf(sku({ timeLimitDiscountMallVOList: list }))
    expect(own([running, { ...running, id: 34 }, coming])).toMatchObject({ id: 34, runs: true })
    expect(own([over, coming])).toMatchObject({ id: 32, runs: false })
    expect(own([over])).toBeUndefined()
  })

  it('are for the levels that the first one names', () => {
    const limited = [{ ...running, vipRank: '3,4' }]
    expect([2, 3, undefined].map(level => isForLevel(limited, level))).toEqual([false, true, false])
    expect(isForLevel([running, ...limited], 2)).toBe(true)
  })

  it('show their marks', () => {
    expect(discountMarks([running, coming])).toEqual(['A', 'B'])
    expect(discountMarks([running, { ...running, label: 'B,C' }])).toEqual(['A', 'B', 'B', 'C'])
  })
})

const activity: GroupActivity = { id: 55, status: 2, goodSkuList: [entry, { ...entry, id: 12, number: 5, captainPrice: 3500 }, { ...entry, id: 13, skuId: 2 }], ladderList: [{ id: 551, number: 3 }, { id: 552, number: 5 }], goodsList: [{ goodId: 7, goodsName: '拼团杯', goodsType: 1 }] }

it('groups come in the sizes that a variant has, a group that is joined in its own', () => {
  expect(entriesOf(activity, sku()).map(({ id }) => id)).toEqual([11, 12])
  expect(entriesOf(activity, sku(), { clubGroupId: 'g', ladderNum: '5' }).map(({ id }) => id)).toEqual([12])
  expect(ladderOf(activity, activity.goodSkuList![1]!)).toBe(552)
  expect(lowestPrice(activity)).toEqual({ fen: 3500, from: true })
})

describe('order lines', () => {
  const line = (way: Way, more: Partial<Choice> = {}, variant = sku({ activityPrice: 4000, timeLimitDiscountMallVOList: [running], skuTotalPrice: 5000 })) =>
    JSON.parse(JSON.stringify(orderLine({ goods: goods({ scribedPrice: 6000, saleType: 2 }), variant, quantity: 2, text: '红', way, ...more }, { storeCode: '8883', storeName: '一店' })))
  const plain = { goodsId: 7, goodsName: '杯子', goodsType: 1, quantity: 2, salePrice: 5000, skuCode: 'A', skuName: '红', saleType: 2, storeCode: '8883', storeName: '一店' }
  const told = { scribedPrice: 6000, skuTotalPrice: 5000 }

  const inGroup = { ...plain, skuTotalPrice: 5000, goodsName: '拼团杯', scribedPrice: 5000, clubTogetherId: 55, ladderId: 551 }

  it.each<[string, Parameters<typeof line>, object]>([
    ['with the discount that runs', ['cash'], { ...plain, ...told, activityId: 31, activityType: 2 }],
    ['without one that hasn\'t begun', ['cash', {}, sku({ skuTotalPrice: 5000, timeLimitDiscountMallVOList: [coming] })], { ...plain, ...told }],
    ['at the original price', ['original'], plain],
    ['for points', ['points', { points: exchange(1) }], { ...plain, activityId: 9, activityType: 4, pointsExchangeType: 1, pointCost: 300, additionalCost: 990 }],
    ['that opens a group', ['group', { group: activity, entry }], { ...inGroup, salePrice: 3900, openGroup: 1, clubGroupId: '' }],
    ['that joins one', ['group', { group: activity, entry, clubGroupId: 'g1' }], { ...inGroup, salePrice: 4000, openGroup: 2, clubGroupId: 'g1' }],
  ])('%s', (_, choice, wanted) => expect(line(...choice)).toEqual(wanted))
})

describe('what a customer can do', () => {
  const customer = { userId: 1, known: true, level: 2, points: 300 }
  const offers = (more: Partial<Parameters<typeof offersOf>[0]> = {}) =>
    offersOf({ goods: goods(), onSale: true, inStock: true, excluded: false, points: 300, customer, ...more }).map(({ text, note, act }: Offer) => [text, act, note].filter(Boolean).join(' '))
  const shared = { ...exchange(0), pointsExclusiveExchange: 0 }
  const alone = { ...exchange(0), pointsExclusiveExchange: 1 }

  it.each<[string, Parameters<typeof offers>[0], string[]]>([
    ['anything', {}, ['加入购物车 cart', '立即购买 cash']],
    ['a presale', { goods: goods({ saleType: '2' }) }, ['加入购物车', '立即购买 cash']],
    ['a prepaid pack', { goods: goods({ goodsType: 2 }) }, ['立即购买 cash']],
    ['what is off the shelf, whatever else', { goods: goods({ status: 0 }), inStock: false, activity: alone }, ['商品已下架']],
    ['what is sold out', { inStock: false }, ['商品已售罄']],
    ['what he has bought before, as often as he may', { goods: goods({ buyLimitFlag: 1, buyLimitCount: 2, userBuyCount: 2 }) }, ['您已达到最大购买限制']],
    ['a discount for others', { excluded: true }, ['仅限定会员专享']],
    ['an exchange', { activity: alone }, ['立即兑换 points']],
    ['an exchange, or money', { activity: shared }, ['原价购买 original', '积分兑换 points']],
    ['an exchange, short of points', { activity: shared, points: 350 }, ['原价购买 original', '积分不足 还需要50积分']],
    ['an exchange for higher levels', { activity: { ...shared, activeUserType: 2 } }, ['金卡及以上会员可兑换']],
    ['an exchange, as a guest', { activity: alone, customer: { userId: '', known: true, points: 0 } }, ['登录后兑换 signIn']],
    ['an exchange, before it is known what he has', { activity: alone, customer: { ...customer, known: false } }, []],
  ])('about %s', (_, more, wanted) => expect(offers(more)).toEqual(wanted))

  it.each([[3, '限购:当前最多可购买2件', false], [5, '限购:最多可购买5件', true], [6, '', true]])('a limit of 5 after %i', (userBuyCount, text, reached) => {
    const limited = goods({ buyLimitFlag: 1, buyLimitCount: 5, userBuyCount })
    expect([limitText(limited), isLimitReached(limited)]).toEqual([text, reached])
  })
})

describe('settling', () => {
  const wanted = (quantity: number, skuCode = 'A', goodsId = 7) => ({ goodsId, skuCode, quantity })
  const answer = (skuCode: string, more: Partial<MallSkuCheck> = {}): MallSkuCheck => ({ goodsId: 7, skuCode, status: 1, stock: 10, ...more })
  const limit = { buyLimitFlag: 1, buyLimitCount: 5, userBuyCount: 2 }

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

it.each([
  ['12:00:30', { saleType: 1 }, undefined, '预计 2026年12月23日 发货'],
  ['12:01:00', { saleType: 1 }, true, '预计 2026年12月24日 发货，门店今日有货可提'],
  ['12:00:30', { saleType: 1 }, false, '暂无现货,当天发货'],
  ['12:01:00', { saleType: 1 }, false, '暂无现货,次日发货'],
  ['12:01:00', { saleType: '2', deliveryTime: '2027-03-08 10:00:00' }, false, '预计 2027-03-08 发货'],
  ['12:01:00', { saleType: 2 }, true, '门店今日有货可提'],
])('at %s %o with stock %s: %s', (time, sale, hasStock, text) => {
  at(time)
  expect(stockText(sale, hasStock)).toBe(text)
  if (hasStock === undefined) expect(shipText(sale)).toBe(text)
})

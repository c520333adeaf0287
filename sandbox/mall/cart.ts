/*
 * Answers the requests of the mall's cart and keeps the carts in memory, one list of lines for a
 * member. A stored line holds only what identifies it, its quantity and its store; names, prices
 * and stock are joined in from the catalogue when the cart is loaded. Adding and replacing check
 * what was sent, then pass the lines through the merge, so that a variant has one line per store.
 * A changed cart is stored as a new list, after the checks have passed.
 */
import type * as mallApi from '../../src/api/mall'
import type { MallCartLine } from '../../src/api/records/mall'
import type { Member } from '../accounts'
import type { Goods, Variant } from './catalogue'
import { post, refuse } from '../backEnd'
import { picture } from '../decoration/modules'
import { demand } from '../demand'
import { state } from '../state'
import { findStore } from '../stores/data'
import { findGoods, variantsOf } from './catalogue'
import { goodsFor, limitOf, running, stockOf } from './goods'

/** A stored line of the cart; its prices and stock are looked up whenever it is loaded. */
interface Line { id: number, goodsId: number, skuCode: string, quantity: number, storeCode: string }

/**
 * New lines are numbered from 101, above the ids 1, 2 and 10 to 69 that are given here.
 */
const carts = state(() => ({ lines: new Map<number, Line[]>([[5, merged(sixty())], [1, [
  { id: 1, goodsId: 7001, skuCode: 'M700100', quantity: 1, storeCode: '8883' },
  { id: 2, goodsId: 7002, skuCode: 'M700200', quantity: 1, storeCode: '-1' },
]]]), count: 100 }))

/** A cart with sixty lines, for tests with many goods. */
function sixty(): Line[] {
  const codes = ['8883', '3111', '3112']
  return Array.from({ length: 60 }, (_, index): Line => {
    // Goods change with each index, variant and store with each round of twelve. 7001 stands at
    // both ends of the list, so entries 0 and 11 have the same variant and store, and merging
    // makes them one line of 1 + 3 = 4 pieces.
    const goodsId = [7001, 7002, 7003, 7010, 7012, 7013, 7014, 7015, 7016, 7017, 7019, 7001][index % 12]!
    const goods = findGoods(goodsId)!
    const variants = variantsOf(goods)
    return {
      id: 10 + index,
      goodsId,
      skuCode: variants[Math.floor(index / 12) % variants.length]!.code,
      quantity: 1 + (index % 4),
      storeCode: goods.express ? '-1' : codes[Math.floor(index / 12) % 3]!,
    }
  })
}

/**
 * Gives the stored list itself, so callers must not change it in place. For a member without a
 * cart the empty list is a fresh one that isn't stored.
 */
const cartOf = (member: Member): Line[] => carts.lines.get(member.id) ?? []
const idOf = (member: Member) => 4000 + member.id

/**
 * Gives nothing for unknown goods and also for a combination that isn't made. Lines are stored
 * only after this has found them, which is why lineFor and gone can rely on a result.
 */
export function find({ goodsId, skuCode }: { goodsId: unknown, skuCode: unknown }): { goods: Goods, variant: Variant } | undefined {
  const goods = findGoods(goodsId)
  const variant = goods && variantsOf(goods).find(({ code }) => code === String(skuCode))
  return variant && { goods, variant }
}

/** The store's short code of a line; "-1" for express goods. */
function placeOf(goods: Goods, storeCode: unknown): string {
  // The condition is read as (express or pack), and an unknown store ends as "-1" too.
  return goods.express || goods.pack ? '-1' : findStore(storeCode)?.storeShortCode ?? '-1'
}

function key({ skuCode, storeCode }: Pick<Line, 'skuCode' | 'storeCode'>): string { return `${skuCode} ${storeCode}` }

/** Merges lines with the same variant and store. */
function merged(lines: Line[]): Line[] {
  // The first line of a key keeps its id and its position, and later ones only add their quantity.
  // Lines are copied before anything is added, so the stored lines that are passed in stay as they
  // were.
  const all = new Map<string, Line>()
  for (const line of lines) {
    const held = all.get(key(line))
    if (held) held.quantity += line.quantity
    else all.set(key(line), { ...line })
  }
  return [...all.values()]
}

function lineFor(line: Line, member: Member): MallCartLine {
  const { goods, variant } = find(line)!
  const whole = goodsFor(goods, member)
  const sku = whole.goodsSkuInfoList?.find(({ skuCode }) => skuCode === line.skuCode)
  // The customer's data of the variant comes first, so that the fields below win where both have
  // one. It can be missing, hence the zero for the points.
  return {
    ...sku,
    pointCost: sku?.pointCost ?? 0,
    id: line.id,
    goodsId: goods.id,
    goodsName: goods.goodsName,
    goodsPic: picture(variant.picture),
    goodsType: whole.goodsType,
    skuId: variant.id,
    skuCode: line.skuCode,
    skuName: variant.names.join(';'),
    quantity: line.quantity,
    salePrice: variant.price,
    storeCode: line.storeCode,
    storeName: findStore(line.storeCode)?.storeName ?? '',
    saleType: whole.saleType,
    // only running discounts are named in a cart
    timeLimitDiscountMallVOList: running(sku?.timeLimitDiscountMallVOList).map(({ id, label, vipRank }) => ({ id, label, vipRank })),
    activityGoodPolitelyVOSList:
      goods.id === 7010
        ? [{ gifts: [{ goodsId: 7002, goodsName: '帆布包', specGroupItemString: '原色', skuId: 700200, picUrl: picture('gift-tote'), price: 3900 }] }]
        : [],
  }
}

const gone = (line: Line, member: Member): boolean => {
  const { goods, variant } = find(line)!
  const { buyLimitFlag, buyLimitCount, userBuyCount } = limitOf(goods, member)
  // The quantity of the line plays no part: five pieces in the cart with three in stock don't
  // count as gone.
  return !!goods.offShelf || stockOf(variant) <= 0 || (!!buyLimitFlag && userBuyCount >= buyLimitCount)
}
const pieces = (lines: Line[]) => lines.reduce((sum, { quantity }) => sum + quantity, 0)

post<typeof mallApi.getUserCarts>('/corvel/mall/mallCarts/getUserCarts', ({ member, body }) => {
  const lines = cartOf(member)
  const head = { cartsId: idOf(member), totalCount: pieces(lines) }
  // The short answer leaves before any line is priced.
  if (body.countOnly) return head
  // A fixed store is passed instead of the line's own, so the goods alone decide which of the two
  // lists a line is in.
  const [express, atStore] = [true, false].map(byExpress => lines.filter(({ goodsId }) => (placeOf(findGoods(goodsId)!, '8883') === '-1') === byExpress)) as [
    Line[],
    Line[],
  ]
  return {
    ...head,
    totalPrice: 0,
    cartsDetailDeliveryList: express.map(line => lineFor(line, member)),
    cartsDetailList: atStore.map(line => lineFor(line, member)),
    cartsDetailDeliveryDisableCount: pieces(express.filter(line => gone(line, member))),
    cartsDetailDisableCount: pieces(atStore.filter(line => gone(line, member))),
  }
})

post<typeof mallApi.addToCarts>('/corvel/mall/mallCarts/addToCarts', ({ member, body }) => {
  const { goods, variant } = find(body) ?? refuse(500, '商品不存在')
  const quantity = Number(body.quantity)
  if (goods.offShelf) refuse(500, '商品已下架')
  if (!Number.isInteger(quantity) || quantity < 1) refuse(500, '商品数量有误')
  if (Number(goods.saleType) === 2) refuse(500, '预售商品请直接购买')
  // Pieces that are in the cart already count as well: with 19 held and 20 in stock, adding 2 is
  // refused.
  const held = cartOf(member).find(line => line.skuCode === variant.code)?.quantity ?? 0
  if (held + quantity > stockOf(variant)) refuse(500, '商品库存不足')
  // A pack is sent as goods type 2 with 0 for its variant. A cart id may be left out, but one that
  // is sent must be the member's.
  demand(body, {
    // the app knows the id once it has loaded the cart
    cartsId: body.cartsId && idOf(member),
    cartsSource: 3,
    userId: member.id,
    goodsType: goods.pack ? 2 : 1,
    skuId: goods.pack ? 0 : variant.id,
    storeName: findStore(body.storeCode)?.storeName,
  })
  // The new line goes last, so an existing line with the same variant and store keeps its id and
  // the new number is simply used up.
  carts.lines.set(
    member.id,
    merged([...cartOf(member), { id: ++carts.count, goodsId: goods.id, skuCode: variant.code, quantity, storeCode: placeOf(goods, body.storeCode) }]),
  )
  return null
})

/**
 * The id may come as text or number; a missing one becomes NaN, which equals nothing and is
 * refused.
 */
const own = (member: Member, cartsId: unknown) => { if (Number(cartsId) !== idOf(member)) refuse(500, '购物车不存在') }

/** Replaces the whole cart by the list that is sent. */
post<typeof mallApi.updateBatchCarts>('/corvel/mall/mallCarts/updateBatchCarts', ({ member, body }) => {
  own(member, body.cartsId)
  const sent = body.mallCartsDetailBOList as MallCartLine[]
  // The whole list is checked before the cart is set, so one bad line leaves the old cart as it
  // was.
  for (const line of sent) {
    const { variant } = find(line) ?? refuse(500, '商品不存在')
    // Written as a negation so that a missing quantity is refused too; `< 1` would be false for
    // it.
    if (!(line.quantity >= 1)) refuse(500, '商品数量有误')
    demand(line, { skuId: variant.id })
  }
  // Only the stored fields are picked, because the app sends lines back with the calculated ones.
  // An empty list empties the cart.
  carts.lines.set(
    member.id,
    merged(
      sent.map(({ id, goodsId, skuCode, quantity, storeCode }) => ({ id, goodsId, skuCode, quantity, storeCode: placeOf(findGoods(goodsId)!, storeCode) })),
    ),
  )
  return null
})

post<typeof mallApi.removeBatchCartsGoods>('/corvel/mall/mallCarts/removeBatchCartsGoods', ({ member, body }) => {
  own(member, body.cartsId)
  const ordered = new Set((body.mallCartsDetailBOList as MallCartLine[]).map(key))
  // Lines are matched by variant and store, not by id. The check below wants every key found or
  // none: with two keys sent, one match is refused, while no match passes and changes nothing.
  const left = cartOf(member).filter(line => !ordered.has(key(line)))
  // after a lost answer, the app asks again for what is gone already
  demand({ ordered: ordered.size }, { ordered: cartOf(member).length - left.length || ordered.size })
  carts.lines.set(member.id, left)
  return null
})

/*
 * Turns catalogue goods into the records that the mall's pages receive, and answers requests about
 * goods, stock, member levels and comments. goodsFor is the centre: it collects variants, prices,
 * discounts, buying limits and group offers into one record for one customer, and the lists and
 * group pages build on it too. Stock isn't stored as a number of its own. take counts sold pieces
 * in the shared state and stockOf subtracts them from the pieces made, so a sale shows up in the
 * next record that is built.
 */
import type * as api from '../../src/api'
import type * as mallApi from '../../src/api/mall'
import type { MallDiscount, MallGoods, MallGoodsSku, MallPrices } from '../../src/api/records/mall'
import type { Member } from '../accounts'
import type { Goods, Variant } from './catalogue'
import { yuanText } from '../../src/common/money'
import { open, pageOf, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { picture } from '../decoration/modules'
import { state } from '../state'
import { findGoods, later, variantsOf } from './catalogue'

/** Sold pieces of each variant (also by exchange), and the pieces that each member has bought of a goods. */
const sold = state(() => ({ pieces: new Map<string, number>(), bought: new Map<string, number>() }))

/**
 * With 10 pieces made and 3 sold, 7 are left. A variant without any sale has its full number, and
 * the result stops at 0 when more pieces are counted as sold than were made.
 */
export const stockOf = ({ code, made }: Variant): number => Math.max(0, made - (sold.pieces.get(code) ?? 0))

/** Sells pieces of a variant to a member; a negative number returns them. */
export function take(goods: Goods, { code }: Variant, pieces: number, member: Member): void {
  // Both counters move by the same signed number, so -2 raises the stock by two and also gives the
  // member back two pieces of the limit. Neither stock nor limit is checked here; a caller that
  // cares has to ask stockOf and limitOf first.
  sold.pieces.set(code, (sold.pieces.get(code) ?? 0) + pieces)
  // The key names the goods and not the variant, so two colours of one goods count towards the
  // same limit. boughtBy has to build the same key.
  const key = `${member.id}-${goods.id}`
  sold.bought.set(key, (sold.bought.get(key) ?? 0) + pieces)
}

/** One function for shown and charged prices, so that they are rounded alike. */
export const percent = (fen: number, share: number) => Math.round(fen * share / 100)

/** The member price for this customer's level. */
function memberPrices(goods: Goods, price: number, several: boolean, member?: Member): MallPrices {
  // A share is the percentage that remains to be paid: 95 turns 10000 fen into 9500, and is told
  // to the page as a discount of 9.5.
  const share = member && goods.member?.[member.level]
  // Guests, and levels without a share, get an empty object, so that spreading the result adds no
  // member fields at all.
  if (!share) return {}
  const memberPrice = percent(price, share)
  return {
    memberLevel: member.level,
    memberPrice,
    memberPriceName: `${yuanText(memberPrice, { short: true })}${several ? '起' : ''}`,
    discount: share / 10,
    memberType: 1,
    pointCost: goods.memberPoints,
  }
}

/**
 * Gives the goods' single discount as a list, whether it has begun, runs or is over. Whoever needs
 * only the current ones passes the list through running.
 */
export function discountsOf({ discount }: Goods): MallDiscount[] {
  if (!discount) return []
  const { id, type, label, from, to, vipRank } = discount
  return [{ id, type, label, startTime: later(from), endTime: later(to), vipRank }]
}

/**
 * Compares times as texts, which requires that the clock's format sorts in order of time. The
 * start is included and the end is not; a discount without a start counts as begun, while one
 * without an end counts as over.
 */
export function running(discounts: MallDiscount[] = []): MallDiscount[] {
  const now = clock.text()
  return discounts.filter(({ startTime = '', endTime = '' }) => startTime <= now && now < endTime)
}

/** 1 announced, 2 running, 3 over. */
export function groupStatus({ from, to }: NonNullable<Goods['group']>): number {
  // The clock is read once, so both comparisons use the same moment. At exactly the start the
  // status is already 2, at exactly the end it is 3.
  const now = clock.text()
  return now < later(from) ? 1 : now < later(to) ? 2 : 3
}

/**
 * The crossed-out price keeps the same distance for each variant: with a list price of 12900, a
 * goods price of 9900 and a variant at 10900, it is 13900. activityPrice is set as soon as the
 * goods has a discount, running or not, so it must be read together with the discount's times.
 */
function skuOf(goods: Goods, variant: Variant, member?: Member): MallGoodsSku {
  const { id, code, items, price, picture: drawn } = variant
  return {
    id,
    goodsId: goods.id,
    skuCode: code,
    specGroupItem: items,
    picUrl: picture(drawn),
    price,
    scribedPrice: goods.listPrice && goods.listPrice + price - goods.price,
    activityPrice: goods.discount && percent(price, goods.discount.percent),
    stockWithLock: stockOf(variant),
    status: 1,
    skuTotalPrice: price,
    timeLimitDiscountMallVOList: discountsOf(goods),
    ...memberPrices(goods, price, false, member),
  }
}

/**
 * Without a member the key starts with "undefined", under which take stores nothing, so a guest
 * has bought 0.
 */
const boughtBy = (member: Member | undefined, goods: Goods): number => sold.bought.get(`${member?.id}-${goods.id}`) ?? 0

/**
 * A flag of 0 means no limit, and the count of 0 beside it must not be read as "none allowed".
 */
export const limitOf = (goods: Goods, member?: Member) => ({
  buyLimitFlag: goods.limit ? 1 : 0,
  buyLimitCount: goods.limit ?? 0,
  userBuyCount: boughtBy(member, goods),
})

/**
 * Describes the group offer with one row for each pair of offered variant and group size. The
 * row's stock is the smaller of the size's own stock, 99 if it has none, and what is left of the
 * variant.
 */
function groupOf({ group, id, goodsName, pictures }: Goods, variants: Variant[]): MallGoods['clubTogetherMallDetail'] {
  if (!group) return undefined
  // Without an only list the whole range of variants takes part; otherwise just those whose items
  // are in it.
  const offered = variants.filter(({ items }) => !group.only || group.only.includes(items))
  // Ids are made from a base and the position of the size: group 55 has the ladder ids 550 and 551
  // for its first two sizes. openGroup calculates the position back from such an id, so the
  // formula and the order of sizes must stay in step with it, and ten sizes are the most that fit
  // without overlap.
  return {
    id: group.id,
    status: groupStatus(group),
    together: group.together,
    startTime: later(group.from),
    endTime: later(group.to),
    goodsList: [{ goodId: id, goodsName, goodsPic: picture(pictures[0]!), goodsType: 1 }],
    goodSkuList: offered.flatMap(variant => group.sizes.map(({ number, percent: share, captain, stock }, index) => ({
      id: variant.id * 10 + index,
      skuId: variant.id,
      number,
      price: variant.price,
      groupPrice: percent(variant.price, share),
      captainPrice: captain && percent(variant.price, captain),
      stock: Math.min(stock ?? 99, stockOf(variant)),
    }))),
    ladderList: group.sizes.map(({ number }, index) => ({ id: group.id * 10 + index, number })),
  }
}

const text = (goods: Goods) =>
  `<p>${goods.goodsName}，Brenvo会员商城出品。</p><p><img src="${picture(goods.pictures[0]!)}" style="max-width:100%;"></p><p>下单前请核对规格；不支持七天无理由退货的商品会在此说明。</p>`

/** A goods as this customer sees it. */
export function goodsFor(goods: Goods, member?: Member): MallGoods {
  const variants = variantsOf(goods)
  const skus = variants.map(variant => skuOf(goods, variant, member))
  const [first] = skus as [MallGoodsSku]
  const { id, goodsName, description, sellingPointsLabelList, customizeLabelList, salesVolumeStr, couponInfoList, exchange, distItem, specs } = goods
  // The goods counts as in stock while at least one variant is: variants with 3 and 0 pieces give
  // 3.
  const stock = variants.reduce((sum, variant) => sum + stockOf(variant), 0)
  // A pack has no choice of variants, so the code, stock and activity price of its first one move
  // up to the goods itself, and goodsSkuInfoList is left out.
  const pack = goods.pack && {
    stockWithLock: first.stockWithLock,
    goodsSkuCode: first.skuCode,
    activityPrice: first.activityPrice,
    activityGoodRecordMallVO: discountsOf(goods),
    couponInfoList,
  }
  // Pieces for exchange are limited twice: with 5 set aside for points but only 3 left of the
  // variant, 3 are offered. A delivery time 20 days ahead is given just for saleType 2. The pack's
  // fields are spread last, and for other goods that spread adds nothing.
  return {
    ...{ id, goodsName, description, sellingPointsLabelList, customizeLabelList, salesVolumeStr, distItem },
    goodsType: goods.pack ? 2 : 1,
    status: goods.offShelf ? 0 : 1,
    goodsStock: stock,
    salePrice: goods.price,
    scribedPrice: goods.listPrice,
    ...memberPrices(goods, goods.price, variants.length > 1, member),
    detailDescription: text(goods),
    goodsPictureUrlList: goods.pictures.map(picture),
    specGroupList: specs.length ? specs.map(({ id, specName, specGroupItemList }) => ({ id, specName, specGroupItemList })) : undefined,
    goodsSkuInfoList: goods.pack ? undefined : skus,
    ...limitOf(goods, member),
    saleType: goods.saleType ?? 1,
    deliveryTime: Number(goods.saleType) === 2 ? later(20 * DAY) : undefined,
    yushouType: Number(goods.saleType) === 2 ? 1 : 0,
    deliveryType: goods.express ? 2 : 1,
    pointsActivityInfo: exchange && {
      ...exchange,
      dtoList: variants.map(variant => ({
        skuCode: variant.code,
        pointCost: exchange.points,
        additionalCost: exchange.cash,
        stockWithLock: Math.min(exchange.stock, stockOf(variant)),
        status: 1,
      })),
    },
    clubTogetherMallDetail: groupOf(goods, variants),
    ...pack,
  }
}

/**
 * Refuses an unknown id right here, so that the handlers using it can rely on having a goods.
 */
const known = (id: unknown) => findGoods(id) ?? refuse(500, '商品不存在')

open.get<typeof mallApi.getGoodsById>('/corvel/mall/mallGoodsDetail/getGoodsById', ({ member, body }) => goodsFor(known(body.id), member))

// An unknown goods or code is answered with status 0 and stock 0 instead of a refusal, so the
// other entries of the list still get their answer. A goods off the shelf also has status 0 but
// keeps its real stock.
open.post<typeof mallApi.checkStockAndUpDownStatus>('/corvel/mall/mallGoodsDetail/checkStockAndUpDownStatus', ({ member, body }) =>
  body.skuList.map(({ goodsId, skuCode }: { goodsId: unknown, skuCode: string }) => {
    const goods = findGoods(goodsId)
    const variant = goods && variantsOf(goods).find(({ code }) => code === skuCode)
    return { goodsId, skuCode, status: variant && !goods.offShelf ? 1 : 0, stock: variant ? stockOf(variant) : 0, ...(goods && limitOf(goods, member)) }
  }))

// --- member prices ---

const levels = [['Ossel粉会员', 0], ['银卡会员', 1], ['金卡会员', 200], ['黑金会员', 500]] as const
// A level is the row's position plus 1, and the member price request subtracts 1 again to find the
// name, so the order of the rows matters.
open.get<typeof mallApi.getUserLevelConfig>('/corvel/scrm/user/level/config', () =>
  levels.map(([, upgradeLevelConsume], index) => ({ level: index + 1, upgradeLevelConsume })))
open.post<typeof mallApi.getMemberPriceByGoodsId>('/corvel/mall/mallGoodsMember/getMemberPriceByGoodsId', ({ body }) => {
  const goods = known(body.goodsId)
  // A share of 95 is told as a rate of "5". For a goods of 9900 fen the member pays 9405 and the
  // text shows the 495 saved, rounded with the same function as the charged price.
  return {
    memberLabelInfoList: goods.member && Object.entries(goods.member).map(([level, share]) => ({
      memberLevel: Number(level),
      memberLabelName: levels[Number(level) - 1]![0],
      rateString: String(100 - share!),
      subtractPrice: yuanText(goods.price - percent(goods.price, share!), { short: true }),
    })),
  }
})
// Customers can only ask for their own level: a guest or another phone number is refused.
open.get<typeof api.queryVipRank>('/corvel/member/queryVipRank', ({ member, body }) =>
  member && member.mobile === body.phone ? { level: member.level } : refuse(500, '会员信息获取失败'))
/** true for staff of the chain. */
open.get<typeof mallApi.checkUserBlacklist>('/corvel/mall/checkUserBlacklist', ({ member }) => member?.mobile === '13800000003')

// --- what others say ---

const said = ['颜值很高，孩子很喜欢，每天早上都少不了它。', '包装很用心，送朋友正合适。', '质量不错，就是快递慢了一天，客服第一时间回复了。', '第二次买了，家里老人也说好用。']
/**
 * Goods 7001 has 25 comments; others have 0 to 2 by the remainder of their id, so 7002 has none
 * and 7003 has one.
 */
const commentsOn = (goodsId: unknown) => Number(goodsId) === 7001 ? 25 : Number(goodsId) % 3
open.post<typeof mallApi.listComments>('/corvel/mall/mallGoodsComment/listComments', ({ body }) => {
  const { pictures } = known(body.goodsId)
  // Everything follows from the index, so that turning pages shows a stable list. The first
  // comment is one day old and each further one a day older. Comments 0, 3 and 6 carry 5, 2 and 3
  // pictures, joined by commas into one text; the goods' pictures repeat if it has fewer.
  return pageOf(Array.from({ length: commentsOn(body.goodsId) }, (_, index) => ({
    userAvatar: index % 4 ? picture(`avatar-${index % 8}`) : '',
    userName: ['林**', '小**满', '常**', '周**'][index % 4]!,
    comment: said[index % 4]!,
    picUrlList: index % 3 ? '' : Array.from({ length: 5 - index % 4 }, (_, at) => picture(pictures[at % pictures.length]!)).join(),
    createTime: clock.text(-(index + 1) * DAY),
    reply: index % 4 === 2 ? '谢谢您的支持，我们已经提醒快递加快配送啦。' : '',
  })), body)
})
// A goods without comments gets null instead of a percentage.
open.get<typeof mallApi.queryNiceCommentPercent>('/corvel/mall/mallGoodsComment/queryNiceCommentPercent', ({ body }) => commentsOn(body.goodsId) ? 98 : null)

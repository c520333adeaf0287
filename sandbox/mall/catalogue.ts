/*
 * Holds the goods of the mall as fixed data and works out the variants that can be bought from
 * them. Goods are looked up by id, and their variants are built anew from the specs at each call,
 * so ids and codes depend on the order in which specs and their items are written. What depends on
 * a customer or on earlier sales isn't kept here. Activities begin and end at offsets from the
 * start of the sandbox, so that some are always running and others still to come when it starts.
 */
import type { GroupActivity, MallGoods, MallSpecGroup, PackCoupon, PointsActivity } from '../../src/api/records/mall'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { subscriptionGoods } from '../subscriptions/goods'

/** A goods as it is stored; prices and stock for a customer are calculated when he loads it. */
export interface Goods extends Pick<
  MallGoods,
  'id' | 'goodsName' | 'description' | 'sellingPointsLabelList' | 'customizeLabelList' | 'saleType' | 'salesVolumeStr' | 'couponInfoList' | 'distItem'
> {
  /**
   * Must not be empty: the first one is the picture of variants whose specs bring none.
   */
  pictures: string[]
  /** fen; price of the first variant */
  price: number
  listPrice?: number
  /**
   * Pieces of each variant that has no entry in `stocks`, not a total that the variants share.
   */
  stock: number
  /**
   * Cart lines of such goods have "-1" in place of a store.
   */
  express?: boolean
  pack?: boolean
  /**
   * Can't be added to a cart any more; lines that are already in one count as disabled.
   */
  offShelf?: boolean
  /**
   * The position in `extra` and `pictures` is that of the item in specGroupItemList. The order of
   * the specs sets the order of the ids in `unmade` and `stocks`. With an empty list the goods
   * have exactly one variant.
   */
  specs: (MallSpecGroup & { extra?: number[], pictures?: string[] })[]
  /** combinations that don't exist, as items joined by "," */
  unmade?: string[]
  /** pieces of variants with a stock of their own */
  stocks?: Record<string, number>
  /** percent paid by members of a level */
  member?: Partial<Record<number, number>>
  /** points to pay on top of the member price */
  memberPoints?: number
  /** `type` is only set for a pack */
  discount?: { id: number, type?: number, percent: number, label: string, from: number, to: number, vipRank?: string }
  limit?: number
  /**
   * Points and cash are both due for a piece, the cash in fen: 7006 costs 300 points and 2990 fen.
   */
  exchange?: Omit<PointsActivity, 'dtoList'> & { points: number, cash: number, stock: number }
  group?: Pick<GroupActivity, 'id' | 'together'> & {
    /**
     * Milliseconds counted from the start of the sandbox; a negative number has begun before it.
     */
    from: number
    to: number
    /**
     * `percent` is what a member of the group pays, `captain` what the one who opens it pays
     * instead. For 5990 fen, 88 percent gives 5271 and 80 percent gives 4792.
     */
    sizes: { number: number, percent: number, captain?: number, stock?: number }[]
    only?: string[]
  }
}

/**
 * The items are numbered from the id of the group itself: three names from 11 on get 11, 12 and
 * 13. Leave enough room before the next group of the same goods, since variants are told apart by
 * these numbers.
 */
const colour = (first: number, ...names: [name: string, picture: string][]) => ({
  id: first,
  specName: '颜色',
  specGroupItemList: names.map(([itemValue], index) => ({ id: first + index, itemValue })),
  pictures: names.map(([, picture]) => picture),
})
/**
 * `extra` is in fen and is added to the price of the goods. Without pictures of its own, a size
 * keeps the picture that an earlier colour has set.
 */
const size = (first: number, ...names: [name: string, extra: number][]) => ({
  id: first,
  specName: '规格',
  specGroupItemList: names.map(([itemValue], index) => ({ id: first + index, itemValue })),
  extra: names.map(([, extra]) => extra),
})

/**
 * One list that several packs refer to, so a change here shows in each of them.
 */
const coupons: PackCoupon[] = [
  { couponType: 1, faceValue: 1500, issueQty: 8, validDate: '购买后90天内有效', couponsName: '鲜奶茶兑换抵用券' },
  { couponType: 2, faceValue: 85, issueQty: 2, validDate: '购买后30天内有效', couponsName: '早餐折扣券' },
]

/** A goods for each case that the mall has; listed in sandbox/README.md. */
export const catalogue: Goods[] = [
  {
    id: 7001,
    goodsName: '陶瓷牛奶杯',
    description: '釉下彩手绘，微波炉和洗碗机都可以用',
    sellingPointsLabelList: ['食品级釉料', '350ml', '送杯盖'],
    customizeLabelList: ['新品'],
    pictures: ['gift-mug-strawberry', 'gift-mug-matcha', 'gift-mug-osmanthus'],
    price: 4900,
    listPrice: 6900,
    stock: 20,
    salesVolumeStr: '已售1268件',
    specs: [
      colour(11, ['草莓粉', 'gift-mug-strawberry'], ['抹茶绿', 'gift-mug-matcha'], ['桂花黄', 'gift-mug-osmanthus']),
      size(21, ['单只', 0], ['对杯礼盒', 4000]),
    ],
    unmade: ['13,22'],
    stocks: { '12,21': 0, '12,22': 3 },
  },
  {
    id: 7002,
    goodsName: '帆布包',
    description: '一肩背走一整箱牛奶',
    pictures: ['gift-tote', 'gift-tote-strawberry'],
    price: 3900,
    stock: 60,
    express: true,
    salesVolumeStr: '已售320件',
    specs: [colour(31, ['原色', 'gift-tote'], ['草莓粉', 'gift-tote-strawberry'])],
  },
  {
    id: 7003,
    goodsName: '中秋流心奶黄月饼礼盒',
    pictures: ['gift-hamper-osmanthus'],
    price: 16800,
    listPrice: 19800,
    stock: 200,
    express: true,
    saleType: 2,
    specs: [],
  },
  {
    id: 7004,
    goodsName: '鲜奶茶10杯券包',
    description: '每杯立省6元',
    pictures: ['gift-tin-tea'],
    price: 12800,
    listPrice: 18800,
    stock: 500,
    pack: true,
    specs: [],
    couponInfoList: coupons,
  },
  {
    id: 7005,
    goodsName: '小牛公仔',
    pictures: ['gift-plush-strawberry', 'gift-plush-matcha'],
    price: 5900,
    stock: 40,
    specs: [colour(41, ['草莓围巾', 'gift-plush-strawberry'], ['抹茶围巾', 'gift-plush-matcha'])],
    exchange: { id: 901, activityType: 4, pointsExchangeType: 0, pointsExclusiveExchange: 1, points: 800, cash: 0, stock: 8 },
  },
  {
    id: 7006,
    goodsName: '晴雨两用伞',
    pictures: ['gift-umbrella-osmanthus'],
    price: 7900,
    stock: 40,
    specs: [],
    exchange: { id: 902, activityType: 4, pointsExchangeType: 1, pointsExclusiveExchange: 0, blacklistType: 1, points: 300, cash: 2990, stock: 12 },
  },
  {
    id: 7007,
    goodsName: '保温杯',
    pictures: ['gift-flask-matcha'],
    price: 12900,
    stock: 25,
    express: true,
    specs: [size(51, ['350ml', 0], ['500ml', 2000])],
    exchange: { id: 903, activityType: 4, pointsExchangeType: 2, pointsExclusiveExchange: 0, activeUserType: 2, points: 500, cash: 5900, stock: 5 },
  },
  {
    id: 7008,
    goodsName: '整箱纯牛奶 250ml×12',
    pictures: ['gift-carton-plain', 'gift-crate-plain'],
    price: 5990,
    stock: 80,
    specs: [size(61, ['12盒', 0], ['24盒', 5600]), colour(71, ['纯牛奶', 'gift-carton-plain'], ['草莓牛奶', 'gift-carton-strawberry'])],
    group: {
      id: 55,
      together: 1,
      from: -3 * DAY,
      to: 2 * DAY,
      sizes: [
        { number: 3, percent: 88, captain: 80 },
        { number: 5, percent: 78 },
      ],
      only: ['62,71', '61,72'],
    },
    distItem: { distUserBuyRate: 1500 },
  },
  {
    id: 7009,
    goodsName: '牧场酸奶桶 1kg',
    pictures: ['gift-tin-strawberry'],
    price: 3200,
    stock: 30,
    specs: [],
    group: { id: 56, together: 0, from: DAY, to: 4 * DAY, sizes: [{ number: 2, percent: 75 }] },
  },
  {
    id: 7010,
    goodsName: '黄油曲奇礼盒',
    pictures: ['gift-hamper-cocoa'],
    price: 8800,
    listPrice: 9900,
    stock: 35,
    specs: [size(81, ['小盒', 0], ['大盒', 4000])],
    member: { 1: 98, 2: 95, 3: 90, 4: 85 },
  },
  { id: 7011, goodsName: '桂花冻干粉', pictures: ['gift-tin-osmanthus'], price: 6600, stock: 35, specs: [], member: { 2: 80, 3: 75, 4: 70 }, memberPoints: 50 },
  {
    id: 7012,
    goodsName: '黑金会员限定咖啡豆',
    pictures: ['gift-tin-coffee'],
    price: 9900,
    stock: 15,
    specs: [],
    discount: { id: 301, percent: 70, label: '限时特惠,会员专享', from: -DAY, to: DAY, vipRank: '3,4' },
  },
  {
    id: 7013,
    goodsName: '早餐麦片',
    pictures: ['gift-tin-plain'],
    price: 4500,
    stock: 50,
    express: true,
    specs: [size(91, ['400g', 0], ['800g', 3500])],
    discount: { id: 302, percent: 80, label: '限时特惠', from: -DAY, to: 3 * DAY },
  },
  {
    id: 7014,
    goodsName: '草莓果酱',
    pictures: ['gift-tin-strawberry'],
    price: 2900,
    listPrice: 3900,
    stock: 50,
    specs: [],
    discount: { id: 303, percent: 60, label: '明日开抢', from: DAY, to: 3 * DAY },
  },
  { id: 7015, goodsName: '限量珐琅锅', pictures: ['gift-mug-cocoa'], price: 29900, stock: 12, specs: [], limit: 2 },
  { id: 7016, goodsName: '旧款杯垫', pictures: ['gift-tote-matcha'], price: 900, stock: 9, offShelf: true, specs: [] },
  {
    id: 7017,
    goodsName: '圣诞马克杯',
    pictures: ['gift-mug-rose'],
    price: 5900,
    stock: 0,
    specs: [colour(101, ['红色', 'gift-mug-rose'], ['绿色', 'gift-mug-matcha'])],
  },
  {
    id: 7019,
    goodsName: '有机牧场鲜奶联名款大容量家庭分享装双层隔热便携手提冰袋（2026冬季珍藏版）',
    description: '内层食品级铝膜，外层再生帆布；装得下六瓶鲜奶和一盒蛋糕，冰袋可以反复使用',
    sellingPointsLabelList: ['六小时保冷', '再生帆布', '可折叠', '送两块冰袋', '全国联保一年'],
    pictures: ['gift-tote-blueberry'],
    price: 128888,
    listPrice: 168888,
    stock: 4,
    express: true,
    specs: [
      size(111, ['标准版（适合两口之家的日常采购）', 0], ['加大版（适合聚会露营和团购）', 30000]),
      colour(
        121,
        ['蓝莓夜空', 'gift-tote-blueberry'],
        ['燕麦米白', 'gift-tote'],
        ['抹茶森林', 'gift-tote-matcha'],
        ['可可大地', 'gift-tote-cocoa'],
        ['玫瑰晨雾', 'gift-tote-rose'],
      ),
    ],
  },
  {
    id: 7020,
    goodsName: '早餐8杯券包',
    description: '周一到周五，每天一杯鲜牛奶',
    pictures: ['gift-tin-plain'],
    price: 9900,
    stock: 500,
    pack: true,
    specs: [],
    couponInfoList: coupons,
    discount: { id: 304, type: 5, percent: 80, label: '限时特惠', from: -DAY, to: 3 * DAY },
  },
  {
    id: 7021,
    goodsName: '草莓牛奶糖礼盒',
    pictures: ['gift-hamper-strawberry'],
    price: 10000,
    stock: 40,
    express: true,
    specs: [],
    member: { 2: 95, 3: 90, 4: 85 },
    exchange: { id: 904, activityType: 4, pointsExchangeType: 2, pointsExclusiveExchange: 0, points: 200, cash: 4900, stock: 10 },
  },
  ...subscriptionGoods,
]

/**
 * Ids are compared as text, so that 7001 and "7001" from a request both match. The result is the
 * entry of the catalogue itself, not a copy.
 */
export const findGoods = (id: unknown): Goods | undefined => catalogue.find(goods => String(goods.id) === String(id))

/** The data of a variant that is the same for all customers. */
export interface Variant { id: number, code: string, items: string, names: string[], price: number, picture: string, made: number }

/** All variants of a goods. */
export function variantsOf(goods: Goods): Variant[] {
  // Starts from one bare variant and multiplies it by the items of each spec, the last spec
  // changing fastest. For 7001, three colours times two sizes give six: "11,21" at 4900, "11,22"
  // at 4900 + 4000 = 8900, and so on. Without specs the bare variant remains as it is.
  const all = goods.specs.reduce<{ items: number[], names: string[], price: number, picture: string }[]>(
    (made, { specGroupItemList, extra, pictures }) =>
      made.flatMap(one =>
        specGroupItemList.map(({ id, itemValue }, index) => ({
          items: [...one.items, id],
          names: [...one.names, itemValue],
          price: one.price + (extra?.[index] ?? 0),
          picture: pictures?.[index] ?? one.picture,
        })),
      ),
    [{ items: [], names: [], price: goods.price, picture: goods.pictures[0]! }],
  )
  // Numbers are given before the missing combinations are taken out, so listing one in `unmade`
  // doesn't shift the codes of the others, which carts refer to. For 7001 "12,21" is M700102 and
  // "13,22" would be M700105. Goods can have a hundred variants at most, or the ids run into those
  // of the next goods. A stock of 0 in `stocks` counts as 0 and doesn't fall back to the general
  // stock.
  return all
    .map(({ items, ...one }, index) => ({
      ...one,
      items: items.join(),
      id: goods.id * 100 + index,
      code: `M${goods.id * 100 + index}`,
      made: goods.stocks?.[items.join()] ?? goods.stock,
    }))
    .filter(({ items }) => !goods.unmade?.includes(items))
}

/**
 * Remembered so that `later` names the same moment however far the clock has moved: it passes the
 * distance from now, which shrinks as time goes on. Cutting the text after the hour rounds down,
 * so a start at 10:25 plus one day gives 10:00:00 on the next day.
 */
const begun = state(() => ({ at: clock.now() }))

/** The hour that begins at most `ms` after the sandbox has started, for discounts and groups that begin or end. */
export const later = (ms: number): string => `${clock.text(begun.at + ms - clock.now()).slice(0, 13)}:00:00`

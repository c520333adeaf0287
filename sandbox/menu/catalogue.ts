/*
 * Holds the fixed menu: goods by category, their choices, their promotions and the set meals. Each
 * short row of `menu` is merged with the base of its category into full `Goods` when the module
 * loads, and the exported lists are what the rest of the program reads. Sizes, attributes and
 * promotions are single objects shared by many goods, so changing one while the program runs would
 * change it for all of them. Set meals name their goods by id only, so each of those ids needs a
 * row in `menu`.
 */
import type { FullMinusActivity, GiftGoodsEntry, GoodsAttribute, SpecGroup, TimeLimitDiscount } from '../../src/api/records/menu'

/**
 * A product as the catalogue knows it, before a store and a choice of specs turn it into SKUs.
 */
export interface Goods {
  id: number
  name: string
  picture: string
  /** fen; price of the smallest size */
  price: number
  /**
   * The key of `menu`. The menu and the nutrition tables both look goods up by this text, so a
   * category must be renamed in all of these places together.
   */
  category: string
  /** pieces of each SKU in a store in the morning */
  stock: number
  /**
   * `extra` has one amount for each item of `specGroupItemList`, in the same order. It is for the
   * back end only: the answer with a product's specs leaves it out.
   */
  specs: (SpecGroup & { extra: number[] })[]
  attributes: GoodsAttribute[]
  /**
   * The menu reads the first discount without checking that there is one, so leave this out
   * instead of giving an empty list.
   */
  limited?: TimeLimitDiscount[]
  fullMinus?: FullMinusActivity[]
  /**
   * The text before the first '。' is also the short description in the menu, so the first sentence
   * should make sense alone.
   */
  introduction?: string
  mainIngredients?: string
  additionalCaption?: string
}

/**
 * A bundle sold at one price. Its goods are chosen by the customer within the groups, and the
 * price is calculated from the chosen parts and `saleType`.
 */
export interface SetMeal {
  id: number
  name: string
  /**
   * The bare name of the picture; the folder and ending are added where it is used.
   */
  picture: string
  introduction?: string
  description?: string
  /** price: 1 regular, 2 fen off, 3 a fixed price, 4 percent paid */
  saleType: 1 | 2 | 3 | 4
  /**
   * The unit depends on `saleType`: 580 with type 2 takes 5.80 yuan off, 2190 with type 3 is the
   * whole price, and 85 with type 4 means that 85 percent is paid.
   */
  salePrice: number
  /** goods that are always included, in their smallest size */
  required: number[]
  /** groups to choose `quantity` goods from; `chosen` are preselected */
  groups: { name: string, quantity: number, goods: number[], chosen?: number[] }[]
}

/**
 * The large size costs 300 fen more, so a tea of 1500 fen comes to 1800.
 */
const size = { specName: '杯型', specGroupItemList: [{ id: 11, itemValue: '中杯' }, { id: 12, itemValue: '大杯' }], extra: [0, 300] }
/**
 * All temperatures cost the same. With two sizes, a drink has 2 × 3 = 6 combinations.
 */
const heat = { specName: '温度', specGroupItemList: [{ id: 21, itemValue: '少冰' }, { id: 22, itemValue: '常温' }, { id: 112, itemValue: '热' }], extra: [0, 0, 0] }
/**
 * Sweetness is an attribute and not a spec: it has no `extra`, plays no part in finding the SKU of
 * an order line, and only adds a word to the line's description.
 */
const sweet = {
  attributeName: '甜度',
  attributeValueList: [
    { id: 31, attributeValue: '标准糖' },
    { id: 32, attributeValue: '半糖' },
    { id: 33, attributeValue: '不另外加糖' },
  ],
}

/**
 * `more` is spread last, so a `goodsEntryRelationDTOList` given there replaces the single default
 * entry completely.
 */
const gift = (goodsId: number, goodsName: string, picture: string, price: number, more: Partial<GiftGoodsEntry> = {}): GiftGoodsEntry => ({
  goodsId,
  goodsName,
  goodsPictureUrlList: [`/pictures/${picture}.svg`],
  goodsEntryRelationDTOList: [{ goodsId, goodsStock: 40, amount: 1, price }],
  ...more,
})

/**
 * The same product is sold in `menu` under this id, with its name, picture and price written again
 * there; keep both in step.
 */
const tart = gift(402, '葡式蛋挞', 'food-tart-egg', 600)
/**
 * Each `specGroupItem` is the id of a flavour from `specGroupList` as text, so the two lists must
 * change together. The flavours have their own stock and price. Id 490 has no row in `menu`.
 */
const toast = gift(490, '迷你厚吐司', 'food-toast-plain', 800, {
  specGroupList: [{ specName: '口味', specGroupItemList: [{ id: 41, itemValue: '原味' }, { id: 42, itemValue: '红豆' }] }],
  goodsEntryRelationDTOList: [
    { goodsId: 490, specGroupItem: '41', specGroupItemName: '原味', goodsStock: 20, amount: 1, price: 800 },
    { goodsId: 490, specGroupItem: '42', specGroupItemName: '红豆', goodsStock: 3, amount: 1, price: 900, skuPic: '/pictures/food-toast-redbean.svg' },
  ],
})

/**
 * The fields change their meaning with the kind. In `each30`, `fullMinusCount` is money, 3000 fen
 * for the 30 yuan of the label, while in `two80` it is a number of pieces. `over40` has its 4000
 * fen in `fullMinusAmount` instead. Activity ids must differ, because the groups of a cart are
 * looked up by them.
 */
const off = {
  /** one promotion of each kind */
  two80: { activityId: 201, goodsMark: '2件8折', fullMinusActivityType: 1, fullMinusType: 1, fullMinusCount: 2, fullMinusDiscount: 0.8 },
  each30: {
    activityId: 202,
    goodsMark: '每满30减5',
    fullMinusActivityType: 2,
    fullMinusType: 2,
    fullMinusCount: 3000,
    fullMinusAmount: 500,
    fullMinusMoneyLimit: 1500,
  },
  second: { activityId: 203, goodsMark: '第2件半价', fullMinusActivityType: 3, fullMinusCount: 2, fullMinusDiscount: 0.5 },
  eachSecond: { activityId: 204, goodsMark: '每2件1件半价', fullMinusActivityType: 4, fullMinusCount: 2, fullMinusDiscount: 0.5 },
  threePlus: { activityId: 205, goodsMark: '买3送1', fullMinusActivityType: 5, fullMinusCount: 3, marketFullGiftActivityVo: [toast] },
  over40: { activityId: 206, goodsMark: '满40送蛋挞', fullMinusActivityType: 6, fullMinusAmount: 4000, marketFullGiftActivityVo: [tart] },
} satisfies Record<string, FullMinusActivity>

/**
 * `more` can also remove the price: product 104 passes `activityPrice: undefined` with a discount
 * of 0.9, so the 0 in its call has no effect.
 */
const limited = (activityPrice: number, more: Partial<TimeLimitDiscount> = {}): TimeLimitDiscount[] =>
  [{ activityId: 101, label: '限时特惠', activityPrice, discountsMoneyLimit: 2000, ...more }]
const balanceOnly = (activityPrice: number): TimeLimitDiscount[] => [{ activityId: 102, label: '储值专享', activityPrice, consumeType: 1 }]

/**
 * Shared starting values of a category; a row can replace any of them.
 */
const drink = { specs: [size, heat], attributes: [sweet], stock: 60 }
const plain = { specs: [], attributes: [], stock: 30 }

/**
 * The first four columns are required. `more` holds optional fields and exceptions from the
 * category's base.
 */
type Row = [id: number, name: string, picture: string, price: number, more?: Partial<Goods>]

const menu: Record<string, { picture: string, base: Pick<Goods, 'specs' | 'attributes' | 'stock'>, rows: Row[] }> = {
  新鲜牛奶: {
    picture: 'drink-milk',
    base: plain,
    rows: [
      [
        101,
        '今日鲜牛奶 260ml',
        'drink-milk',
        880,
        {
          fullMinus: [off.second],
          introduction:
            '清晨从牧场出发，当天送到门店。只巴氏杀菌，留住牛奶本来的香甜，建议开盖后两小时内喝完。冷藏口感更清爽，加热到六十度左右奶香更浓，早餐配一片吐司刚刚好，孩子和老人都可以放心喝。',
          mainIngredients: '生牛乳',
          additionalCaption: '净含量：260ml\n贮存条件：2~6℃冷藏',
        },
      ],
      [102, '高钙鲜牛奶 260ml', 'drink-milk-oat', 980, { fullMinus: [off.second] }],
      [103, '草莓鲜牛奶', 'drink-milk-strawberry', 1180, { limited: limited(980) }],
      [104, '可可鲜牛奶', 'drink-milk-cocoa', 1180, { limited: limited(0, { activityPrice: undefined, activityDiscount: 0.9 }) }],
      [105, '香蕉鲜牛奶', 'drink-milk-banana', 1180, { stock: 0 }],
      [106, '黑芝麻核桃鲜牛奶（早餐热饮限定超长名字版本）', 'drink-milk-sesame', 1380],
    ],
  },
  鲜奶茶: {
    picture: 'drink-tea-pearl',
    base: drink,
    rows: [
      [
        201,
        '招牌鲜奶茶',
        'drink-tea-pearl',
        1500,
        {
          fullMinus: [off.each30, off.two80],
          introduction: '锡兰红茶配一整杯鲜牛奶，不加奶精。',
          mainIngredients: '生牛乳、红茶、木薯珍珠',
          additionalCaption: '含乳制品；热饮请小心烫口。',
        },
      ],
      [202, '桂花乌龙鲜奶', 'drink-oolong-osmanthus', 1700, { fullMinus: [off.each30] }],
      [203, '茉莉鲜奶绿', 'drink-jasmine', 1600, { fullMinus: [off.each30] }],
      [204, '芋泥波波鲜奶', 'drink-taro-taroballs', 1900, { limited: limited(1590), fullMinus: [off.two80] }],
      [205, '抹茶红豆鲜奶', 'drink-matcha-beans', 1800, { fullMinus: [off.two80] }],
    ],
  },
  酸奶与水果: {
    picture: 'drink-yoghurt-mango',
    base: drink,
    rows: [
      [301, '芒果酸奶昔', 'drink-yoghurt-mango', 2100, { fullMinus: [off.threePlus] }],
      [302, '牛油果酸奶昔', 'drink-yoghurt-avocado', 2300, { fullMinus: [off.threePlus] }],
      [303, '草莓大福酸奶', 'drink-yoghurt-strawberry', 2200, { fullMinus: [off.threePlus], stock: 6 }],
      [304, '火龙果酸奶昔', 'drink-yoghurt-dragonfruit', 2100, { fullMinus: [off.threePlus] }],
    ],
  },
  现烤烘焙: {
    picture: 'food-croissant',
    base: plain,
    rows: [
      [401, '黄油可颂', 'food-croissant', 1200, { fullMinus: [off.eachSecond] }],
      [402, '葡式蛋挞', 'food-tart-egg', 600, { fullMinus: [off.eachSecond] }],
      [403, '鲜奶厚吐司', 'food-toast-plain', 1500, { fullMinus: [off.over40] }],
      [404, '火腿芝士三明治', 'food-sandwich-cheese', 1600, { fullMinus: [off.over40] }],
      [405, '蓝莓马芬', 'food-muffin-blueberry', 1300, { stock: 0 }],
      [406, '北海道牛奶卷', 'food-roll-plain', 1800, { stock: 2 }],
    ],
  },
  鲜奶咖啡: {
    picture: 'drink-latte-coffee',
    base: drink,
    rows: [
      [501, '鲜奶拿铁', 'drink-latte-coffee', 1900, { limited: balanceOnly(1200) }],
      [502, '焦糖拿铁', 'drink-latte-caramel', 2200],
      [503, '燕麦拿铁', 'drink-latte-oat', 2300],
    ],
  },
  热气早餐: {
    picture: 'food-bun',
    base: plain,
    rows: [
      [601, '鲜奶小馒头', 'food-bun-plain', 700],
      [602, '玉米鸡蛋杯', 'food-bowl-corn', 900, { limited: limited(690) }],
      [603, '南瓜燕麦粥', 'food-bowl-pumpkin', 1000],
    ],
  },
}

/**
 * Ids come from the position in `menu`, starting at 1, so a category inserted in the middle
 * changes the ids of those after it. They must not reach 90 or 100, which the set meals and the
 * nutrition list use for groups of their own.
 */
export const categories = Object.entries(menu).map(([name, { picture }], index) => ({ id: index + 1, name, picture }))

/**
 * The order of the spreads matters: `more` comes after `base`, so `stock: 0` in row 105 replaces
 * the 30 of its category and the product is sold out.
 */
export const goods: Goods[] = Object.entries(menu).flatMap(([category, { base, rows }]) =>
  rows.map(([id, name, picture, price, more]) => ({ id, name, picture, price, category, ...base, ...more })))

/**
 * Ids in `chosen` must also be in `goods` of the same group. A group may list goods that are sold
 * out, such as 405 in the first meal.
 */
export const setMeals: SetMeal[] = [
  {
    id: 901,
    name: '元气早餐套餐',
    picture: 'set-milk-toast',
    introduction: '一瓶当天的鲜牛奶，配一份刚出炉的烘焙。',
    description: '烘焙类商品现烤现售，售完为止。',
    saleType: 2,
    salePrice: 580,
    required: [101],
    groups: [{ name: '任选1份烘焙', quantity: 1, goods: [403, 401, 404, 405, 406], chosen: [403] }],
  },
  {
    id: 902,
    name: '双人下午茶',
    picture: 'set-tea-croissant',
    saleType: 4,
    salePrice: 85,
    required: [],
    groups: [
      { name: '任选2杯鲜奶茶', quantity: 2, goods: [201, 202, 203, 205] },
      { name: '任选1份点心', quantity: 1, goods: [402, 401, 405], chosen: [402] },
    ],
  },
  {
    id: 903,
    name: '拿铁早餐',
    picture: 'set-latte-tart',
    introduction: '上班路上的一杯鲜奶拿铁。',
    saleType: 3,
    salePrice: 2190,
    required: [501],
    groups: [{ name: '任选1份点心', quantity: 1, goods: [601, 402, 602] }],
  },
]

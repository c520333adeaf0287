/*
 * Holds the catalogue of gift cards and turns it into the records of the shop and of a single
 * product. A product offers either amounts of money (`values`) or packs of coupons, and
 * `productRecord` derives the product's type from that. The catalogue is kept as state, so the
 * records are calculated from the current objects at each call. Amounts of money cards are in
 * yuan, but prices of packs in fen.
 */
import type { GiftCardProduct, GiftCardShop } from '../../src/api/records/giftCard'
import type { CouponKind } from '../records'
import { state } from '../state'

/** Coupons that a card can have in place of money; prices in fen. */
export interface Pack {
  id: number
  /** the goods of which it is a variant; by default one of its own */
  goodsId?: number
  name: string
  note?: string
  price: number
  /**
   * Sent as `scribedPrice`; without it the record has no such price.
   */
  before?: number
  stock: number
  /**
   * Sets the pack's status to 0 in the record, but leaves it in the list. A stock of 0 does not
   * change the status.
   */
  offSale?: boolean
  coupons: (CouponKind & { count: number })[]
}

/**
 * Needs at least one face, because the shop shows the picture of the first.
 */
interface Product {
  id: number
  name: string
  /** name and picture ("card-…") of each design */
  faces: [name: string, picture: string][]
  /** most cards of one order */
  limit?: number
  /** yuan */
  values?: number[]
  packs?: Pack[]
}

const drinks = { store: '全部门店', goods: '现制饮品' }
const exchange = (name: string, count: number, picture: string) => ({ name, count, picture, couponType: 6, faceValue: 0, from: 0, scope: drinks })
const milk = (count: number) => exchange('今日鲜牛奶兑换券', count, '/pictures/drink-plain-milk.svg')
const toast = (count: number) => exchange('现烤吐司兑换券', count, '/pictures/food-toast-strawberry.svg')

const VALUES = [50, 100, 200, 500]
/**
 * Kind `birthday` and taste `strawberry` give the picture name `card-birthday-strawberry`, which
 * `pictureOf` turns into `/pictures/card-birthday-strawberry.svg`.
 */
const card = (id: number, title: string, kind: string, ...tastes: [string, string][]): Product =>
  ({ id, name: `${title}礼品卡`, faces: tastes.map(([name, taste]) => [name, `card-${kind}-${taste}`]), values: VALUES })

/**
 * A function, so that each call builds new objects and no changed stock is carried over from an
 * earlier catalogue. Where `card(…)` is spread, `limit` or `name` has to come after it to win over
 * the default.
 */
const groups = (): { id: number, name: string, hidden?: boolean, products: Product[] }[] => [
  { id: 1, name: '节日与生日', products: [
    card(101, '生日快乐', 'birthday', ['草莓蛋糕', 'strawberry'], ['蓝莓派对', 'blueberry'], ['芒果晴天', 'mango'], ['抹茶森林', 'matcha'], ['蜜桃汽水', 'peach']),
    card(102, '节日快乐', 'festival', ['金桂', 'osmanthus'], ['红豆', 'redbean']),
    { ...card(103, '金榜题名', 'study', ['青提', 'muscat']), limit: 5 },
    card(104, '阖家安康', 'family', ['芒果', 'mango'], ['橙子', 'orange']),
    { ...card(105, '早安', 'morning', ['鲜奶', 'plain']), name: '早安礼品卡·送给每天早起赶地铁也要认真吃早餐的你' },
  ] },
  { id: 2, name: '想说的话', products: [
    card(201, '谢谢你', 'thanks', ['桂花', 'osmanthus'], ['茉莉', 'jasmine']),
    card(202, '想你了', 'love', ['玫瑰', 'rose'], ['草莓', 'strawberry']),
    card(203, '老友记', 'friend', ['咖啡', 'coffee']),
  ] },
  { id: 3, name: '早餐套餐', products: [
    { id: 301, name: '早餐礼品卡', limit: 5, faces: [['早安', 'card-morning-corn'], ['家人', 'card-family-strawberry']], packs: [
      { id: 1, name: '尝鲜三日', price: 2990, before: 4500, stock: 0, coupons: [milk(3)] },
      { id: 2, goodsId: 3, name: '工作日早餐', note: '周一到周五，每天一杯鲜牛奶', price: 5990, before: 7500, stock: 40, coupons: [milk(5)] },
      { id: 3, name: '元气双拼早餐·鲜牛奶与现烤吐司各七份，够吃一整个星期', note: '全部门店可用', price: 12880, before: 16880, stock: 3, coupons: [milk(7), toast(7)] },
      { id: 4, name: '夏日限定', price: 1990, stock: 10, offSale: true, coupons: [milk(2)] },
    ] },
  ] },
  { id: 4, name: '限量', products: [
    { id: 401, name: '开学早餐卡', faces: [['开学', 'card-study-corn']], packs: [{ id: 5, name: '开学第一周', price: 4990, stock: 0, coupons: [milk(5)] }] },
    card(402, '会员储值', 'member', ['可可', 'cocoa']),
  ] },
  { id: 5, name: '筹备中', hidden: true, products: [card(501, '新年', 'festival', ['草莓', 'strawberry'])] },
  { id: 6, name: '已下架', products: [] },
]

const kept = state(() => ({ groups: groups() }))

const pictureOf = (name: string) => `/pictures/${name}.svg`

/**
 * Compares as text, so 101 and '101' find the same product. Hidden groups are searched too:
 * product 501 is found although its group has `showStatus` 0.
 */
export const findProduct = (id: unknown): Product | undefined => kept.groups.flatMap(({ products }) => products).find(one => String(one.id) === String(id))

/**
 * Hidden and empty groups are in both lists; only `showStatus` in `giftGroupList` tells that a
 * group is hidden.
 */
export const shopRecord = (): GiftCardShop => ({
  giftGroupDTOList: kept.groups.map(({ id, name, products }) => ({
    id,
    name,
    giftCardDTOList: products.map(({ id, name, faces }) => ({ id, name, surfacePic: pictureOf(faces[0]![1]) })),
  })),
  giftGroupList: kept.groups.map(({ id, hidden }) => ({ id, showStatus: hidden ? 0 : 1 })),
  giftGroupPosterList: ['banner-giftcard', 'banner-breakfast'].map(name => ({ posterPic: pictureOf(name) })),
})

/**
 * Takes the coupons of a pack, not the pack itself; without coupons the list is empty.
 */
export const couponRecords = (coupons: Pack['coupons'] = []) =>
  coupons.map(({ name, count }) => ({ couponsName: name, validDate: '领取后365天内有效', issueQty: count }))

/**
 * Packs 2 and 3 both give 3, so they are variants of one goods, while `skuOf` still tells them
 * apart as LPK2 and LPK3.
 */
export const goodsOf = ({ id, goodsId = id }: Pack): number => goodsId
export const skuOf = ({ id }: Pack): string => `LPK${id}`

/**
 * The product must be an object from the catalogue, as `findProduct` returns it: its group is
 * found by identity, so a copy would have no group and reading `name` would throw. `limitCnt` 0
 * stands for no limit. `showStatus` depends on the number of designs: product 101 with five gets
 * 1, product 103 with one gets 0.
 */
export const productRecord = (product: Product): GiftCardProduct => ({
  id: product.id,
  name: product.name,
  type: product.packs ? 2 : 1,
  limitCnt: product.limit ?? 0,
  showStatus: product.faces.length > 1 ? 1 : 0,
  groupDTO: { name: kept.groups.find(({ products }) => products.includes(product))!.name },
  cardSurfaceBOList: product.faces.map(([name, picture]) => ({ name, surfacePic: pictureOf(picture), sharePic: pictureOf(picture) })),
  parValueEditDTOList: product.values?.map(perValue => ({ perValue })),
  mallGoodsList: product.packs?.map(pack => ({
    mallGoodsId: goodsOf(pack),
    goodsSkuCode: skuOf(pack),
    goodsName: pack.name,
    description: pack.note,
    salePrice: pack.price,
    scribedPrice: pack.before,
    goodsStock: pack.stock,
    status: pack.offSale ? 0 : 1,
    couponInfoList: couponRecords(pack.coupons),
  })),
})

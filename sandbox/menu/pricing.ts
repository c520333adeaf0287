/*
 * Turns the lines of a sent order into a settled cart, taking only ids, quantities and choices
 * from the sender. `cartOf` builds each line from the catalogue and the store's SKUs, puts it into
 * the group of its promotion, adds the choices of gifts and lets `settle` work out the result.
 * Stock is checked last, on the settled cart. Anything that is no longer sold ends the order with
 * a refusal.
 */
import type { Cart, CartLine, GiftLine, OrderLine } from '../../src/features/cart'
import type { Store } from '../stores/data'
import type { Goods } from './catalogue'
import { findGoods, skusOf } from '.'
import { yuanText } from '../../src/common/money'
import { goodsKey, newGroup, NO_ACTIVITY, promotionsOf, settle } from '../../src/features/cart'
import { refuse } from '../backEnd'
import { setMeals } from './catalogue'
import { setMealPrice } from './setMeals'

/** The fields of a sent line that are used; its prices are ignored. */
type Sent = Partial<CartLine> & Partial<Omit<GiftLine, 'groupType'>> & { goodsId: number | string, quantity: number }

const NO_STOCK = '商品库存不足'

/**
 * Goes through the product's own values and not the sent ids, so unknown ids are dropped and the
 * names keep the order of the catalogue.
 */
const attributesOf = ({ attributes }: Goods, chosen: (number | string)[] = []): string[] => {
  const ids = chosen.map(String)
  const values = attributes.flatMap(({ attributeValueList }) => attributeValueList)
  return values.filter(({ id }) => ids.includes(String(id))).map(({ attributeValue }) => attributeValue)
}

function setMealLine({ goodsId, quantity, preGoodsGroupBOList = [] }: Sent, store: Store): CartLine {
  const meal = setMeals.find(({ id }) => String(id) === String(goodsId)) ?? refuse(500, '商品已下架')
  const parts = preGoodsGroupBOList.map(part => {
    const one = findGoods(part.goodsId) ?? refuse(500, '商品已下架')
    const specs = (part.specGroupItemId ?? []).map(String)
    // A part sent without specs takes the first SKU. Otherwise its ids, joined in the sent order,
    // must equal the key of a SKU. A missing quantity counts as one piece.
    return { one, specs, attributes: attributesOf(one, part.attributeId), quantity: part.quantity || 1, sku: skusOf(one, store).find(({ specGroupItem }) => !specs.length || specGroupItem === specs.join(',')) }
  })
  // The parts are added up first and the meal's rule is applied to the sum: milk for 880 and toast
  // for 1500 make 2380, and 580 off leaves 1800 fen.
  const price = yuanText(setMealPrice(meal, parts.reduce((sum, { sku, quantity }) => sum + (sku?.price ?? 0) * quantity, 0)))
  // Both prices are the same because the saving of the meal is already in them. The line itself
  // has a fixed stock of 99; the real stock is in its parts.
  return {
    goodsId: meal.id,
    goodsGroupId: meal.id,
    isGroup: 1,
    name: meal.name,
    pic: `/pictures/${meal.picture}.svg`,
    desc: '',
    quantity,
    oldPrice: price,
    price,
    attributeId: [],
    goodsStock: 99,
    preGoodsGroupBOList: parts.map(({ one, specs, attributes, sku, quantity: pieces }) => ({
      goodsId: one.id,
      goodsName: one.name,
      specGroupItemId: specs,
      attributeId: [],
      specGroupItemName: sku?.specGroupItemName,
      goodsAttributeValueName: attributes.join('|'),
      quantity: pieces,
      goodsStock: sku?.stock ?? 0,
    })),
  }
}

function goodsLine({ goodsId, quantity, specGroupItemId = [], attributeId = [] }: Sent, store: Store): CartLine {
  const one = findGoods(goodsId) ?? refuse(500, '商品已下架')
  // The order of the ids matters, since they are compared as one joined text.
  const sku = skusOf(one, store).find(({ specGroupItem }) => specGroupItem === specGroupItemId.join(',')) ?? refuse(500, '商品已下架')
  // Both prices start as the SKU's regular price; the discounts travel with the line for `settle`.
  return {
    goodsId: one.id,
    name: one.name,
    pic: sku.picUrl,
    desc: [...(sku.specGroupItemName ? sku.specGroupItemName.split('|') : []), ...attributesOf(one, attributeId)].join('/'),
    quantity,
    oldPrice: yuanText(sku.price),
    price: yuanText(sku.price),
    specGroupItemId: specGroupItemId.map(String),
    attributeId: attributeId.map(String),
    goodsStock: sku.stock,
    marketTimeLimitDiscountList: sku.marketTimeLimitDiscountList,
    marketFullMinusActivityList: sku.marketFullMinusActivityList,
  }
}

/** Builds the cart of an order again, with the back end's own goods, prices and promotions. */
export function cartOf(sent: OrderLine[], store: Store): Cart {
  const cart: Cart = {}
  const lines = sent as Sent[]
  for (const [index, one] of lines.entries()) {
    // Gifts wait for the second loop, because the group that offers them must exist first.
    if (one.giftGoods) continue
    // `propertyId` keeps equal set meals apart
    const line = one.groupType === 90 ? { ...setMealLine(one, store), propertyId: index + 1 } : goodsLine(one, store)
    // The sender's promotion counts only if the product really has it. Otherwise the line goes
    // into the group without a promotion.
    const promotion = promotionsOf(line).find(({ key }) => key === `${one.groupType}${one.activityId}`)
    const group = cart[promotion?.key ?? NO_ACTIVITY] ??= newGroup(promotion)
    group.goodsInfoData[goodsKey(line)] = line
  }
  // A choice only sets the specs and attributes of a gift that its group already offers. Other
  // gifts, and those of a group that isn't in the cart, are ignored.
  for (const choice of lines.filter(({ giftGoods }) => giftGoods)) {
    const group = cart[`9${choice.activityId}`]
    if (!group) continue
    group.marketFullGiftActivityVo = group.marketFullGiftActivityVo?.map(entry => String(entry.goodsId) === String(choice.goodsId)
      ? { ...entry, specGroupItemId: choice.specGroupItemId, attributeId: choice.attributeId }
      : entry)
  }
  const settled = settle(cart)
  // The lines built above don't set `goodsStockMax`, and a missing one counts as 0, so this check
  // must come after `settle`.
  const short = Object.values(settled)
    .flatMap(({ goodsInfoData }) => Object.values(goodsInfoData))
    .find(({ quantity, goodsStockMax = 0 }) => quantity > goodsStockMax)
  if (short) refuse(500, NO_STOCK)
  return settled
}

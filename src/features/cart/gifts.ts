/*
 * Turns the gift entries of a promotion into priced-at-zero cart lines and the message that goes
 * with them. For each entry a SKU is picked, its quantity is limited to the surplus that the
 * shared `Usage` reports, and what it gets is booked there. `settle` passes the same `Usage` for
 * all groups, so the order in which gifts are worked out matters. A group below its threshold
 * still gets its gift lines, with `times` and therefore their wanted number at 0.
 */
import type { GroupFacts } from './fullMinus'
import type { Usage } from './stock'
import type { CartGroup, GiftLine } from './types'
import type { GiftGoodsEntry, GiftSku } from '@/api/records/menu'
import { toYuan, yuanText } from '@/common/money'
import { stockKey } from './stock'

const idsOf = (sku: GiftSku): string[] => sku.specGroupItem ? sku.specGroupItem.split(',') : []

/** The SKU that is given: the one chosen if it is in stock, else the first in stock. */
function givenSku({ specGroupList, specGroupItemId = [] }: GiftGoodsEntry, skus: GiftSku[]): GiftSku | undefined {
  // Without spec groups there is nothing to choose, so the first SKU is returned even when it has
  // no stock.
  if (!specGroupList?.length) return skus[0]
  const left = skus.filter(({ surplusStock = 0 }) => surplusStock > 0)
  // The comparison depends on order: a choice of 3 and 7 finds "3,7" but not "7,3".
  return left.find(sku => sku.specGroupItem === specGroupItemId.join(',')) ?? left[0]
}

function giftLine(entry: GiftGoodsEntry, activityId: number | string, times: number, usage: Usage): { line: GiftLine, each: number } {
  const skus = (entry.goodsEntryRelationDTOList ?? []).map(sku => ({
    ...sku,
    surplusStock: usage.surplus(stockKey(sku.goodsId, idsOf(sku)), sku.goodsStock),
  }))
  const sku = givenSku(entry, skus)
  const stock = sku?.surplusStock ?? 0
  const wanted = times * (sku?.amount ?? 0)
  // Two times an amount of 3 wants 6; with a surplus of 4 the line gets 4, while `realQuantity`
  // keeps the 6.
  const quantity = Math.min(wanted, stock)
  const specs = sku ? idsOf(sku) : []
  usage.take(stockKey(entry.goodsId, specs), quantity)

  const attributes = (entry.goodsAttributeList ?? []).filter(({ attributeValueList }) => attributeValueList.length)
  // Ids are matched to attributes by index, so both must follow the filtered list. Dropping
  // attributes without values first is what allows reading `[0]` here.
  const attributeId = entry.attributeId?.length ? entry.attributeId : attributes.map(({ attributeValueList }) => String(attributeValueList[0]!.id))
  const attributeNames = attributes.map(
    ({ attributeValueList }, index) => attributeValueList.find(({ id }) => String(id) === attributeId[index])?.attributeValue ?? '',
  )
  const specNames = (sku?.specGroupItemName ?? '').replaceAll('|', '/')
  return {
    each: sku?.amount ?? 0,
    line: {
      ...entry,
      goodsEntryRelationDTOList: skus,
      giftGoods: 1,
      name: entry.goodsName,
      pic: (specs.length && sku?.skuPic) || entry.goodsPictureUrlList?.[0] || '',
      desc: [specNames, ...attributeNames].filter(Boolean).join('/'),
      price: 0,
      groupType: 9,
      activityId,
      giftNum: times,
      hasSpec: entry.specGroupList?.length || attributes.length ? 1 : 0,
      goodsStock: sku?.goodsStock ?? 0,
      stock,
      quantity,
      realQuantity: wanted,
      specGroupItemId: specs,
      attributeId,
      specGroupItemName: specNames,
      goodsAttributeValueName: attributeNames.join('/'),
      oldPrice: sku ? yuanText(sku.price) : '0',
    },
  }
}

/** Identifies a gift by its goods, the customer's choice and its position among the promotion's gifts. */
const giftKey = ({ goodsId, specGroupList, specGroupItemId, attributeId }: GiftLine, position: number): string =>
  specGroupList?.length ? `${goodsId}-${specGroupItemId.join(',')}-${attributeId.join(',')}-${position}` : `${goodsId}---${position}`

/** Adds the gifts of a group, as far as the rest of the cart leaves stock for them. */
export function withGifts(group: CartGroup, { pieces, value }: GroupFacts, times: number, usage: Usage): CartGroup {
  const given = (group.marketFullGiftActivityVo ?? []).map(entry => giftLine(entry, group.activityId, times, usage))
  const all = given.reduce((sum, { line }) => sum + line.quantity, 0)
  // Pieces for reaching the threshold once, regardless of stock; only the message for an unreached
  // threshold uses it.
  const each = given.reduce((sum, gift) => sum + gift.each, 0)
  const byPieces = group.fullMinusActivityType === 5
  const reached = byPieces ? `已买${pieces}件送${all}件` : `已满${toYuan(value)}元送${all}件`
  // With a threshold of 5 pieces and 3 in the group, this asks for 2 more.
  const missing = byPieces ? `再买${(group.fullMinusCount ?? 0) - pieces}件送${each}件` : `再购${yuanText((group.fullMinusAmount ?? 0) - value)}元送${each}件`
  return {
    ...group,
    giftGoodsList: Object.fromEntries(given.map(({ line }, position) => [giftKey(line, position), line])),
    giftCountAll: all,
    isValid: times ? 1 : 0,
    tips: times ? reached : missing,
  }
}

/*
 * Turns an order preview's options and promotions into display text, with missing lists counting
 * as empty.
 */
import type { OrderPreviewLine, OrderPreviewPart } from '@/api/records/order'

/** "大杯/少冰/去糖" */
export function choicesOf({ specGroupItemList = [], goodsAttributeValueList = [] }: OrderPreviewPart): string {
  return [...specGroupItemList.map(item => item.itemValue), ...goodsAttributeValueList.map(item => item.attributeValue)].join('/')
}

/** "(大杯|热 去糖)", the options of a set meal's part; empty if it has none */
export function partText({ specGroupItemList = [], goodsAttributeValueList = [] }: OrderPreviewPart): string {
  // Each group is joined before the filter, so an empty group leaves no stray space: only 去糖 gives
  // "(去糖)".
  const choices = [specGroupItemList.map(item => item.itemValue), goodsAttributeValueList.map(item => item.attributeValue)]
    .map(names => names.join('|'))
    .filter(Boolean)
  return choices.length ? `(${choices.join(' ')})` : ''
}

/** The labels of a line's promotions. */
export function marksOf(line: OrderPreviewLine): string[] {
  if (line.groupType === 90 || line.giftGoods) return []
  // Compared as strings, so 12 matches "12".
  const own = ({ activityId }: { activityId: number | string }) => String(activityId) === String(line.activityId)
  if (line.goodsType === 4) return (line.marketTimeLimitDiscountVo ?? []).filter(own).map(({ label = '' }) => label).filter(Boolean)
  if (line.goodsType !== 9) return []
  const all = line.marketFullMinusActivityVo ?? []
  // A sole promotion counts even if its id differs from the line's; among several, only those with
  // the line's own id do.
  return (all.length === 1 ? all : all.filter(own)).map(({ goodsMark = '' }) => goodsMark).filter(Boolean)
}

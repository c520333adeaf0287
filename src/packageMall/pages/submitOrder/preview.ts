import type { Entry } from './entry'
import type { MallCheckoutGift, MallPreviewLine } from '@/api/records/mallOrder'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import { yuanText } from '@/common/money'
import { pick } from '@/common/pick'
import { isExchange } from './entry'

export const choiceOf = ({ specGroupItemList = [] }: MallPreviewLine): string => specGroupItemList.map(({ itemValue }) => itemValue).join('；')

/** A line with the price that the customer saw, until the back end has priced it. Points without an exchange are those of a member price. */
export function unpriced({ cost: { fen, points, was }, ...line }: Entry['chosen'][number]): MallPreviewLine {
  const told = isExchange(line)
    ? { integral: points, activityPrice: fen }
    : points
      ? { memberLevel: 1, memberPrice: fen, pointCost: points }
      : { salePrice: fen }
  return {
    ...line,
    ...told,
    activityId: line.activityId || undefined,
    scribedPrice: was,
    specGroupItemList: line.skuName ? [{ itemValue: line.skuName.replaceAll(';', '；') }] : [],
  }
}

/** The gifts of the lines, one of each. */
export const giftsOf = (lines: MallPreviewLine[]): MallCheckoutGift[] =>
  lines.flatMap(({ activityGoodPolitelyVOSList = [] }) => activityGoodPolitelyVOSList.flatMap(({ gifts = [] }) => gifts))

/** Whether coupons may only be used for the line as a whole. */
export const isPackage = (line: MallPreviewLine, { integralFlag, selectShopFlag, zqg }: Entry): boolean =>
  !!integralFlag || !selectShopFlag || !!zqg || (!!line.activityId && Number(line.activityType) === 3)

/** The price of one piece. */
function costOf(line: MallPreviewLine): { fen: number, points: number } {
  const { memberLevel, memberPrice = 0, pointCost = 0, activityPrice, salePrice = 0, integral = 0 } = line
  return memberLevel ? { fen: memberPrice, points: pointCost } : { fen: activityPrice || salePrice, points: isExchange(line) ? integral : 0 }
}

/** The total and the way to pay as the screen shows them. */
export interface Shown { payType: string, fen: number, leftToApp: number, points: number, lines: MallPreviewLine[] }

/** Whether the order or one piece now costs more than before, or is paid in another way. */
export function isWorse(now: Shown, before: Shown): boolean {
  const isDearer = (one: { fen: number, points: number }, other: typeof one) => one.fen > other.fen || one.points > other.points
  const same = ({ goodsId, skuCode }: MallPreviewLine) => before.lines.find(line => String(line.goodsId) === String(goodsId) && line.skuCode === skuCode)
  return (
    now.payType !== before.payType
    || now.leftToApp > before.leftToApp
    || isDearer(now, before)
    || now.lines.some(line => isDearer(costOf(line), costOf(same(line) ?? line)))
  )
}

/** The present and the former price of one piece. */
export function priceTexts(line: MallPreviewLine): { price: string, was: string } {
  const { memberLevel, memberPrice, pointCost, activityPrice, salePrice, scribedPrice, price, integral = 0, pointsExchangeType } = line
  const exchange = isExchange(line)
  const paid = costOf(line).fen
  const was = activityPrice ? [scribedPrice, price, salePrice].find(fen => fen && fen > activityPrice) : scribedPrice || (exchange ? salePrice : 0)
  const struck = was && was > (exchange && !activityPrice ? 0 : paid ?? 0) ? `￥${yuanText(was)}` : ''
  if (memberLevel) return { price: pointCost ? `${pointCost}积分+${yuanText(memberPrice)}元` : `￥${yuanText(memberPrice)}`, was: struck }
  if (!exchange) return { price: `￥${yuanText(paid)}`, was: struck }
  const cash = activityPrice || pointsExchangeType ? `+¥${yuanText(activityPrice)}` : ''
  return { price: `${integral}积分${cash}`, was: struck }
}

/** The line for the order. `handed` says whether it is a presale. */
export const orderedLine = (line: MallPreviewLine, handed: MallCheckoutItem[]) => ({
  ...pick(line, 'id', 'goodsId', 'goodsName', 'goodsType', 'quantity', 'salePrice', 'scribedPrice', 'skuId', 'skuCode', 'skuName', 'skuTotalPrice'),
  ...pick(line, 'specGroupItemList', 'storeCode', 'storeName', 'activityId', 'activityType', 'removeTempGoodsFlag'),
  goodsPic: line.goodsPic || line.picUrl,
  saleType: saleTypeOf(line, handed),
})

export const saleTypeOf = ({ goodsId, skuCode }: Pick<MallPreviewLine, 'goodsId' | 'skuCode'>, handed: MallCheckoutItem[]) =>
  handed.find(one => one.goodsId === goodsId && one.skuCode === skuCode)?.saleType

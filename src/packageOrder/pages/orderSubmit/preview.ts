/** A line of the priced order; money in fen. */
export interface OrderPreviewLine {
  /** 0 plain, 4 time-limited discount, 9 full-minus; anything else is a set meal */
  goodsType: number
  goodsName: string
  picUrl: string
  price: number
  activityPrice?: number
  quantity: number
  skuCode?: string
  activityId?: number | string
  giftGoods?: boolean | number
  /** 90: a set meal */
  groupType?: number
  goodsGroupDTOList?: OrderPreviewPart[]
  specGroupItemList?: { itemValue: string }[]
  goodsAttributeValueList?: { attributeValue: string }[]
  marketTimeLimitDiscountVo?: { activityId: number | string, label?: string }[]
  marketFullMinusActivityVo?: { activityId: number | string, goodsMark?: string }[]
}

export type OrderPreviewPart = Pick<OrderPreviewLine, 'goodsName' | 'specGroupItemList' | 'goodsAttributeValueList'>

/** What the back end makes of an order before it is placed; money in fen. */
export interface OrderPreview {
  tips?: string
  payMultipleChoice?: string
  couponFee: number
  discountAmount: number
  giftCardAmount: number
  deliverMoney: number
  packingMoney: number
  /** 1: only the balance may pay */
  consumeType?: number | string
  totalMoney: number
  realTotalMoney: number
  phone?: string
  mixedPaymentMoney?: number
  paymentList?: { payId: number | string }[]
  orderGoodsDTOList: OrderPreviewLine[]
}

/** "大杯/少冰/去糖" */
export function choicesOf({ specGroupItemList = [], goodsAttributeValueList = [] }: OrderPreviewPart): string {
  return [...specGroupItemList.map(item => item.itemValue), ...goodsAttributeValueList.map(item => item.attributeValue)].join('/')
}

/** The marks of the promotions that a line takes part in. */
export function marksOf(line: OrderPreviewLine): string[] {
  if (line.groupType === 90 || line.giftGoods) return []
  const own = ({ activityId }: { activityId: number | string }) => String(activityId) === String(line.activityId)
  if (line.goodsType === 4) return (line.marketTimeLimitDiscountVo ?? []).filter(own).map(({ label = '' }) => label).filter(Boolean)
  if (line.goodsType !== 9) return []
  const all = line.marketFullMinusActivityVo ?? []
  return (all.length === 1 ? all : all.filter(own)).map(({ goodsMark = '' }) => goodsMark).filter(Boolean)
}

/** fen; a recharge brings whole tens of yuan */
const RECHARGE_STEP = 1000

/** What must be recharged before the balance can pay. */
export function rechargeFor(payable: number, balance: number): number {
  return Math.ceil(Math.max(0, payable - balance) / RECHARGE_STEP) * RECHARGE_STEP
}

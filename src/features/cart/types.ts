import type { FullMinusActivity, GiftGoodsEntry, TimeLimitDiscount } from '@/api/records/menu'
/** What is given, as it stands in the cart and in the order. */
export interface GiftLine extends GiftGoodsEntry {
  giftGoods: 1
  name: string
  pic: string
  desc: string
  price: 0
  groupType: 9
  activityId: number | string
  /** how many times the promotion is reached */
  giftNum: number
  hasSpec: 0 | 1
  goodsStock: number
  /** what is left of the chosen SKU */
  stock: number
  /** pieces given, and pieces that the promotion would give if there were enough */
  quantity: number
  realQuantity: number
  specGroupItemId: string[]
  attributeId: string[]
  specGroupItemName: string
  goodsAttributeValueName: string
  /** yuan */
  oldPrice: string
}

/** One piece of a set meal. */
export interface SetMealPart {
  goodsId: number
  goodsName?: string
  goodsPictureUrlList?: string[]
  specGroupItemId: string[]
  attributeId: string[]
  /** their names, each joined by "|" */
  specGroupItemName?: string
  goodsAttributeValueName?: string
  goodsStock: number
  quantity: number
  /** the same for the back end */
  goodNum?: number
  /** "(大杯 少冰)" */
  saInfo?: string
  /** 1 always part of it, 2 chosen; and as which combination of its group */
  goodsType?: 1 | 2
  goodsEntryRelationId?: number | ''
}

/** A line of the cart; the same record goes to the checkout and in the order. */
export interface CartLine {
  goodsId: number
  name: string
  pic: string
  /** the chosen options, "大杯/少冰" */
  desc: string
  quantity: number
  /** yuan; regular unit price */
  oldPrice: number | string
  /** yuan; unit price under the line's promotion */
  price: number | string
  specGroupItemId?: string[]
  attributeId: string[]
  marketTimeLimitDiscountList?: TimeLimitDiscount[] | null
  marketFullMinusActivityList?: FullMinusActivity[] | null
  goodsMark?: string
  /** where the menu had it when it was added: the category, and the place among its goods */
  wrapindex?: number
  indexs?: number
  /** pieces of its SKU that the store has */
  goodsStock: number

  /** worked out: up to how many pieces this line can grow, and whether it can't */
  goodsStockMax?: number
  isMax?: boolean
  /** fen; unit price under a time-limited discount, and that discount's cap */
  min?: number | ''
  discountsMoneyLimit?: number | ''
  /** fen; cap of its first full-minus promotion, in force or not */
  fullMinusMoneyLimit?: number | ''
  /** yuan; of a discount over several lines this line's share, and what is left to pay */
  discountAmount?: number
  realPayAmount?: number
  activityId?: number | string
  /** 4 time-limited, 9 full-minus, 90 set meal, 0 none */
  groupType?: number
  isPackage?: 0 | 1
  /** 1: there are promotions to choose from */
  hasMoreActivity?: 0 | 1
  consumeType?: number | ''
  noDiscount?: boolean
  /** the customer has chosen its promotion, or none, himself */
  byHand?: boolean

  /** set meals */
  isGroup?: 1
  goodsGroupId?: number
  /** when it was put together; each one is a line of its own */
  propertyId?: number
  preGoodsGroupBOList?: SetMealPart[]
  /** always empty, and spelled as the back end wants it */
  sepcGroupItemId?: []
}

/** The lines under one promotion, or under none. */
export interface CartGroup {
  activityKey: string
  activityId: number | string
  activityType: 4 | 9 | ''
  goodsMark: string
  goodsInfoData: Record<string, CartLine>
  fullMinusActivityType?: number
  fullMinusType?: number
  fullMinusCount?: number
  fullMinusAmount?: number
  fullMinusDiscount?: number
  fullMinusMoneyLimit?: number | null
  marketFullGiftActivityVo?: GiftGoodsEntry[] | null
  consumeType?: number | ''

  /** worked out; the discount in yuan, the regular value in fen */
  discountsMoneyTotal: number
  isMaxDiscount: 0 | 1
  allGoodsNum: number
  allGoodsPrice: number
  giftGoodsList?: Record<string, GiftLine>
  isValid?: 0 | 1
  tips?: string
  giftCountAll?: number
}

/** The groups by their key: "NoActivity", or the kind of the promotion (4, 9) and its id. */
export type Cart = Record<string, CartGroup>

export type OrderLine = CartLine | GiftLine

/** What the menu leaves in the phone's store for the checkout. */
export interface CartHandoff {
  cartDataTemp: OrderLine[]
  cartData: Cart
  /** names this copy of the kept cart */
  id?: string
}

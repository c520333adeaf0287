import type { FullMinusActivity, GiftGoodsEntry, TimeLimitDiscount } from '@/api/records/menu'

/** A gift, as it stands in the cart and in the order. */
export interface GiftLine extends GiftGoodsEntry {
  giftGoods: 1
  name: string
  pic: string
  desc: string
  price: 0
  groupType: 9
  activityId: number | string
  /** how many times the promotion's threshold is reached */
  giftNum: number
  hasSpec: 0 | 1
  goodsStock: number
  /** stock left of the chosen SKU */
  stock: number
  /** pieces given */
  quantity: number
  /** pieces due, if there were enough stock */
  realQuantity: number
  specGroupItemId: string[]
  attributeId: string[]
  specGroupItemName: string
  goodsAttributeValueName: string
  /** yuan */
  oldPrice: string
}

/** One part of a set meal. */
export interface SetMealPart {
  goodsId: number
  goodsName?: string
  goodsPictureUrlList?: string[]
  specGroupItemId: string[]
  attributeId: string[]
  /** names of the chosen options, joined by "|" */
  specGroupItemName?: string
  /** names of the attribute values, joined by "|" */
  goodsAttributeValueName?: string
  goodsStock: number
  quantity: number
  /** a copy of `quantity` for the back end */
  goodNum?: number
  /** the chosen options, "(大杯 少冰)" */
  saInfo?: string
  /** 1 always included, 2 chosen by the customer */
  goodsType?: 1 | 2
  /** for a chosen part, the id of its variant in the group */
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
  /** place in the menu when it was added: the category */
  wrapindex?: number
  /** and the position within it */
  indexs?: number
  /** stock of the SKU */
  goodsStock: number

  /** calculated: most pieces that this line can have */
  goodsStockMax?: number
  /** calculated: the line can't grow */
  isMax?: boolean
  /** fen; unit price under a time-limited discount */
  min?: number | ''
  /** fen; cap of that discount */
  discountsMoneyLimit?: number | ''
  /** fen; cap of its first full-minus promotion, whether or not that applies */
  fullMinusMoneyLimit?: number | ''
  /** yuan; this line's share of the group's discount */
  discountAmount?: number
  /** yuan; what is left to pay for the line */
  realPayAmount?: number
  activityId?: number | string
  /** 4 time-limited, 9 full-minus, 90 set meal, 0 none */
  groupType?: number
  isPackage?: 0 | 1
  /** 1: there are promotions to choose from */
  hasMoreActivity?: 0 | 1
  consumeType?: number | ''
  noDiscount?: boolean
  /** the customer has chosen the promotion, or none, himself */
  byHand?: boolean

  /** only for set meals */
  isGroup?: 1
  goodsGroupId?: number
  /** time at which it was put together, so that each set meal is a line of its own */
  propertyId?: number
  preGoodsGroupBOList?: SetMealPart[]
  /** always empty; the misspelling is the back end's */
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

  /** calculated, as all fields below; yuan */
  discountsMoneyTotal: number
  isMaxDiscount: 0 | 1
  allGoodsNum: number
  /** fen; the price without promotions */
  allGoodsPrice: number
  giftGoodsList?: Record<string, GiftLine>
  isValid?: 0 | 1
  tips?: string
  giftCountAll?: number
}

/** The groups by their key: "NoActivity", or the kind of the promotion (4, 9) and its id. */
export type Cart = Record<string, CartGroup>

export type OrderLine = CartLine | GiftLine

/** The cart as the menu hands it to the checkout, by the phone's store. */
export interface CartHandoff {
  cartDataTemp: OrderLine[]
  cartData: Cart
  /** id of this copy of the cart, see `copyCart()` */
  id?: string
}

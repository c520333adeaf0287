/**
 * The records of a store cart as they travel between the menu, its neighbours, the phone's store and
 * the back end. A field says its unit; the engine itself reckons in whole fen.
 */

/** A time-limited discount of a goods or SKU. */
export interface TimeLimitDiscount {
  activityId: number | string
  /** the mark that the goods carries */
  label?: string
  /** fen; the unit price during the discount */
  activityPrice?: number | null
  /** share of the regular price that is paid, where there is no price */
  activityDiscount?: number | null
  /** fen; the most that the discount takes off a group */
  discountsMoneyLimit?: number | null
  /** 1: paid from the balance only, 2: online only */
  consumeType?: number | string | null
}

/** A promotion on several pieces or an amount; `fullMinusActivityType` is its kind, see `fullMinus.ts`. */
export interface FullMinusActivity {
  activityId: number | string
  goodsMark?: string
  fullMinusActivityType: number
  /** kinds 1 and 2: 1 the threshold counts pieces, 2 fen */
  fullMinusType?: number
  /** the threshold: pieces, or fen */
  fullMinusCount?: number
  /** fen: off for each multiple (kind 2), or the threshold (kind 6) */
  fullMinusAmount?: number
  /** share that is paid */
  fullMinusDiscount?: number
  /** fen; cap of the discount */
  fullMinusMoneyLimit?: number | null
  consumeType?: number | string | null
  marketFullGiftActivityVo?: GiftGoodsEntry[] | null
}

export interface GiftSku {
  goodsId: number
  /** spec item ids joined by ","; empty without specs */
  specGroupItem?: string
  specGroupItemName?: string
  goodsStock: number
  /** pieces given for each multiple */
  amount: number
  /** fen */
  price: number
  skuPic?: string
  /** worked out: what the rest of the cart leaves */
  surplusStock?: number
}

/** A goods that a promotion gives, with the customer's choice about it. */
export interface GiftGoodsEntry {
  goodsId: number
  goodsName: string
  goodsPictureUrlList: string[]
  specGroupList?: { specName: string, specGroupItemList: { id: number, itemValue: string }[] }[] | null
  goodsAttributeList?: { attributeName: string, attributeValueList: { id: number, attributeValue: string }[] }[] | null
  goodsEntryRelationDTOList: GiftSku[]
  specGroupItemId?: string[]
  attributeId?: string[]
}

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
  specGroupItemId: string[]
  attributeId: string[]
  goodsStock: number
  quantity: number
  /** "(大杯 少冰)" */
  saInfo?: string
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
  /** pieces of its SKU that the store has */
  goodsStock: number

  /** worked out: up to how many pieces this line can grow, and whether it can't */
  goodsStockMax?: number
  isMax?: boolean
  /** fen; unit price under a time-limited discount, and that discount's cap */
  min?: number | ''
  discountsMoneyLimit?: number | ''
  /** yuan; of a discount over several lines this line's share, and what is left to pay */
  discountAmount?: number
  realPayAmount?: number
  activityId?: number | string
  /** 4 time-limited, 9 full-minus, 90 set meal, 0 none */
  groupType?: number
  isPackage?: 0 | 1
  /** 1: there are promotions to choose from */
  hasMoreActivity?: 0 | 1
  consumeType?: number | string
  noDiscount?: boolean

  /** set meals */
  isGroup?: 1
  goodsGroupId?: number
  /** when it was put together; each one is a line of its own */
  propertyId?: number
  preGoodsGroupBOList?: SetMealPart[]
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
  consumeType?: number | string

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
}

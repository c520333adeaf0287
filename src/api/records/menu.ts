/** A goods of the menu as the back end returns it; `defaultPrice` in yuan, `min` in fen. */
export interface MenuGoods {
  id: number
  goodsName: string
  goodsPictureUrlList?: string[]
  /** for a set meal possibly a range, "￥12-￥18" */
  defaultPrice: string
  /** time-limited price; for a set meal the regular price that is struck through */
  min?: number
  /** 1: has specs or attributes to choose */
  hasSpec: number
  goodsStock: number
  /** only in search results; above 0: in stock */
  stockStatus?: number
  /** only for a set meal */
  goodsGroupId?: number
  /** price of a set meal: 1 regular, 2 fen off, 3 time-limited, 4 percent paid */
  goodsSaleType?: number
  goodsSalePrice?: number
  marketTimeLimitDiscountList?: TimeLimitDiscount[]
  marketFullMinusActivityList?: FullMinusActivity[]
  orderLatelyBuyDTO?: unknown
  /** short description */
  goodsDesc?: string
  introduction?: string
  additionalCaption?: string
  mainIngredients?: string
}

export interface GoodsCategory {
  id: number
  categoryName: string
  groupBigPic?: string
  groupSmallPic?: string
  goodsDetailList?: MenuGoods[]
}

export interface StoreMenu {
  goodsCategoryDTOList?: GoodsCategory[]
  /** the store's short code */
  shopCode: string
  shopId: number
}

export interface GoodsSku {
  id: number
  /** ids of the chosen options (a size, for example), in the order of their groups, joined by ","; empty without options */
  specGroupItem?: string
  /** names of the chosen options, joined by "|" */
  specGroupItemName?: string
  /** fen */
  price: number
  stock: number
  /** 0: on sale */
  logoutStatus: number
  picUrl: string
  marketTimeLimitDiscountList?: TimeLimitDiscount[]
  marketFullMinusActivityList?: FullMinusActivity[]
}

export interface SpecGroup { specName: string, specGroupItemList: { id: number, itemValue: string }[] }

export interface GoodsAttribute { attributeName: string, attributeValueList: { id: number, attributeValue: string }[] }

/** A goods of a store with its specs, attributes and SKUs. */
export interface GoodsSpecData {
  goodsId: number
  goodsName: string
  goodsMark?: string
  specGroupList?: SpecGroup[]
  goodsAttributeList?: GoodsAttribute[]
  goodsSkuInfoList?: GoodsSku[]
}

/**
 * Records of a store cart, as menu, checkout, the phone's store and the back end exchange them.
 * Units differ by field; the cart itself calculates in whole fen.
 */

/** A time-limited discount of a goods or SKU. */
export interface TimeLimitDiscount {
  activityId: number
  /** label shown on the goods */
  label?: string
  /** fen; the unit price during the discount */
  activityPrice?: number
  /** factor paid, if there is no `activityPrice` */
  activityDiscount?: number
  /** fen; the most that the discount takes off one group of goods */
  discountsMoneyLimit?: number
  /** payment: 1 balance only, 2 online only */
  consumeType?: number
}

/** A promotion on several pieces or an amount; `fullMinusActivityType` is its kind, see `fullMinus.ts`. */
export interface FullMinusActivity {
  activityId: number
  goodsMark?: string
  fullMinusActivityType: number
  /** for kinds 1 and 2, unit of the threshold: 1 pieces, 2 fen */
  fullMinusType?: number
  /** the threshold: pieces, or fen */
  fullMinusCount?: number
  /** fen: taken off for each multiple (kind 2), or the threshold (kind 6) */
  fullMinusAmount?: number
  /** factor paid */
  fullMinusDiscount?: number
  /** fen; most that can be taken off */
  fullMinusMoneyLimit?: number
  consumeType?: number
  marketFullGiftActivityVo?: GiftGoodsEntry[]
}

export interface GiftSku {
  goodsId: number
  /** spec item ids joined by ","; empty without specs */
  specGroupItem?: string
  specGroupItemName?: string
  goodsStock: number
  /** pieces given for each time the threshold is reached */
  amount: number
  /** fen */
  price: number
  skuPic?: string
  /** calculated: stock left beside the rest of the cart */
  surplusStock?: number
}

/** A free goods of a promotion, with what the customer chose for it. */
export interface GiftGoodsEntry {
  goodsId: number
  goodsName: string
  goodsPictureUrlList?: string[]
  specGroupList?: { specName: string, specGroupItemList: { id: number, itemValue: string }[] }[]
  goodsAttributeList?: { attributeName: string, attributeValueList: { id: number, attributeValue: string }[] }[]
  goodsEntryRelationDTOList?: GiftSku[]
  specGroupItemId?: string[]
  attributeId?: string[]
}

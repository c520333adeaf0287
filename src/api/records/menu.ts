/** A goods of the menu as the back end returns it; `defaultPrice` in yuan, `min` in fen. */
export interface MenuGoods {
  id: number
  goodsName: string
  goodsPictureUrlList?: string[]
  /** for a set meal possibly a range, "￥12-￥18" */
  defaultPrice: string
  /** time-limited price; for a set meal the regular price that is struck through */
  min?: number
  /** 1: there is something to choose */
  hasSpec: number
  goodsStock: number
  /** told by a search: above 0 it can be had */
  stockStatus?: number
  /** only set meals have one */
  goodsGroupId?: number
  /** offer of a set meal: 1 none, 2 fen off, 3 time-limited, 4 percent paid */
  goodsSaleType?: number
  goodsSalePrice?: number
  marketTimeLimitDiscountList?: TimeLimitDiscount[]
  marketFullMinusActivityList?: FullMinusActivity[]
  orderLatelyBuyDTO?: unknown
  /** in one line */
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
  /** the chosen item ids, one a spec group in their order, joined by ","; empty without specs */
  specGroupItem?: string
  /** their names, joined by "|" */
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

/** One goods of a store with everything that can be chosen about it. */
export interface GoodsSpecData {
  goodsId: number
  goodsName: string
  goodsMark?: string
  specGroupList?: SpecGroup[]
  goodsAttributeList?: GoodsAttribute[]
  goodsSkuInfoList?: GoodsSku[]
}

/**
 * The records of a store cart as they travel between the menu, its neighbours, the phone's store and
 * the back end. A field says its unit; the engine itself reckons in whole fen.
 */

/** A time-limited discount of a goods or SKU. */
export interface TimeLimitDiscount {
  activityId: number
  /** the mark that the goods carries */
  label?: string
  /** fen; the unit price during the discount */
  activityPrice?: number
  /** share of the regular price that is paid, where there is no price */
  activityDiscount?: number
  /** fen; the most that the discount takes off a group */
  discountsMoneyLimit?: number
  /** 1: paid from the balance only, 2: online only */
  consumeType?: number
}

/** A promotion on several pieces or an amount; `fullMinusActivityType` is its kind, see `fullMinus.ts`. */
export interface FullMinusActivity {
  activityId: number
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
  goodsPictureUrlList?: string[]
  specGroupList?: { specName: string, specGroupItemList: { id: number, itemValue: string }[] }[]
  goodsAttributeList?: { attributeName: string, attributeValueList: { id: number, attributeValue: string }[] }[]
  goodsEntryRelationDTOList?: GiftSku[]
  specGroupItemId?: string[]
  attributeId?: string[]
}

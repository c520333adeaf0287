import type { GoodsAttribute, SpecGroup } from './menu'

/** A set meal of a store: what always belongs to it, and groups from which the customer chooses. */
export interface SetMeal {
  id: number
  goodsName: string
  goodsDesc?: string
  goodsHeadPicUrl?: string
  goodsPicUrl: string
  introduction?: string
  /** 1 full price, 2 fen off, 3 a price of its own, 4 percent paid */
  goodsSaleType: number
  goodsSalePrice?: number
  /** fen; all required goods together */
  requirdGoodsPrice?: number
  requiredGoods?: RequiredGoods[]
  goodsEntryList?: SetMealGroup[]
}

/** A part that can't be left out; only its attributes are open. */
export interface RequiredGoods {
  goodsId: number
  goodsStock: number
  specGroupItem?: string
  specGroupItemName?: string
  goodsSkuInfo?: { skuName: string, picUrl?: string }
  goodsDetail?: { goodsName?: string, goodsPictureUrlList?: string[], goodsAttributeList?: Marked<GoodsAttribute>[] }
}

interface SetMealGroup {
  goodsEntryName: string
  /** so many are to be chosen, neither more nor fewer */
  goodsOptionalQuantity: number
  goodsEntryRelationMainDTOList?: SetMealOption[]
}

export interface SetMealOption {
  goodsId: number
  goodsName: string
  goodsPictureUrlList?: string[]
  /** chosen unless the customer says otherwise */
  defaultChoosedFlag?: number
  /** it can be had while both are 1 */
  stockStatusShop: number
  statusShop: number
  specGroupList?: Marked<SpecGroup>[]
  goodsAttributeList?: Marked<GoodsAttribute>[]
  goodsEntryRelationDTOList?: SetMealSku[]
}

/** A combination in which a goods belongs to the set meal. */
export interface SetMealSku {
  id: number
  /** ids of spec items and attribute values joined by ","; empty for none */
  specGroupItem?: string
  goodsAttributeValue?: string
  goodsStock: number
  /** fen: what it adds to the full price, and what of that is a surcharge */
  goodsSailPrice: number
  addPrice?: number
  logoutStatus: number
  picUrl?: string
}

/** Its items may come with a mark: chosen. */
type Marked<T> = { [K in keyof T]: T[K] extends (infer Item)[] ? (Item & { defaultChoosedFlag?: number })[] : T[K] }

import type { GoodsAttribute, SpecGroup } from './menu'

/** A set meal of a store: goods that are always included, and groups to choose from. */
export interface SetMeal {
  id: number
  goodsName: string
  goodsDesc?: string
  goodsHeadPicUrl?: string
  goodsPicUrl: string
  introduction?: string
  /** price: 1 regular, 2 fen off, 3 a fixed price, 4 percent paid */
  goodsSaleType: number
  goodsSalePrice?: number
  /** fen; the required goods together */
  requirdGoodsPrice?: number
  requiredGoods?: RequiredGoods[]
  goodsEntryList?: SetMealGroup[]
}

/** A goods that is always included; only its attributes can be chosen. */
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
  /** exactly this many goods must be chosen */
  goodsOptionalQuantity: number
  goodsEntryRelationMainDTOList?: SetMealOption[]
}

export interface SetMealOption {
  goodsId: number
  goodsName: string
  goodsPictureUrlList?: string[]
  /** 1: preselected */
  defaultChoosedFlag?: number
  /** available only if this and `statusShop` are 1 */
  stockStatusShop: number
  statusShop: number
  specGroupList?: Marked<SpecGroup>[]
  goodsAttributeList?: Marked<GoodsAttribute>[]
  goodsEntryRelationDTOList?: SetMealSku[]
}

/** A variant of a goods within the set meal. */
export interface SetMealSku {
  id: number
  /** ids of spec items and attribute values joined by ","; empty for none */
  specGroupItem?: string
  goodsAttributeValue?: string
  goodsStock: number
  /** fen added to the full price of the set meal */
  goodsSailPrice: number
  /** the part of it that is a surcharge */
  addPrice?: number
  logoutStatus: number
  picUrl?: string
}

/** `defaultChoosedFlag` marks the preselected items of a list. */
type Marked<T> = { [K in keyof T]: T[K] extends (infer Item)[] ? (Item & { defaultChoosedFlag?: number })[] : T[K] }

/** How much of a nutrient a goods holds, or how much of it somebody needs in a day, in the nutrient's own unit. */
export interface NutrientValue {
  nutrientType: number
  nutrientStandard: number
}

export interface NutritionCategory {
  id: number
  classifyName: string
  /** false: the member has not opened it yet */
  readOrNot?: boolean
}

export interface NutritionGoods {
  id: number
  goodsName: string
  goodsImgUrl?: string[]
  goodsIntroduction?: string
  /** 1: its values count */
  nutritionRecord?: number
  nutrientStandardDTOList?: NutrientValue[]
}

/** Nothing is there while the member has saved nothing. */
export interface AgeGenderInfo {
  id?: number
  /** the year of birth */
  age?: number
  /** 1 male, 2 female */
  gender?: number
}

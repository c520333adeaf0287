/** How much of a nutrient a goods holds, or how much of it somebody needs in a day, in the nutrient's own unit. */
export interface NutrientValue {
  nutrientType: number
  nutrientStandard: number
}

export interface NutritionCategory {
  id: number
  classifyName: string
  /** false: the member hasn't opened the category yet */
  readOrNot?: boolean
}

export interface NutritionGoods {
  id: number
  goodsName: string
  goodsImgUrl?: string[]
  goodsIntroduction?: string
  /** 1: its values are counted */
  nutritionRecord?: number
  nutrientStandardDTOList?: NutrientValue[]
}

/** All fields are absent until the member has saved them. */
export interface AgeGenderInfo {
  id?: number
  /** the year of birth */
  age?: number
  /** 1 male, 2 female */
  gender?: number
}

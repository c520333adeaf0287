/*
 * Answers the requests of a nutrition calculator: its categories, goods with their nutrients, the
 * member's year of birth and sex, and the needs of a day. The values of a product are those of its
 * category, scaled by a factor from its id. `kept` holds what members change: opening a category
 * adds a record that later marks it as read, and saving an identity replaces the member's earlier
 * one. The lists also work without a member, but saving needs one.
 */
import type { NutrientValue, NutritionGoods } from '../../src/api/records/nutrition'
import type * as storeApi from '../../src/api/store'
import { get, open, pageOf, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { state } from '../state'
import { categories, goods } from './catalogue'
import { picture } from './skus'

/** Types of nutrients, as the app knows them. */
const [ENERGY, PROTEIN, FAT, CARBS, FIBRE, CALCIUM, IRON, SUGAR, TRANS, SODIUM] = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] as const

/** Nutrients in one piece, by category. */
const contents: Record<string, Record<number, number>> = {
  新鲜牛奶: { [ENERGY]: 168, [PROTEIN]: 8.8, [FAT]: 9.4, [CARBS]: 12.5, [CALCIUM]: 286, [SUGAR]: 12, [SODIUM]: 138 },
  鲜奶茶: { [ENERGY]: 245, [PROTEIN]: 6.2, [FAT]: 7.1, [CARBS]: 18, [CALCIUM]: 196, [SUGAR]: 21.5, [SODIUM]: 96, [TRANS]: 0.1 },
  酸奶与水果: { [ENERGY]: 212, [PROTEIN]: 7.4, [FAT]: 5.8, [CARBS]: 24.6, [FIBRE]: 3.2, [CALCIUM]: 224, [SUGAR]: 17.3, [SODIUM]: 88 },
  现烤烘焙: { [ENERGY]: 318, [PROTEIN]: 6.9, [FAT]: 15.2, [CARBS]: 31, [FIBRE]: 1.6, [CALCIUM]: 42, [IRON]: 1.2, [SUGAR]: 9.4, [TRANS]: 0.3, [SODIUM]: 286 },
  鲜奶咖啡: { [ENERGY]: 142, [PROTEIN]: 7.1, [FAT]: 7.6, [CARBS]: 10.4, [CALCIUM]: 232, [SUGAR]: 9.8, [SODIUM]: 104 },
  热气早餐: { [ENERGY]: 226, [PROTEIN]: 9.7, [FAT]: 4.3, [CARBS]: 36.2, [FIBRE]: 4.4, [CALCIUM]: 58, [IRON]: 2.1, [SUGAR]: 3.6, [SODIUM]: 198 },
}

/** Varies the values a little, so that no two goods are equal. */
function holds(id: number, category: string): NutrientValue[] {
  // The factor runs from 0.85 to 1.21 in seven steps. Id 101 leaves 3, which gives 1.03, so its
  // 168 kcal become 173.04 and are rounded to 173.
  const size = 0.85 + id % 7 * 0.06
  // Object keys are text, so the type is turned back into a number. A category without a table
  // gives an empty list.
  return Object.entries(contents[category] ?? {}).map(([type, amount]) => ({
    nutrientType: Number(type),
    nutrientStandard: Math.round(amount * size * 10) / 10,
  }))
}

/** Ids of goods without data. */
const unmeasured = [303]

/**
 * `nutritionRecord` alone tells whether a product has data: 303 gets 0 although its list is
 * filled. Goods without an introduction get a sentence with the energy of their category, before
 * scaling.
 */
const entry = ({ id, name, picture: drawn, category, introduction }: typeof goods[number]): NutritionGoods => ({
  id,
  goodsName: name,
  goodsImgUrl: [picture(drawn)],
  goodsIntroduction: introduction ?? `每份约${contents[category]?.[ENERGY]}千卡`,
  nutritionRecord: unmeasured.includes(id) ? 0 : 1,
  nutrientStandardDTOList: holds(id, category),
})

/**
 * Must differ from the ids of all categories, which count up from 1.
 */
const EVERYTHING = 100
const classes = [{ id: EVERYTHING, name: '全部' }, ...categories]

const kept = state(() => ({
  identities: [{ id: 1, memberId: 1, age: 1996, gender: 2 }],
  /** categories that members have opened */
  read: [{ memberId: 1, classifyId: EVERYTHING }, { memberId: 1, classifyId: 1 }],
}))

const path = '/corvel/public/marketNutritionCalculator'

// Without a member each category counts as read, so that visitors see no unread marks.
open.post<typeof storeApi.queryClassify>(`${path}/queryClassify`, ({ member, body }) => pageOf(classes.map(({ id, name }) => ({
  id,
  classifyName: name,
  readOrNot: !member || kept.read.some(one => one.memberId === member.id && one.classifyId === id),
})), body))
open.post<typeof storeApi.queryGoods>(`${path}/queryGoods`, ({ body }) => {
  // The id may arrive as text, so it is converted before the strict comparison.
  const { id, name } = classes.find(one => one.id === Number(body.classifyId)) ?? refuse(500, '分类不存在')
  return pageOf(goods.filter(({ category }) => id === EVERYTHING || category === name).map(entry), body)
})
post<typeof storeApi.addUserBrowsingRecord>(`${path}/addUserBrowsingRecord`, ({ member, body }) => {
  const classifyId = Number(body.classifyId)
  // Checked before storing, so that only existing categories are recorded. Opening one again adds
  // a second record, which makes no difference to the search in `queryClassify`.
  if (!classes.some(({ id }) => id === classifyId)) refuse(500, '该分类已下架')
  kept.read.push({ memberId: member.id, classifyId })
}, { reason: 'errorMessage' })
open.get<typeof storeApi.selectSpecification>(`${path}/selectSpecification`, () => ({
  specificationTitle: '营养计算器说明',
  specificationContent:
    '一、营养成分以门店标准配方、最小规格计算，实际含量会因批次和制作略有不同。\n\n二、百分比是所选商品与您当餐所需营养的比值：早餐和晚餐各按全天的三成计算，午餐按四成计算。\n\n三、反式脂肪、钠和糖以不超过为宜，其余营养以足够为宜。\n\n四、本计算器仅供参考，不能代替医生或营养师的建议。',
}))

get<typeof storeApi.getByUserPhone>(
  '/corvel/userAgeAndGenderInfo/getByUserPhone',
  ({ member }) => kept.identities.find(({ memberId }) => memberId === member.id) ?? {},
)
post<typeof storeApi.createUserAgeSex>('/corvel/userAgeAndGenderInfo/create', ({ member, body }) => {
  // `age` is a year of birth here, such as 1996, and not a number of years.
  const [age, gender] = [Number(body.age), Number(body.gender)]
  // The range is written as a negated condition so that NaN is refused too: every comparison with
  // NaN is false.
  if (!(age >= 1900 && age <= Number(clock.text().slice(0, 4))) || ![1, 2].includes(gender)) refuse(500, '请选择出生年份和性别')
  if (body.userPhone !== member.mobile) refuse(500, '手机号与登录会员不一致')
  // The member's old identity is filtered out first, which leaves one for each member.
  kept.identities = [...kept.identities.filter(({ memberId }) => memberId !== member.id), { id: 1 + kept.identities.length, memberId: member.id, age, gender }]
})

/** kcal and mg of calcium for one day, by lowest age */
const needs: [from: number, male: number, female: number, calcium: number][] = [
  [65, 1900, 1550, 800],
  [50, 1950, 1600, 800],
  [18, 2150, 1700, 800],
  [15, 2450, 2000, 1000],
  [12, 2300, 1950, 1000],
  [9, 2000, 1700, 1000],
  [7, 1500, 1350, 800],
  [4, 1300, 1250, 600],
  [0, 1000, 900, 500],
]

open.post<typeof storeApi.getByAgeRange>('/corvel/ageStandardNutrition/getByAgeRange', ({ body }) => {
  // Takes the first row whose lowest age is not above the given one, so `needs` must stay sorted
  // from old to young. Age 16 skips 65, 50 and 18 and gets the row of 15. Here `age` is in years,
  // unlike in the saved identity; a negative or unreadable one is refused.
  const [, male, female, calcium] = needs.find(([from]) => Number(body.age) >= from) ?? refuse(500, '没有该年龄的标准')
  const woman = Number(body.gender) === 2
  const energy = woman ? female : male
  // Protein, fat and carbohydrates follow from the energy: a woman of 30 has 1700 kcal, which
  // gives 51, 51 and 238. The other values don't depend on it.
  const day: Record<number, number> = {
    [ENERGY]: energy,
    [PROTEIN]: Math.round(energy * 0.03),
    [FAT]: Math.round(energy * 0.03),
    [CARBS]: Math.round(energy * 0.14),
    [FIBRE]: 25,
    [CALCIUM]: calcium,
    [IRON]: woman ? 18 : 12,
    [SUGAR]: 50,
    [TRANS]: 2,
    [SODIUM]: 2000,
  }
  // Keys that are whole numbers come out in ascending order, so the list is sorted by type.
  return Object.entries(day).map(([type, amount]) => ({ nutrientType: Number(type), nutrientStandard: amount }))
})

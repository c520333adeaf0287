/*
 * Lets the customer collect goods by category and shows the sums of their nutrients next to the
 * needs of a person. Loading the categories sets the chosen id, and a watcher on that id starts
 * the pager for the goods. Chosen goods are kept in packageList, from which the sums and the shown
 * nutrients are derived; identity supplies the standards once age and gender are known.
 */
import type { NutrientValue, NutritionCategory, NutritionGoods } from '@/api/records/nutrition'
import { watch } from 'vue'
import { addUserBrowsingRecord, queryClassify, queryGoods, selectSpecification } from '@/api/store'
import { Pager } from '@/common/pager'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { Identity } from './identity'
import { differentElements, sumsOf } from './nutrition'

export interface ChosenGoods {
  id: number
  goodsName: string
  goodsImg: string
  /** empty if there is no data yet */
  nutrientStandardDTOList: NutrientValue[]
}

/**
 * The eighth goods is still accepted; choose ignores a ninth.
 */
export const MOST = 8

/** Adds up the nutrients of a breakfast and compares them with a person's needs. */
export class NutritionCal extends Page {
  identity = new Identity(this)

  packageTypes = new Reading(this, () => queryClassify({ pageNum: 1, pageSize: 999 }))
  readonly packageTypeList = derived((): NutritionCategory[] => this.packageTypes.data?.list ?? [])
  /** index of the category on the screen */
  chooseType = 0
  private readonly chooseTypeId = derived(() => this.packageTypeList[this.chooseType]?.id)
  packageCon = new Pager<NutritionGoods>(page => queryGoods({ classifyId: this.chooseTypeId, flag: true, ...page, isShowModel: true }))

  packageList: ChosenGoods[] = []
  readonly full = derived(() => this.packageList.length >= MOST)
  readonly nutritionCalListMap = derived(() => sumsOf(this.packageList.map(({ nutrientStandardDTOList }) => nutrientStandardDTOList)))
  /** nutrients that some of the chosen goods have no data for */
  differentElements: number[] = []
  /** until a person's needs are known, only nutrients of the chosen goods are shown */
  readonly shownNutrients = derived(() => {
    const { nutritionData, userNutritionInfoFlag } = this.identity
    // With a known person, all nutrients with a standard stay visible until some sum exists, even
    // if goods without data are chosen. Otherwise the first chosen goods ends the full list.
    const everything = userNutritionInfoFlag ? !Object.keys(this.nutritionCalListMap).length : !this.packageList.length
    return nutritionData.filter(({ type }) => everything || type in this.nutritionCalListMap)
  })

  /** the explanation in the open sheet */
  statement: { title: string, text: string } | undefined = undefined

  onLoad() {
    // Watches the id, not the index: index 0 is set from the start, but its id appears only when
    // the categories arrive. A reload that leaves the id unchanged doesn't restart the pager.
    this.atEnd(watch(() => this.chooseTypeId, () => void this.packageCon.start()))
    return this.packageTypes.load()
  }

  onShow() { if (isSignedIn()) void this.identity.load() }

  /** Loads again, since the back end knows which categories a member has opened. */
  onSignedIn() {
    this.onShow()
    void this.packageTypes.load()
  }

  async chooseCategory(index: number) {
    this.chooseType = index
    const category = this.packageTypeList[index]!
    if (category.readOrNot !== false) return
    // Marked before the request, so that a second tap meanwhile sends nothing; a failure takes the
    // mark back.
    category.readOrNot = true
    const { ok, message } = await addUserBrowsingRecord({ classifyId: category.id, isShowModel: true })
    if (ok) return
    category.readOrNot = false
    void this.toast(message)
  }

  isChosen(id: number): boolean { return this.packageList.some(one => one.id === id) }

  choose({ id, goodsName, goodsImgUrl, nutritionRecord, nutrientStandardDTOList: list = [] }: NutritionGoods) {
    if (this.full || this.isChosen(id)) return
    // Must run before the push, since it compares the sums so far with the new goods. Afterwards
    // the sums would already contain the new types.
    this.differentElements = differentElements(this.nutritionCalListMap, list)
    // Goods without a nutrition record get an empty list: they count towards the maximum but add
    // nothing to the sums.
    this.packageList.push({ id, goodsName, goodsImg: goodsImgUrl?.[0] ?? '', nutrientStandardDTOList: nutritionRecord === 1 ? list : [] })
  }

  remove(id: number) {
    this.packageList = this.packageList.filter(one => one.id !== id)
    this.differentElements = []
  }

  explainContent(type: number) {
    // An amount of 0 doesn't count as holding the nutrient, so such goods aren't named.
    const holding = this.packageList.filter(({ nutrientStandardDTOList }) =>
      nutrientStandardDTOList.some(({ nutrientType, nutrientStandard }) => nutrientType === type && nutrientStandard),
    )
    this.statement = { title: '含量说明', text: `含量以${holding.map(({ goodsName }) => goodsName).join('、')}计入。` }
  }

  async explain() {
    const { data, message } = await selectSpecification()
    if (data) this.statement = { title: data.specificationTitle ?? '说明标题', text: data.specificationContent ?? '' }
    else void this.toast(message)
  }
}

import type { Nutrient } from './nutrition'
import type { NutrientValue } from '@/api/records/nutrition'
import type { Page } from '@/shell/page'
import { createUserAgeSex, getByAgeRange, getByUserPhone } from '@/api/store'
import { now } from '@/common/clock'
import { chainTime } from '@/common/date'
import { locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { mealOf, nutrients, withStandards } from './nutrition'

const thisYear = () => chainTime().year()

/** The person whose needs are compared: the member, or for example his child. */
export class Identity extends Model {
  /** age and gender are saved */
  userNutritionInfoFlag = false
  /** the saved year of birth, before that the default of the sheet */
  private birthYear = thisYear()
  private female = false
  /** in years */
  readonly userAge = derived(() => thisYear() - this.birthYear)
  /** name of the meal at the time of loading */
  nowDate = ''
  standards: Reading<NutrientValue[]>
  readonly nutritionData = derived((): readonly Nutrient[] => this.standards.data ? withStandards(this.standards.data) : nutrients)

  /** the choice in the open sheet; undefined if it is closed */
  draft: { female: boolean, year: [number] } | undefined = undefined
  private reading = newest()

  constructor(private readonly page: Page) {
    super()
    this.standards = new Reading(page, () => getByAgeRange({ age: this.userAge, gender: this.female ? 2 : 1 }), () => `${this.birthYear} ${this.female}`)
  }

  /** Loads age and gender; if no answer comes, everything stays unchanged. */
  async load(isQuiet?: true): Promise<void> {
    const answer = await this.reading(getByUserPhone({ isHeader: 1, isVerified: 1, isQuiet }))
    if (!answer) return
    const { id, age, gender } = answer.data ?? {}
    if (id) {
      this.know(age || thisYear(), gender === 2)
    } else if (answer.ok) { this.userNutritionInfoFlag = false; this.birthYear = thisYear() } else if (!isQuiet) {
      void this.page.toast(answer.message)
    }
    if (this.userNutritionInfoFlag) await this.standards.load()
  }

  private know(birthYear: number, female: boolean): void {
    this.userNutritionInfoFlag = true
    this.birthYear = birthYear
    this.female = female
    this.nowDate = mealOf(now())
  }

  open(): void {
    if (isSignedIn()) this.draft = { female: this.female, year: [this.birthYear] }
    else getLoginToken_ali()
  }

  close(): void { this.draft = undefined }

  saveAge = locked(async () => {
    if (!this.draft) return
    const { female, year: [age] } = this.draft
    const { ok, message } = await createUserAgeSex({ age, gender: female ? 2 : 1, userPhone: shell.storage.get('userIDs'), isHeader: 1, isVerified: 1 })
    if (ok) {
      this.close()
      this.know(age, female)
      void this.page.toast('成功保存身份信息', { duration: 1000 })
    } else {
      void this.page.toast(message)
    }
    // they may be saved although the answer is a failure
    void this.load(true)
  }, 0)
}

export const yearData = () => Array.from({ length: thisYear() - 1899 }, (_, index) => ({ text: `${1900 + index}年`, value: 1900 + index }))

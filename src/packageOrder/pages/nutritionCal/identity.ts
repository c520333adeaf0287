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

/** Whose needs the figures are held against: the member's own, or those of a child. */
export class Identity extends Model {
  /** saved with the back end */
  userNutritionInfoFlag = false
  /** the year of birth and the gender that are saved, before that what the sheet begins with */
  private birthYear = thisYear()
  private female = false
  /** in years */
  readonly userAge = derived(() => thisYear() - this.birthYear)
  /** the meal of the moment at which it was read */
  nowDate = ''
  standards: Reading<NutrientValue[]>
  readonly nutritionData = derived((): readonly Nutrient[] => this.standards.data ? withStandards(this.standards.data) : nutrients)

  /** what the open sheet shows, until it is saved */
  draft: { female: boolean, year: [number] } | undefined = undefined
  private reading = newest()

  constructor(private readonly page: Page) {
    super()
    this.standards = new Reading(page, () => getByAgeRange({ age: this.userAge, gender: this.female ? 2 : 1 }), () => `${this.birthYear} ${this.female}`)
  }

  /** Without an answer holds what is known. */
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
    // it may be saved although the answer says otherwise
    void this.load(true)
  }, 0)
}

export const yearData = () => Array.from({ length: thisYear() - 1899 }, (_, index) => ({ text: `${1900 + index}年`, value: 1900 + index }))

import type { Nutrient } from './nutrition'
import type { Page } from '@/shell/page'
import { createUserAgeSex, getByAgeRange, getByUserPhone } from '@/api/store'
import { now } from '@/common/clock'
import { locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { Model } from '@/shell/model'
import { mealOf, nutrients, withStandards } from './nutrition'

const thisYear = () => new Date(now()).getFullYear()

/** Whose needs the figures are held against: the member's own, or those of a child. */
export class Identity extends Model {
  /** saved with the back end */
  userNutritionInfoFlag = false
  /** the year of birth and the gender that are saved, before that what the sheet begins with */
  private birthYear = thisYear()
  private female = false
  /** in years */
  userAge = 0
  /** the meal of the moment at which it was read */
  nowDate = ''
  nutritionData: readonly Nutrient[] = nutrients

  /** what the open sheet shows, until it is saved */
  draft: { female: boolean, year: [number] } | undefined = undefined
  private reading = newest()

  constructor(private readonly page: Page) { super() }

  async load(): Promise<void> {
    const answer = await this.reading(getByUserPhone({ isHeader: 1, isVerified: 1 }))
    if (!answer) return
    if (!answer.ok) return this.page.toast(answer.message)
    const { id, age, gender } = answer.data ?? {}
    this.userNutritionInfoFlag = !!id
    if (!id) return
    Object.assign(this, { birthYear: Number(age), female: Number(gender) === 2, userAge: thisYear() - Number(age), nowDate: mealOf(now()) })
    const standards = await this.reading(getByAgeRange({ age: this.userAge, gender: this.female ? 2 : 1 }))
    if (standards?.data) this.nutritionData = withStandards(standards.data)
    else if (standards) void this.page.toast(standards.message)
  }

  open(): void {
    if (isSignedIn()) this.draft = { female: this.female, year: [this.birthYear] }
    else getLoginToken_ali()
  }

  close(): void { this.draft = undefined }

  saveAge = locked(async () => {
    const { female, year: [age] } = this.draft!
    const { ok, message } = await createUserAgeSex({ age, gender: female ? 2 : 1, userPhone: shell.storage.get('userIDs'), isHeader: 1, isVerified: 1 })
    if (!ok) return this.page.toast(message)
    this.close()
    void this.page.toast('成功保存身份信息', { duration: 1000 })
    await this.load()
  }, 0)
}

export const yearData = () => Array.from({ length: thisYear() - 1899 }, (_, index) => ({ text: `${1900 + index}年`, value: 1900 + index }))

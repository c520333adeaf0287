import type { BirthdayCoupon, HomeUserBar } from '@/api/records/member'
import { getShowMember, getUserInfoBar } from '@/api'
import { chainYear, now } from '@/common/clock'
import { isSignedIn } from '@/common/session'
import { isBirthdayWeek } from '@/features/member/member'
import { purse } from '@/features/member/purse'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

const DAY = 86400000

/** The member's data on the home tab. */
export class HomeMember extends Model {
  userinfoData: HomeUserBar | undefined = undefined
  /** the birthday whose coupons he has opened */
  private giftSeen = shell.storage.get('memberBirthdayGiftStorage')

  readonly birthdayFlag = derived(() => isBirthdayWeek(this.userinfoData?.birthday))
  /** this year's birthday, in the form in which the phone's store has it */
  readonly memberBirthday = derived(() => {
    const day = this.userinfoData?.birthday?.match(/-\d\d-\d\d/)?.[0]
    return day ? `${chainYear()}${day}T00:00:00.000Z` : ''
  })

  /** within a week of the birthday, its coupons are marked until he opens them */
  readonly birthdayGiftFlag = derived(() => {
    const days = Math.ceil((Date.parse(this.memberBirthday) - now()) / DAY)
    return days > -7 && days < 7 && this.giftSeen !== this.memberBirthday
  })

  /** the birthday coupons: first those to be used, then the used ones */
  readonly couponList = derived((): (BirthdayCoupon & { isUsed?: 1 })[] => {
    const { unusableCouponReturnList = [], usableCouponReturnList = [] } = this.userinfoData ?? {}
    return [...unusableCouponReturnList, ...usableCouponReturnList.map(coupon => ({ ...coupon, isUsed: 1 as const }))]
  })

  noteGiftSeen(): void {
    if (!this.birthdayGiftFlag) return
    this.giftSeen = this.memberBirthday
    shell.storage.set('memberBirthdayGiftStorage', this.giftSeen)
  }

  /** Loads who he is and what he has. */
  async getShowMember(): Promise<void> {
    const answer = await getShowMember({ isShowModel: true })
    if (answer.ok) globalData.isUpgraded = answer.data === 1
    if (isSignedIn()) await Promise.all([purse.read(), this.initUserinfo()])
    else this.userinfoData = undefined
  }

  private async initUserinfo(): Promise<void> {
    const { ok, data } = await getUserInfoBar({ isShowModel: true })
    this.userinfoData = data
    if (ok) shell.storage.set('birthday', data?.birthday ?? '')
    else shell.storage.remove('birthday')
  }
}

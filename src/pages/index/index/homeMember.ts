import type { MemberInfo } from '@/api/records/level'
import type { BirthdayCoupon, HomeUserBar } from '@/api/records/member'
import { getMemberInfo, getShowMember, getUserCouponSumPointsAPI, getUserInfoBar } from '@/api'
import { now } from '@/common/clock'
import { isBirthdayWeek, levelName } from '@/common/member'
import { isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The member's figures in the header; "-" for one that the back end does not know. */
export interface HomeUserData extends HomeUserBar {
  balance?: number | string
  integralAble?: number | string
  couponSum?: number | string
  toExpireCount?: number
}

const DAY = 86400000

/** The member as the home tab knows him. */
export class HomeMember extends Model {
  memberInfo: MemberInfo | undefined = undefined
  userinfoData: HomeUserData | undefined = undefined
  userLevelkName = ''
  level = 0
  /** the birthday whose coupons he has looked at */
  private giftSeen = shell.storage.get('memberBirthdayGiftStorage')

  birthdayFlag = derived(() => isBirthdayWeek(this.userinfoData?.birthday))
  /** this year's birthday, as it is remembered */
  memberBirthday = derived(() => {
    const day = this.userinfoData?.birthday?.match(/-\d\d-\d\d/)?.[0]
    return day ? `${new Date(now()).getFullYear()}${day}T00:00:00.000Z` : ''
  })

  /** a week before and after it, coupons wait to be looked at */
  birthdayGiftFlag = derived(() => {
    const days = Math.ceil((Date.parse(this.memberBirthday) - now()) / DAY)
    return days > -7 && days < 7 && this.giftSeen !== this.memberBirthday
  })

  /** what comes with the birthday; the second half of it is used already */
  couponList = derived((): (BirthdayCoupon & { isUsed?: 1 })[] => {
    const { unusableCouponReturnList = [], usableCouponReturnList = [] } = this.userinfoData ?? {}
    return [...unusableCouponReturnList, ...usableCouponReturnList.map(coupon => ({ ...coupon, isUsed: 1 as const }))]
  })

  noteGiftSeen(): void {
    if (!this.birthdayGiftFlag) return
    this.giftSeen = this.memberBirthday
    shell.storage.set('memberBirthdayGiftStorage', this.giftSeen)
  }

  /** The member's level and figures. */
  async getShowMember(): Promise<void> {
    const answer = await getShowMember({ isShowModel: true })
    if (answer.ok) globalData.isUpgraded = Number(answer.data) === 1
    if (isSignedIn()) await Promise.all([this.getMemberInfo(), this.initUserinfo()])
    else this.userinfoData = undefined
  }

  private async getMemberInfo(): Promise<void> {
    const { data } = await getMemberInfo({ isShowModel: true })
    if (!data) return
    this.memberInfo = data
    this.level = Number(data.level)
    this.userLevelkName = levelName(this.level) || this.userLevelkName
    shell.storage.set('userInfoData', { ...shell.storage.get('userInfoData'), member_level: data.level ?? '' })
  }

  private async initUserinfo(): Promise<void> {
    const [bar, sums] = await Promise.all([
      getUserInfoBar({ isShowModel: true }),
      getUserCouponSumPointsAPI({ isShowModel: true }),
    ])
    if (!bar.ok) {
      this.userinfoData = undefined
      shell.storage.remove('birthday')
      return
    }
    const { availablePoints, balance, sum, toExpireCount = 0 } = sums.data || {}
    const known = (figure: unknown): number | '-' => figure !== null && figure !== '' && Number(figure) >= 0 ? Number(figure) : '-'
    const totals = { balance: known(balance), integralAble: known(availablePoints), couponSum: known(sum) }
    this.userinfoData = { ...bar.data, ...totals, toExpireCount }
    shell.storage.set('birthday', this.userinfoData.birthday ?? '')
    shell.storage.set('totalList', totals)
  }
}

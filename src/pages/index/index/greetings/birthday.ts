import type { HomeMember } from '../homeMember'
import type { HomeUserBar } from '@/api/records/member'
import type { Page } from '@/shell/page'
import { now } from '@/common/clock'
import { chainTime } from '@/common/date'
import { lastBirthday } from '@/features/member/member'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** The birthday pop-up, once a year: a greeting, coupons (from level 2 on), and a card to save. */
export class Birthday extends Greeting {
  /** 1 greeting, 2 coupons, 3 card */
  birthdayType: 1 | 2 | 3 = 1
  /** a copy of the member's data, since the tab may load it again without success meanwhile */
  user: HomeUserBar = {}
  couponList: HomeMember['couponList'] = []

  constructor(readonly page: Page, readonly member: HomeMember) { super() }

  readonly isNew = derived(() => purse.level <= 1)
  readonly date = derived(() => (this.user.birthday ?? '').split('-'))
  /** last day of the coupons, after a week */
  readonly activityEndTime = derived(() => chainTime().add(7, 'day').format('YYYY.MM.DD'))

  due(): boolean {
    const { userinfoData, couponList, memberBirthday } = this.member
    // all its texts need the date of registration
    return !!userinfoData?.timeDeviceRegister && (this.isNew || couponList.length > 0)
      && now() - (lastBirthday(userinfoData.birthday ?? '') ?? 0) < 86400000 && shell.storage.get('memberBirthdayStorage') !== memberBirthday
  }

  override open(): void {
    shell.storage.set('memberBirthdayStorage', this.member.memberBirthday)
    this.birthdayType = 1
    this.user = this.member.userinfoData ?? {}
    this.couponList = this.member.couponList
    this.shown = true
  }

  toNext(type: 2 | 3): void {
    this.birthdayType = this.isNew ? 3 : type
  }
}

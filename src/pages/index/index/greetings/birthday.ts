import type { HomeMember } from '../homeMember'
import type { HomeUserBar } from '@/api/records/member'
import type { Poster } from '@/common/posterCanvas'
import type { Page } from '@/shell/page'
import { saveToAlbum } from '@/common/album'
import { now } from '@/common/clock'
import { getDate } from '@/common/date'
import { locked } from '@/common/locked'
import { posterCanvas } from '@/common/posterCanvas'
import { purse } from '@/common/purse'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** cards for the coming year, one of which is drawn */
const CARDS = 7

/** Congratulates a member on the birthday, once a year: a greeting, coupons from the second level on, and a card to keep. */
export class Birthday extends Greeting {
  /** 1 greeting, 2 coupons, 3 card */
  birthdayType: 1 | 2 | 3 = 1
  imgSelectedIdx = 0
  /** as the member was when it opened: meanwhile the tab may look him up in vain */
  user: HomeUserBar = {}
  couponList: HomeMember['couponList'] = []

  constructor(private readonly page: Page, readonly member: HomeMember) { super() }

  isNew = derived(() => purse.level <= 1)
  date = derived(() => (this.user.birthday ?? '').split('-'))
  /** the coupons are good for a week */
  activityEndTime = derived(() => {
    const end = new Date(now() + 7 * 86400000)
    return [end.getFullYear(), end.getMonth() + 1, end.getDate()].map(part => String(part).padStart(2, '0')).join('.')
  })

  poster = derived((): Poster => {
    const [, month = '', day = ''] = this.date
    const figure = { y: 548, size: 48, weight: 600, colour: '--price', figure: true } as const
    return {
      width: 1320,
      height: 1440,
      parts: [
        { picture: '/pictures/omen-paper.svg', x: 0, y: 0, width: 1320, height: 1440 },
        { picture: `/pictures/omen-${this.imgSelectedIdx}.svg`, x: 92, y: 656, width: 1040, height: 492 },
        { picture: '/pictures/omen-code.svg', x: 480, y: 480, width: 440, height: 254 },
        { picture: '/pictures/omen-milk.svg', x: 816, y: 440, width: 500, height: 760 },
        { ...figure, text: String(new Date(now()).getFullYear() + 1), x: 116 },
        { ...figure, text: month, x: 303, align: 'center' },
        { ...figure, text: day, x: 407, align: 'center' },
      ],
    }
  })

  due(): boolean {
    const { userinfoData, couponList, memberBirthday } = this.member
    // every part of it tells how long he has been a member
    return !!userinfoData?.timeDeviceRegister && (this.isNew || couponList.length > 0)
      && userinfoData.birthday?.split('-').slice(1).join('-') === getDate().slice(5) && shell.storage.get('memberBirthdayStorage') !== memberBirthday
  }

  override open(): void {
    shell.storage.set('memberBirthdayStorage', this.member.memberBirthday)
    Object.assign(this, { birthdayType: 1, user: this.member.userinfoData, couponList: this.member.couponList })
    this.shown = true
  }

  toNext(type: 2 | 3): void {
    this.birthdayType = this.isNew ? 3 : type
  }

  againRaffle(): void {
    // any but the one on show
    this.imgSelectedIdx = (this.imgSelectedIdx + 1 + Math.floor(Math.random() * (CARDS - 1))) % CARDS
  }

  saveToLocal = locked(async () => {
    const picture = await posterCanvas(this.page, this.poster, { title: '保存中...' })
    if (picture) await saveToAlbum(this.page, picture, 'brenvolarkmoor-birthday')
  }, 0)
}

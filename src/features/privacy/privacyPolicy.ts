import { getCurrent, updateUserPrivacyRecord } from '@/api'
import { USUAL } from '@/api/endpoint'
import { utcDay } from '@/common/clock'
import { openWebPage } from '@/common/links'
import { PRIVATE_HTML_URL } from '@/config'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The question about the policy is asked once a day at most. */
export const wasAskedToday = (): boolean => shell.storage.get('privatePopDate') === utcDay()
export const noteAsked = (): void => shell.storage.set('privatePopDate', utcDay())

/** The current privacy policy, and whether the customer has read it. */
export class PrivacyPolicy extends Model {
  id: number | '' = ''
  effectiveTime = ''
  private isRead = true
  private changeTips = 0

  private readonly unread = derived(() => !this.isRead && globalData.readPolicy !== this.id)
  /** small changes are marked with a red dot */
  readonly hasNews = derived(() => this.unread && this.changeTips === 1)
  /** after large changes everybody is asked again */
  readonly asksAgain = derived(() => this.unread && this.changeTips === 2)

  /** Loads the policy; false if that failed. */
  async read(): Promise<boolean> {
    const { data } = await getCurrent({ ...USUAL, isShowModel: true })
    if (!data) return false
    const { id, effectiveTime = '', isRead = 0, changeTips = 0 } = data
    this.id = id
    this.effectiveTime = effectiveTime
    this.isRead = isRead !== 0
    this.changeTips = changeTips
    return true
  }

  /** Marks the policy as read, and tells the back end without waiting for it. */
  noteRead(): void {
    globalData.readPolicy = this.id
    void updateUserPrivacyRecord({ id: this.id, isVerified: true, isHeader: true, isShowModel: true })
  }

  /** Stores the customer's consent. */
  agree(): void {
    shell.agreePrivacy()
    shell.storage.set('prvCont', 'agreePrv')
    shell.storage.remove('privateCont')
    this.noteRead()
  }

  open(): void {
    this.noteRead()
    openWebPage(PRIVATE_HTML_URL())
  }
}

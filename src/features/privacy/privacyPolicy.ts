import { getCurrent, updateUserPrivacyRecord } from '@/api'
import { USUAL } from '@/api/endpoint'
import { utcDay } from '@/common/clock'
import { openWebPage } from '@/common/links'
import { PRIVATE_HTML_URL } from '@/config'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** Nobody is asked twice on a day. */
export const wasAskedToday = (): boolean => shell.storage.get('privatePopDate') === utcDay()
export const noteAsked = (): void => shell.storage.set('privatePopDate', utcDay())

/** The privacy policy in force, and whether whoever holds the phone knows it. */
export class PrivacyPolicy extends Model {
  id: number | '' = ''
  effectiveTime = ''
  private isRead = true
  private changeTips = 0

  private readonly unread = derived(() => !this.isRead && globalData.readPolicy !== this.id)
  /** a red dot says that a detail has changed */
  readonly hasNews = derived(() => this.unread && this.changeTips === 1)
  /** it has changed so much that everybody is asked again */
  readonly asksAgain = derived(() => this.unread && this.changeTips === 2)

  /** False: nothing could be found out, and all stays as it was. */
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

  /** Counts as read from now on; the back end may learn of it later. */
  noteRead(): void {
    globalData.readPolicy = this.id
    void updateUserPrivacyRecord({ id: this.id, isVerified: true, isHeader: true, isShowModel: true })
  }

  /** From now on the app may do whatever the policy allows. */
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

import type { Page } from '@/shell/page'
import { unBind } from '@/api'
import { noteAsked, PrivacyPolicy, wasAskedToday } from '@/common/privacyPolicy'
import { clearSession, isSignedIn } from '@/common/session'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** What the home tab asks about the privacy policy, each time it shows. */
export class Consent extends Model {
  policy = new PrivacyPolicy()
  /** whoever only looks around is asked on the home tab itself */
  asking = false

  constructor(private readonly page: Page) { super() }

  async check(): Promise<void> {
    if (!await this.policy.read()) return
    if (this.policy.asksAgain) return this.askAgain()
    this.asking = !!shell.storage.get('privateCont') && !wasAskedToday()
  }

  /** A major change has a page of its own; who had agreed before sees it once a day. */
  private async askAgain() {
    const agreed = !!shell.storage.get('prvCont')
    // the phone's own prompt has just been refused
    if (globalData.privatePageShowFlag || (agreed && wasAskedToday())) return
    if (agreed) noteAsked()
    await this.page.open('pages/my/privatePage/privatePage', agreed ? { fromType: 'update' } : {})
  }

  agree(): void {
    this.asking = false
    noteAsked()
    this.policy.agree()
  }

  /** A member who refuses loses his number, and with it the sign-in. */
  async refuse(): Promise<void> {
    this.asking = false
    noteAsked()
    if (isSignedIn() && (await unBind({ isHeader: true, isVerified: 1, isShowModel: true })).ok) clearSession()
  }
}

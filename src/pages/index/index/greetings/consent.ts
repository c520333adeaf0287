import type { LocationFlow } from '@/features/place/locationFlow'
import type { Page } from '@/shell/page'
import { isSignedIn, signOut } from '@/common/session'
import { noteAsked, PrivacyPolicy, wasAskedToday } from '@/features/privacy/privacyPolicy'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** The questions of the home tab about the privacy policy. */
export class Consent extends Greeting {
  policy = new PrivacyPolicy()
  asking = false
  private agreeing = false
  /** also while the position is asked for, which follows after consent */
  override readonly shown = derived(() => this.asking || this.agreeing || this.location.explaining)

  constructor(private readonly page: Page, private readonly location: LocationFlow) { super() }

  /** Asks a guest who hasn't agreed, once a day, in a pop-up on the tab. */
  async due(): Promise<boolean> {
    if (!await this.policy.read()) return false
    if (!this.policy.asksAgain) return !!shell.storage.get('privateCont') && !wasAskedToday()
    await this.askAgain()
    return false
  }

  /** Asks again after a major change, on a page of its own; once a day if the customer had agreed before. */
  private async askAgain() {
    const agreed = !!shell.storage.get('prvCont')
    // not right after he has refused in the prompt at the start
    if (globalData.privatePageShowFlag || (agreed && wasAskedToday())) return
    if (agreed) noteAsked()
    await this.page.open('pages/my/privatePage/privatePage', { id: this.policy.id, fromType: agreed ? 'update' : undefined })
  }

  override open(): void { this.asking = true }
  override close(): void { this.asking = false }

  async agree(): Promise<void> {
    this.agreeing = true
    this.close()
    noteAsked()
    this.policy.agree()
    await this.location.start()
    this.agreeing = false
  }

  /** A member who refuses is signed out. His account stays, since it holds his money. */
  refuse(): void {
    this.close()
    noteAsked()
    if (isSignedIn()) void signOut()
  }
}

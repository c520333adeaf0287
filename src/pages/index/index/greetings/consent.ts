import type { LocationFlow } from '@/features/place/locationFlow'
import type { Page } from '@/shell/page'
import { isSignedIn, signOut } from '@/common/session'
import { noteAsked, PrivacyPolicy, wasAskedToday } from '@/features/privacy/privacyPolicy'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** What the home tab asks about the privacy policy. */
export class Consent extends Greeting {
  policy = new PrivacyPolicy()
  asking = false
  private agreeing = false
  /** whoever agrees is looked for next, which may take an explanation */
  override readonly shown = derived(() => this.asking || this.agreeing || this.location.explaining)

  constructor(private readonly page: Page, private readonly location: LocationFlow) { super() }

  /** Whoever only looks around is asked on the tab itself, once a day. */
  async due(): Promise<boolean> {
    if (!await this.policy.read()) return false
    if (!this.policy.asksAgain) return !!shell.storage.get('privateCont') && !wasAskedToday()
    await this.askAgain()
    return false
  }

  /** A major change has a page of its own; who had agreed before sees it once a day. */
  private async askAgain() {
    const agreed = !!shell.storage.get('prvCont')
    // the phone's own prompt has just been refused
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

  /** A member who refuses goes on as a guest. His account stays: it holds his money. */
  refuse(): void {
    this.close()
    noteAsked()
    if (isSignedIn()) void signOut()
  }
}

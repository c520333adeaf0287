import type { Query } from '@/shell'
import { idOf } from '@/api/numbers'
import { isSignedIn, signOut } from '@/common/session'
import { noteAsked, PrivacyPolicy } from '@/features/privacy/privacyPolicy'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Asks for consent to the privacy policy, at first or after a major change. If the customer refuses, he goes on as a guest. */
export class PrivatePage extends Page {
  updateFlag = false
  policy = new PrivacyPolicy()

  onLoad({ fromType, id }: Query) {
    this.updateFlag = fromType === 'update'
    // from the query, since he may answer before the policy is loaded
    if (id) this.policy.id = idOf(id) ?? ''
  }

  onShow() { void this.policy.read() }

  agree() {
    this.policy.agree()
    void this.back()
  }

  refuse() {
    if (!this.updateFlag) {
      shell.storage.set('privateCont', 'Onlysee')
      this.policy.noteRead()
    }
    noteAsked()
    if (isSignedIn()) void signOut()
    else void this.switchTab(HOME)
  }
}

import type { PolicyVersion } from '@/api/records/member'
import { currentPrivacy, historyList } from '@/api/activ'
import { dayText } from '@/common/date'
import { openWebPage } from '@/common/links'
import { FORMER_PRIVACY_URL } from '@/config'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** The current privacy policy, and its earlier versions. */
export class PrivacyView extends Page {
  content = ''
  failure = ''
  /** undefined until loaded */
  privacyList: PolicyVersion[] | undefined = undefined
  readonly arrayTime = derived(() => (this.privacyList ?? []).map(({ effectiveTime }) => dayText(effectiveTime)))
  choosing = false
  /** the old policy is open in a web view over this page, as the current one couldn't be loaded */
  private former = false

  async onShow() {
    if (this.former) return this.back()
    if (!this.privacyList) void this.readHistory()
    if (this.content) return
    const { ok, data, message } = await currentPrivacy({ isVerified: true, isHeader: true })
    // not if the customer has chosen an earlier version meanwhile
    if (this.content) return
    this.failure = ok ? '' : message
    this.content = data?.content ?? ''
    if (!ok || this.content) return
    this.former = true
    openWebPage(FORMER_PRIVACY_URL())
  }

  private async readHistory(): Promise<string> {
    const { data, message } = await historyList({ isVerified: true, isHeader: true })
    if (data) this.privacyList = data
    return message
  }

  async showHistory() {
    const message = this.privacyList ? '' : await this.readHistory()
    if (this.privacyList) this.choosing = this.privacyList.length > 0
    else void this.toast(message)
  }

  choose(index: number) {
    this.failure = ''
    this.content = this.privacyList?.[index]?.content ?? ''
  }
}

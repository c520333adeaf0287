import type { Query } from '@/shell'
import { now } from '@/common/clock'
import { decodeText } from '@/common/query'
import { REFERRAL_SITE } from '@/config'
import { WebViewPage } from '@/packageIndex/pages/web-view/web-view'

/** A page of the distributors' site, opened by that site, with the member's token. */
export class ReferralPage extends WebViewPage {
  override onLoad({ pathH5 = '', token = '' }: Query) {
    this.link = `${REFERRAL_SITE()}#/${decodeText(pathH5)}?token=${encodeURIComponent(token)}&timeStamp=${now()}`
  }
}

import type { Query } from '@/shell'
import { now } from '@/common/clock'
import { decodeText } from '@/common/query'
import { REFERRAL_SITE } from '@/config'
import { WebViewPage } from '@/packageIndex/pages/web-view/web-view'

/** One more page of the referral site, which it opens itself; nothing but that site gets the sign-in. */
export class ReferralPage extends WebViewPage {
  override onLoad({ pathH5 = '', token = '' }: Query) {
    this.link = `${REFERRAL_SITE()}#/${decodeText(pathH5)}?token=${encodeURIComponent(token)}&timeStamp=${now()}`
  }
}

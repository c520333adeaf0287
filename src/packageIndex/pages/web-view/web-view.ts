import type { WebLogin } from '@/common/session'
import type { Query } from '@/shell'
import { decodeText } from '@/common/query'
import { storeSession } from '@/common/session'
import { getCurrentPage } from '@/common/util'
import { Page } from '@/shell/page'

/** Any web page inside the app: agreements, links of banners and notices, the service chat. */
export class WebViewPage extends Page {
  link = ''
  nowPath = ''

  onLoad({ contactDataUrl, token, link = '' }: Query) {
    this.link = contactDataUrl || (token ? `${link}?token=${token}` : decodeText(link))
  }

  onShow() { this.nowPath = getCurrentPage() }

  /** A page of our front end may hand over a sign-in; what follows is that page's business. */
  onMessage(record: Partial<WebLogin>) {
    if (record.token && record.info) storeSession({ ...record.info, isAuth: record.isAuth }, record.token)
  }
}

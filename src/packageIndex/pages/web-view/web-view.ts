import type { WebLogin } from '@/common/signIn'
import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { decodeText } from '@/common/query'
import { storeSession } from '@/common/session'
import { getCurrentPage } from '@/common/util'
import { LOGIN_HTML_URL } from '@/config'
import { Page } from '@/shell/page'

/** The outermost folder of an address: the web sign-in page has one to itself. */
function folderOf(address: string): string | undefined {
  try {
    return decodeText(new URL(decodeText(address), location.href).pathname).split('/').find(Boolean)
  } catch {
    return undefined
  }
}

/** Pages behind which earnings are paid out. */
const OF_MONEY: Route[] = ['packageDist/pages/withdraw/withdraw', 'packageDist/pages/h5/index']

/** Any web page inside the app: agreements, links of banners and notices, the service chat. */
export class WebViewPage extends Page {
  link = ''
  nowPath = ''
  /** how often the web page was loaded anew */
  loads = 0
  private outdated = false

  onLoad({ contactDataUrl, token, link = '' }: Query) {
    const address = contactDataUrl || (token ? `${link}?token=${token}` : decodeText(link))
    if (!this.signsIn(address)) this.link = address
  }

  /** The web page has led on to another one. */
  onMoved(address: string) { this.signsIn(address) }

  /** A sign-in has a page of its own, which starts without anything that a link has put into the address. */
  private signsIn(address: string): boolean {
    const signsIn = folderOf(address) === folderOf(LOGIN_HTML_URL())
    if (signsIn) void this.redirect('packageIndex/pages/loginWebWiew/loginWebWiew')
    return signsIn
  }

  /** The referral site counts money, some of which may be gone when the customer comes back. */
  onOpen(route: Route, query: Query) {
    this.outdated = OF_MONEY.includes(route)
    return this.open(route, query)
  }

  onShow() {
    this.nowPath = getCurrentPage()
    if (this.outdated) this.loads++
    this.outdated = false
  }

  /** A page of our front end may hand over a sign-in; what follows is that page's business. */
  async onMessage({ token, info, isAuth }: Partial<WebLogin>) {
    if (token && info) await storeSession({ ...info, isAuth, olderToken: token })
  }
}

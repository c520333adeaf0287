import type { WebLogin } from '@/common/signIn'
import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { webAddress } from '@/common/links'
import { storeSession } from '@/common/session'
import { getCurrentPage } from '@/common/util'
import { isOurs, LOGIN_HTML_URL } from '@/config'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** characters of a host's name that the title bar shows */
const LONGEST = 50

/** The folders of an address, however it writes them. */
const foldersOf = (address: string) => new URL(address, location.href).pathname.replace(/%[0-7][\da-f]/gi, decodeURIComponent).split('/')

/** Who owns a host stands at the end of its name. */
function hostName(address: string): string {
  const { host } = new URL(address)
  return host.length > LONGEST ? `…${host.slice(-LONGEST)}` : host
}

/** Pages behind which earnings are paid out. */
const OF_MONEY: Route[] = ['packageDist/pages/withdraw/withdraw', 'packageDist/pages/h5/index']

/** Any web page inside the app: agreements, links of banners and notices, the service chat. */
export class WebViewPage extends Page {
  link = ''
  nowPath = ''
  /** how often the web page was loaded anew */
  loads = 0
  /** a stranger may have sent the customer here: the page gets neither storage nor sign-ins of its own */
  foreign = false
  private outdated = false

  onLoad({ contactDataUrl, token, link = '' }: Query) {
    const address = webAddress(contactDataUrl || (token ? `${link}?token=${token}` : link))
    if (!address || this.signsIn(address)) return
    this.link = address
    if (isOurs(address)) return
    // what banners, notices and notifications name opens over another page, an address or a card alone
    this.foreign = shell.pages().length === 1
    shell.setTitle(hostName(address), this)
  }

  /** The web page has led on to another one. */
  onMoved(address: string) { this.signsIn(address) }

  /** A sign-in has a page of its own, which starts without anything that a link has put into the address. That of the front end has a folder to itself. */
  private signsIn(address: string): boolean {
    const signsIn = foldersOf(address).includes(foldersOf(LOGIN_HTML_URL())[1]!)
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

import type { WebLogin } from '@/common/signIn'
import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { webAddress } from '@/common/links'
import { storeSession } from '@/common/session'
import { getCurrentPage } from '@/common/util'
import { isOurs, LOGIN_HTML_URL } from '@/config'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** characters of a host name shown in the title bar */
const LONGEST = 50

/** The folders of an address, decoded, so that "%6c" can't hide a letter. */
const foldersOf = (address: string) => new URL(address, location.href).pathname.replace(/%[0-7][\da-f]/gi, decodeURIComponent).split('/')

/** The end of a long host name, since that says who owns it. */
function hostName(address: string): string {
  const { host } = new URL(address)
  return host.length > LONGEST ? `…${host.slice(-LONGEST)}` : host
}

/** pages that pay out earnings */
const OF_MONEY: Route[] = ['packageDist/pages/withdraw/withdraw', 'packageDist/pages/h5/index']

/** A web page inside the app, such as an agreement, a link of a banner, or the service chat. */
export class WebViewPage extends Page {
  link = ''
  nowPath = ''
  /** counts reloads of the web page */
  loads = 0
  /** opened from outside the app: the web page then gets no storage and can't sign anybody in */
  foreign = false
  private outdated = false

  onLoad({ contactDataUrl, token, link = '' }: Query) {
    const address = webAddress(contactDataUrl || (token ? `${link}?token=${token}` : link))
    if (!address || this.signsIn(address)) return
    this.link = address
    // no link can contain `contactDataUrl`, by which the app itself opens the service chat
    if (contactDataUrl || isOurs(address)) return
    // opened alone: by the address bar or a card. Links of banners, notices and notifications open over another page
    this.foreign = shell.pages().length === 1
    shell.setTitle(hostName(address), this)
  }

  /** The web page has opened another address. */
  onMoved(address: string) { this.signsIn(address) }

  /** Opens the app's own sign-in page if the address is that of the front end's, so that a link can't add fields to it. */
  private signsIn(address: string): boolean {
    const signsIn = foldersOf(address).includes(foldersOf(LOGIN_HTML_URL())[1]!)
    if (signsIn) void this.redirect('packageIndex/pages/loginWebWiew/loginWebWiew')
    return signsIn
  }

  /** The distributors' site shows earnings, which must be loaded again after a withdrawal. */
  onOpen(route: Route, query: Query) {
    this.outdated = OF_MONEY.includes(route)
    return this.open(route, query)
  }

  onShow() {
    this.nowPath = getCurrentPage()
    if (this.outdated) this.loads++
    this.outdated = false
  }

  /** Stores a sign-in that the chain's web page has sent. */
  async onMessage({ token, info, isAuth }: Partial<WebLogin>) {
    if (token && info) await storeSession({ ...info, isAuth, olderToken: token })
  }
}

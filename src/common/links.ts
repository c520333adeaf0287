import type { JumpLink, LinkItem } from '@/api/records/decoration'
import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { globalData } from '@/globalData'
import { HOME, pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { getLoginToken_ali } from './oneClick'
import { setOrderType } from './orderType'
import { decodeText, entryOf, recordOf } from './query'
import { isSignedIn } from './session'

const WEB_PAGE = 'packageIndex/pages/web-view/web-view'

const isWeb = (address: string) => /^https?:\/\//i.test(address)

/** A link without copied blanks around it, decoded if it was encoded as a whole. */
function meant(link: string): string {
  const text = link.trim()
  return /^[^/?]*%2F/i.test(text) ? decodeText(text) : text
}

/** The address of a web page, or of a page packaged with the app; empty if the link is neither. */
export function webAddress(link: string): string {
  const address = meant(link)
  // "//" would be the address of another host, also with a tab or backslash in it
  if (!isWeb(address)) return /^\/(?![\s/\\])/.test(address) ? address : ''
  try {
    const { protocol } = new URL(address)
    // an https page can't show http content
    return protocol === 'http:' && location.protocol === 'https:' ? address.replace(/^http/i, 'https') : address
  } catch {
    return ''
  }
}

/** Shows a web address in the app's web-view page. Other schemes are refused. */
export async function openWebPage(link: string): Promise<void> {
  const address = meant(link)
  if (isWeb(address)) await shell.open(WEB_PAGE, { link: encodeURIComponent(address) })
}

/** The page that a link leads to. */
export function pageOf(link: string): Route | undefined {
  const target = meant(link)
  return isWeb(target) ? WEB_PAGE : shell.readLink(target).route
}

/** The name of a linked picture for screen readers: its own, or that of the page that it opens. */
export function nameOfLink({ name, jumpUrl, jumpUrlH5 }: LinkItem): string {
  const row = pageTable.get(pageOf(jumpUrl || jumpUrlH5 || '') ?? '')
  return name || row?.title.trim() || row?.name || '查看详情'
}

/** Opens a web address as such, whatever field it came in, and hands any other link to `open`. */
async function follow(link: string, open: (link: string) => Promise<void>): Promise<void> {
  const target = meant(link)
  await (isWeb(target) ? openWebPage(target) : open(target))
}

/** The route of the page's twin that ends in "App"; links may name either. */
function toApp(link: string): string {
  const [path = '', query] = link.split('?')
  return `${path.endsWith('App') ? path : `${path}App`}${query ? `?${query}` : ''}`
}

/** Switches to a tab page, and opens any other one on top. */
const show = (route: Route, query?: Query) => pageTable.get(route)!.tab ? shell.switchTab(route) : shell.open(route, query)

/**
 * Opens the page that a link names; if there is none, says so and stays. Forgets the chosen order type,
 * which doesn't hold for what a link opens.
 */
export function openLink(link: string, how: (route: Route, query?: Query) => Promise<void> = show): Promise<void> {
  return follow(link, async target => {
    const { route, query } = shell.readLink(target)
    try {
      if (!route) throw new Error(`no page ${target}`)
      setOrderType()
      await how(route, query)
    } catch (error) {
      console.warn(error)
      void shell.toast('页面打开失败')
    }
  })
}

/** Switches to the tab page that a link names. */
export function openTabLink(link: string): Promise<void> {
  return follow(link, target => openLink(target.includes('orderList') ? toApp(target) : target, shell.switchTab))
}

/** Opens the menu of a store if the customer's position is known, else the store picker. */
function openMenuLink(link: string): Promise<void> {
  const located = shell.storage.get('latitude') && shell.storage.get('longitude')
  const { shopSn, shopCode, sType } = entryOf(shell.readLink(link).query)
  const named = shopSn || shopCode || sType || globalData.shopSn || globalData.shareType
  return openLink(located && named ? link : '/packageIndex/pages/storeSelect/storeSelectApp?tipsIndex=3')
}

function openPageLink(link: string): Promise<void> {
  const target = /orderDetailDeliver|storeSelect|storeSearch/.test(link) ? toApp(link) : link
  return target.includes('packageOrder/pages/goodsList/goodsList') ? openMenuLink(target) : openLink(target)
}

export const namesTab = (link: string): boolean => /pages\/(?:index\/index\/index|my\/my-index\/my-index|order\/orderList\/orderList)/.test(link)

/** Opens what a link names, wherever it lies. */
export function openRoute(link: string): Promise<void> {
  return follow(link, target => namesTab(target) ? openTabLink(target) : openPageLink(target))
}

/** A link that the back end sends as JSON, sometimes with escaped quotes. */
export function linkIn(text: string | undefined): JumpLink | undefined {
  return recordOf<JumpLink>(text) ?? recordOf<JumpLink>(text?.replaceAll('\\', ''))
}

/**
 * Follows a link of the back end. Links to the home page go to `toHome` instead,
 * since the home page handles some of them itself.
 */
export function onClickJumpUrl(item: JumpLink, toHome?: (link: string) => void): void {
  const { moduleKey } = item
  const [jumpUrl, jumpUrlH5] = [item.jumpUrl || '', item.jumpUrlH5 || '']
  const [pageType, jumpType, basePage] = [item.jumpPageType, item.jumpType, item.basePageType]

  if (pageType === 12 && moduleKey) return void shell.scrollTo(`#${CSS.escape(moduleKey)}`)
  if (!jumpUrl && !jumpUrlH5 && !item.jumpUrlZfb) return
  if (pageType === 7 && (jumpType === 1 || jumpType === 4)) return void openOtherApp(item)
  if (pageType === 7 && jumpType === 2) return void openWebPage(jumpUrlH5)
  if (/^kvo/i.test(jumpUrl)) return
  void follow(jumpUrl, async link => {
    if (basePage && (basePage < 3 || basePage > 7)) await openTabLink(link)
    else if (link.includes(HOME)) toHome?.(link)
    else await openPageLink(link)
  })
}

async function openOtherApp({ jumpUrl, jumpUrlH5, jumpUrlZfb, appIdZfb, appIdOriginal, jumpUrlApp, jumpUrlAppIos }: JumpLink) {
  // another app gets data only after consent to the privacy policy, which the sign-in asks for
  if (!shell.privacyAgreed()) return getLoginToken_ali()
  if (jumpUrlApp || jumpUrlAppIos) {
    const address = globalData.isIos ? jumpUrlAppIos : jumpUrlApp
    if (address) await shell.openApp(address)
  } else if (appIdOriginal) {
    await shell.openMiniProgram(appIdOriginal, jumpUrl || '')
  } else if (appIdZfb && jumpUrlZfb) {
    const [page, query] = splitOnce(jumpUrlZfb)
    const scheme = globalData.isIos ? 'alipay' : 'alipays'
    await shell.openApp(`${scheme}://platformapi/startapp?appId=${appIdZfb}&page=${page}${query ? `?${encodeURIComponent(query)}` : ''}`)
  } else if (jumpUrlH5) {
    await openWebPage(jumpUrlH5)
  }
}

function splitOnce(link: string): [string, string] {
  const mark = link.indexOf('?')
  return mark < 0 ? [link, ''] : [link.slice(0, mark), link.slice(mark + 1)]
}

/** Follows the link of a recharge banner; members only. */
export function onClickBanner(link: string): void {
  if (!isSignedIn() || !link) return
  if (link.includes('wxappid=wx')) {
    const [app = '', path = '', rest] = link.split('?')
    void shell.openMiniProgram(app.split('=')[1] ?? '', `${path.split('=')[1] ?? ''}${rest ? `?${rest}` : ''}`)
  } else if (!/^kvo/i.test(link)) {
    void openLink(link)
  }
}

import type { JumpLink } from '@/api/records/decoration'
import type { Route } from '@/pageTable'
import type { Query } from '@/shell'
import { globalData } from '@/globalData'
import { pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { getLoginToken_ali } from './oneClick'
import { setOrderType } from './orderType'
import { decodeText, recordOf } from './query'
import { isSignedIn } from './session'

const isWeb = (address: string) => /^https?:\/\//i.test(address)

/** Shows a web address in the app's web-view page. The page decodes it once; other schemes are refused. */
export function openWebPage(address: string): void {
  const plain = isWeb(address) ? address : decodeText(address)
  if (isWeb(plain)) void shell.open('packageIndex/pages/web-view/web-view', { link: encodeURIComponent(plain) })
}

/** Some pages have a twin drawn by the app itself, and links still name the other one. */
function toApp(link: string): string {
  const [path = '', query] = link.split('?')
  return `${path.endsWith('App') ? path : `${path}App`}${query ? `?${query}` : ''}`
}

/** A tab page is gone to, any other one opens on top. */
const show = (route: Route, query?: Query) => pageTable.get(route)!.tab ? shell.switchTab(route) : shell.open(route, query)

/**
 * Opens the page that a link names. Links are written by others: one that leads nowhere is told and leaves
 * the customer where he is. What an entry into ordering has said before doesn't hold for the page.
 */
export async function openLink(link: string, how: (route: Route, query?: Query) => Promise<void> = show): Promise<void> {
  const { path, query } = shell.splitLink(link)
  const route = shell.routeOf(path)
  try {
    if (!route) throw new Error(`no page ${path}`)
    setOrderType()
    await how(route, query)
  } catch (error) {
    console.warn(error)
    void shell.toast('页面打开失败')
  }
}

/** Switches to the tab page that a link names. */
export function openTabLink(link: string): Promise<void> {
  return openLink(link.includes('orderList') ? toApp(link) : link, shell.switchTab)
}

/** Opens the menu when the app knows where the customer is, else the store picker. */
function openMenuLink(link: string): Promise<void> {
  const located = shell.storage.get('latitude') && shell.storage.get('longitude')
  return openLink(located ? link : '/packageIndex/pages/storeSelect/storeSelectApp?tipsIndex=3')
}

function openPageLink(link: string): Promise<void> {
  const target = /orderDetailDeliver|storeSelect|storeSearch/.test(link) ? toApp(link) : link
  return target.includes('packageOrder/pages/goodsList/goodsList') ? openMenuLink(target) : openLink(target)
}

export const namesTab = (link: string): boolean => /pages\/(?:index\/index\/index|my\/my-index\/my-index|order\/orderList\/orderList)/.test(link)

/** Opens an in-app route that a link names, wherever it lies. */
export function openRoute(link: string): Promise<void> {
  return namesTab(link) ? openTabLink(link) : openPageLink(link)
}

/** Follows a link inside a text of the back end: to the web or into the app. */
export function openTextLink(link: string): void {
  const plain = decodeText(link)
  if (/^http/i.test(plain)) openWebPage(plain)
  else if (plain) void openRoute(plain)
}

/** A link that the back end has written as JSON, at times with its quotes escaped once more. */
export function linkIn(text: string | undefined): JumpLink | undefined {
  return recordOf<JumpLink>(text) ?? recordOf<JumpLink>(text?.replaceAll('\\', ''))
}

/**
 * Follows a link of the back end. Links to the home page are not opened but handed to `toHome`:
 * the home page makes something of some of them.
 */
export function onClickJumpUrl(item: JumpLink, toHome?: (link: string) => void): void {
  const { moduleKey } = item
  const [jumpUrl, jumpUrlH5] = [item.jumpUrl || '', item.jumpUrlH5 || '']
  const [pageType, jumpType, basePage] = [item.jumpPageType, item.jumpType, item.basePageType]

  if (pageType === 12 && moduleKey) return void shell.scrollTo(`#${CSS.escape(moduleKey)}`)
  if (!jumpUrl && !jumpUrlH5 && !item.jumpUrlZfb) return
  if (pageType === 7 && (jumpType === 1 || jumpType === 4)) return void openOtherApp(item)
  if (pageType === 7 && jumpType === 2) return openWebPage(jumpUrlH5)
  if (/^kvo/i.test(jumpUrl)) return
  if (basePage && (basePage < 3 || basePage > 7)) return void openTabLink(jumpUrl)
  if (jumpUrl.includes('pages/index/index/index')) return toHome?.(jumpUrl)
  void openPageLink(jumpUrl)
}

async function openOtherApp({ jumpUrl, jumpUrlH5, jumpUrlZfb, appIdZfb, appIdOriginal, jumpUrlApp, jumpUrlAppIos }: JumpLink) {
  // nothing is handed to another app before the privacy policy is agreed to; a sign-in is offered instead
  if (!shell.privacyAgreed()) return getLoginToken_ali()
  if (jumpUrlApp || jumpUrlAppIos) {
    const address = globalData.isIos ? jumpUrlAppIos : jumpUrlApp
    if (address) await shell.openApp(address)
  } else if (appIdOriginal) {
    await openMiniProgram(appIdOriginal, jumpUrl || '')
  } else if (appIdZfb && jumpUrlZfb) {
    const [page, query] = splitOnce(jumpUrlZfb)
    const scheme = globalData.isIos ? 'alipay' : 'alipays'
    await shell.openApp('支付宝', `${scheme}://platformapi/startapp?appId=${appIdZfb}&page=${page}${query ? `?${encodeURIComponent(query)}` : ''}`)
  } else if (jumpUrlH5) {
    openWebPage(jumpUrlH5)
  }
}

export async function openMiniProgram(id: string, path: string) {
  if (shell.phone.wechatInstalled) await shell.openApp('微信', `${id}/${path}`)
}

function splitOnce(link: string): [string, string] {
  const mark = link.indexOf('?')
  return mark < 0 ? [link, ''] : [link.slice(0, mark), link.slice(mark + 1)]
}

/** Follows a bare link text of a recharge banner; members only. */
export function onClickBanner(link: string): void {
  if (!isSignedIn() || !link) return
  if (/^http/i.test(link)) {
    openWebPage(link)
  } else if (link.includes('wxappid=wx')) {
    const [app = '', path = '', rest] = link.split('?')
    void openMiniProgram(app.split('=')[1] ?? '', `${path.split('=')[1] ?? ''}${rest ? `?${rest}` : ''}`)
  } else if (!/^kvo/i.test(link)) {
    void openLink(link)
  }
}

import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { getLoginToken_ali } from './oneClick'

/** A link as the back end sends it with banners, pictures, notices and rewards. */
export interface JumpLink {
  name?: string
  /** 7 a custom link, 12 a module of the page shown, anything else an in-app page */
  jumpPageType?: number | string
  /** of a custom link: 1 or 4 another app, 2 a web page */
  jumpType?: number | string
  basePageType?: number | string
  moduleKey?: string
  jumpUrl?: string
  jumpUrlH5?: string
  jumpUrlZfb?: string
  appIdZfb?: string
  appIdOriginal?: string
  jumpUrlApp?: string
  jumpUrlAppIos?: string
}

const MENU = 'packageOrder/pages/goodsList/goodsList'

const isWeb = (address: string) => /^https?:/i.test(address)

/** Shows a web address in the app's web-view page. The page decodes it once; other schemes are refused. */
export function openWebPage(address: string): void {
  const plain = isWeb(address) ? address : safeDecode(address)
  if (isWeb(plain)) void shell.open('packageIndex/pages/web-view/web-view', { link: encodeURIComponent(plain) })
}

function safeDecode(text: string): string {
  try { return decodeURIComponent(text) } catch { return text }
}

/** "orderList" is now drawn by the app: links still name the page that it replaced. */
function toApp(link: string): string {
  const [path = '', query] = link.split('?')
  return `${path.endsWith('App') ? path : `${path}App`}${query ? `?${query}` : ''}`
}

/** Opens an in-app page that somebody else has named; a page that doesn't exist is told. */
async function openLink(link: string): Promise<void> {
  const { path, query } = shell.splitLink(link)
  try {
    await shell.open(path, query)
  } catch (error) {
    console.warn(error)
    void shell.toast('页面不存在')
  }
}

/** Switches to the tab page that a link names. */
export async function openTabLink(link: string): Promise<void> {
  const { path } = shell.splitLink(link.includes('orderList') ? toApp(link) : link)
  await shell.switchTab(path).catch(() => openLink(link))
}

/** Opens the menu when the app knows where the customer is, else the store picker. */
export function openMenuLink(link: string): Promise<void> {
  const located = shell.storage.get('latitude') && shell.storage.get('longitude')
  return located ? openLink(link) : shell.open('packageIndex/pages/storeSelect/storeSelectApp', { tipsIndex: 3 })
}

/** Opens an in-app route that a link names, wherever it lies. */
export function openRoute(link: string): Promise<void> {
  if (/pages\/(?:index\/index\/index|my\/my-index\/my-index|order\/orderList\/orderList)/.test(link)) return openTabLink(link)
  const target = /orderDetailDeliver|storeSelect|storeSearch/.test(link) ? toApp(link) : link
  return target.includes(MENU) ? openMenuLink(target) : openLink(target)
}

/**
 * Follows a link of the back end. Links to the home page are not opened but handed to `toHome`:
 * the home page makes something of some of them.
 */
export function onClickJumpUrl(item: JumpLink, toHome?: (link: string) => void): void {
  const { jumpUrl = '', jumpUrlH5 = '', jumpUrlZfb = '', moduleKey } = item
  const [pageType, jumpType, basePage] = [Number(item.jumpPageType), Number(item.jumpType), Number(item.basePageType)]
  if (!shell.privacyAgreed()) void getLoginToken_ali()

  if (pageType === 12 && moduleKey) return void shell.scrollTo(`#${CSS.escape(moduleKey)}`)
  if (!jumpUrl && !jumpUrlH5 && !jumpUrlZfb) return
  if (pageType === 7 && (jumpType === 1 || jumpType === 4)) return void openOtherApp(item)
  if (pageType === 7 && jumpType === 2) return openWebPage(jumpUrlH5)
  if (/^kvo/i.test(jumpUrl)) return
  if (basePage && (basePage < 3 || basePage > 7)) return void openTabLink(jumpUrl)
  if (jumpUrl.includes('pages/index/index/index')) return toHome?.(jumpUrl)
  const target = /orderDetailDeliver|storeSelect|storeSearch/.test(jumpUrl) ? toApp(jumpUrl) : jumpUrl
  void (target.includes(MENU) ? openMenuLink(target) : openLink(target))
}

async function openOtherApp({ jumpUrl = '', jumpUrlH5 = '', jumpUrlZfb, appIdZfb, appIdOriginal, jumpUrlApp, jumpUrlAppIos }: JumpLink) {
  if (!shell.privacyAgreed()) return
  if (jumpUrlApp || jumpUrlAppIos) {
    const address = globalData.isIos ? jumpUrlAppIos : jumpUrlApp
    if (address) await shell.openApp(address)
  } else if (appIdOriginal) {
    if (shell.phone.wechatInstalled) await shell.openApp('微信', `${appIdOriginal}/${jumpUrl}`)
  } else if (appIdZfb && jumpUrlZfb) {
    const [page, query] = splitOnce(jumpUrlZfb)
    const scheme = globalData.isIos ? 'alipay' : 'alipays'
    await shell.openApp('支付宝', `${scheme}://platformapi/startapp?appId=${appIdZfb}&page=${page}${query ? `?${encodeURIComponent(query)}` : ''}`)
  } else if (jumpUrlH5) {
    openWebPage(jumpUrlH5)
  }
}

function splitOnce(link: string): [string, string] {
  const mark = link.indexOf('?')
  return mark < 0 ? [link, ''] : [link.slice(0, mark), link.slice(mark + 1)]
}

/** Follows a bare link text of a recharge banner; members only. */
export function onClickBanner(link: string): void {
  if (!shell.storage.get('token') || !link) return
  if (link.includes('wxappid=wx')) {
    const [app = '', path = '', rest] = link.split('?')
    void shell.openApp('微信', `${app.split('=')[1]}/${path.split('=')[1] ?? ''}${rest ? `?${rest}` : ''}`)
  } else if (/^http/i.test(link)) {
    openWebPage(link)
  } else if (!/^kvo/i.test(link)) {
    void openLink(link)
  }
}

import type { VersionPolicy } from '@/api/records/app'
import type { Route } from '@/pageTable'
import type { PushNotification, Query } from '@/shell'
import { watch, watchEffect } from 'vue'
import { compressAppVersionSettingInfo, createUserInfo } from '@/api'
import { onExpired } from '@/api/request'
import { queryByStoreCode as askStore } from '@/api/store'
import { showAgain } from '@/common/campaign'
import { heedTime, untilMidnight } from '@/common/clock'
import { noteEntry, onSharedCart } from '@/common/guest'
import { noteSender } from '@/common/invitation'
import { namesTab, openLink, openTabLink } from '@/common/links'
import { endMusic } from '@/common/music'
import { getLoginToken_ali, setUpOneClick } from '@/common/oneClick'
import { setOrderType } from '@/common/orderType'
import { GetQueryString, readScene, recordOf } from '@/common/query'
import { heedOtherWindows, wantsSignIn } from '@/common/session'
import { reportDevice } from '@/common/signIn'
import { CLOUD_STORE_LINK, DISTRIBUTION_LINK } from '@/config'
import { askAhead } from '@/features/menu/menuRequests'
import { placedOrderWatcher } from '@/features/payment/placedOrderWatcher'
import { MENU } from '@/features/store/nearestStore'
import { globalData, setGlobalData } from '@/globalData'
import { screenOf } from '@/screens'
import * as shell from '@/shell'
import { painted } from '@/shell/painted'
import { hideTopPage, setScreens, showTopPage } from '@/shell/stack'

setScreens(screenOf)
shell.watchPages(placedOrderWatcher)

/** Starts the app with this page. If a notification has started it, that opens its own page on top. */
export async function start(route: Route, query: Query = {}, reloaded = false): Promise<void> {
  launch()
  await enter(route, query, reloaded)
  shell.push.listen(onNotification)
}

/** Opens the app with this page only, for example by a link. Only in a reload the customer goes on with the way of dining that he has chosen. */
export async function enter(route: Route, query: Query, reloaded = false): Promise<void> {
  if (!reloaded) setOrderType()
  noteEntry()
  show(query)
  if (route === MENU) askAhead(query)
  await shell.relaunch(route, query)
}

/** Runs once, before the first page opens. */
function launch(): void {
  const { statusBarHeight, platform } = shell.systemInfo()
  const app = shell.appInfo()
  setGlobalData({
    statusBarHeight: 2 * statusBarHeight,
    distributionLink: DISTRIBUTION_LINK(),
    cloudStoreLink: CLOUD_STORE_LINK(),
    isIos: platform === 'ios',
    privatePageShowFlag: !shell.privacyAgreed(),
    version: app.version,
    systemType: 3,
  })
  noteRegisterType()

  // One-click sign-in and push must not run before the customer has agreed to the privacy policy.
  if (shell.privacyAgreed()) {
    if (platform === 'android') {
      shell.storage.set('prvCont', 'agreePrv')
      shell.storage.remove('privateCont')
    }
    painted.then(() => { void startPush(); setUpOneClick() }).catch(console.warn)
  }

  // delays what isn't urgent, so that the first page appears sooner
  setTimeout(() => {
    void readVersionPolicy()
    void reportDevice()
  }, 1000)
  offerUpdate()
  onExpired(getLoginToken_ali)
  onSharedCart(async (...carts) => (await import('@/features/cart/kept')).cartSince(...carts))
  noteSender({ shareMobile: undefined })
}

/** Runs each time the app comes to the front, with the query of the link that opened it. */
function show(query: Query = {}): void {
  noteRegisterType()
  if (typeof shell.storage.get('isLevelShowDot') !== 'boolean') shell.storage.set('isLevelShowDot', true)

  const invite = (acceptInviteId: string | undefined) => noteSender({ acceptInviteId })
  if (query.distributionInviteUserId) invite(query.distributionInviteUserId)
  const scene = query.scene ?? ''
  if (scene.includes('distributionInviteUserId')) invite(readScene(scene, 'distributionInviteUserId'))
  if (scene.includes('user')) invite(readScene(scene, 'user'))
  if (query.qrCode) readStoreCode(query.qrCode)
  if (query.outItemId) globalData.outItemId = query.outItemId
  // loaded later, since the first page doesn't need it
  void painted.then(async () => (await import('@/features/coupon/couponWish')).endOldWishes()).catch(console.warn)
  offerUpdate()
}

/** Tells pages and app when the phone moves the app to the background and back. Returns a function that stops it. */
export function followPhone(): () => void {
  const stop = watch(() => shell.running.front, front => {
    if (front) { heedTime(); show(); showTopPage() } else { hideTopPage(); endMusic() }
  })
  // at midnight "tomorrow" becomes "today"; runs again whenever the clock is set right, and after each midnight
  const stopDays = watchEffect(forget => {
    const timer = setTimeout(heedTime, untilMidnight())
    forget(() => clearTimeout(timer))
  })
  const look = () => { shell.running.front = !document.hidden }
  document.addEventListener('visibilitychange', look)
  // the second comes when the browser's way back shows the app as it was left
  const changes = ['storage', 'pageshow']
  for (const change of changes) addEventListener(change, heedOtherWindows)
  return () => {
    stop()
    stopDays()
    for (const change of changes) removeEventListener(change, heedOtherWindows)
    document.removeEventListener('visibilitychange', look)
  }
}

function noteRegisterType() {
  globalData.registerType = shell.phone.platform === 'ios' ? 10 : 9
}

async function startPush() {
  try {
    await createUserInfo({ content: await shell.push.start(), infoType: 99 })
  } catch (error) {
    console.warn('push client', error)
  }
}

function onNotification({ notificationEventType, extras }: PushNotification): void {
  const link = globalData.isIos ? extras?.url_intentIos : extras?.url_intentAndroid
  if (notificationEventType === 'notificationOpened' && link) void (namesTab(link) ? openTabLink(link) : openLink(link))
  shell.phone.clearBadge()
}

async function readVersionPolicy() {
  const { platform } = shell.systemInfo()
  const { version, versionCode, deviceId } = shell.appInfo()
  const { ok, code, data } = await compressAppVersionSettingInfo({
    versionNumber: version,
    type: platform,
    deviceNumber: deviceId,
    versionId: versionCode,
    isShowModel: true,
  })
  if (!ok) return console.warn('version policy', code)
  const fileInfo = data?.fileInfo
  const policy: VersionPolicy = { ...data, fileInfo: typeof fileInfo === 'string' ? recordOf(fileInfo) : fileInfo }
  globalData.needUpdate = policy.needUpdate
  policy.descriptionList = policy.description?.split('\n')
  if (!shell.phone.install) policy.showPrompt = false
  globalData.hotUpdata = policy
  if (data) globalData.updateType = policy.forceVersion ? 2 : 1
}

/** Forgets the remembered store if the back end doesn't know it; a store that a link names meanwhile stays. */
async function checkStore() {
  const { shopSn, shopId } = globalData
  const { code, data } = await askStore({ storeCode: shopSn || undefined, isShowModel: true })
  if (!code || data || wantsSignIn({ code })) return
  if (globalData.shopSn === shopSn) globalData.shopSn = ''
  if (globalData.shopId === shopId) globalData.shopId = ''
}

/** The fields of a scanned code, and where `globalData` keeps them; a missing key clears the field. */
const codeFields = {
  qd: 'promotionChannel',
  aType: 'activityType',
  termQd: 'termQd',
  oCId: 'outChannel',
  exchangeCode: 'exchangeCode',
  lotteryCode: 'lotteryCode',
  lotteryId: 'lotteryId',
  qrType: 'qrType',
  charitableCode: 'charitableCode',
  sType: 'shareType',
  sId: 'shareId',
  sIndex: 'shareIndex',
  p: 'diyPageCId',
  pType: 'diyPageCType',
} as const

function readStoreCode(address: string) {
  globalData.shopSn = GetQueryString('shopCode', address)
  void checkStore()
  shell.storage.set('resgisterShopId', GetQueryString('shopId', address))
  for (const [key, field] of Object.entries(codeFields)) globalData[field] = GetQueryString(key, address)
  showAgain(globalData.activityType)
  if (globalData.shareType && globalData.shareId) setGlobalData({ shareInitFlg: true, shareChangeFlg: false })
}

function offerUpdate() {
  shell.phone.onUpdateReady?.(async () => {
    await shell.modal({ title: '更新提示', content: '新版本已经准备好,是否重启应用？', showCancel: false })
    shell.restart()
  })
}

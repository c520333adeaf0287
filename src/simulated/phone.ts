/*
 * Backs the app's phone interface with one reactive object, `simulated`, whose settings decide
 * what its methods answer. `simulatePhone` must run before the methods are used: it fills the
 * object with defaults, stored settings and `deeds`, then saves it at each change. Most methods
 * wait for a sheet opened by `ask` and turn the answer into a changed setting, a result or an
 * error. Notifications take another path, through `deliver` to the listener of `startPush`, or
 * into a queue while there is none.
 */
import type { NumberToken, PaymentProvider, Permission, Phone, Position, PushNotification, SharedCard } from '@/shell/phone'
import { markRaw, reactive, watch } from 'vue'
import { browserStore } from '@/shell/browserStore'
import { restart, running } from '@/shell/device'
import { pickPictures, saveFile } from '@/shell/files'
import { lateComponent } from '@/shell/late'
import { ask } from '@/shell/messages'
import { request } from '@/shell/network'

/** The settings that the panel beside the phone changes. They survive a reload. */
export interface PhoneState extends Pick<Phone, 'platform' | 'model' | 'network' | 'appVersion' | 'permissions' | 'locationService'> {
  /** whether these apps are installed */
  wechatInstalled: boolean
  alipayInstalled: boolean
  /** number of the SIM card, for the one-click sign-in; empty: no SIM card */
  simNumber: string
  /** the agreements of the one-click sign-in are ticked */
  termsAccepted: boolean
  /** null: no position available */
  position: Position | null
  /** cards shared into chats, newest first */
  cards: SharedCard[]
}

/**
 * Lacks the prefix `app:`, so `clear` of the app's storage leaves these settings alone.
 */
const KEY = 'phone'
const store = /* @__PURE__ */ browserStore('localStorage')
const APP_NAME = 'BrenvoLarkmoor'

/**
 * Builds new nested objects at each call, so changing `permissions` or `cards` of one phone can't
 * alter the defaults of the next.
 */
export function newPhone(): PhoneState {
  return {
    platform: 'android',
    model: 'Pixel 9',
    simNumber: '13800000001',
    termsAccepted: false,
    position: { latitude: 30.25961, longitude: 120.13026 },
    locationService: true,
    permissions: { location: 'ask', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' },
    wechatInstalled: true,
    alipayInstalled: true,
    network: 'wifi',
    appVersion: '3.7.4',
    cards: [],
  }
}

/**
 * Broken JSON counts as nothing stored, and the defaults then stand.
 */
function stored(): Partial<PhoneState> {
  try { return JSON.parse(store.get(KEY) ?? '{}') } catch { return {} }
}

const permissionTexts: Record<Permission, string> = {
  location: '获取此设备的位置信息',
  phone: '拨打电话和管理通话',
  camera: '拍摄照片和录制视频',
  album: '访问此设备上的照片',
  notification: '向您发送通知',
}

async function askPermission(permission: Permission): Promise<void> {
  // The promise carries no answer; a caller finds it in `permissions` afterwards.
  simulated.permissions[permission] = await ask<'granted' | 'denied'>({
    title: `要允许“${APP_NAME}”${permissionTexts[permission]}吗？`,
    choices: [{ text: '允许', value: 'granted', kind: 'primary' }, { text: '拒绝', value: 'denied' }],
  })
}

async function openSettings(what: Permission | 'locationService'): Promise<void> {
  // `before` is the value of the button that goes back, so leaving the sheet that way assigns the
  // old setting again.
  const choose = <T>(text: string, on: T, off: T, before: T) => ask<T>({
    title: '系统设置',
    text,
    choices: [{ text: '开启', value: on, kind: 'primary' }, { text: '关闭', value: off }, { text: '返回', value: before }],
  })
  const { permissions } = simulated
  if (what !== 'locationService') {
    permissions[what] = await choose(`${APP_NAME} · ${permissionTexts[what]}`, 'granted', 'denied', permissions[what])
    return
  }
  simulated.locationService = await choose('位置信息服务', true, false, simulated.locationService)
}

async function getPosition(): Promise<Position> {
  if (!simulated.position) throw new Error('getLocation:fail')
  // A copy, so that a caller who changes it doesn't change the setting and cause a save.
  return { ...simulated.position }
}

async function openMap({ latitude, longitude, name }: Position & { name: string }): Promise<void> {
  await ask({
    title: '地图',
    text: name,
    rows: [['纬度', latitude.toFixed(5)], ['经度', longitude.toFixed(5)]],
    choices: [{ text: '返回', value: true }],
  })
}

const paymentApps = { wxpay: '微信支付', alipay: '支付宝' }

/** Shows the payment app as a sheet, and reports the result to the sandbox as a payment service would. */
async function requestPayment(provider: PaymentProvider, order: Parameters<Phone['requestPayment']>[1]): Promise<void> {
  const installed = { wxpay: simulated.wechatInstalled, alipay: simulated.alipayInstalled }[provider]
  if (!installed) throw new Error(`${paymentApps[provider]}未安装`)
  // Either form of order comes down to one text, which identifies the payment in both requests
  // below.
  const payment = typeof order === 'string' ? order : order.prepayid
  const { data } = await request({ url: '/sandbox/payment', data: { payment } })
  const { payee, amount } = data as { payee?: string, amount?: string }
  // Stops before a sheet opens. The amount is a text, so "0" would pass, unlike an empty one.
  if (!amount) throw new Error('unknown payment')
  const end = await ask<'paid' | 'cancelled' | 'failed'>({
    title: paymentApps[provider],
    rows: [['收款方', payee ?? ''], ['金额', `¥${amount}`]],
    choices: [
      { text: '确认付款', value: 'paid', kind: 'primary' },
      { text: '付款失败', value: 'failed' },
      { text: '取消付款', value: 'cancelled' },
    ],
  })
  // The report goes out for a cancelled or failed payment too, before the caller learns the
  // result. The promise resolves for "paid" with status 200; otherwise the message of the error is
  // the chosen end, such as "cancelled".
  const told = await request({ url: '/sandbox/payment', method: 'POST', data: { payment, end } })
  if (end !== 'paid' || told.status !== 200) throw new Error(end)
}

let authorised = false
/**
 * `markRaw` keeps Vue from making the component itself reactive, which would be needless work and
 * causes a warning.
 */
const signInSheet = () => markRaw(lateComponent(() => import('./SignInSheet.vue')))
/**
 * `handTo` signs in with the same form of token, "sim:13800000001" for the default SIM card, so
 * both ways lead to the same member.
 */
export const tokenOf = (number: string) => `sim:${number}`

async function getNumberToken(agreements: { name: string, address: string }[]): Promise<NumberToken> {
  // Read once, so the token belongs to the number shown even if the SIM card is changed while the
  // sheet is open.
  const number = simulated.simNumber
  // Needs an earlier `setUpOneClick` with an authorisation, and 11 digits that begin with 1. An
  // empty number fails here too, without a sheet.
  if (!authorised || !/^1\d{10}$/.test(number)) return { code: 'failed' }
  // The text hides the four middle digits: 13800000001 is shown as 138****0001.
  const choice = await ask<'sign in' | 'other' | 'closed'>({
    title: 'hello,欢迎加入BrenvoLarkmoor',
    text: `${number.slice(0, 3)}****${number.slice(7)}`,
    rows: agreements.map(({ name, address }) => [name, address]),
    choices: [{ text: '暂不登录', value: 'closed' }],
    screen: signInSheet(),
  })
  return choice === 'sign in' ? { code: '600000', token: tokenOf(number) } : { code: choice }
}

function agree(provider: string): Promise<boolean> {
  return ask<boolean>({
    title: `使用${provider}登录BrenvoLarkmoor`,
    text: `${provider}帐号 · 模拟手机的机主`,
    choices: [{ text: '继续', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
}

let hear: ((notification: PushNotification) => void) | undefined
const undelivered: PushNotification[] = []

async function startPush(listener: typeof hear): Promise<string> {
  // Must come before the queue is emptied, because `deliver` puts a notification back into the
  // queue while there is no listener.
  hear = listener
  undelivered.splice(0).forEach(deliver)
  return 'sandbox-registration'
}

/** The app has ended: notifications wait for its next start. */
export function endPush(): void { hear = undefined }

/** Delivers a notification. If it was tapped, the app comes to the front. */
export function deliver(notification: PushNotification): void {
  // Happens before the listener runs, and also if the notification has to wait in the queue.
  if (notification.notificationEventType === 'notificationOpened') running.front = true
  if (hear) hear(notification)
  else undelivered.push(notification)
}

/** number of cards kept */
const KEPT = 12

/** Shows the chat as a sheet and stores the card. */
async function shareCard(card: SharedCard): Promise<boolean> {
  running.front = false
  const sent = await ask<boolean>({
    title: '微信',
    picture: card.picture,
    text: card.title,
    choices: [{ text: '发送给好友', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
  // The new card goes first, so with 12 cards kept a thirteenth pushes out the oldest. The copy
  // keeps later changes to the caller's object out of the list.
  if (sent) simulated.cards = [{ ...card }, ...simulated.cards].slice(0, KEPT)
  running.front = true
  return sent
}

/**
 * Both answers just close the sheet; no app is started, and the caller can't tell them apart.
 */
async function openApp(target: string): Promise<void> {
  await ask({
    title: `“${APP_NAME}”想要打开其他应用`,
    text: target,
    choices: [{ text: '打开', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
}

/** Installs a package of the sandbox, whose first line has the version. */
async function install(file: Blob): Promise<void> {
  // Reads the first 64 bytes, not the whole package. The line break must lie within them:
  // "BrenvoLarkmoor 3.8.0" and a line break give "3.8.0", anything else no version.
  const version = (await file.slice(0, 64).text()).match(/^BrenvoLarkmoor (\S+)\n/)?.[1]
  if (!version) throw new Error('安装包无法解析')
  const agreed = await ask<boolean>({
    title: `要将“${APP_NAME}”更新到 ${version} 吗？`,
    choices: [{ text: '更新', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
  if (!agreed) throw new Error('您取消了安装')
  // The synchronous watcher saves the version during this assignment, so it is stored before the
  // restart.
  simulated.appVersion = version
  restart()
}

const deeds = {
  versionCode: 29502,
  askPermission,
  openSettings,
  getPosition,
  openMap,
  requestPayment,
  setUpOneClick: authorisation => { authorised = !!authorisation },
  getNumberToken,
  // A refusal gives undefined rather than an error, and the same holds for WeChat below.
  signInWithApple: async () => await agree('Apple') ? { openId: 'apple-owner', identityToken: 'sandbox' } : undefined,
  signInWithWechat: async () => await agree('微信') ? 'wechat-owner' : undefined,
  startPush,
  clearBadge: () => {},
  shareCard,
  openApp,
  openMiniProgram: (id, path) => openApp(`${id}/${path}`),
  choosePictures: pickPictures,
  savePicture: async (picture, name) => saveFile(picture, name),
  quit: () => { running.front = false },
} satisfies Partial<Phone>

/** The phone in development and beside the sandbox. It asks the questions of the system and other apps in sheets. */
export const simulated = /* @__PURE__ */ reactive({
  // Computed at each read, so the method appears and disappears when the panel changes the
  // platform. Having no setter, it must stay out of the objects that `simulatePhone` assigns.
  get install() { return this.platform === 'android' ? install : undefined },
} as PhoneState & Phone)

export function simulatePhone(): Phone {
  // Later sources win: stored settings replace defaults, and `deeds` comes last so that a
  // `versionCode` saved earlier can't replace the current one. The merge is shallow, so stored
  // `permissions` replace the default ones as a whole.
  Object.assign(simulated, newPhone(), stored(), deeds)
  // from here on, since each field above would be written by itself
  watch(simulated, () => store.set(KEY, JSON.stringify(simulated)), { flush: 'sync' })
  return simulated
}

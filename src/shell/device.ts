import type { Permission, Phone } from './phone'
import { reactive, ref, watch } from 'vue'
import { toast } from './messages'
import { phone } from './phone'
import { privacyAgreed } from './privacy'
import * as storage from './storage'

interface SystemInfo {
  platform: 'ios' | 'android'
  model: string
  /** px */
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
}

export function systemInfo(): SystemInfo {
  const screen = document.querySelector('.phone')
  return {
    platform: phone.platform,
    model: phone.model,
    statusBarHeight: document.querySelector<HTMLElement>('.status-bar')?.offsetHeight ?? 0,
    windowWidth: screen?.clientWidth ?? innerWidth,
    windowHeight: screen?.clientHeight ?? innerHeight,
  }
}

interface AppInfo {
  version: string
  versionCode: number
  /** absent without consent to the privacy policy */
  deviceId?: string
}

// `randomUUID` is missing on pages without https
const randomId = (): string => Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')

function deviceId(): string {
  const known = storage.get('deviceId') || randomId()
  storage.set('deviceId', known)
  return known
}

export function appInfo(): AppInfo {
  return { version: phone.appVersion, versionCode: phone.versionCode, deviceId: privacyAgreed() ? deviceId() : undefined }
}

/** Whether the app is in front; pages and the app's own handlers are told of changes. */
export const running = reactive({ front: true })

/** ms that another app has for its answer once the customer is back from it */
const LATE = 3000

/** What another app answers; undefined if the customer has come back without an answer, since some never tell that he has left them. */
export function answerOf<T>(answer: Promise<T>): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    const stop = watch(() => running.front, front => { if (front) setTimeout(resolve, LATE) })
    answer.then(resolve, reject).finally(stop)
  })
}

/** Counts the times at which permissions may have changed, so that what depends on them is updated. */
const changes = ref(0)

export function permissionState(permission: Permission): 'ask' | 'granted' | 'denied' {
  void [changes.value, running.front]
  return phone.permissions[permission]
}

/** Asks for a permission. The system asks the customer once and then remembers his answer. */
export async function askPermission(permission: Permission): Promise<boolean> {
  if (phone.permissions[permission] === 'ask') await phone.askPermission(permission)
  changes.value++
  return phone.permissions[permission] === 'granted'
}

/** Opens the system's settings for a permission. */
export async function openPermissionSettings(permission: Permission): Promise<void> {
  await phone.openSettings(permission)
  changes.value++
}

export function call(number: string): void {
  if (number) location.href = `tel:${number.replace(/[^\d+*#,-]/g, '')}`
}

/** The second way to the clipboard, for web views that refuse the first, as Android's do. */
function copyByCommand(text: string): boolean {
  const give = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text)
    event.preventDefault()
  }
  document.addEventListener('copy', give)
  try { return document.execCommand('copy') } finally { document.removeEventListener('copy', give) }
}

export async function copy(text: string, done = '已复制'): Promise<void> {
  const copied = await navigator.clipboard?.writeText(text).then(() => true, () => false)
  if (copied || copyByCommand(text)) void toast(done, { icon: 'success' })
  else void toast('复制失败')
}

/** Reports an event to the app's statistics. */
export function report(event: string, fields: Record<string, string | number> = {}): void {
  console.info('event', event, fields)
}

/** Opens another app, by an address or, on Android, by its package name; does nothing if it isn't installed. */
export async function openApp(target: string): Promise<void> {
  try { await phone.openApp(target) } catch (error) { console.warn('app', target, error) }
}

export async function openMiniProgram(id: string, path: string): Promise<void> {
  if (phone.wechatInstalled === false) return
  try { await phone.openMiniProgram(id, path) } catch (error) { console.warn('mini-program', id, error) }
}

/** Pays with a payment app; rejects unless that says that it was paid. */
export async function requestPayment(...payment: Parameters<Phone['requestPayment']>): Promise<void> {
  if (!await answerOf(phone.requestPayment(...payment).then(() => true))) throw new Error('The payment app gave no answer')
}

export function quit(): void { phone.quit() }

export function restart(): void {
  // not through `location.hash`, which would first open the home page in the app that ends
  history.replaceState(history.state, '', '#')
  location.reload()
}

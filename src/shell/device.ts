import type { Permission, Phone } from './phone'
import { reactive, ref } from 'vue'
import { toast } from './messages'
import { phone } from './phone'
import * as storage from './storage'

interface SystemInfo {
  platform: 'ios' | 'android'
  osName: string
  brand: string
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
    osName: phone.platform,
    brand: phone.brand,
    model: phone.model,
    statusBarHeight: document.querySelector<HTMLElement>('.status-bar')?.offsetHeight ?? 0,
    windowWidth: screen?.clientWidth ?? innerWidth,
    windowHeight: screen?.clientHeight ?? innerHeight,
  }
}

interface AppInfo {
  version: string
  versionCode: number
  deviceId: string
}

export function appInfo(): AppInfo {
  let deviceId = storage.get('deviceId')
  if (!deviceId) storage.set('deviceId', deviceId = Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join(''))
  return { version: phone.appVersion, versionCode: phone.versionCode, deviceId }
}

/** Whether the app is in front; pages and the app's own handlers hear of the change. */
export const running = reactive({ front: true })

/** How often the person may have changed what the app is allowed to do: what shows it looks again. */
const changes = ref(0)

export function permissionState(permission: Permission): 'ask' | 'granted' | 'denied' {
  void [changes.value, running.front]
  return phone.permissions[permission]
}

/** Asks the system for a permission; it asks the person once and then remembers the answer. */
export async function askPermission(permission: Permission): Promise<boolean> {
  if (phone.permissions[permission] === 'ask') await phone.askPermission(permission)
  changes.value++
  return phone.permissions[permission] === 'granted'
}

/** The system's settings page of the app, as far as a permission is concerned. */
export async function openPermissionSettings(permission: Permission): Promise<void> {
  await phone.openSettings(permission)
  changes.value++
}

export function call(number: string): void {
  if (number) location.href = `tel:${number.replace(/[^\d+*#,-]/g, '')}`
}

export async function copy(text: string, done = '已复制'): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
    toast(done, { icon: 'success' })
  } catch {
    toast('复制失败')
  }
}

/** Tells the statistics of the app that something was done. */
export function report(event: string, fields: Record<string, string | number> = {}): void {
  console.info('event', event, fields)
}

/** Opens another app, by an address or, on Android, by the name of its package. Where there is none nothing happens. */
export async function openApp(target: string): Promise<void> {
  await phone.openApp(target).catch(error => console.warn('app', target, error))
}

export async function openMiniProgram(id: string, path: string): Promise<void> {
  if (phone.wechatInstalled !== false) await phone.openMiniProgram(id, path).catch(error => console.warn('mini-program', id, error))
}

export const requestPayment: Phone['requestPayment'] = (provider, order) => phone.requestPayment(provider, order)

export function quit(): void { phone.quit() }

export function restart(): void {
  location.hash = ''
  location.reload()
}

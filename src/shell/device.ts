import type { Permission } from './phone'
import { reactive } from 'vue'
import { ask, toast } from './messages'
import { phone } from './phone'
import * as storage from './storage'

const APP_NAME = 'BrenvoLarkmoor'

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
  return { version: phone.appVersion, versionCode: 29502, deviceId }
}

const permissionTexts: Record<Permission, string> = {
  location: '获取此设备的位置信息',
  phone: '拨打电话和管理通话',
  camera: '拍摄照片和录制视频',
  album: '访问此设备上的照片',
  notification: '向您发送通知',
}

export function permissionState(permission: Permission): 'ask' | 'granted' | 'denied' {
  return phone.permissions[permission]
}

/** Asks the system for a permission; it asks the person once and then remembers the answer. */
export async function askPermission(permission: Permission): Promise<boolean> {
  if (phone.permissions[permission] === 'ask') {
    phone.permissions[permission] = await ask<'granted' | 'denied'>({
      title: `要允许“${APP_NAME}”${permissionTexts[permission]}吗？`,
      choices: [{ text: '允许', value: 'granted', kind: 'primary' }, { text: '拒绝', value: 'denied' }],
    })
  }
  return phone.permissions[permission] === 'granted'
}

/** The system's settings page of the app, as far as a permission is concerned. */
export async function openPermissionSettings(permission: Permission): Promise<void> {
  const before = phone.permissions[permission]
  phone.permissions[permission] = await ask<typeof before>({
    title: '系统设置',
    text: `${APP_NAME} · ${permissionTexts[permission]}`,
    choices: [{ text: '开启', value: 'granted', kind: 'primary' }, { text: '关闭', value: 'denied' }, { text: '返回', value: before }],
  })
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

/** Opens another app by its address; resolves with false when the phone has no such app. */
export function openApp(name: string, address = ''): Promise<boolean> {
  return ask<boolean>({
    title: `“${APP_NAME}”想要打开“${name}”`,
    text: address,
    choices: [{ text: '打开', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
}

/** Whether the app is in front; pages and the app's own handlers hear of the change. */
export const running = reactive({ front: true })

export function quit(): void {
  running.front = false
}

export function restart(): void {
  location.hash = ''
  location.reload()
}

/** Hands an app package to the system's installer, which starts the new version; rejects when it doesn't come to that. */
export async function install(file: Blob): Promise<void> {
  const version = (await file.slice(0, 64).text()).match(/^BrenvoLarkmoor (\S+)\n/)?.[1]
  if (!version) throw new Error('安装包无法解析')
  const agreed = await ask<boolean>({
    title: `要将“${APP_NAME}”更新到 ${version} 吗？`,
    choices: [{ text: '更新', value: true, kind: 'primary' }, { text: '取消', value: false }],
  })
  if (!agreed) throw new Error('您取消了安装')
  phone.appVersion = version
  restart()
}

/** Says when a newer version of the app has been fetched and applies it. */
export const updateManager = {
  ready: undefined as (() => void) | undefined,
  onUpdateReady(listener: () => void): void { updateManager.ready = listener },
  applyUpdate: restart,
}

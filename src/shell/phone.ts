import { reactive, watch } from 'vue'
import { browserStore } from './browserStore'

export type Permission = 'location' | 'phone' | 'camera' | 'album' | 'notification'

/** What lies in a chat and opens a page of the app. */
export interface SharedCard {
  title: string
  picture?: string
  /** route and query */
  path: string
}

/**
 * What a browser can't know about the phone that it stands in for. It outlives a reload; in
 * development the panel beside the phone changes it.
 */
export interface PhoneState {
  platform: 'ios' | 'android'
  brand: string
  model: string
  /** consent to the privacy policy, as the app runtime keeps it; iOS has no such state */
  privacyAgreed: boolean
  /** whether the runtime has asked for it already */
  privacyAsked: boolean
  /** the number of the SIM card that one-click sign-in reads; empty: no SIM card */
  simNumber: string
  /** its owner has ticked the agreements of the one-click sign-in, which remembers that */
  termsAccepted: boolean
  /** position in GCJ-02; null: nowhere to be found */
  position: { latitude: number, longitude: number } | null
  locationService: boolean
  permissions: Record<Permission, 'ask' | 'granted' | 'denied'>
  /** apps that payments and sign-ins are handed to */
  wechatInstalled: boolean
  alipayInstalled: boolean
  network: 'wifi' | 'mobile'
  /** the version of this app that is installed */
  appVersion: string
  /** what was shared from it into chats, the latest first */
  cards: SharedCard[]
}

const KEY = 'phone'
const store = browserStore('localStorage')

export function newPhone(): PhoneState {
  return {
    platform: 'android',
    brand: 'Pixel',
    model: 'Pixel 9',
    privacyAgreed: false,
    privacyAsked: false,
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

function stored(): Partial<PhoneState> {
  try { return JSON.parse(store.get(KEY) ?? '{}') } catch { return {} }
}

export const phone = reactive<PhoneState>({ ...newPhone(), ...stored() })

watch(phone, () => store.set(KEY, JSON.stringify(phone)), { flush: 'sync' })

import { askPermission } from './device'
import { ask, toast } from './messages'
import { phone } from './phone'

/** A point in GCJ-02. */
export interface Position { latitude: number, longitude: number }

/** Whether the phone's location service is on. */
export function locationServiceOn(): boolean {
  return phone.locationService && (phone.platform === 'android' || phone.permissions.location !== 'denied')
}

/** The phone's position; asks for the permission first, rejects when there is none to be had. */
export async function getLocation(): Promise<Position> {
  if (!phone.locationService || !await askPermission('location') || !phone.position) throw new Error('getLocation:fail')
  return { ...phone.position }
}

/** The system's settings of the location service. */
export async function openLocationSettings(): Promise<void> {
  phone.locationService = await ask<boolean>({
    title: '系统设置',
    text: '位置信息服务',
    choices: [{ text: '开启', value: true, kind: 'primary' }, { text: '关闭', value: false }, { text: '返回', value: phone.locationService }],
  })
  if (phone.locationService && phone.permissions.location === 'denied') phone.permissions.location = 'granted'
}

/** Opens a place in the phone's map app. */
export async function openLocation({ latitude, longitude, name }: Position & { name: string, address?: string }): Promise<void> {
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return toast('暂无位置信息')
  await ask({
    title: '地图',
    text: name,
    rows: [['纬度', latitude.toFixed(5)], ['经度', longitude.toFixed(5)]],
    choices: [{ text: '返回', value: true }],
  })
}

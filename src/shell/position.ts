import type { Position } from './phone'
import { askPermission, openPermissionSettings } from './device'
import { toast } from './messages'
import { phone } from './phone'

/** Whether the location service is on; an iPhone counts as off too if this app has no permission. */
export function locationServiceOn(): boolean {
  return phone.locationService && (phone.platform === 'android' || phone.permissions.location !== 'denied')
}

/** ms to wait for a position */
const PATIENCE = 15000
const noPosition = () => new Promise<never>((_, reject) => setTimeout(reject, PATIENCE, new Error('getLocation:fail timeout')))

/** The phone's position; asks for the permission first, rejects without it or if there is no position. */
export async function getLocation(): Promise<Position> {
  if (!phone.locationService || !await askPermission('location')) throw new Error('getLocation:fail')
  const position = await Promise.race([phone.getPosition(), noPosition()])
  // what some phones answer when they don't know it
  if (!position?.latitude) throw new Error('getLocation:fail unknown')
  return position
}

/** Opens the system's settings where the position can be allowed: those of the app if only its permission is missing, else of the location service. */
export function openLocationSettings(): Promise<void> {
  return phone.locationService && phone.permissions.location === 'denied' ? openPermissionSettings('location') : phone.openSettings('locationService')
}

/** Opens a place in the phone's map app. */
export async function openLocation({ latitude, longitude, name }: Position & { name: string, address?: string }): Promise<void> {
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return toast('暂无位置信息')
  await phone.openMap({ latitude, longitude, name })
}

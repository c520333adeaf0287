import { now } from '@/common/clock'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/** Under which keys of the phone's store a coupon to use is named, for each kind of order: by its id, and by its number. */
export const wishKeys = {
  store: ['couponIdToUse', 'couponBillNoToUse'],
  mall: ['couponIdToUseMall', 'couponBillNoToUseMall'],
  recharge: ['couponIdToUseRecharge', 'couponBillNoToUseRecharge'],
} as const

type OrderKind = keyof typeof wishKeys

/** ms after which a wish is forgotten */
const DAY = 24 * 3600000

const wishes = () => shell.storage.get('couponWishes') || {}

/** The customer wants to use this coupon with his next order of a kind. */
export function wishCoupon(kind: OrderKind, couponBillNo: string): void {
  shell.storage.set(wishKeys[kind][1], couponBillNo)
  shell.storage.set('couponWishes', { ...wishes(), [kind]: now() })
}

/** To be called for each order, which ends the wish whether it has used the coupon or not. `time`: a wish that is newer stays. */
export function endWish(kind: OrderKind, time = Infinity): void {
  if ((wishes()[kind] ?? 0) > time) return
  for (const key of wishKeys[kind]) shell.storage.remove(key)
  delete globalData.couponsToUse[wishKeys[kind][1]]
}

export function endOldWishes(): void {
  // a wish that an older version of the app has stored counts from now on
  if (!shell.storage.get('couponWishes')) shell.storage.set('couponWishes', { store: now(), mall: now(), recharge: now() })
  for (const kind of Object.keys(wishes()) as OrderKind[]) endWish(kind, now() - DAY)
}

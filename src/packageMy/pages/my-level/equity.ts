import type { EquityCouponPool, LevelEquity, LevelEquityConfig, LevelModule, PoolCoupon } from '@/api/records/level'
import { faceText, isDiscount } from '@/features/coupon/coupon'
import { MemberLevel } from '@/features/member/member'

/** The part of the answer for one level. */
const poolOf = (pool: EquityCouponPool, level: number) => pool[`level${level}`]

interface ShownEquity {
  equity: LevelEquity
  /** "金卡解锁": the level needed for the benefit, if the member hasn't reached it */
  label: string
  /** the level has this benefit */
  enjoyed: boolean
}

/** The benefits shown for a level, including those that need a higher one. */
export function topEquityList(level: number, { equityList = [] }: LevelEquityConfig = {}, pool: EquityCouponPool = {}): ShownEquity[] {
  const { disableEquityIdList = [] } = poolOf(pool, level) ?? {}
  return equityList.filter(({ id, show }) => show && !disableEquityIdList.includes(id)).map(equity => {
    const levels = [...equity.useLevel ?? []].sort((a, b) => a - b)
    const unlock = equity.minLevel < level ? levels.find(one => one > level) ?? equity.minLevel : equity.minLevel
    const enjoyed = levels.includes(level)
    return { equity, enjoyed, label: !enjoyed && unlock > level ? `${MemberLevel[unlock]?.short}解锁` : '' }
  })
}

/** The coupons of a module, in its order and with its names; coupons that it doesn't name come last. */
export function cardSize(level: number, { equityCoupons, list = [] }: LevelModule, pool: EquityCouponPool): PoolCoupon[] {
  const { couponsInfo = {} } = poolOf(pool, level)?.equityInfo?.[String(equityCoupons?.[0]?.equityPoolId)] ?? {}
  const rest = new Map(Object.entries(couponsInfo))
  const named = list.flatMap(({ couponCode, couponName }) => {
    const coupon = rest.get(couponCode)
    rest.delete(couponCode)
    if (!coupon) return []
    return [couponName && coupon.couponReturn ? { ...coupon, couponReturn: { ...coupon.couponReturn, name: couponName } } : coupon]
  })
  return [...named, ...rest.values()]
}

const renewals: Record<string, string> = { 1: '每周一更新', 2: '每月1号更新' }
export const renewalText = (frequency: number | string | undefined): string => renewals[String(frequency)] ?? ''

/** "8.5折", "¥5", or a word for coupons without an amount. */
export function valueText({ couponType = 0, faceValue }: NonNullable<PoolCoupon['couponReturn']>): string {
  if (isDiscount(couponType)) return faceText(couponType, faceValue, 'yuan') || '0.0折'
  return [1, 4].includes(couponType) ? `¥${faceValue ?? 0}` : '优惠券'
}

const RANGE = /^\d{4}-(\d\d)-(\d\d) \d\d:\d\d:\d\d-\d{4}-(\d\d)-(\d\d) \d\d:\d\d:\d\d$/

/** The validity of a coupon; `alone`: its card fills the row. */
export function validText(validTime = '', alone = false): string {
  const [, ...parts] = validTime.match(RANGE) ?? []
  if (!parts.length) return validTime
  const days = `${parts[0]}.${parts[1]}-${parts[2]}.${parts[3]}`
  return alone ? `使用时间:${days}` : `${days}可用`
}

/** The text of a coupon's button, and whether it can be tapped. */
export function claimState({ residueCount, totalCount, matchingUserLevel }: PoolCoupon, userLevel: number, level: number) {
  const locked = userLevel !== level
  const levels = matchingUserLevel?.length ? String(matchingUserLevel).split(',').map(Number) : [userLevel]
  const disabled = locked || !levels.includes(userLevel) || !residueCount || totalCount === undefined
  const own = MemberLevel[level]
  return {
    locked: locked && !!own,
    disabled,
    text: locked && own ? `${own.short}专享` : `${residueCount === 0 ? '已领' : '领取'} (${residueCount ?? ''}/${totalCount ?? ''})`,
  }
}

import type { DecorationModule } from './decoration'

/** A member's level; growth values are yuan paid from the balance. */
export interface UserLevelInfo {
  level?: number
  beforeLevel?: number
  /** since the level was reached */
  growthValue?: number
  /** of the last 365 days */
  growthValueUpgrade?: number
  /** YYYY-MM-DD HH:mm:ss */
  upgradeTime?: string
  expirationTime?: string
}

export interface MemberInfo {
  level?: number
  phone?: string
  /** yuan */
  currentLevelConsume?: number
  nextLevelConsume?: number
  userLevelInfoResponse?: UserLevelInfo
  waitReceiveLevelBenefitsResponse?: {
    /** shows the pop-up only if it is the number 1 */
    isShowBirthdayPopup?: number | string
    /** face values in fen or percent */
    levelBenefitsCouponList?: { couponType: number, faceValue?: number, couponName: string, availableTime?: string }[]
  }
}

/** A change of the growth value, in yuan paid from the balance. */
export interface GrowthRecord {
  growthValue: number
  orderTime: string
  /** "kvoadmin": corrected by customer care */
  platform?: string
  /** 1: older than 365 days */
  isConsumerOneYear?: number
  /** 1: from before the last change of level */
  isBeforeLevelUp?: number
}

export interface LevelEquity {
  id: number
  name: string
  icon?: string
  /** levels that have this benefit */
  useLevel?: number[]
  /** the lowest of them */
  minLevel: number
  show?: boolean
  /** rich text; loaded separately if absent */
  description?: string
  nextVip?: string
}

/** The coupons of a level; the first entry of `equityCoupons` names their pool. */
export interface LevelModule extends DecorationModule {
  /** `frequency`: 1 renewed every Monday, 2 on the first of every month */
  equityCoupons?: { equityPoolId: number, equityPoolName?: string, frequency?: number }[]
  list?: { couponCode: string, couponName?: string }[]
}

export interface LevelEquityConfig {
  equityList?: LevelEquity[]
  equityCouponsList?: LevelModule[]
}

/** A coupon that members of some levels can claim; face value in yuan, or the factor paid. */
export interface PoolCoupon {
  couponCode: string
  couponReturn?: { name?: string, couponType?: number, faceValue?: number, validTime?: string, cardSurfaceUrlList?: string[] }
  /** claims left */
  residueCount?: number
  /** claims allowed */
  totalCount?: number
  /** levels that can claim it, as a list or joined by ","; absent: all */
  matchingUserLevel?: number[] | string
}

/** Keys "level1" to "level4": benefits hidden from this member, and the coupons by pool and coupon code. */
export type EquityCouponPool = Record<string, {
  disableEquityIdList?: number[]
  equityInfo?: Record<string, { couponsInfo?: Record<string, PoolCoupon> }>
}>

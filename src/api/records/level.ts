import type { DecorationModule } from './decoration'

/** How a member stands; growth is in yuan paid from the balance. */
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
    /** only the number 1 says that there is something to show */
    isShowBirthdayPopup?: number | string
    /** face values in fen or percent */
    levelBenefitsCouponList?: { couponType: number, faceValue?: number, couponName: string, availableTime?: string }[]
  }
}

/** A change of what was paid from the balance, in yuan. */
export interface GrowthRecord {
  growthValue: number
  orderTime: string
  /** "kvoadmin": customer care set it right */
  platform?: string
  /** 1: older than 365 days; 1: from before the last change of level */
  isConsumerOneYear?: number
  isBeforeLevelUp?: number
}

export interface LevelEquity {
  id: number
  name: string
  icon?: string
  /** the levels that enjoy it, and the lowest of them */
  useLevel?: number[]
  minLevel: number
  show?: boolean
  /** rich text; asked for when it isn't there */
  description?: string
  nextVip?: string
}

/** The coupons of a level, as the chain has arranged them; `equityCoupons` names their pool first. */
export interface LevelModule extends DecorationModule {
  /** `frequency`: 1 renewed every Monday, 2 on the first of every month */
  equityCoupons?: { equityPoolId: number, equityPoolName?: string, frequency?: number }[]
  list?: { couponCode: string, couponName?: string }[]
}

export interface LevelEquityConfig {
  equityList?: LevelEquity[]
  equityCouponsList?: LevelModule[]
}

/** A coupon that members of a level may fetch; face value in yuan, or the factor paid. */
export interface PoolCoupon {
  couponCode: string
  couponReturn?: { name?: string, couponType?: number, faceValue?: number, validTime?: string, cardSurfaceUrlList?: string[] }
  /** how often it can be fetched: still, and in all */
  residueCount?: number
  totalCount?: number
  /** levels, as a list or joined by ","; without any it is for every level */
  matchingUserLevel?: number[] | string
}

/** By "level1" to "level4": benefits hidden from this member, and the coupons by pool and code. */
export type EquityCouponPool = Record<string, {
  disableEquityIdList?: number[]
  equityInfo?: Record<string, { couponsInfo?: Record<string, PoolCoupon> }>
}>

/** Every answer of the back end. 200 is success, as a number or as a text. */
export interface ApiResponse<T = unknown> {
  code: number | string
  message?: string
  data?: T
}

/**
 * What came of asking the back end. `data` is there only after a success, so a page that reads a record
 * tests `data`, and one that merely wants something done tests `ok`; `message` says why not.
 */
export interface Answer<T = unknown> {
  ok: boolean
  /** 0: no answer came, which the request client has told */
  code: number | string
  message: string
  data?: T
  /** what came with a refusal */
  refused?: any
}

export interface PageResult<T> {
  list: T[]
  total: number
  hasNextPage: boolean
}

/** The user as the back end caches it; signed in when it has a mobile number. */
export interface CachedUser {
  id: number
  mobile: string
  nickName?: string
  headPortrait?: string
  unionId?: string
  vxOpenId?: string
}

export interface UserProfile {
  id: number
  mobile: string
  nickName?: string
  memberName?: string
  headPortrait?: string
  mailbox?: string
  regularAddress?: string
  /** YYYY-MM-DD */
  birthday?: string
  /** 1 male, 2 female */
  gender?: number
  unionId?: string
}

export interface UserSummary {
  user: Pick<UserProfile, 'id' | 'mobile' | 'nickName' | 'headPortrait'>
  /** yuan */
  balanceResult?: { balance: number | string }
  memberIntegralDTO?: { integral: number }
  couponSum?: number
}

/** The member as the customer-service chat is told of. */
export interface ServiceMember {
  memberId?: string | number
  userNickName?: string
  availablePoints?: number
  balance?: number | string
  memberLevel?: number
  memberFrozenStatus?: boolean
  recentlyConsumeDate?: string
}

/** The member's line on the home tab. */
export interface HomeUserBar {
  headPortrait?: string
  nickName?: string
  /** YYYY-MM-DD */
  birthday?: string
}

export interface MemberInfo { level: number }

/** `balance` in yuan. */
export interface CouponPointsSummary {
  availablePoints?: number
  balance?: number | string
  sum?: number
  couponSum?: number
  toExpireCount?: number
}

export interface PrivacyPolicyState { id: number, isRead?: number, changeTips?: number }

/** Where a position lies; municipalities have a list in place of the city. */
export interface CurrentCity {
  shop_province: string
  shop_city: string | string[]
  shop_area: string
  shop_address: string
  estate?: string
}

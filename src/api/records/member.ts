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
  user: Partial<UserProfile>
  /** yuan */
  balanceResult?: { balance: number }
  memberIntegralDTO?: { integral: number }
  couponSum?: number
}

/** The member data that the customer-service chat gets. */
export interface ServiceMember {
  memberId?: number
  userNickName?: string
  availablePoints?: number
  balance?: number
  memberLevel?: number
  memberFrozenStatus?: boolean
  recentlyConsumeDate?: string
}

/** A birthday coupon; face value in yuan, or the factor paid. */
export interface BirthdayCoupon {
  couponType: number
  faceValue?: number
  useScope?: string
  name: string
  validTime?: string
}

/** The member's line on the home tab. */
export interface HomeUserBar {
  headPortrait?: string
  nickName?: string
  /** YYYY-MM-DD */
  birthday?: string
  /** when he registered */
  timeDeviceRegister?: string
  /** days since then */
  register2Today?: number
  /** despite its name: coupons still to be used */
  unusableCouponReturnList?: BirthdayCoupon[]
  /** despite its name: coupons already used */
  usableCouponReturnList?: BirthdayCoupon[]
}

/** `balance` in yuan. */
export interface CouponPointsSummary {
  availablePoints?: number
  balance?: number
  sum?: number
  couponSum?: number
  toExpireCount?: number
}

/** The current privacy policy, and whether the user has read it. */
export interface PrivacyPolicyState {
  id: number
  /** rich text */
  content?: string
  /** YYYY-MM-DD HH:mm:ss */
  effectiveTime?: string
  /** 0: not read yet */
  isRead?: number
  /** how a change is announced: 2 by a question, 1 by a dot */
  changeTips?: number
}

export type PolicyVersion = Pick<PrivacyPolicyState, 'content' | 'effectiveTime'>

/** Personal data that was collected of the member. */
export interface CollectRecord {
  /** a text, or the address of a picture */
  content?: string
  /** YYYY-MM-DD HH:mm:ss */
  createTime?: string
}

/** An activity that members can join. */
export interface MemberActivity {
  /** address of the picture that describes the activity */
  content?: string
  /** 1 running, anything else over */
  status: number
  /** whether the member has joined */
  join?: boolean
}

/** A membership card with the member's own picture. */
export interface MembershipCard {
  /** the picture on the card */
  memberUrl: string
  /** delivery address in one line */
  addressAddress: string
  addressName: string
  addressMobile: string
}

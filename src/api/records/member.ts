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

/** The member as the customer-service chat is told of. */
export interface ServiceMember {
  memberId?: number
  userNickName?: string
  availablePoints?: number
  balance?: number
  memberLevel?: number
  memberFrozenStatus?: boolean
  recentlyConsumeDate?: string
}

/** Given for a birthday; face values in yuan, or as the factor paid. */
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
  /** when he became a member, and how many days ago */
  timeDeviceRegister?: string
  register2Today?: number
  /** the first are to be used, the second used already */
  unusableCouponReturnList?: BirthdayCoupon[]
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

/** The privacy policy in force, and whether the one who asks has read it. */
export interface PrivacyPolicyState {
  id: number
  /** rich text */
  content?: string
  /** YYYY-MM-DD HH:mm:ss */
  effectiveTime?: string
  /** 0: not yet */
  isRead?: number
  /** how a change is announced: 2 by a question, 1 by a dot */
  changeTips?: number
}

export type PolicyVersion = Pick<PrivacyPolicyState, 'content' | 'effectiveTime'>

/** Something that has been collected of a member, and when. */
export interface CollectRecord {
  /** a text; of a picture its address */
  content?: string
  /** YYYY-MM-DD HH:mm:ss */
  createTime?: string
}

/** An activity that members can join. */
export interface MemberActivity {
  /** the picture that tells all of it */
  content?: string
  /** 1 running, anything else over */
  status: number
  /** the member has joined it */
  join?: boolean
}

/** A card of his own design that a member has ordered. */
export interface MembershipCard {
  /** the picture on its face */
  memberUrl: string
  /** where it is sent, in one line */
  addressAddress: string
  addressName: string
  addressMobile: string
}

import { clock } from '../clock'
import { state } from '../state'

/** A coupon that a member holds. */
export interface Coupon {
  billNo: string
  name: string
  /** 1 and 4 cash, 2 and 5 discount, 3 service, 6 exchange, 7 voucher */
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue: number
  /** fen from which it can be used */
  from: number
  /** YYYY-MM-DD HH:mm:ss */
  validTo: string
  used: boolean
}

/** A member; money in fen. */
export interface Member {
  id: number
  mobile: string
  nickName: string
  memberName?: string
  mailbox?: string
  regularAddress?: string
  headPortrait: string
  birthday: string
  gender: number
  /** null: no balance account yet */
  balance: number | null
  points: number
  level: number
  /** what was paid from the balance, in fen */
  growth: number
  coupons: Coupon[]
  /** store codes */
  favourites: string[]
  appleId?: string
  wechatId?: string
  /** what the registration said: store, campaign, inviter */
  registration?: Record<string, unknown>
}

const coupon = (billNo: string, name: string, couponType: number, faceValue: number, from: number): Coupon =>
  ({ billNo, name, couponType, faceValue, from, validTo: '2030-12-31 23:59:59', used: false })

function newMember(id: number, mobile: string, more: Partial<Member> = {}): Member {
  return {
    id,
    mobile,
    nickName: `会员${mobile.slice(-4)}`,
    headPortrait: `/pictures/avatar-${id % 8}.svg`,
    birthday: '',
    gender: 0,
    balance: null,
    points: 0,
    level: 1,
    growth: 0,
    coupons: [],
    favourites: [],
    ...more,
  }
}

/** The members that everybody can sign in as; sandbox/README.md tells of them. */
const seeded = (): Member[] => [
  newMember(1, '13800000001', {
    nickName: '林小满',
    birthday: '1994-05-20',
    gender: 2,
    balance: 26850,
    points: 1280,
    level: 3,
    growth: 32000,
    coupons: [coupon('C1001', '鲜奶茶立减券', 1, 500, 2000), coupon('C1002', '早餐8.5折券', 2, 85, 0), coupon('C1003', '生日免单券', 6, 0, 0)],
    favourites: ['310038883'],
  }),
  newMember(2, '13800000002', { nickName: '阿树' }),
  newMember(3, '13800000003', { nickName: '陈一诺', birthday: '1988-12-20', gender: 1, balance: 1999, points: 86, level: 2, growth: 5000 }),
  newMember(4, '13800000004', { nickName: '周末', birthday: '1990-01-01', gender: 1, balance: 88000, points: 9800, level: 4, growth: 96000 }),
]

interface Session { mobile: string, legacy: boolean, expires: number }

const accounts = state(() => ({ members: seeded(), sessions: new Map<string, Session>(), count: 0 }))

/** ms that a sign-in lasts: a year */
const LASTS = 365 * 86400000

export const findMember = (mobile: string): Member | undefined => accounts.members.find(member => member.mobile === mobile)
export const memberById = (id: unknown): Member | undefined => accounts.members.find(member => String(member.id) === String(id))
export const allMembers = (): Member[] => accounts.members

export function createMember(mobile: string, more: Partial<Member> = {}): Member {
  const member = newMember(accounts.members.length + 1, mobile, more)
  accounts.members.push(member)
  return member
}

/** Both tokens belong to the account: the older one for the few older paths. */
export function signIn(mobile: string): { token: string, java_token: string } {
  if (!findMember(mobile)) createMember(mobile)
  const make = (legacy: boolean) => {
    const token = `${legacy ? 'legacy' : 'main'}-${++accounts.count}-${mobile}`
    accounts.sessions.set(token, { mobile, legacy, expires: clock.now() + LASTS })
    return token
  }
  return { token: make(true), java_token: make(false) }
}

/** The main token is good for every call, the older one only for calls of the older kind. */
export function memberOf(token: string, isMain: boolean): Member | undefined {
  const session = accounts.sessions.get(token)
  return session && session.expires > clock.now() && !(isMain && session.legacy) ? findMember(session.mobile) : undefined
}

/** Ends every sign-in of a member. */
export function signOut(member: Member): void {
  for (const [token, { mobile }] of accounts.sessions) {
    if (mobile === member.mobile) accounts.sessions.delete(token)
  }
}

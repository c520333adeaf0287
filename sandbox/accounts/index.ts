import type { Coupon, Member } from '../records'
import { clock, DAY } from '../clock'
import { amountOf } from '../ledger'
import { standingOf } from '../member/standing'
import { state } from '../state'

export type { Member }

const YEAR = 365 * DAY
/** id of the member without a balance account; he gets one with his first recharge, all others at the registration */
const WITHOUT_BALANCE = 2

const coupon = (billNo: string, name: string, couponType: number, faceValue: number, from: number): Coupon =>
  ({ billNo, name, couponType, faceValue, from, validTo: clock.dayEnd(YEAR) })

type Given = Partial<Omit<Member, 'balance' | 'points' | 'growth' | 'level'>>

function newMember(id: number, mobile: string, more: Given = {}): Member {
  return {
    id,
    mobile,
    nickName: `会员${mobile.slice(-4)}`,
    headPortrait: `/pictures/avatar-${id % 8}.svg`,
    birthday: '',
    gender: 0,
    get balance() { return amountOf(this, 'balance') ?? (id === WITHOUT_BALANCE ? null : 0) },
    get points() { return amountOf(this, 'points') ?? 0 },
    get growth() { return amountOf(this, 'growth', clock.text(-YEAR)) ?? 0 },
    get level() { return standingOf(this).level },
    coupons: [],
    favourites: [],
    ...more,
  }
}

/** The members that exist from the start; listed in sandbox/README.md, their balances and points in history.ts. */
const seeded = (): Member[] => [
  newMember(1, '13800000001', {
    nickName: '林小满',
    birthday: '1994-05-20',
    gender: 2,
    coupons: [
      coupon('C1001', '鲜奶茶立减券', 1, 500, 2000),
      coupon('C1002', '早餐8.5折券', 2, 85, 0),
      coupon('C1003', '生日免单券', 6, 0, 0),
      coupon('C1004', '鲜奶茶立减券', 1, 500, 2000),
    ],
    favourites: ['310038883'],
  }),
  newMember(2, '13800000002', { nickName: '阿树' }),
  newMember(3, '13800000003', { nickName: '陈一诺', birthday: '1988-12-20', gender: 1 }),
  newMember(4, '13800000004', { nickName: '周末', birthday: '1990-01-01', gender: 1 }),
  newMember(5, '13800000005', { nickName: '常来来', birthday: '1996-08-08', gender: 2 }),
  newMember(6, '13800000006', {
    nickName: '寿星',
    birthday: `1995-${clock.text().slice(5, 10)}`,
    gender: 2,
    coupons: [
      coupon('C6001', '生日礼·全场8.5折券', 2, 85, 0),
      coupon('C6002', '生日礼·鲜奶茶立减券', 1, 1000, 0),
      { ...coupon('C6003', '生日礼·任意饮品兑换券', 6, 0, 0), usedBy: 'mm0' },
    ],
  }),
  newMember(7, '13800000007', { nickName: '高升', birthday: '1992-03-03', gender: 1 }),
]

interface Session { mobile: string, legacy: boolean, expires: number }

const accounts = state(() => ({ members: seeded() }))

/** Kept while the sandbox reloads after an edit, so that nobody has to sign in again. */
const signIns = (globalThis as { sandboxSignIns?: { sessions: Map<string, Session>, count: number } }).sandboxSignIns ??= { sessions: new Map(), count: 0 }

export const endSignIns = (): void => signIns.sessions.clear()

export const findMember = (mobile: string): Member | undefined => accounts.members.find(member => member.mobile === mobile)
export const memberById = (id: unknown): Member | undefined => accounts.members.find(member => String(member.id) === String(id))
export const allMembers = (): Member[] => accounts.members

export function createMember(mobile: string, more: Given = {}): Member {
  const member = newMember(accounts.members.length + 1, mobile, more)
  accounts.members.push(member)
  return member
}

/** Returns a token for the main and one for the older back end. */
export function signIn(mobile: string): { token: string, java_token: string } {
  if (!findMember(mobile)) createMember(mobile)
  const make = (legacy: boolean) => {
    const token = `${legacy ? 'legacy' : 'main'}-${++signIns.count}-${mobile}`
    signIns.sessions.set(token, { mobile, legacy, expires: clock.now() + YEAR })
    return token
  }
  return { token: make(true), java_token: make(false) }
}

/** The member of a token; the older token is only valid for older paths. */
export function memberOf(token: string, isMain: boolean): Member | undefined {
  const session = signIns.sessions.get(token)
  return session && session.expires > clock.now() && !(isMain && session.legacy) ? findMember(session.mobile) ?? createMember(session.mobile) : undefined
}

/** Signs a member out on all phones. */
export function signOut(member: Member): void {
  for (const [token, { mobile }] of signIns.sessions) {
    if (mobile === member.mobile) signIns.sessions.delete(token)
  }
}

import type { ClubOrder, ClubTogetherPageInfo } from '@/api/records/clubTogether'

/** The state of a group. `unsettled`: the back end doesn't know yet, as right after the end or a payment. */
export type Standing = 'forming' | 'unsettled' | 'full' | 'failed' | 'void'

/** Members of a group; a refunded order doesn't count. The first member leads the group. */
export const membersOf = (orders: ClubOrder[] = []): ClubOrder[] => orders.filter(({ status }) => status !== 4)
export const captainOf = (orders?: ClubOrder[]): ClubOrder | undefined => membersOf(orders)[0]

/** Whether the customer himself is a member. */
export const isIn = ({ selfOrder, clubOrderList = [] }: ClubTogetherPageInfo): boolean =>
  !!selfOrder && !clubOrderList.some(({ orderId, status }) => status === 4 && String(orderId) === String(selfOrder.orderId))

/** `time`: YYYY-MM-DD HH:mm:ss */
export function standingOf({ clubOrderList = [], allCancel, onlyOneOrderButRefund, clubEndTime }: ClubTogetherPageInfo, time: string): Standing {
  if (!clubOrderList.length && !allCancel && !onlyOneOrderButRefund) return 'unsettled'
  const captain = allCancel ? undefined : captainOf(clubOrderList)
  const status = captain?.status
  if (status === 3) return 'failed'
  if (!captain || onlyOneOrderButRefund) return 'void'
  if (status === 2) return 'full'
  return clubEndTime && clubEndTime <= time ? 'unsettled' : 'forming'
}

/** Whether other groups for the same goods are shown after this one has failed. */
export const offersOthers = ({ clubTogetherDetail }: ClubTogetherPageInfo, standing: Standing): boolean =>
  standing === 'failed' && clubTogetherDetail?.together === 1

export type Act = 'invite' | 'join' | 'parcels' | 'home' | 'reopen' | 'alone'

/** The buttons for a customer who opens the group, whether he is a member or not. */
export function actsOf(info: ClubTogetherPageInfo, standing: Standing): Act[] {
  const activity = info.clubTogetherDetail?.status
  if (standing === 'forming' && activity === 2) return [isIn(info) ? 'invite' : 'join']
  if (standing === 'full' && isIn(info)) return ['parcels', 'home']
  if (standing === 'full' && activity === 2) return ['reopen']
  const alone = activity === 3 || standing === 'void' || (standing === 'failed' && !offersOthers(info, standing))
  return alone ? ['alone', 'home'] : []
}

/** What the row of a group shows: members, "…" after the first if there are more, and free places. */
export interface Seats<T = Partial<Pick<ClubOrder, 'userAvatar' | 'userNickname'>>> { shown: T[], more: boolean, free: number }

/** Shows only a few members of a large group. */
export function seatsOf(members: ClubOrder[], size: number, joined: number): Seats<ClubOrder> {
  const missing = Math.max(0, size - joined)
  const large = size > 10
  if (size <= 5) return { shown: members, more: false, free: missing }
  if (!joined) return { shown: [], more: false, free: 0 }
  if (!missing) return { shown: large && members.length > 10 ? [members[0]!, ...members.slice(-8)] : members, more: large, free: 0 }
  const shown = large ? [...members.slice(0, 1), ...members.slice(1).slice(-1)] : members
  return { shown, more: true, free: missing === 1 ? 1 : joined === 1 ? 3 : 2 }
}

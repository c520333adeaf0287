/*
 * Pins down how a group's standing follows from its orders, its activity and the time, which
 * actions each standing offers, and which seats are drawn. The first table checks standing and
 * actions together, the second the seats for various sizes and numbers of members. Times are fixed
 * texts, so the results don't depend on the day of the run.
 */
import type { Act, Standing } from './clubStanding'
import type { ClubOrder, ClubTogetherPageInfo } from '@/api/records/clubTogether'
import { expect, it } from 'vitest'
import { actsOf, seatsOf, standingOf } from './clubStanding'

const NOW = '2026-05-01 12:00:00'
/**
 * The position in the list becomes the id, by which the seat table names its members.
 */
const orders = (...states: number[]) => states.map((status, id) => ({ id, status }) as ClubOrder)
const own = { selfOrder: { orderNo: 'sc1', orderId: 1 } }
const activity = (status: number, together = 0) => ({ clubTogetherDetail: { id: 1, status, together } })
const running = activity(2)

// The end time itself no longer counts as forming: one second after `NOW` still does, `NOW`
// exactly is unsettled. An order in state 4 is passed over beside one in state 1, but alone it
// makes the group void. In the refunded row the member's own order has the id '1' as text and 1 as
// a number, and he is still offered a new group instead of his parcels.
it.each<[standing: Standing, acts: Act[], of: ClubTogetherPageInfo]>([
  ['forming', ['join'], { ...running, clubOrderList: orders(1), clubEndTime: '2026-05-01 12:00:01' }],
  ['forming', ['invite'], { ...running, ...own, clubOrderList: orders(1) }],
  ['forming', ['join'], { ...running, clubOrderList: orders(4, 1) }],
  ['forming', ['alone', 'home'], { ...activity(3), clubOrderList: orders(1) }],
  ['unsettled', [], { ...running, clubOrderList: orders(1), clubEndTime: NOW }],
  ['full', ['reopen'], { ...running, clubOrderList: orders(2, 2), clubEndTime: NOW }],
  ['full', ['alone', 'home'], { ...activity(3), clubOrderList: orders(2, 2) }],
  ['full', ['parcels', 'home'], { ...activity(3), ...own, clubOrderList: orders(2, 2) }],
  // refunded
  ['full', ['reopen'], { ...running, ...own, clubOrderList: [{ ...orders(4)[0]!, orderId: '1' }, ...orders(2, 2)] }],
  ['failed', ['alone', 'home'], { ...running, clubOrderList: orders(3) }],
  ['failed', [], { ...activity(2, 1), clubOrderList: orders(3) }],
  ['failed', ['alone', 'home'], { ...activity(3, 1), clubOrderList: orders(3) }],
  ['void', ['alone', 'home'], { ...activity(2, 1), clubOrderList: orders(1), allCancel: true }],
  ['void', ['alone', 'home'], { ...running, clubOrderList: orders(1), onlyOneOrderButRefund: true }],
  ['void', ['alone', 'home'], { ...running, clubOrderList: orders(4) }],
  ['void', ['alone', 'home'], { allCancel: true }],
  ['unsettled', [], running],
])('a group that is %s offers %j', (standing, acts, info) => {
  expect(standingOf(info, NOW)).toBe(standing)
  // `actsOf` gets the standing from the table, so a wrong result of `standingOf` can't distort
  // this check.
  expect(actsOf(info, standing)).toEqual(acts)
})

// Small groups show everybody. Of 12 places with 6 taken, just the first and last members, 0 and
// 5, appear with two free places, and `more` tells that some are left out. When all 12 are taken,
// 1 to 3 are left out.
it.each<[size: number, joined: number, shown: number[], more: boolean, free: number]>([
  [3, 1, [0], false, 2],
  [5, 5, [0, 1, 2, 3, 4], false, 0],
  [8, 4, [0, 1, 2, 3], true, 2],
  [8, 7, [0, 1, 2, 3, 4, 5, 6], true, 1],
  [8, 8, [0, 1, 2, 3, 4, 5, 6, 7], false, 0],
  [12, 1, [0], true, 3],
  [12, 6, [0, 5], true, 2],
  [12, 12, [0, 4, 5, 6, 7, 8, 9, 10, 11], true, 0],
])('of %i places with %i taken shows %j', (size, joined, shown, more, free) => {
  const seats = seatsOf(orders(...Array.from({ length: joined }, () => 1)), size, joined)
  expect({ ...seats, shown: seats.shown.map(({ id }) => id) }).toEqual({ shown, more, free })
})

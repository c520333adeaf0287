/*
 * Checks the invitation rules end to end. Friends are registered through `createMember` and
 * announced with the `invited` event, purchases are announced with `spent`, and the results are
 * read from the record endpoint as the inviter sees them. The expected sums build on the 14
 * invitations that exist after the reset before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import { createMember, memberById } from '../accounts'
import { control } from '../control'
import { happened } from '../events'
import { app } from '../index'
import { findOrder } from '../orders/order'

beforeEach(() => control.reset())

/**
 * Not part of the reset, so numbers go on rising and no two friends share a mobile number.
 */
let friends = 0

/** Registers a friend whom 13800000004 has invited. */
function invite(activityId: string, isNew = true) {
  const friend = createMember(`139${String(10000000 + ++friends)}`)
  happened('invited', { friend, inviteUserId: 4, activityId, isNew })
  return friend
}

const buy = (memberId: number) => happened('spent', { order: { ...findOrder('mm88830001')!, memberId }, orders: 1, pieces: 1, money: 1000 })

async function counts(activityId: string) {
  const answer = await app.request('/corvel/activity/marketInviteRecord/query', {
    method: 'POST',
    headers: { token: control.login('13800000004').java_token },
    body: JSON.stringify({ activityId, inviteGiftType: 1, pageNum: 1, pageSize: 10 }),
  })
  const { couponSum, noConsumeSum, consumeSum, registerSum, oldUserSum } = (await answer.json()).data
  return { couponSum, noConsumeSum, consumeSum, registerSum, oldUserSum }
}

it('a friend counts when he registers, and brings a coupon with his first purchase', async () => {
  const had = memberById(4)!.coupons.length
  const friend = invite('1058')
  expect(friend.coupons).toHaveLength(1)
  expect(await counts('1058')).toEqual({ couponSum: 12, noConsumeSum: 3, consumeSum: 12, registerSum: 0, oldUserSum: 0 })
  // The second purchase must change nothing, because the first one has already moved the
  // invitation to kind 2.
  buy(friend.id)
  buy(friend.id)
  expect(await counts('1058')).toMatchObject({ couponSum: 13, noConsumeSum: 2, consumeSum: 13 })
  expect(memberById(4)!.coupons).toHaveLength(had + 1)
})

it('coupons go out within their limits, to friends and to whoever invites them', async () => {
  const invited = Array.from({ length: 31 }, () => invite('1059'))
  // The 31st friend is over the limit of 30, while the inviter's own coupons stop at 20.
  expect(invited.map(({ coupons }) => coupons.length)).toEqual([...Array.from({ length: 30 }, () => 1), 0])
  expect(invite('1059', false).coupons).toEqual([])
  expect(await counts('1059')).toMatchObject({ couponSum: 20, registerSum: 31, oldUserSum: 1 })
  expect(invite('1060').coupons).toEqual([])
})

import type { RewardPrize } from '../../src/api/records/reward'
import type { Member } from '../accounts'
import { clock, DAY } from '../clock'
import { book } from '../ledger'
import { grantChance } from '../lotteries/chances'
import { grantCoupon } from '../wallet/coupons'

/** Gives a member the reward of a task, an order or a notice. */
export function grantPrize(member: Member, { type, integral = 0, couponsName = '', lotteryId = 0 }: RewardPrize): void {
  if (type === 1) grantCoupon(member, { name: couponsName, couponType: 1, faceValue: 500, from: 0, validTo: clock.text(30 * DAY) })
  if (type === 2) grantChance(member, lotteryId)
  if (type === 3) book(member, 'points', integral, 'activity')
}

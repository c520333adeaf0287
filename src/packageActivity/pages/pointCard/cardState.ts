/*
 * Maps a card's status and its prize counts to the one state that the page shows.
 */
import type { PointCardDetail } from '@/api/records/pointCard'
import { missingOf } from '@/features/task/progressBands'

/** `gone`: no prize left; `ended`: the whole activity is over */
type CardState = 'offered' | 'running' | 'missed' | 'gone' | 'rewarded' | 'ended'

export function stateOf({ status, marketWelfareCouponDTO: prize = {} }: PointCardDetail, offered: boolean): CardState {
  // Goes first, so the status can't turn an offer into another state.
  if (offered) return 'offered'
  const { number = 0, receiveNumber = 0, receivingStatus } = prize
  switch (status) {
    case 1: return missingOf(number, receiveNumber) ? 'running' : 'gone'
    // Only 0 means `gone`; a missing `receivingStatus` counts as rewarded.
    case 8: return receivingStatus === 0 ? 'gone' : 'rewarded'
    case 9: return 'missed'
    case 10: return 'gone'
    default: return 'ended'
  }
}

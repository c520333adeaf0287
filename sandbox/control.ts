import type { Scan } from './member/till'
import type { State } from './orders/order'
import { endSignIns, signIn } from './accounts'
import { publishPolicy } from './accounts/privacy'
import { refuse } from './backEnd'
import { clock } from './clock'
import { findGroup, letJoin } from './collage/groups'
import { judgePictures } from './communities/benefits'
import { joinGroup } from './communities/groups'
import { planEnding } from './endings'
import { vary } from './forms'
import { sendPrize } from './lotteries/prizes'
import { decideRefund } from './mall/refunds'
import { ship } from './mall/shipping'
import { scan } from './member/till'
import { enter, findOrder } from './orders/order'
import { decidePackRefund } from './packs/orders'
import { publishRelease } from './release'
import { resetState } from './state'
import { handOut } from './subscriptions/running'

/** For tests and for whoever holds the simulated phone: what a real back end would not let them do. */
export const control = {
  reset(): void {
    clock.reset()
    endSignIns()
    resetState()
  },
  /** Signs a member in, a new one if need be, and gives number and tokens as the phone stores them. */
  login: (mobile: string): { userIDs: string, token: string, java_token: string } => ({ userIDs: mobile, ...signIn(mobile) }),
  /** Lets the next calls of a path end otherwise; a path may end in "*". */
  next: planEnding,
  /** Writes all answers in another form. */
  vary,
  /** Puts any order into any state, with all that follows from it; there it stays until somebody acts on it. */
  order(orderNo: string, state: State): void {
    enter(findOrder(orderNo) ?? refuse(404, `There is no order ${orderNo}`), state)
  },
  /** Takes the goods of a mall order one step further on their way. */
  ship,
  /** Sends the parcel with a prize whose address is known. */
  sendPrize,
  /** A member scans the code of a store's group and joins it. */
  joinGroup,
  /** The chain has looked at the pictures of a member, and finds them good or not. */
  judgePictures,
  /** Gives back what was asked for of a mall order or a coupon pack; a reason turns it down. */
  refund(orderNo: string, turnDownReason?: string): void {
    if (!decidePackRefund(orderNo, turnDownReason)) decideRefund(orderNo, turnDownReason)
  },
  /** Puts a new privacy policy in force: 2 asks everybody again, 1 is a minor change. */
  policy: publishPolicy,
  /** Offers a newer version of the app, or none. */
  release: publishRelease,
  /** A store scans the code that a phone shows, and takes money or hands out bottles. */
  scan: (wanted: Scan) => handOut(wanted.code) ?? scan(wanted),
  /** Strangers take places in a group that buys a coupon goods. */
  fill: (gpId: string, people?: number): void => letJoin(findGroup(gpId) ?? refuse(404, `There is no group ${gpId}`), people),
  clock,
}

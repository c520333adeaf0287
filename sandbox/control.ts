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

/** For tests and the simulated phone: actions that a real back end wouldn't allow. */
export const control = {
  /** Everything as at the start; `now` in ms, by default the real time. */
  reset(now?: number): void {
    clock.reset(now)
    endSignIns()
    resetState()
  },
  /** Signs a member in, maybe a new one, and returns number and tokens in the form in which the phone stores them. */
  login: (mobile: string): { userIDs: string, token: string, java_token: string } => ({ userIDs: mobile, ...signIn(mobile) }),
  /** Sets how the next calls of a path end; a path can end in "*". */
  next: planEnding,
  /** Writes all answers in another form, see forms.ts. */
  vary,
  /** Sets the state of any order, with all its effects. The order doesn't change by itself afterwards. */
  order(orderNo: string, state: State): void {
    enter(findOrder(orderNo) ?? refuse(404, `There is no order ${orderNo}`), state)
  },
  /** Moves a mall order to the next step of its transport. */
  ship,
  /** Sends the parcel with a prize that has an address. */
  sendPrize,
  /** A member joins the community group of a store. */
  joinGroup,
  /** The pictures that a member has uploaded were checked. */
  judgePictures,
  /** Accepts a requested refund of a mall order or coupon pack, or refuses it with a reason. */
  refund(orderNo: string, turnDownReason?: string): void {
    if (!decidePackRefund(orderNo, turnDownReason)) decideRefund(orderNo, turnDownReason)
  },
  /** Publishes a new privacy policy: 2 asks everybody again, 1 is a minor change. */
  policy: publishPolicy,
  /** Publishes a new version of the app, or none. */
  release: publishRelease,
  /** A store scans the code on a phone, to take money or hand out a subscription's bottles. */
  scan: (wanted: Scan) => handOut(wanted.code) ?? scan(wanted),
  /** Strangers join a group that buys a coupon goods. */
  fill: (gpId: string, people?: number): void => letJoin(findGroup(gpId) ?? refuse(404, `There is no group ${gpId}`), people),
  clock,
}

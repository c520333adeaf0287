/*
 * Connects the paths for store groups and community benefits with groups.ts and benefits.ts, which
 * hold the rules and the state. Handlers registered with `open` must cope with a missing member,
 * while claims and uploads need one.
 */
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type * as storeApi from '../../src/api/store'
import { get, open, post } from '../backEnd'
import { nearest, seenFrom } from '../stores'
import { findStore, stores } from '../stores/data'
import { benefitOf, claim, sendPictures, shownTo } from './benefits'
import { communityOf, hasGroup } from './groups'

open.get<typeof activApi.getStoreCommunityInfo>('/corvel/scrm/getStoreCommunityInfo', ({ body }) => {
  const store = findStore(body.storeShortCode)
  return store && communityOf(store)
})
// Stores without a group are dropped before the cut, so up to ten usable ones remain.
open.get<typeof storeApi.queryNearlyStoreWithCommunity>('/corvel/store/queryNearlyStoreWithCommunity', ({ member, body }) =>
  nearest(body, stores.filter(hasGroup)).slice(0, 10).map(store => seenFrom(store, body, member)))

open.get<typeof activApi.getScrmActivity>('/corvel/communityActivity/getByRequestCode', ({ member, body }) => shownTo(member, benefitOf(body.requestCode)))
// The last argument replaces only the message for a repeated claim.
get<typeof activApi.receiveScrmActivity>('/corvel/communityActivity/joinActivity', ({ member, body }) =>
  claim(member, benefitOf(body.requestCode), '已领取过社群新人礼'))
// A missing list becomes an empty one, which sendPictures refuses.
post<typeof activApi.joinActivityAppletUpload>('/corvel/communityActivity/joinActivityAppletUpload', ({ member, body }) =>
  sendPictures(member, benefitOf(body.requestCode), body.uploadPicList ?? []))

/** true: excluded from the giveaway, which is for members without purchases. */
get<typeof api.isExistMobile>('/corvel/user/isExistMobile', ({ member }) => member.growth > 0)

/*
 * Serves the list of packs on a campaign page and the details of one pack, both shaped by
 * recordOf. The two bare imports matter: loading those modules registers the endpoints for orders
 * and pick-up plans.
 */
import type * as activApi from '../../src/api/activ'
import { toYuan } from '../../src/common/money'
import { open, refuse } from '../backEnd'
import { findPack, pages, recordOf } from './catalogue'
import './orders'
import './plans'

open.get<typeof activApi.getCouponList>('/corvel/market/marketPages/getById', ({ body }) => {
  const ids = pages.get(Number(body.id)) ?? refuse(500, '活动不存在')
  return ids.map(id => {
    const { activityId, cover, activityName, marketPrice, linePrice } = recordOf(findPack(id)!)
    // The list sends prices through toYuan, while the detail endpoint passes on the fen of
    // recordOf.
    return { activityId, cover, activityName, marketPrice: toYuan(marketPrice), linePrice: toYuan(linePrice!) }
  })
})

open.get<typeof activApi.getCouponDetail>('/corvel/market/marketTicketActivity/getByIdIgnoreDelete', ({ member, body }) =>
  recordOf(findPack(body.id) ?? refuse(500, '活动不存在'), member))

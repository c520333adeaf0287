import type * as cycleBuyApi from '../../src/api/cycleBuy'
import type { ZqgCount, ZqgSku } from '../../src/api/records/subscription'
import type { Member } from '../accounts'
import type { Goods } from '../mall/catalogue'
import type { Activity } from './goods'
import { open, pageOf, refuse } from '../backEnd'
import { demand } from '../demand'
import { findGoods } from '../mall/catalogue'
import { goodsFor } from '../mall/goods'
import { findStore } from '../stores/data'
import { chosenDays } from './days'
import { activities, activityOf, configOf } from './goods'
import { savePlan } from './plans'

// The choices for a subscription: goods, days and number.

function entryOf(goods: Goods, { id, ways }: Activity, member?: Member): ZqgSku {
  const { goodsName, goodsType, goodsPictureUrlList: [goodsPic] = [], salePrice, scribedPrice, goodsSkuInfoList = [] } = goodsFor(goods, member)
  return {
    ...{ goodsName, goodsType, goodsPic, salePrice, scribedPrice },
    activityId: id,
    goodsId: goods.id,
    price: salePrice,
    deliveryTypeList: ways,
    goodsSkuInfoList: goodsSkuInfoList.map(sku => ({ ...sku, skuName: goodsName })),
  }
}

/** Returns those of the goods that can be subscribed to. */
open.post<typeof cycleBuyApi.queryList>('/corvel/zqg/activity/info/queryZqgSkuList', ({ member, body }) => {
  const found = (body.skuIds ?? [body.linkInfo] as unknown[]).flatMap((id: unknown) => {
    const [goods, activity] = [findGoods(id), activityOf(id)]
    return goods && activity ? entryOf(goods, activity, member) : []
  })
  return pageOf(found, { pageSize: found.length, ...body })
})

const activityFor = (id: unknown) => activities.find(activity => activity.id === Number(id)) ?? refuse(500, '活动不存在或已结束')

open.post<typeof cycleBuyApi.findBySkuId>('/corvel/zqg/activity/info/findBySkuId', ({ body }) => configOf(activityFor(body.activityId)))

/** Checks a plan and stores it, so that it can be ordered. */
function save(member: Member, body: any, activity: Activity, days: string[]): string {
  const [way, slot, deliveryNum] = [Number(body.deliveryType), Number(body.deliveryTimeMode), Number(body.deliveryNum)]
  const goods = activity.goods.find(({ id }) => id === Number(body.goodsId)) ?? refuse(500, '商品不在活动中')
  if (!activity.ways.includes(way)) refuse(500, way ? '该商品仅支持到店自提' : '该商品仅支持门店配送')
  const store = findStore(body.shopCode) ?? refuse(500, way ? '当前地址暂无可配送门店' : '请选择门店')
  if (!body.deliveryRule) refuse(500, way ? '请选择配送方式' : '请选择自提方式')
  if (!days.length) refuse(500, '所选周期内没有可订的日期')
  if (days.length * deliveryNum < activity.least) refuse(500, `${activity.least}瓶起订`)
  return savePlan({
    memberId: member.id,
    goods,
    activityId: activity.id,
    way,
    rule: body.deliveryRule,
    slot,
    days: days.map(time => ({ time, deliveryNum, store })),
  })
}

open.post<typeof cycleBuyApi.calculatePurchaseNum>('/corvel/zqg/activity/info/calculatePurchaseNum', ({ member, body }): ZqgCount => {
  const activity = activityFor(body.activityId)
  if (body.deliveryRule && !activity.rules.includes(body.deliveryRule)) refuse(500, '该活动不支持所选的日期')
  if (body.cycle && !activity.lengths.includes(Number(body.cycle))) refuse(500, '该活动不支持所选的周期')
  const days = chosenDays(body)
  const deliveryNum = Number(body.deliveryNum)
  if (!Number.isInteger(deliveryNum) || deliveryNum < 1) refuse(500, '数量有误')
  demand(body, { skuId: Number(body.goodsId) * 100, deliveryTimeMode: Number(body.deliveryTimeMode) === 2 ? 2 : 1 })
  if (body.cycle) demand(body, { startTime: '', endTime: '' })
  const whole = body.deliveryRule && (body.cycle || (body.startTime && body.endTime))
  return {
    minimumDeliveryQuantity: activity.least,
    purchaseNum: whole ? days.length * deliveryNum : 0,
    firstDeliveryDay: days[0],
    deliveryPlanList: days,
    zqgOrderNo: body.needSave ? save(member ?? refuse(4404, '请先登录'), body, activity, whole ? days : []) : undefined,
  }
})

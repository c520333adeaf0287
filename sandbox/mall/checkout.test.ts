/*
 * Runs the mall's checkout through its real requests, from the preview of a price to placing,
 * paying and closing an order. The helpers log a member in, send a body and hand back the parsed
 * answer, in which refusals show as a code and a message. What an order did to points, balance and
 * stock is then read from the sandbox's own records or asked for with another request. Time is
 * moved by hand where something has to happen later.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { findOrder } from '@sandbox/orders/order'
import { beforeEach, expect, it } from 'vitest'
import { mallOrder } from '../../tests/mallOrders'

// The tests spend points, money and stock of the same members and goods, so each needs the
// starting state for its numbers to hold.
beforeEach(() => control.reset())

/**
 * Logs in anew for every request, so one test can act for several members by passing another
 * number. Fields of `body` replace the defaults, such as orderType 3 for a delivery.
 */
async function ask(path: string, body: object, mobile = '13800000001') {
  const { java_token: token } = control.login(mobile)
  const answer = await app.request(`/corvel/${path}`, {
    method: 'POST',
    headers: { token },
    body: JSON.stringify({ isJava: true, orderType: 1, shopCode: '8883', ...body }),
  })
  return await answer.json() as { code: number, message: string, data: any }
}
/**
 * The price of 1 is wrong on purpose: amounts must come from the catalogue. The code ends in 00,
 * the first variant, unless `more` names another.
 */
const line = (goodsId: number, more: object = {}) => ({ preGoodsBOList: [{ goodsId, skuCode: `M${goodsId}00`, quantity: 1, salePrice: 1, ...more }] })

// Amounts are in fen. 7010 costs 8800 and a member of level 3 pays 90 percent, 7920; 7013 at 80
// percent of 4500 is 3600; 7002 with freight is 3900 + 600 = 4500. A text as the last entry is the
// message of a refusal.
it.each<[string, object, object | string]>([
  ['the price, not the one that was sent', line(7001), { realTotalMoney: 4900 }],
  ['the price of a member', { ...line(7010), memberBuyFlag: 0 }, { realTotalMoney: 7920, memberDiscountAmount: 880 }],
  ['the full price where the member\'s isn\'t asked for', { ...line(7010), memberBuyFlag: 1 }, { realTotalMoney: 8800 }],
  ['a discount that runs', line(7013, { activityId: 302, activityType: 2 }), { realTotalMoney: 3600, discountAmount: 900 }],
  ['no discount that hasn\'t begun', line(7014, { activityId: 303, activityType: 2 }), { realTotalMoney: 2900 }],
  ['no discount of another goods', line(7001, { activityId: 302, activityType: 2 }), { realTotalMoney: 4900 }],
  ['points and money', line(7006, { activityId: 902, activityType: 4 }), { realTotalMoney: 2990, integral: 300, consumeType: 1 }],
  ['less for who opens a group', { ...line(7008), clubTogetherId: 55, ladderId: 550 }, { realTotalMoney: 4792 }],
  ['freight', { ...line(7002), orderType: 3, mallAddressId: 21 }, { realTotalMoney: 4500, deliverMoney: 600, mallAddress: { business: '浙江省杭州市西湖区' } }],
  ['less with a coupon of the mall', { ...line(7001), couponBillNoList: ['R1-8'] }, { realTotalMoney: 4165, couponFee: 735 }],
  ['nothing beyond the buy limit', line(7015, { quantity: 3 }), '用户购买超过限购次数'],
  ['nothing that isn\'t there', line(7001, { quantity: 21 }), '商品库存不足'],
  ['nothing to somebody else\'s address', { ...line(7002), orderType: 3, mallAddressId: 22 }, '配送地址已失效,请重新选择'],
])('charges %s', async (_, body, wanted) => {
  const { data, message } = await ask('mallOrder/preCreate', body)
  // Only the fields named in the table are compared; the answer has many more.
  if (typeof wanted === 'string') expect(message).toBe(wanted)
  else expect(data).toMatchObject(wanted)
})

const stock = async () => (await ask('mall/mallGoodsDetail/checkStockAndUpDownStatus', { skuList: [{ goodsId: 7006, skuCode: 'M700600' }] })).data[0]
/**
 * A correct order that the refusals below change in a single field, so points and amount must fit
 * the exchange of 7006.
 */
const bought = mallOrder({ ...line(7006, { activityId: 902, activityType: 4 }), integral: 300, integralFlag: 1, realTotalMoney: 2990 })

it('takes goods and points with the order, and gives them back with it', async () => {
  const member = findMember('13800000001')!
  // Copied as numbers beforehand, because `member` is the live record and changes with the order.
  const { points, balance } = member
  // The refused attempt must take nothing, or the sums below would be off by a second order.
  expect(await ask('mallOrder/v2/create', { ...bought, realTotalMoney: 1 })).toMatchObject({ message: '订单金额有变动，请重新确认' })
  const { data } = await ask('mallOrder/v2/create', bought)
  expect([member.points, member.balance]).toEqual([points - 300, balance! - 2990])
  expect(await stock()).toMatchObject({ stock: 39, userBuyCount: 1 })
  const { java_token: token } = control.login(member.mobile)
  const record = await app.request(`/corvel/mallOrder/get?isJava=true&orderNo=${data.orderSn}`, { headers: { token } })
  // The record has its amounts as text in yuan, so 2990 fen reads '29.90'. The price of the line
  // is the full one, with what was paid beside it.
  expect(await record.json()).toMatchObject({
    data: {
      orderStatus: 1,
      realTotalMoney: '29.90',
      goodsType: '0',
      integral: 300,
      orderSkuDTOList: [{ goodsId: 7006, price: '￥79.00', activityPrice: '￥29.90' }],
      mallOrderSapSplitList: [{ status: 1 }],
    },
  })
  // Closing the order is what returns the points, the money and the piece of stock.
  control.order(data.orderSn, { orderStatus: 6 })
  expect([member.points, member.balance]).toEqual([points, balance])
  expect(await stock()).toMatchObject({ stock: 40, userBuyCount: 0 })
})

it.each<[what: string, wrong: object, message: string]>([
  ['another member\'s number', { mobile: '13800000004' }, '参数有误：mobile'],
  ['fewer points than it costs', { integral: 299 }, '参数有误：integral'],
  ['two ways to pay', { payTypeList: ['3'] }, '参数有误：payTypeList'],
  ['a friendship card that doesn\'t pay', { uniqueId: '668800000001' }, '支付方式与联谊卡不符'],
  ['the number of another gift card', { giftCardId: 1001, giftCardNo: '8800000007934838' }, '参数有误：giftCardNo'],
  ['a day on which nothing is handed out', { deliveryTime: '2020-01-01 00:00:00' }, '提货日期有误，请重新选择'],
  ['an address for what is collected', { mallAddressId: 21 }, '参数有误：mallAddressId'],
])('refuses an order with %s', async (_, wrong, message) => {
  // The changed field comes last and so replaces the correct one, while the rest of the order
  // stays valid.
  expect(await ask('mallOrder/v2/create', { ...bought, ...wrong })).toMatchObject({ code: 500, message })
})

it('leaves an order of the mall to the mall\'s own requests', async () => {
  // This payment type leaves the order unpaid, so that there is something to cancel.
  const { data: { orderSn: orderNo } } = await ask('mallOrder/v2/create', mallOrder({ ...line(7001), payType: '3', realTotalMoney: 4900 }))
  expect(await ask('order/cancelPay', { orderNo })).toMatchObject({ code: 500 })
  expect(await ask('order/rePay', { orderNo, payType: 3 })).toMatchObject({ code: 500 })
  expect(await ask('mallOrder/cancelPay', { orderNo: 'mm88830001' }, '13800000005')).toMatchObject({ code: 500 })
  // Comes last, and shows that the refused requests have left the order open.
  expect(await ask('mallOrder/cancelPay', { orderNo })).toMatchObject({ code: 200 })
})

it('pays an order from a balance that is filled in the same step', async () => {
  const recharged = (price: number) => ({ price, payType: '2', payTypeList: ['2'], orderSource: 3 })
  const orderRequest = mallOrder({ ...line(7019), payType: '2', realTotalMoney: 128888 })
  // Refused before anything is placed; an order left waiting here would block the next one.
  expect(await ask('mallOrder/rechargeAndUseBalanceToOrder', { orderRequest, rechargeRequest: recharged(130000) })).toMatchObject({ message: '可得的余额不能大于900' })
  const wanted = mallOrder({ ...line(7015), payType: '2', realTotalMoney: 29900 })
  const { data } = await ask('mallOrder/rechargeAndUseBalanceToOrder', { orderRequest: wanted, rechargeRequest: recharged(4000) })
  // The answer carries the number of the recharge, and the order that it is for is found through
  // productOrderNo.
  const recharge = findOrder(data.orderSn)!
  expect(recharge.productOrderNo).toBeTruthy()
  // An unpaid order of the mall blocks any further one, and the refusal names the order that is
  // waiting.
  expect(await ask('mallOrder/v2/create', bought)).toMatchObject({ code: 9002, data: recharge.productOrderNo })
  await app.request('/sandbox/payment', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ payment: data.tradeNo, end: 'paid' }),
  })
  control.clock.advance(2000)
  // Nobody pays the order itself: paying the recharge has settled it from the balance.
  expect(findOrder(recharge.productOrderNo)).toMatchObject({ orderStatus: 1, payType: 1 })
  // 26850 + 4000 = 30850 fen, which leaves 950 after the order.
  expect(findMember('13800000001')!.balance).toBe(26850 + 4000 - 29900)
})

it('fills groups, opens new ones, and gives the money of those back that stay open', async () => {
  const info = async (clubGroupId: string, mobile?: string) => (await ask('app/mallClubTogetherOrder/showClubTogetherPageInfo', { clubGroupId }, mobile)).data
  const buy = async (mobile: string, more: object, realTotalMoney: number) => {
    const { data } = await ask('mallOrder/v2/create', mallOrder({ ...line(7008), clubTogetherId: 55, ladderId: 550, ...more, mobile, realTotalMoney }), mobile)
    return data.orderSn
  }
  // Who joins a group pays 88 percent of 5990, 5271, and not the 4792 of who opens one. This takes
  // the last place of three.
  await buy('13800000001', { clubGroupId: 'g1' }, 5271)
  expect(await info('g1')).toMatchObject({ lastAllowedCount: 0, clubOrderList: [{ status: 2 }, {}, {}], selfOrder: { togetherStatus: null } })
  expect(await ask('app/mallClubTogetherOrder/showClubTogetherPageInfo', { clubGroupId: 'g1', checkSeat: true })).toMatchObject({ code: 500 })

  // the place is taken, so he opens a group of his own, which stays incomplete
  const balance = findMember('13800000004')!.balance
  const orderNo = await buy('13800000004', { clubGroupId: 'g1' }, 5271)
  const own = String(findOrder(orderNo)!.mall!.clubGroupId)
  // A new group for three with one member in it has two places left.
  expect(await info(own, '13800000004')).toMatchObject({ lastAllowedCount: 2, selfOrder: { orderNo, togetherStatus: 2 } })
  // Moves past the time in which the group could still be filled.
  control.clock.advance(25 * 3600000)
  expect(await info(own)).toMatchObject({ clubOrderList: [{ status: 3 }] })
  expect(findOrder(orderNo)!.orderStatus).toBe(6)
  expect(findMember('13800000004')!.balance).toBe(balance)
})

/*
 * Buys mall orders through the app's own routes, asks for refunds and compares the member's
 * accounts with a snapshot taken before. The buy helper previews, creates and pays an order and
 * then sets it to status 4; askBack requests a refund, which stays open until control.refund
 * decides it. Amounts are fen, except where a request needs yuan.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { on } from '@sandbox/events'
import { app } from '@sandbox/index'
import { findOrder } from '@sandbox/orders/order'
import { cardBalance } from '@sandbox/wallet/cards'
import { usableCoupons } from '@sandbox/wallet/coupons'
import { friendshipCardsOf } from '@sandbox/wallet/friendshipCards'
import { giftCardsOf } from '@sandbox/wallet/giftCards'
import { beforeEach, expect, it } from 'vitest'
import { mallOrder } from '../../tests/mallOrders'

// The fixed ids, balances and card numbers below hold only for the starting data, so no test may
// see the changes of another.
beforeEach(() => control.reset())

/**
 * Logs in for each call. A refusal is read from the code in the answer's body, not from the HTTP
 * status.
 */
async function post(path: string, body: object) {
  const { java_token: token } = control.login('13800000001')
  const answer = await app.request(path, {
    method: 'POST',
    headers: { token, 'content-type': 'application/json' },
    body: JSON.stringify({ isJava: true, ...body }),
  })
  return await answer.json() as { code: number, message: string, data: any }
}

/** The member's balances and points; money in fen. */
function has() {
  const member = findMember('13800000001')!
  const [giftCard, friendshipCard] = [giftCardsOf(member).find(({ id }) => id === 1001)!, friendshipCardsOf(member)[0]!].map(cardBalance)
  return { balance: member.balance!, points: member.points, growth: member.growth, giftCard: giftCard!, friendshipCard: friendshipCard! }
}
/**
 * Accounts that didn't change are left out, so an expected value of {} means that everything is
 * back where it was.
 */
const since = (before: ReturnType<typeof has>) =>
  Object.fromEntries(
    Object.entries(has())
      .map(([account, now]) => [account, now - before[account as keyof typeof before]])
      .filter(([, change]) => change),
  )

/** One or more bags for 39.00, and powder for 49.50 and 50 points. */
const goods = (quantity: number) => ({
  preGoodsBOList: [
    { goodsId: 7002, skuCode: 'M700200', quantity },
    { goodsId: 7011, skuCode: 'M701100', quantity: 1 },
  ],
  orderType: 3,
  mallAddressId: 21,
  shopCode: '8883',
  memberBuyFlag: 0,
})

/** Buys the goods and confirms the receipt; `paid`: the whole price. */
async function buy(quantity: number, body: object) {
  // The body comes last so that a case can replace any field, such as the way of paying.
  const wanted = mallOrder({ ...goods(quantity), ...body })
  // The amounts of the preview are sent back when the order is created. The real total lacks the
  // gift card's share, so both are added again to get the whole price.
  const { data: { realTotalMoney, giftCardAmount, integral } } = await post('/corvel/mallOrder/preCreate', wanted)
  const { data: { orderSn, tradeNo } } = await post('/corvel/mallOrder/v2/create', { ...wanted, realTotalMoney, giftCardAmount, integral, integralFlag: 1 })
  await post('/sandbox/payment', { payment: tradeNo, end: 'paid' })
  control.clock.advance(2000)
  control.order(orderSn, { orderStatus: 4 })
  return { orderSn: orderSn as string, paid: realTotalMoney + giftCardAmount }
}

/**
 * The amount is in fen for the whole request but in yuan for the line: 3900 becomes 39. Without an
 * id the whole order is asked for.
 */
const askBack = (orderSn: string, refuseMoney: number, id?: number) =>
  post('/corvel/mallOrder/createReturnApply', {
    orderId: Number(orderSn.slice(-6)),
    returnType: 1,
    refuseResult: 1,
    refuseOriginator: 1,
    refuseReasonType: 1,
    refuseMoney,
    totalMoney: refuseMoney,
    ...(id && { mallOrderGoodsDetailBOList: [{ id, refuseMoney: refuseMoney / 100 }] }),
  })

it.each<[way: string, quantity: number, body: object, cost: object, left: object]>([
  ['the balance', 1, {}, { balance: -9450, growth: 9450, points: -41 }, { balance: -5550, growth: 5550, points: -44 }],
  ['a payment app', 1, { payType: '3' }, { points: -50 }, { points: -50 }],
  [
    'a gift card and an app',
    1,
    { payType: '3', payTypeList: ['4', '3'], giftCardId: 1001, giftCardNo: '8800000007926919' },
    { giftCard: -6350, points: -50 },
    { giftCard: -3730, points: -50 },
  ],
  ['a friendship card', 1, { payType: '10', uniqueId: '668800000001' }, { friendshipCard: -9450, points: -50 }, { friendshipCard: -5550, points: -50 }],
  [
    'a friendship card and an app',
    3,
    { payType: '11', uniqueId: '668800000001' },
    { friendshipCard: -11200, points: -50 },
    { friendshipCard: -3330, points: -50 },
  ],
])('gives back line by line what was paid with %s', async (_, quantity, body, cost, left) => {
  const before = has()
  const { orderSn, paid } = await buy(quantity, body)
  expect(since(before)).toEqual(cost)

  // One fen too much is refused, and that must leave no request behind that blocks the right one.
  expect(await askBack(orderSn, 3900 * quantity + 1, 1)).toMatchObject({ code: 500 })
  await askBack(orderSn, 3900 * quantity, 1)
  control.refund(orderSn)
  expect(since(before)).toEqual(left)
  // The last line brings the freight along: 9450 - 3900 = 5550, which is 4950 + 600.
  await askBack(orderSn, paid - 3900 * quantity, 2)
  control.refund(orderSn)
  expect(since(before)).toEqual({})
  expect(findOrder(orderSn)!.orderStatus).toBe(6)
})

it('tells whoever counts what was paid, and each part that goes back', async () => {
  const told: (string | number)[][] = []
  on('spent', ({ order, orders, pieces, money }) => told.push([order.orderNo, orders, pieces, money]))
  const { orderSn, paid } = await buy(2, {})
  await askBack(orderSn, 7800, 1)
  control.refund(orderSn)
  control.order(orderSn, { orderStatus: 6 })
  // Two bags and the powder are 3 pieces for 12750. The first refund takes off 2 pieces and 7800
  // but no order; closing the order takes off the order, the last piece and 4950. The filter drops
  // what is told about other orders.
  expect(told.filter(([orderNo]) => orderNo === orderSn)).toEqual([[orderSn, 1, 3, paid], [orderSn, 0, -2, -7800], [orderSn, -1, -1, 7800 - paid]])
})

it('gives back the freight too when all lines were asked for at once', async () => {
  const before = has()
  const { orderSn } = await buy(1, {})
  // Neither request contains the freight, as no line is refunded yet. They add up to 8850 of 9450,
  // and the missing 600 must come back once both lines are refunded.
  await askBack(orderSn, 3900, 1)
  await askBack(orderSn, 4950, 2)
  control.refund(orderSn)
  expect(since(before)).toEqual({})
})

it('gives back the money of a pack for its coupons, as long as none was used', async () => {
  const member = findMember('13800000001')!
  const buyPack = async () => {
    const { data } = await post(
      '/corvel/mallOrder/v2/create',
      mallOrder({ preGoodsBOList: [{ goodsId: 7004, skuCode: 'M700400', quantity: 1 }], realTotalMoney: 12800 }),
    )
    // The coupons of a pack are granted by a task on the clock, so the clock has to move before
    // they can be counted.
    control.clock.advance(1)
    return data.orderSn as string
  }
  const before = usableCoupons(member).length
  const [first, second] = [await buyPack(), await buyPack()]
  expect(usableCoupons(member)).toHaveLength(before + 20)
  // The last coupon belongs to the second pack, so that one can't be refunded while the first
  // still can.
  member.coupons.at(-1)!.usedBy = 'another'
  expect(await askBack(second, 12800)).toMatchObject({ message: '券已使用，无法退款' })
  const { growth } = member
  await askBack(first, 12800)
  // With a text the request is turned down: growth must stay as it is, and the same order can be
  // asked for again.
  control.refund(first, '请再想想')
  expect(member.growth).toBe(growth)
  await askBack(first, 12800)
  control.refund(first)
  // Of the 20 coupons, 10 went back with the first pack and 1 is used, which leaves 9. Only the
  // price of the second pack stays spent.
  expect([usableCoupons(member).length, member.balance]).toEqual([before + 9, 26850 - 12800])
})

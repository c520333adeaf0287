/*
 * Sends requests to the sandbox app and checks the rules for recharges, their gifts, coupons and
 * gift cards. `ask` logs a member in, signs the fields and returns the parsed answer, while
 * `control` does what happens outside these requests, such as a payment or a scan at the till. The
 * cases rely on seeded members, ids and coupon numbers, which is why the state is reset before
 * each of them.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { codeFor } from '@sandbox/member/till'
import { allOrders } from '@sandbox/orders/order'
import { beforeEach, expect, it } from 'vitest'
import { signature } from '@/api/signature'
import { usableCoupons } from './coupons'

const OWNER = '13800000001'
const OTHER = '13800000003'
const RECHARGE = '/corvel/order/createStoreOrder2'
/**
 * The double slash belongs to the path as recharge.ts registers it.
 */
const CLAIM = '/corvel//market/rechargeGift/receiveWelfareGrayB'
const BIND = '/corvel/giftCard/giftCardBuyRecord/batchBinging'

/** a recharge of 100 yuan with the first of three gifts */
const wanted = {
  id: 702,
  couponBillNoList: [],
  orderSource: 4,
  activityId: '32',
  activityRankId: 322,
  activityWelfareIdList: [3202],
  rechargeGray: 1,
  payType: 2,
}

async function ask(mobile: string, path: string, fields: object) {
  // Key order matters to the recharge: these two come last in the signed order. Replacing a value
  // of `wanted` keeps its place, while a foreign key such as `activityType` is refused.
  const body = { ...fields, isJava: true, platform: 'kvo-plus' }
  const { java_token: token } = control.login(mobile)
  const answer = await app.request(path, {
    method: 'POST',
    headers: { token, 'content-type': 'application/json' },
    body: JSON.stringify({ ...body, sign: signature(body) }),
  })
  return await answer.json() as { code: number, message: string, data: any }
}

beforeEach(() => control.reset())

// Each row changes just enough to meet one check: 703 stands for 20000 fen where rank 322 needs
// 10000, 3201 belongs to rank 321, and 3202 and 3203 are of one group.
it.each([
  ['another amount than the gifts are for', { id: 703 }, '页面信息变更,请重新确认'],
  ['a gift of another amount', { activityWelfareIdList: [3201] }, '页面信息变更,请重新确认'],
  ['two gifts where one can be chosen', { activityWelfareIdList: [3202, 3203] }, '不满足活动参与条件'],
  ['the gifts of a first recharge', { id: 701, activityId: 40, activityRankId: 401, activityWelfareIdList: [] }, /^你的首次充值时间为/],
  ['a coupon for larger amounts', { couponBillNoList: ['R1-6'] }, '优惠券不可用于本次充值'],
  ['a field that isn\'t its own', { activityType: 91 }, '签名错误'],
  ['more than the balance may hold', { id: 705, member: '13800000004' }, '一个用户的账户余额不可超过900元'],
])('refuses a recharge with %s', async (_, change, message) => {
  // `member` only chooses who asks; sent along, it would be refused as a foreign field.
  const { member = OWNER, ...fields } = change as { member?: string }
  const answer = await ask(member, RECHARGE, { ...wanted, ...fields })
  expect(answer).toMatchObject({ code: 500, message: message instanceof RegExp ? expect.stringMatching(message) : message })
})

it('lets no balance grow beyond its limit, neither by a recharge that has waited nor at a till', async () => {
  // The empty rank asks for no gifts. Each order is for 500 yuan: one fits the limit of 900, two
  // don't, but unpaid orders don't count yet, so both can be created.
  const half = { ...wanted, id: 705, activityRankId: '' }
  const [first, second] = [await ask(OWNER, RECHARGE, half), await ask(OWNER, RECHARGE, half)].map(({ data }) => data.orderSn)
  control.order(first, { orderStatus: 4 })
  const refusal = { message: '一个用户的账户余额不可超过900元' }
  // The limit has to be checked again on paying, as the balance has grown since this order was
  // made.
  expect(await ask(OWNER, '/corvel/order/rePay', { orderNo: second, payType: 2 })).toMatchObject(refusal)
  const owner = findMember(OWNER)!
  const code = codeFor({ memberId: owner.id, payType: 1, holds: () => owner.balance!, take: () => {} })
  expect(() => control.scan({ code, amount: 20000, recharge: true })).toThrow(refusal.message)
})

it('hands out the gifts of a recharge to whoever has paid it, once', async () => {
  const { data: { orderSn: orderNo } } = await ask(OWNER, RECHARGE, wanted)
  const claim = { orderNo, activityWelfareIds: [3202] }
  expect(await ask(OWNER, CLAIM, claim)).toMatchObject({ code: 500 })
  control.order(orderNo, { orderStatus: 4 })
  expect(await ask(OTHER, CLAIM, claim)).toMatchObject({ code: 500 })
  expect(await ask(OWNER, CLAIM, { orderNo, activityWelfareIds: [3203] })).toMatchObject({ code: 500 })
  const before = usableCoupons(findMember(OWNER)!).length
  const first = await ask(OWNER, CLAIM, claim)
  // The first answer is kept, so even the stock in it must be the same.
  expect(await ask(OWNER, CLAIM, claim)).toEqual(first)
  expect(usableCoupons(findMember(OWNER)!)).toHaveLength(before + 1)
})

it('lets a coupon be used on the next recharge when the one before was never paid', async () => {
  const withCoupon = { ...wanted, couponBillNoList: ['R1-5'] }
  for (let tries = 0; tries < 2; tries++) expect(await ask(OWNER, RECHARGE, withCoupon)).toMatchObject({ code: 200 })
  // Newest first: the second order waits for payment, and the first was closed to free its coupon.
  expect(allOrders().slice(0, 2).map(({ orderStatus }) => orderStatus)).toEqual([0, -1])
})

it('binds only what is free or the member\'s own', async () => {
  // 1004 is a seeded card that its holder hasn't bound; a bound one would be missing from the list
  // that follows.
  const { data: bingKey } = await ask(OWNER, '/corvel/giftCard/giftCardBindingUserRecord/goToBinging', { giftCardIds: [1004] })
  const { data: [card] } = await ask(OWNER, '/corvel/giftCard/giftCardBindingUserRecord/selectBingingGiftCard', { id: bingKey })
  // The key is known, but the card has another holder, so knowing the link isn't enough.
  expect(await ask(OTHER, BIND, { bingKey, giftCardNos: [card.giftCardNo] })).toMatchObject({ code: 500 })
  expect(await ask(OWNER, BIND, { bingKey, giftCardNos: [card.giftCardNo] })).toMatchObject({ code: 200 })
})

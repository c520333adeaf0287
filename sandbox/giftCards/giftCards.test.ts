/*
 * Tests buying and giving of gift cards through the HTTP routes, with a reset before each test so
 * that stock, balances and cards don't carry over. The orders vary two valid requests by a few
 * fields, and the giving test sends a fixed sequence of calls in which each depends on the state
 * left by those before.
 */
import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { beforeEach, expect, it } from 'vitest'
import { addGiftCard } from '../wallet/giftCards'

const [GIVER, FRIEND, OTHER] = ['13800000001', '13800000004', '13800000007']
/**
 * A key for giving is the card number followed by a time in milliseconds; the later keys differ
 * from this one in the last digit.
 */
const MOMENT = '1700000000000'

/**
 * Signs in anew for each call. The result is judged by the `code` in the JSON, not by the HTTP
 * status.
 */
async function ask(mobile: string, path: string, fields: object) {
  const { java_token: token } = control.login(mobile)
  const answer = await app.request(`/corvel/${path}`, { method: 'POST', headers: { token }, body: JSON.stringify({ ...fields, isJava: true }) })
  return await answer.json() as { code: number, message: string, data: any }
}

beforeEach(() => control.reset())

/**
 * Two cards of 50 yuan: `parValue` is 100 yuan for both, and `totalMoney` is the same sum in fen.
 */
const money = {
  giftCardType: 1,
  giftCardId: 103,
  giftCardGroupName: '节日与生日',
  goodsName: '金榜题名礼品卡',
  quantity: 2,
  parValue: 100,
  totalMoney: 10000,
  payType: '1',
  surfacePic: '/pictures/card-study-muscat.svg',
  sharePic: '/pictures/card-study-muscat.svg',
}
/**
 * Two packs at 12880 fen each, so 25760 fen or 257.6 yuan together.
 */
const pack = {
  giftCardType: 2,
  giftCardId: 301,
  giftCardGroupName: '早餐套餐',
  goodsName: '早餐礼品卡',
  goodsSkuCode: 'LPK3',
  mallGoodsId: 3,
  quantity: 2,
  parValue: 257.6,
  totalMoney: 25760,
  payType: '2',
  surfacePic: '/pictures/card-morning-corn.svg',
  sharePic: '/pictures/card-morning-corn.svg',
}

// Each refused order must pass the checks that come before the one it is meant for. Six cards for
// 300 yuan are still 50 each, so only the limit of 5 stops them. Four packs cost 4 × 12880 =
// 51520; their `parValue` is left unadjusted, which doesn't matter since stock is checked earlier.
it.each<[string, object, string | undefined]>([
  ['two cards', money, undefined],
  ['two packs', pack, undefined],
  ['another price', { ...money, totalMoney: 5000 }, '订单金额有变动，请重新确认'],
  ['a value that no card has', { ...money, parValue: 1, totalMoney: 100 }, '礼品卡信息有变动，请重新选择'],
  ['half a card', { ...money, quantity: 1.5 }, '请选择购买数量'],
  ['more than an order may have', { ...money, quantity: 6, parValue: 300, totalMoney: 30000 }, '单次最多只能购买5份'],
  ['more than there are', { ...pack, quantity: 4, totalMoney: 51520 }, '礼品卡库存不足，请重新选择'],
  ['more than the balance holds', { ...money, quantity: 1, parValue: 500, totalMoney: 50000 }, '余额不足，请选择其他支付方式'],
])('an order of %s', async (_, order, message) => {
  expect(await ask(GIVER, 'order/createGiftCardOrder', order)).toMatchObject(message ? { code: 500, message } : { code: 200 })
})

it('lets only its holder give a card, and only a friend receive it, once', async () => {
  const { no } = addGiftCard({ name: '谢谢你礼品卡', picture: '', value: 5000, holderId: 1, buyerId: 1 })
  const key = no + MOMENT
  const give = (mobile: string, giftCardGiveKey = key) => ask(mobile, 'giftCard/giftCardGiveRecord/give', { giftCardNo: no, giftCardGiveKey })
  const receive = (mobile: string, giftCardGiveKey = key) => ask(mobile, 'giftCard/giftCardGiveRecord/receive', { giftCardGiveKey })
  const cancel = (mobile: string) => ask(mobile, 'giftCard/giftCardGiveRecord/cancelGiveGiftCard', { giftCardNo: no })
  const codes = []
  // These are functions and not promises, so that a call starts only after the previous one has
  // been answered.
  for (const answer of [
    () => give(FRIEND),
    () => give(GIVER),
    () => give(GIVER, `${no}1700000000001`),
    () => cancel(FRIEND),
    () => cancel(GIVER),
    () => receive(FRIEND),
    () => give(GIVER, `${no}1700000000002`),
    () => receive(GIVER, `${no}1700000000002`),
    () => receive(FRIEND, `${no}1700000000002`),
    () => receive(OTHER, `${no}1700000000002`),
    () => give(FRIEND, `${no}1700000000003`),
    () => cancel(GIVER),
  ]) codes.push((await answer()).code)
  // While a gift is open, a second key is refused, and only the giver can cancel. After
  // cancelling, the old key no longer works, but a new one does. Once the friend has received the
  // card, nobody else can, the giver can't cancel, and the friend can't give it on.
  expect(codes).toEqual([500, 200, 500, 500, 200, 500, 200, 500, 200, 500, 500, 500])
})

/*
 * Checks what the endpoints send and how they read what comes back, by calling the real endpoints
 * with just the network replaced. Before each test, messages, global data and storage are reset,
 * two tokens are stored, and a network is set that writes the request into `sent`. Tests about
 * answers put their own network over that one. They go from the outgoing request to asking again
 * after a sign-in, and then to empty data and error texts.
 */
import { beforeEach, expect, it } from 'vitest'
import {
  addressDel,
  checkVerificationNew,
  confirmOrder,
  createUserInfo,
  getAddressList,
  getbaseUserInfo,
  getDefaultAddress,
  getPayBarCode,
  getPersonalNearAddressList,
  getQueryImg,
  getRedisByUserInfo,
  refreshOrderStatus,
} from '@/api'
import { getAnnualBill, getAppNotice, giveCard, marketActivityDataAdd, updateAppNotice } from '@/api/activ'
import { brandCode } from '@/api/coupon'
import { planDetail } from '@/api/cycleBuy'
import { lookForOrders, orderQueryInfo } from '@/api/mall'
import { rechargeConfirm } from '@/api/signed'
import { getOftenGo } from '@/api/store'
import { getActivityCard, getTaskList } from '@/api/task'
import { resetGlobalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { clearMessages, messages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'

/**
 * The last request as one line: token, method, path with query and, if there is one, the body
 * after a further space.
 */
let sent: string
beforeEach(() => {
  clearMessages()
  resetGlobalData()
  shell.storage.clear()
  // The two tokens differ so that the start of `sent` shows which one an endpoint chose.
  shell.storage.set('token', 'older')
  shell.storage.set('java_token', 'main')
  setNetwork((url, { method, headers, body }) => {
    sent = `${(headers as Record<string, string>).token} ${method} ${url.slice(location.origin.length)}${body ? ` ${body}` : ''}`
    return Response.json({ code: 200 })
  })
})

// Each row holds a call and the exact request expected from it. Fields of a GET go into the query,
// those of a POST into the JSON body, and the endpoint's own fields win: `getOftenGo` is given
// `isVerified` 1 but sends true. A list goes out as it is, because `isJava` cannot be added to it
// without changing its shape.
it.each([
  ['sets its fields', () => brandCode({ usable: 1 }), 'main GET /corvel/coupon/couponSum?usable=1&isJava=true&brandCode=kvo'],
  [
    'over those of the caller',
    () => getOftenGo({ isVerified: 1, pageNum: 1 }),
    'main POST /corvel/store/collect/query {"isVerified":true,"pageNum":1,"isJava":true,"isHeader":true}',
  ],
  ['and its options', () => getPayBarCode({ isShowModel: true }), 'main GET /qrcode/balance/refreshQRCode?isShowModel=false&isJava=true'],
  ['needs no data', () => rechargeConfirm(), 'main POST /corvel/order/createStoreOrder2 {"isJava":true,"platform":"kvo-plus"}'],
  ['takes the older token', () => refreshOrderStatus({ orderNo: 'A1' }), 'older GET /corvel/order/getOrderByNo?orderNo=A1'],
  [
    'or the one that the caller asks for',
    () => getQueryImg({ id: 3, isJava: 1 }),
    'main POST /corvel/activity/marketRegisterActivity/queryImg {"id":3,"isJava":1}',
  ],
  ['sends a list bare', () => addressDel([7]), 'main POST /corvel/user/address/deleteBatch [7]'],
  ['with its options in force', () => getTaskList([{ id: 1 }]), 'main POST /corvel/miniapp/collect/point/card/list [{"id":1}]'],
  [
    'fills the path',
    () => getActivityCard({ joinId: '7/8' }),
    'main GET /corvel/miniapp/collect/point/card/complete/activity/7%2F8?joinId=7%2F8&isJava=true&isShowModel=true',
  ],
  [
    'and leaves the rest at home',
    () => checkVerificationNew({ mobile: '138', verification: '12' }),
    'main POST /corvel/public/sms/checkVerificationNew?mobile=138&verification=12 {"isJava":true}',
  ],
  ['sends fixed data only', () => getAnnualBill({ isShowModel: true }), 'main GET /corvel/annualInfo/getAnnualBill?isJava=1'],
  [
    'names an address only when asked',
    () => planDetail({ orderNo: 'A1' }),
    'main POST /corvel/zqg/activity/info/planDetail?orderNo=A1 {"orderNo":"A1","isJava":true}',
  ],
  [
    'and then does',
    () => planDetail({ orderNo: 'A1', searchAddress: true }),
    'main POST /corvel/zqg/activity/info/planDetail?orderNo=A1&searchAddress=true {"orderNo":"A1","searchAddress":true,"isJava":true}',
  ],
])('%s', async (_, call, expected) => {
  await call()
  expect(sent).toBe(expected)
})

it('carries free text through the address', async () => {
  // The space, &, %, ?, = and # would each cut or distort the query if they were not encoded.
  const leaveWords = '早安 & 100% 牛奶?=#'
  await giveCard({ giftCardNo: 'G1', leaveWords, giftCardGiveKey: 'K1' })
  // Splitting at spaces finds the path only because the spaces in the text are encoded; a raw one
  // would cut the address short and fail the comparison.
  const { searchParams } = new URL(sent.split(' ')[2]!, location.origin)
  expect(Object.fromEntries(searchParams)).toEqual({ giftCardNo: 'G1', leaveWords, giftCardGiveKey: 'K1' })
})

it('fails in silence where nobody has asked for anything', async () => {
  setNetwork(() => Response.json({ code: 500, message: '系统繁忙' }))
  // These calls run without the user having asked for them, so even a 500 with a message must not
  // raise a toast.
  for (const call of [createUserInfo, marketActivityDataAdd, getAppNotice, updateAppNotice]) await call({ id: 1 })
  expect(messages.toast).toBeUndefined()
})

it('reads the codes of an order as numbers, also where they come as texts', async () => {
  setNetwork(() =>
    Response.json({
      code: '200',
      data: { list: [{ orderStatus: '0', payType: '', orderNo: '12', realTotalMoney: '0E-8', orderQueryDTO: { orderDeliverType: '2' } }] },
    }),
  )
  // Codes and amounts become numbers, also inside the nested record: '0' gives 0 and '0E-8' gives
  // 0. The empty `payType` is left out rather than read as 0, and `orderNo` stays a text. The code
  // '200' counts as success although it is a text.
  const { data } = await orderQueryInfo()
  expect(data).toEqual({ list: [{ orderStatus: 0, orderNo: '12', realTotalMoney: 0, orderQueryDTO: { orderDeliverType: 2 } }] })
})

// Each row gives the call, the answer to a request without a token, and the tokens expected in
// order. Two tokens mean that the call was repeated. `confirmOrder` must go out once, since it
// acts rather than reads and a repeat could act twice.
it.each([
  ['is asked for again', getRedisByUserInfo, { code: 401 }, ['', 'main']],
  ['also where the back end only knows nobody', getbaseUserInfo, { code: 200, data: null }, ['', 'main']],
  ['but not done again', confirmOrder, { code: 401 }, ['']],
])('what was sent before a sign-in %s', async (_, call, nobody, tokens) => {
  shell.storage.clear()
  const asked: string[] = []
  setNetwork((_, { headers }) => {
    const { token } = headers as Record<string, string>
    asked.push(token!)
    // Stores the token while the first request is still under way, as if a sign-in had finished
    // meanwhile; a repeat then carries 'main'.
    shell.storage.set('java_token', 'main')
    return Response.json(token ? { code: 200, data: { mobile: '138' } } : nobody)
  })
  const { data } = await call({})
  // Data is there only where a second request was made, as the first answer holds none.
  expect([asked, !!data]).toEqual([tokens, tokens.length > 1])
})

it('stays quiet when it asks again for the member who has signed in meanwhile', async () => {
  const covers: number[] = []
  setNetwork(() => {
    // Counts the blocking messages at the moment of each request; two zeros mean that neither the
    // first request nor the repeat covered the page.
    covers.push(messages.blocks.length)
    shell.storage.set('java_token', 'new')
    setGlobalData({ java_token: 'new' })
    // The repeat gets HTML instead of JSON, so it fails too, and `isUnseen` must keep that failure
    // from showing a toast.
    return covers.length > 1 ? new Response('<html>') : Response.json({ code: 401 })
  })
  await getAddressList({ isUnseen: true })
  expect([covers, messages.toast]).toEqual([[0, 0], undefined])
})

// Each row gives a call, the data sent back and the data expected. A missing list becomes [], also
// inside a page or at one place of an outer list, so later places keep their index. For
// `lookForOrders` null becomes undefined instead, which keeps "unknown" apart from "no orders". An
// address whose fields are all null or empty counts as no address.
it.each<[string, () => Promise<{ data?: unknown }>, unknown, unknown]>([
  ['no list is an empty list', getAddressList, null, []],
  ['so is that of a page', orderQueryInfo, { total: 0, list: null }, { total: 0, list: [] }],
  ['an empty place of a list stays', getPersonalNearAddressList, [null, [{ id: '7' }]], [[], [{ id: 7 }]]],
  ['but nobody knows whether an order was placed', lookForOrders, null, undefined],
  ['nor is there a default address because its fields are listed', getDefaultAddress, { id: null, name: null, storeDistanceDTO: {} }, undefined],
])('says what none is: %s', async (_, ask, data, expected) => {
  setNetwork(() => Response.json({ code: 200, data }))
  expect((await ask()).data).toEqual(expected)
})

// The first item of a row is the expected code, the rest are messages. Texts that tell only of a
// failing, slow or crowded server, or of no text at all, give 0, while a definite refusal keeps
// 500. The wording alone does not decide: '库存不足，请稍后再试' also ends in "try again later", yet it
// names a reason, lack of stock, and stays 500.
it.each<[unknown, ...(string | null)[]]>([
  [0, null, '请求失败，请稍后重试', '服务器内部错误', '查询失败', '获取数据失败', '系统异常，请联系管理员', '支付处理中，请稍后查看', '订单正在处理中，请勿重复提交', 'Read timed out', '当前访问人数过多，请稍后再试', '当前排队人数较多，请耐心等待', '当前访问量过大，请稍后再试', '操作过于频繁，请稍后再试', '活动太火爆了，请稍后再试'],
  [500, '库存不足，请稍后再试', '投票太频繁', '订单不存在', '验证码错误', '系统检测到您的账号有风险'],
])('%s is the code of what says so much', async (code, ...texts) => {
  for (const message of texts) {
    setNetwork(() => Response.json({ code: 500, message }, { status: 500 }))
    // The message stands on both sides so that a failed comparison shows which text caused it.
    expect([message, (await confirmOrder()).code]).toEqual([message, code])
  }
})

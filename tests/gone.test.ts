/*
 * Opens pages with ids or order numbers that the sandbox is expected not to know, and checks how
 * each one lets the customer out. All rows share one script: the requests first fail, then are
 * answered as too busy, then reach the sandbox. The network handler reads the variable `end` at
 * each request, so changing it before a tap on the reload button decides what that retry meets.
 * The last answer must replace the reload button with one that leads back home.
 */
import type { Route } from '@/pageTable'
import type { QueryInput } from '@/shell/route'
import { app as backEnd } from '@sandbox/index'
import { expect, it } from 'vitest'
import * as shell from '@/shell'
import { setNetwork } from '@/shell/network'
import { openApp, startAtNoon } from './app'

const HOME = 'pages/index/index/index'
const located = {
  stored: { locationAuth: 1 },
  phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
} as const

startAtNoon()

it.each<[Route, QueryInput]>([
  ['packageMall/pages/diyPage/diyPage', { pageCid: 999 }],
  ['packageMall/pages/goodsDetail/goodsDetail', { g: 9999 }],
  ['packageMall/pages/groupDetails/groupDetails', { orderNo: 'sc0' }],
  ['packageMall/pages/groupBuy/groupBuyDetail/groupBuyDetail', { clubGroupId: 'g0' }],
  ['packageOrder/pages/collage/inCollage/inCollage', { activityId: 61, goodsId: 6100, gpId: 'G0' }],
  ['packageActivity/pages/couponGroup/coupon/coupon', { code: 999 }],
  ['packageActivity/pages/couponGroup/detail/detail', { id: 999 }],
  ['packageActivity/pages/couponGroup/conDetail/conDetail', { orderNo: 'mm0' }],
  ['packageActivity/pages/giftCard/cardDetail/cardDetail', { id: 999 }],
  ['packageActivity/pages/giftCard/paySucc/paySucc', { orderNo: 'mm0' }],
  ['packageMy/pages/addressAdd/addressAdd', { id: 999 }],
  ['packageActivity/pages/lottery/lottery/lottery', { activityId: 99999 }],
  ['packageMy/pages/my-invite/my-invite', { activityId: 9999 }],
  ['packageIndex/pages/consumeDetail/consumeDetail', { orderId: 'A0', storeId: '3100' }],
])('%s leads back from what doesn\'t exist, and tries again when the answer is lost or asks for it', async (route, query) => {
  const customer = await openApp(HOME, { as: '13800000001', ...located })
  // Starts as lost because the page sends its first requests while it opens, before the test could
  // change anything.
  let end: 'lost' | 'busy' | undefined = 'lost'
  setNetwork(async (url, init) => {
    if (end === 'lost' && url.includes('/corvel/')) throw new Error('no network')
    // some pages ask for the member first
    if (end !== 'busy' || !url.includes('/corvel/') || url.includes('getRedisByUserInfo')) return backEnd.request(url, init)
    // Response.json answers with HTTP status 200, so the refusal stands only in the code of the
    // body.
    return Response.json({ code: 500, message: '当前访问人数过多，请稍后再试' })
  })
  await shell.open(route, query)
  await customer.sees('重新加载')
  end = 'busy'
  await customer.taps('重新加载')
  await customer.sees('当前访问人数过多，请稍后再试 重新加载')
  end = undefined
  await customer.taps('重新加载')
  // the text of a button; the title bar has a picture
  await customer.sees('返回')
  // A reload button here would mean that the page still takes the missing thing for a passing
  // failure.
  expect(customer.text()).not.toContain('重新加载')
  await customer.taps('返回')
  await customer.comesTo(HOME)
})

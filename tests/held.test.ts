import type { Route } from '@/pageTable'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { ended, openApp, startAtNoon, wait } from './app'

startAtNoon()

const HOME = 'pages/index/index/index'
const USER = '/corvel/user/get'
const CODES = '/corvel/market/marketCharitableActivityCode'
const CARD = '/corvel/user/membershipCard'
const mug = encodeURIComponent(
  JSON.stringify([
    { goodsId: 7001, goodsName: '陶瓷牛奶杯', goodsType: 1, quantity: 1, salePrice: 4900, skuCode: 'M700100', storeCode: '8883', storeName: '' },
  ]),
)

interface Deed {
  as?: string
  route: Route
  query?: Record<string, unknown>
  /** taps that come before */
  first?: string[]
  /** the text that is tapped */
  taps: string
  /** a text that must be visible before */
  sees?: string
  types?: [placeholder: string, text: string]
  /** path of the first request after the tap, which is answered slowly */
  asks: string
  /** path of the request that carries out the act; by default the first one does */
  deed?: string
}

const deeds: Record<string, Deed> = {
  'an order of the mall': {
    route: 'packageMall/pages/submitOrder/submitOrder',
    query: { data: mug, isDelivery: 0, memberBuyFlag: 1 },
    sees: '应付：￥49',
    taps: '立即支付',
    asks: '/corvel/mall/mallGoodsDetail/checkStockAndUpDownStatus',
    deed: '/corvel/mallOrder/v2/create',
  },
  'a certificate': {
    route: 'packageActivity/pages/certificate/certificateIndex/certificateIndex',
    query: { charitableCode: 'LOVE01' },
    sees: '谢谢您的一份爱心',
    taps: '领取证书',
    asks: USER,
    deed: `${CODES}/receiveCertificate`,
  },
  'a member card': {
    route: 'packageActivity/pages/vipCard/selectAddr/selectAddr',
    query: { from: 'AddressSelect', vipAddr: 'A座301', vipName: '林小满', addrPhone: '13800000001', cardImg: '/pictures/year-1.svg' },
    sees: 'A座301',
    taps: '完成',
    asks: `${CARD}/getMembershipCardInfo`,
    deed: `${CARD}/create`,
  },
  'an exchange of a code': {
    route: 'packageMy/pages/my-redemption/my-redemption',
    types: ['请输入兑换码', 'MILK2026'],
    taps: '兑 换',
    asks: USER,
    deed: '/corvel/market/douyin/discountCode/exchange',
  },
  'a vote': { route: 'packageActivity/pages/vote/vote/vote', sees: '次投票机会', taps: '为TA投票', asks: '/corvel/activity/voteRecordsCreate' },
  'a benefit of a community': {
    route: 'packageIndex/pages/communityCeremony/communityCeremony',
    query: { code: 'SQ01' },
    sees: '社群专享·',
    taps: '一键领取',
    asks: '/corvel/communityActivity/joinActivityApplet',
  },
  'a recharge': {
    route: 'packageMy/pages/my-rechargePage/my-rechargePage',
    first: ['关闭', '今日鲜牛奶兑换券', '同意协议', '充 值'],
    taps: '确 定',
    asks: '/corvel/user/RechargeList',
    deed: '/corvel/order/createStoreOrder2',
  },
  'a pack of coupons': {
    route: 'packageActivity/pages/couponGroup/detail/detail',
    query: { id: 11 },
    first: ['允许', '我同意', '立即购买'],
    taps: '储值余额',
    asks: '/corvel/market/marketTicketActivity/getByIdIgnoreDelete',
    deed: '/corvel/order/createCouponOrder',
  },
  'an order in a store': {
    route: 'packageOrder/pages/orderDetail/orderDetail',
    query: { orderNo: 'mm88830001' },
    as: '13800000005',
    taps: '取消支付',
    asks: '/corvel/order/cancelPay',
  },
  'a point card': {
    route: 'packageActivity/pages/pointCard/pointCard',
    query: { popupPointCard: 51 },
    taps: '领取任务',
    asks: '/corvel/market/marketPointCardJoin/create',
  },
}

it.each(Object.entries(deeds))(
  '%s is what was tapped for: the page takes no other tap, and who leaves wants nothing more',
  async (_, { route, query, as = '13800000001', first = [], taps, sees = taps, types, asks, deed }) => {
    const customer = await openApp(HOME, { as, stored: { locationAuth: 1, rechargeShow: true } })
    await ended(shell.open(route, query as Record<string, string>))
    if (types) await customer.types(...types)
    for (const tap of first) await customer.taps(tap)
    await customer.sees(sees)
    await wait(500)
    const asked = vi.spyOn(backEnd, 'request')
    control.next(asks, { delay: 3000 })
    await customer.taps(taps)
    await wait(1000)
    const page = document.querySelector(`[data-route="${route}"] > .stack-page__body`)!
    expect(page.hasAttribute('inert')).toBe(true)
    expect([...page.parentElement!.querySelectorAll('[aria-label="返回"]')].some(arrow => !arrow.closest('[inert]'))).toBe(true)
    if (deed) {
      await customer.taps('返回')
      await wait(500)
      // going back closes a sheet first
      expect(customer.at() === HOME && shell.waiting()).toBe(false)
    }
    await wait(5000)
    if (deed) expect(asked.mock.calls.filter(([url]) => String(url).includes(deed))).toEqual([])
    else expect(page.isConnected && page.hasAttribute('inert')).toBe(false)
  },
)

it('the "X" of a sheet closes it, though its page takes no tap', async () => {
  const { route, first = [], taps, asks } = deeds['a recharge']!
  const customer = await openApp(route, { as: '13800000001', stored: { locationAuth: 1, rechargeShow: true } })
  for (const tap of first) await customer.taps(tap)
  await customer.sees('请选择支付方式')
  await wait(500)
  control.next(asks, { delay: 3000 })
  await customer.taps(taps)
  await wait(500)
  const sheet = [...document.querySelectorAll('[role="dialog"]')].find(one => one.textContent!.includes('请选择支付方式'))!
  sheet.querySelector('[aria-label="关闭"]')!.getBoundingClientRect = () => ({ left: 300, right: 344, top: 500, bottom: 544 }) as DOMRect
  // what is out of reach leaves its taps to what lies around or over it
  const tapped = document.querySelector('.loading') ?? document.querySelector('.stack-page')!
  const tapAt = (clientX: number, clientY: number) => tapped.dispatchEvent(new MouseEvent('click', { clientX, clientY }))
  tapAt(200, 520)
  await wait(500)
  await customer.sees('请选择支付方式')
  tapAt(320, 520)
  await customer.seesNo('请选择支付方式')
})

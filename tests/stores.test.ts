import type { StoreSearch } from '@/features/store/storeSearch'
import type { Route } from '@/pageTable'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { findStore } from '@sandbox/stores/data'
import { describe, expect, it, vi } from 'vitest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { setNetwork } from '@/shell/network'
import { openApp, startAtNoon, wait } from './app'

const PICKER = 'packageIndex/pages/storeSelect/storeSelectApp'
const WEB_PICKER = 'packageIndex/pages/storeSelect/storeSelect'
const SEARCH = 'packageIndex/pages/storeSearch/storeSearchApp'
const MALL_PICKER = 'packageMall/pages/selectAddress/selectAddressApp'
const WEB_SEARCH = 'packageIndex/pages/storeSearch/storeSearch'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const PACK = 'packageActivity/pages/couponGroup/detail/detail'

const located = {
  phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
  stored: { locationAuth: 1 },
} as const
const query = () => shell.pages().at(-1)!.query
const page = () => shell.pages().at(-1)!.page as StoreSearch
const count = (text: string, part: string) => text.split(part).length - 1

startAtNoon()

describe('the store picker', () => {
  it('shows the nearest stores and leads to the menu of the chosen one', async () => {
    const customer = await openApp(PICKER, located)
    await customer.sees('查看更多')
    expect(count(customer.text(), '去下单')).toBe(3)
    await customer.taps('查看更多')
    await customer.sees('收起更多')
    expect(count(customer.text(), '去下单')).toBe(5)
    await customer.sees('赶紧去收藏常去的门店吧')
    await customer.taps('黄龙时代店')
    await customer.comesTo(MENU)
    expect(query()).toEqual({ shopSn: '310033111', distance: '768m' })
  })

  it('tells less of a favourite than of a store nearby on the web', async () => {
    const customer = await openApp(WEB_PICKER, { ...located, as: '13800000001' })
    await customer.sees('常去&收藏 Brenvo鲜奶吧(曙光路店)')
    const [nearby, favourites] = customer.text().split('常去&收藏')
    expect(nearby).toContain('现烤烘焙有售')
    expect(favourites).not.toContain('现烤烘焙有售')
  })

  it('knows the stores of a member who doesn\'t say where he is', async () => {
    const customer = await openApp(PICKER, { as: '13800000001' })
    await customer.taps('暂不开启')
    await customer.sees('常去&收藏 Brenvo鲜奶吧(曙光路店)')
    await customer.taps('曙光路店')
    await customer.comesTo(MENU)
  })

  it('leads to a menu without a position too', async () => {
    const customer = await openApp(PICKER)
    await customer.taps('暂不开启')
    await customer.sees('定位服务未开启')
    await customer.sees('请选择')
    await customer.taps('搜索门店')
    await customer.comesTo(SEARCH)
    await customer.sees('赶紧搜索门店吧')
    await customer.types('搜索', '曙光')
    document.querySelector('form')!.requestSubmit()
    await customer.sees('曙光路店')
    expect(customer.text()).not.toMatch(/\d+m/)
    await customer.taps('曙光路店')
    await customer.comesTo(MENU)
  })

  it('says that the stores could not be had, and tries again', async () => {
    const customer = await openApp(PICKER, { stored: located.stored })
    control.next('/corvel/store/queryNearlyStore', { code: 500, message: '系统繁忙' })
    await customer.taps('允许')
    await customer.taps('重新加载')
    await customer.sees('曙光路店')
  })

  it('offers the cities also when they could not be had at first', async () => {
    const customer = await openApp('pages/index/index/index', located)
    control.next('/corvel/store/queryRegionList', 'none')
    await shell.open(PICKER)
    await customer.sees('曙光路店')
    await customer.taps('杭州市')
    await customer.taps('安徽省')
    await customer.taps('合肥市')
    await customer.comesTo(SEARCH)
    expect(query()).toMatchObject({ city: '合肥市' })
  })

  it('opens the menu when the menu that wanted a store is gone', async () => {
    const customer = await openApp(PICKER, { ...located, query: { jump: 'goodList' } })
    await customer.taps('曙光路店')
    await customer.comesTo(MENU)
    expect(query()).toMatchObject({ shopSn: '310038883' })
  })

  const code = encodeURIComponent(encodeURIComponent('https://code.example/x?qd=autumn&aType=4&dcType=2'))
  it.each([
    ['a printed code', { scene: encodeURIComponent('qd=autumn&aType=3&dcType=2') }, 'autumn', '2', 0],
    ['a code without a channel', { scene: 'aType=4&dcType=2' }, undefined, undefined, 0],
    ['an address', { q: code }, 'autumn', '2', 1],
    ['a link', { qd: 'autumn', aType: '9', dcType: '2' }, 'autumn', '2', 1],
    ['a campaign that is over', { qd: 'summer', aType: '9' }, undefined, undefined, 0],
    ['what nobody can read', { q: '%E0%A4%A', scene: 'qd%E0%A4%A' }, undefined, undefined, 0],
  ])('takes from %s the campaign and the way to order', async (_, entry, channel, orderType, reports) => {
    const customer = await openApp('pages/index/index/index', located)
    const asked: string[] = []
    setNetwork((url, init) => { asked.push(url); return backEnd.request(url, init) })
    await shell.open(PICKER, entry)
    await customer.sees('曙光路店')
    expect([globalData.promotionChannel || undefined, shell.storage.get('orderType') || undefined]).toEqual([channel, orderType])
    expect(asked.filter(url => url.includes('marketActivityDataAdd'))).toHaveLength(reports)
  })
})

describe('how an order is got', () => {
  const place = { latitude: 30.25961, longitude: 120.13026, city: '杭州市', address_detail: '浙江省杭州市西湖区曙光路122号' }
  const checked = () => document.querySelector('.phone [role=radio][aria-checked=true]')?.textContent

  /** Fills the cart on the present menu and opens the checkout. */
  async function checksOut(customer: Awaited<ReturnType<typeof openApp>>) {
    await customer.comesTo(MENU)
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('去结算')
    await customer.sees('应付：￥')
  }

  it.each([
    ['全部门店', () => {}],
    ['去逛逛', () => shell.open('packageMy/pages/my-collect/my-collect')],
  ])('is not what a look at a delivery has left (%s)', async (way, go) => {
    const customer = await openApp('pages/index/index/index', { ...located, as: '13800000002', stored: { ...located.stored, ...place } })
    await customer.taps('外送到家')
    await customer.comesTo(MENU)
    await customer.sees('配送')
    await shell.back()
    await go()
    await customer.taps(way)
    await customer.taps('曙光路店')
    await checksOut(customer)
    expect(checked()).toBe('店内就餐')
  })

  it('is none of a group\'s, and eating in where nobody has said anything', async () => {
    const customer = await openApp(MENU, { as: '13800000001', query: { shopSn: '310038883' }, stored: { ...place, orderType: '5' } })
    await checksOut(customer)
    expect(checked()).toBe('店内就餐')
  })
})

it.each<[string, Route, string[]]>([
  ['the nearest ones', PICKER, []],
  ['a search', WEB_SEARCH, []],
  ['a map', WEB_SEARCH, ['地图']],
  ['the favourites', 'packageMy/pages/my-collect/my-collect', []],
  ['those that deliver', 'packageIndex/pages/storeChange/storeChange', []],
])('who picks another store from %s is asked before his cart is emptied', async (_, route, taps) => {
  const place = { latitude: 30.25961, longitude: 120.13026, city: '杭州市' }
  const customer = await openApp(MENU, { as: '13800000001', ...located, stored: { ...located.stored, ...place }, query: { shopSn: '310033111' } })
  await customer.taps('添加高钙鲜牛奶')
  const kept = () => (['cartDataStorage', 'orderType', 'shopSn', 'shopId', 'indexFlag'] as const).map(key => shell.storage.get(key))
  const before = kept()
  await shell.open(route)
  for (const one of taps) {
    await customer.sees('曙光路店')
    await customer.taps(one)
  }
  const store = taps.length ? '去点餐' : '曙光路店'
  await customer.taps(store)
  await customer.sees('购物车中的商品将清空')
  await customer.taps('取消')
  await customer.seesNo('购物车中的商品将清空')
  await wait(100)
  expect([customer.at(), ...kept()]).toEqual([route, ...before])
  await customer.taps(store)
  await customer.taps('确定')
  await customer.comesTo(MENU)
  await customer.sees('预计到手 ￥0.00')
  expect(customer.text()).not.toContain('购物车中的商品将清空')
})

describe('who has filled his cart at a farther store than the nearest, and starts again from the home tab', () => {
  const point = { latitude: 30.25961, longitude: 120.13026 }
  const fillCart = async (query: object, orderType: string) => {
    const customer = await openApp(MENU, { as: '13800000001', stored: { ...point, orderType }, query: { shopSn: '310033111', ...query } })
    await customer.taps('添加高钙鲜牛奶')
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    return customer
  }

  it.each([
    ['到店自取', { distance: '768m' }, '1', '黄龙时代店'],
    ['外送到家', { addressName: '湖滨花园', lng: 120.16, lat: 30.25 }, '3', '湖滨花园'],
  ])('goes on with it there if he wants to keep it: %s', async (entry, query, orderType, shown) => {
    const customer = await fillCart(query, orderType)
    await customer.taps(entry)
    await customer.taps('取消')
    await customer.comesTo(MENU)
    await customer.sees(shown)
    await customer.sees('预计到手 ￥9.8')
    expect(customer.text()).not.toContain('距离您')
  })

  it('stays where he is if he closes the question, or if that store was not to deliver', async () => {
    const customer = await fillCart({}, '1')
    await customer.taps('到店自取')
    await customer.sees('购物车中的商品将清空')
    await systemBack()
    await wait(3000)
    await customer.taps('外送到家')
    await customer.taps('取消')
    await wait(1000)
    expect(customer.at()).toBe('pages/index/index/index')
  })
})

describe('the store search', () => {
  it('asks again for a page that was lost, one at a time', async () => {
    const customer = await openApp(WEB_SEARCH)
    await customer.sees('上拉加载更多')
    control.next('/corvel/store/queryStoreListByPage', 'none')
    page().onReachBottom()
    await customer.sees('请求失败')
    page().onReachBottom()
    page().onReachBottom()
    await customer.sees('我也是有底线的~')
    expect(page().stores.list.map(({ id }) => id)).toEqual([...new Set(page().stores.list.map(({ id }) => id))])
    expect(page().stores.list).toHaveLength(18)
  })

  it('goes on with what was searched for, not with what is being typed', async () => {
    const customer = await openApp(WEB_SEARCH)
    await customer.sees('上拉加载更多')
    await customer.types('搜索', '没有这家店')
    page().onReachBottom()
    await customer.sees('我也是有底线的~')
    expect(page().stores.list).toHaveLength(18)
    page().onSearch()
    await customer.sees('没有搜索到相应的门店,换个关键词试试吧～')
  })

  it('hands the whole name of a store on to a coupon pack', async () => {
    const customer = await openApp(SEARCH, { as: '13800000001', query: { naviType: 5, id: 12 } })
    await customer.types('搜索', 'A&B馆')
    page().onSearch()
    await customer.taps('A&B馆店')
    await customer.comesTo(PACK)
    expect(query()).toMatchObject({ id: '12', storeName: 'Brenvo鲜奶吧(钱江世纪城A&B馆店)' })
  })

  it('puts its markers where the stores are, however often the map is moved', async () => {
    const customer = await openApp(WEB_SEARCH)
    await customer.sees('曙光路店')
    await customer.taps('地图')
    await customer.sees('去点餐')
    const [longitude, latitude] = findStore('8883')!.point
    for (let moves = 0; moves < 3; moves++) {
      expect(page().covers[0]!.longitude).toBeCloseTo(longitude, 4)
      expect(page().covers[0]!.latitude).toBeCloseTo(latitude, 4)
      await page()._onGetMapList({ longitude, latitude })
    }
    // no stores there, so the map keeps the old ones
    await page()._onGetMapList({ longitude: 100, latitude: 40 })
    await customer.sees('曙光路店')
  })

  it('says how far a store is from the customer, not from the place that he looks at', async () => {
    const [longitude, latitude] = findStore('310033111')!.point
    const customer = await openApp(WEB_SEARCH, { stored: { longitude: 120.13026, latitude: 30.25961 } })
    await customer.sees('曙光路店')
    await customer.taps('地图')
    await customer.sees('去点餐')
    await page()._onGetMapList({ longitude, latitude })
    await customer.sees('浙江省杭州市黄龙时代25号1层 768m')
  })

  it('leads to a menu after the phone has ended the app during a search for the mall', async () => {
    const customer = await openApp(PICKER, { ...located, stored: { ...located.stored, isMall: true, checkOrderFlag: true } })
    await shell.open(WEB_SEARCH)
    await customer.taps('黄龙时代店')
    await customer.comesTo(MENU)
  })

  it('keeps the store that was tapped on an iPhone, which looks around it again', async () => {
    const customer = await openApp(SEARCH, { as: '13800000001', phone: { platform: 'ios' } })
    await customer.sees('曙光路店')
    await customer.taps('地图')
    await customer.sees('去点餐')
    page().onTapMarker(1)
    await customer.sees('黄龙时代店')
    await vi.waitFor(() => expect(page().mapStores).toHaveLength(2))
    await customer.sees('黄龙时代店')
    await customer.taps('去点餐')
    await customer.comesTo(MENU)
    // it needn't deliver to him
    expect(shell.storage.get('shopId')).toBe('')
  })

  it.each([
    ['the cart', { mallCartFlag: true, oldStoreCode: '3112' }, { chooseStore: '{"storeCode":"8883","storeName":"Brenvo鲜奶吧(曙光路店)","oldStoreCode":"3112"}' }],
    ['the checkout', { mallCartFlag: true, checkOrderFlag: true }, { orderChooseStore: '8883' }],
    ['a goods', {}, { storeName: 'Brenvo鲜奶吧(曙光路店)', storeCode: '8883' }],
  ])('hands a store back to %s of the mall', async (_, mode, choice) => {
    const customer = await openApp('pages/index/index/index', located)
    await shell.open(MALL_PICKER)
    shell.storage.setAll({ ...mode, isMall: true })
    await shell.open(WEB_SEARCH)
    await customer.taps('曙光路店')
    await customer.comesTo('pages/index/index/index')
    for (const [key, value] of Object.entries(choice)) expect(shell.storage.get(key as keyof typeof choice)).toBe(value)
    expect(shell.storage.get('isMall')).toBeFalsy()
  })
})

/*
 * Plays customers who search for goods or scan a code on a shelf, with the menu's cart in use on
 * both pages. The first group starts from openSearch, which puts a bottle of milk at ￥8.80 into
 * the cart, so this amount is part of the totals there. The second enters through scan or opens
 * the scan page above a menu. Between them the stories change store, way of dining and promotion,
 * and check that cart and menu stay in step.
 */
import type { GoodsList } from '@/packageOrder/pages/goodsList/goodsList'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { describe, expect, it, vi } from 'vitest'
import { setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const MENU = 'packageOrder/pages/goodsList/goodsList'
const SEARCH = 'packageOrder/pages/goodsListSearch/goodsListSearch'
const SCAN = 'packageOrder/pages/goodsListScan/goodsListScan'
const FIND = '/corvel/goods/goodsShopRelation/searchGoodsByStoreCodeAndKeyword'
const STORE = '310038883'

startAtNoon()

/** Opens the search from a menu with one bottle of milk in the cart. */
async function openSearch(orderType = '1', as = '13800000001') {
  // The order type decides how the customer dines: '1' picks up at the store, '3' has it
  // delivered.
  const customer = await openApp(MENU, { as, query: { shopSn: STORE }, stored: { orderType } })
  await customer.taps('添加今日鲜牛奶 260ml')
  await customer.taps('搜索商品')
  await customer.comesTo(SEARCH)
  return {
    ...customer,
    async finds(words: string) {
      await customer.types('请输入关键词', words)
      await customer.taps('搜索')
    },
  }
}

describe('the search', () => {
  it('works on the cart of the menu and hands it back', async () => {
    const customer = await openSearch()
    await customer.finds('牛奶')
    await customer.sees('清晨从牧场出发，当天送到门店 ￥8.80')
    // Two bottles at 8.80 and one strawberry milk at 11.80 make 29.40. Taking one bottle away in
    // the menu leaves 20.60, which the search has to show when it is opened again.
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.taps('添加草莓鲜牛奶')
    await customer.sees('￥23￥29.4')
    await customer.taps('返回')
    await customer.comesTo(MENU)
    await customer.sees('预计到手 ￥23原价￥29.4')
    await customer.taps('减少今日鲜牛奶 260ml')
    await customer.taps('搜索商品')
    await customer.sees('￥18.6￥20.6')
  })

  it('puts each goods under the promotion that saves most, and back again after a choice by hand', async () => {
    const customer = await openSearch()
    await customer.finds('招牌')
    await customer.taps('选规格')
    await customer.taps('加入购物车')
    await customer.sees('￥23.8')
    await customer.taps('选规格1')
    await customer.taps('加入购物车')
    // 20 % off two of them saves more than 5 yuan off 30
    await customer.sees('￥32.8￥38.8')
    // The milk and two teas at 15.00 make 38.80; 20 % off the teas saves 6.00 and gives 32.80.
    // Without a promotion it is 38.80 again, until a third tea brings back the best one: 53.80
    // less 9.00 is 44.80.
    await customer.taps('购物车，3件')
    await customer.taps('切换活动')
    await customer.taps('不使用优惠')
    await customer.taps('确认')
    await customer.sees('￥38.8')
    await customer.taps('增加招牌鲜奶茶')
    await customer.sees('￥44.8￥53.8')
  })

  it('leaves nothing without the price on its tile when one of two is taken out, here or in the menu', async () => {
    const customer = await openSearch()
    await customer.finds('芋泥')
    await customer.taps('选规格')
    await customer.taps('加入购物车')
    await customer.taps('选规格1')
    await customer.taps('半糖')
    await customer.taps('加入购物车')
    // 20 % off two of them
    await customer.sees('￥39.2')
    await customer.taps('购物车，3件')
    // One of the two goes, and the other has to fall back to its own price of 15.90: with the milk
    // that is 24.70. The pair cost 30.40 under the promotion, hence 39.20 before.
    await customer.taps('减少芋泥波波鲜奶')
    await customer.sees('￥24.7')
    await customer.taps('增加芋泥波波鲜奶')
    await customer.sees('￥39.2')
    await shell.back()
    await customer.taps('购物车，3件')
    await customer.taps('减少芋泥波波鲜奶')
    await customer.sees('预计到手 ￥24.7')
  })

  it('shows the newest answer, keeps what it found when the next search fails, and says when there is nothing', async () => {
    const customer = await openSearch()
    // Holds the first answer back for 80 ms, so that it arrives after the second. It must not
    // replace the newer result.
    control.next(FIND, { delay: 80 })
    await customer.finds('可颂')
    await customer.finds('拿铁')
    await customer.sees('焦糖拿铁')
    await wait(100)
    expect(customer.text()).not.toContain('可颂')
    control.next(FIND, { code: 500, message: '搜索服务繁忙' })
    await customer.finds('可颂')
    await customer.sees('搜索服务繁忙')
    await customer.sees('焦糖拿铁')
    // These characters have a meaning in an address, so the words have to be encoded to reach the
    // back end as typed.
    await customer.finds('%&=#')
    await customer.sees('尚未搜索到 换个关键词试试吧')
  })

  it('shows after a long absence what was searched for, not what was being typed', async () => {
    const customer = await openSearch()
    await customer.finds('可颂')
    await customer.sees('黄油可颂')
    // Typed but not searched for. If the page took these letters on its return, 焦糖拿铁 would appear.
    await customer.types('请输入关键词', '拿')
    shell.running.front = false
    await wait(11 * 60000)
    // The spy starts just before the return, so the single request counted is the one that
    // refreshes the result after 11 minutes away.
    const found = vi.spyOn(backEnd, 'request')
    shell.running.front = true
    await vi.waitFor(() => expect(found.mock.calls.filter(([url]) => String(url).includes(FIND))).toHaveLength(1))
    await wait(500)
    await customer.sees('黄油可颂')
    expect(customer.text()).not.toContain('焦糖拿铁')
  })

  it('leaves nothing in any cart once it is ordered', async () => {
    const customer = await openSearch()
    await customer.taps('去结算')
    await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
    await customer.sees('￥8.80')
    await customer.taps('立即下单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await customer.taps('返回')
    await customer.comesTo('pages/order/orderList/orderListApp')
    // Opens the menu afresh, to show that the ordered goods aren't brought back from a stored
    // cart.
    await shell.open(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥0.00')
  })

  it('goes on at an open store, with that store\'s goods and the same cart, and takes the menu along', async () => {
    const customer = await openSearch()
    await customer.taps('返回')
    await customer.sees('预计到手 ￥8.8')
    // The store opens at 13:00 and the story plays at noon, so it is closed for now and the page
    // offers another one.
    control.next('/corvel/store/queryByStoreCode', {
      code: 200,
      message: '',
      data: { storeCode: STORE, isBusiness: 1, openTime: '13:00-14:00', longitude: 120.14, latitude: 30.26 },
    })
    await customer.taps('搜索商品')
    await customer.finds('鲜奶小馒头')
    await customer.sees('￥7.00')
    await customer.taps('本店已休息（今天13:00 开始营业）')
    await customer.taps('浙大玉泉店')
    await customer.sees('￥8.00')
    // each store has its own prices
    await customer.sees('￥9.8')
    await customer.taps('添加鲜奶小馒头')
    await customer.taps('返回')
    await customer.comesTo(MENU)
    await customer.sees('Brenvo鲜奶吧(浙大玉泉店)')
    // The cart moved along and was priced anew: the milk costs 9.80 here instead of 8.80, and with
    // the bun at 8.00 that makes 17.80.
    await customer.sees('预计到手 ￥17.8')
  })

  it('leads to what a friend has shared meanwhile, here or at another store', async () => {
    const customer = await openSearch()
    shell.storage.setAll({ latitude: 30.25961, longitude: 120.13026, city: '杭州市' })
    // What a friend shared reaches the pages through globalData. The flag is set again for the
    // second share below, to have that one handled as well.
    setGlobalData({ shareType: '1', shareId: '201', shareInitFlg: true })
    await customer.finds('可颂')
    // he must choose between pick-up and delivery first
    await customer.taps('开始点餐')
    await customer.seesNo('锡兰')
    await customer.taps('门店自提')
    await wait(100)
    await customer.taps('开始点餐')
    await customer.sees('锡兰红茶配一整杯鲜牛奶')
    await customer.taps('关闭')
    setGlobalData({ shareId: '105', shareInitFlg: true })
    await customer.finds('可颂')
    await customer.taps('门店自提')
    await wait(100)
    await customer.taps('开始点餐')
    await customer.sees('此款商品太火爆啦,已被抢完！ 香蕉鲜牛奶')
    await customer.taps('切换店铺')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
  })

  it('changes the way of dining with its store as it was tapped last, and gives up no cart unasked', async () => {
    const customer = await openSearch()
    shell.storage.setAll({ latitude: 30.26372, longitude: 120.12385, city: '杭州市' })
    setGlobalData({ shareType: '1', shareId: '601', shareInitFlg: true })
    await customer.finds('小馒头')
    // The nearest store for delivery is found 80 ms late, after the customer has tapped pick-up
    // again. The later tap has to win, and the pick-up store stays.
    control.next('/corvel/store/queryNearestEnableStore', { delay: 80 })
    await customer.taps('外送到家')
    await customer.taps('门店自提')
    await customer.taps('取消')
    await wait(100)
    await customer.sees('自提门店 Brenvo鲜奶吧(曙光路店)')
    await customer.taps('外送到家')
    // The change of store would cost him the cart, so it waits for this consent; 取消 above left
    // things as they were.
    await customer.taps('确定')
    await customer.sees('黄龙时代广场默认')
    expect((shell.pages().at(-1)!.page as GoodsList).store.shopCode).not.toBe(STORE)
    await customer.taps('开始点餐')
    await customer.taps('加入购物车')
    // the conditions of the other store
    await customer.sees('满20起送')
  })

  it('asks who is not signed in to do so, unless he has gone on', async () => {
    const customer = await openSearch()
    control.next(FIND, { code: 4404, message: '请先登录' }, 2)
    await customer.finds('可颂')
    await customer.sees('请先登录')
    await customer.taps('返回')
    // The login page opens a while after the message. He has gone back to the menu by then, so he
    // must be left there; the second time he stays and is led to it.
    await wait(1600)
    expect(customer.at()).toBe(MENU)
    await customer.taps('搜索商品')
    await customer.finds('可颂')
    await wait(1600)
    await customer.comesTo('packageIndex/pages/login/login')
    await customer.taps('同意协议')
    await wait(1000)
    await customer.taps('本机号码一键登录')
    await customer.sees('其他方式登录')
    await customer.taps('本机号码一键登录')
    await customer.comesTo(SEARCH)
    // The search that was refused is made again after the sign-in, without his typing the words
    // anew.
    await customer.sees('黄油可颂')
  })

  it('shows everything to who has it delivered, and delivers to nobody without a number', async () => {
    const customer = await openSearch('3')
    await customer.sees('双人下午茶')
    await customer.sees('满20起送')
    // Delivery starts at 20 yuan. Two bottles make 17.60 and three 26.40, so it takes both taps to
    // get to the checkout.
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.taps('增加今日鲜牛奶 260ml')
    // The account comes back with an empty number, so the checkout has to ask for one first and
    // goes on at the next tap.
    control.next('/corvel/user/get', { code: 200, message: '', data: { mobile: '' } })
    await customer.taps('去结算')
    await customer.taps('本机号码一键登录')
    await customer.taps('去结算')
    await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
  })
})

describe('a code on a shelf', () => {
  // Relaunching drops the pages that were open, so goods that are still selected after a second
  // scan come from a kept cart. The address is encoded twice, as for the coupon packs.
  const scan = (goodsId: number | '', shopCode = STORE) =>
    shell.relaunch(SCAN, { q: encodeURIComponent(encodeURIComponent(`https://m.example/?shopCode=${shopCode}&goodsId=${goodsId}`)) })

  it('shows the goods that it names, next to what was scanned before', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000001' })
    await scan(101)
    await customer.taps('加入购物车')
    await customer.sees('已选商品（1）')
    await scan(401)
    await customer.sees('黄油可颂')
    await customer.taps('加入购物车')
    await customer.sees('已选商品（2）')
    await customer.taps('去结算')
    await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
    await customer.sees('￥20.80')
  })

  it('still finds what was taken at the open store to which a closed one has led', async () => {
    const customer = await openApp('pages/index/index/index')
    // The store is reported closed three times, which covers repeated questions about it while the
    // customer moves on to another.
    control.next('/corvel/store/queryByStoreCode', { code: 200, message: '', data: { storeCode: STORE, isBusiness: 0, longitude: 120.14, latitude: 30.26 } }, 3)
    await scan(101)
    await customer.taps('本店已休息')
    await customer.taps('浙大玉泉店')
    await customer.taps('加入购物车')
    await customer.sees('已选商品（1）')
    // Takes the store from the page itself, as the customer has ended up at another one than he
    // scanned. A code of that store has to find his cart.
    await scan(401, (shell.pages().at(-1)!.page as GoodsList).store.shopCode)
    await customer.sees('已选商品（1）')
  })

  it('says when the goods has gone, or tries again', async () => {
    const customer = await openApp('pages/index/index/index')
    await scan(105)
    await customer.sees('此款商品太火爆啦,已被抢完！')
    // A menu that fails once has to offer another try, unlike goods 105 above, which is simply
    // sold out.
    control.next('/corvel/goods/getGoodsCategoryByShopCode/V2', { code: 500, message: '菜单更新中' })
    await scan(101)
    await customer.sees('菜单更新中')
    await customer.taps('重新加载')
    await customer.sees('加入购物车')
  })

  it('works on the cart of the menu below, which goes along to the store of the code', async () => {
    const customer = await openSearch()
    await customer.taps('返回')
    await shell.open(SCAN, { shopCode: STORE })
    await customer.taps('减少今日鲜牛奶 260ml')
    // Emptying the cart here has to empty it in the menu below too, which therefore shows ￥0.00.
    await customer.sees('购物车为空')
    await customer.taps('返回')
    await customer.sees('预计到手 ￥0.00')
    // A code of another store takes the menu below along. After going back, it shows that store
    // and the goods at 9.80.
    await shell.open(SCAN, { shopCode: '310033111', goodsId: 103 })
    await customer.taps('加入购物车')
    await customer.sees('已选商品（1）')
    await customer.taps('返回')
    await customer.sees('黄龙时代店')
    await customer.sees('预计到手 ￥9.8')
  })

  it('of a store that there isn\'t takes neither cart nor menu away', async () => {
    const customer = await openSearch()
    await customer.taps('返回')
    // No store has this code. The page must not touch the cart or the store of the menu before it
    // knows that the store exists.
    await shell.open(SCAN, { shopCode: '310039999' })
    await customer.sees('门店不存在')
    await customer.taps('返回')
    await customer.sees('预计到手 ￥8.8')
    await customer.sees('曙光路店')
  })

  it('costs what it says, also with more than one promotion', async () => {
    const customer = await openApp('pages/index/index/index')
    await scan(204)
    await customer.sees('￥15.90')
    await customer.taps('加入购物车')
    // The cart has to come to the 15.90 that the page announced, although more than one promotion
    // applies.
    await customer.sees('预计到手 ￥15.9')
  })
})

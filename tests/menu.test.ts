/*
 * Follows a customer through the menu of a store: filling the cart, leaving and coming back,
 * changing stores, following a friend's link, and meeting a store that is closed. openMenu starts
 * the app on the menu, then the tests tap, read the visible texts and now and then call the page
 * itself through shell.pages(). The cart outlives its page, so many tests leave or relaunch the
 * menu and compare the total afterwards. Answers that fail, come late or carry changed goods are
 * laid ready with control.next before the request is made. Times of day matter too: closed stores
 * are tested by moving the clock.
 */
import type { StoreMenu } from '@/api/records/menu'
import type { GoodsList } from '@/packageOrder/pages/goodsList/goodsList'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { findStore } from '@sandbox/stores/data'
import { describe, expect, it, vi } from 'vitest'
import { openLink } from '@/common/links'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { at, inShanghai, openApp, startAtNoon, wait } from './app'

startAtNoon()

const READ = '/corvel/goods/getGoodsCategoryByShopCode/V2'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const STORE = '310038883'
const OTHER = '310033111'
/**
 * What a test passes comes last and wins: a shopSn in query replaces STORE, and as: undefined in
 * more takes the signed-in customer away.
 */
const openMenu = (query = {}, more = {}) => openApp(MENU, { as: '13800000001', query: { shopSn: STORE, ...query }, ...more })

describe('the menu', () => {
  it('keeps the cart while the customer is away, until he agrees to lose it to another store', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('增加今日鲜牛奶 260ml')
    // One milk costs 8.80, so two are 17.60. The second is sold at half price: 8.80 + 4.40 =
    // 13.20. Later totals of 8.8 and 13.2 thus tell one milk from two.
    await customer.sees('预计到手 ￥13.2原价￥17.6')
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    await shell.open(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥13.2')
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    await openLink(`/${MENU}?shopSn=${OTHER}`)
    await customer.taps('取消')
    await customer.comesTo('pages/index/index/index')
    await shell.open(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥13.2')
    await openLink(`/${MENU}?shopSn=${OTHER}`)
    await customer.taps('确定')
    await customer.sees('黄龙时代店')
    await customer.sees('预计到手 ￥0.00')
    // Two steps back, because the link has put the other store's menu above the first one.
    await customer.taps('返回')
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    await shell.open(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥0.00')
  })

  it('opens the set meal of its banner, not the goods with the same number', async () => {
    const customer = await openMenu()
    await customer.sees('今日鲜牛奶 260ml')
    const page = shell.pages().at(-1)!.page as GoodsList
    // Gives the set meals the number 101, which is also the number in the banner. The number alone
    // can't decide any more, so the page has to go by goodsType.
    page.goodsArray = page.goodsArray.map(one => ({
      ...one,
      goodsDetailList: one.goodsDetailList?.map(goods => (goods.goodsGroupId ? { ...goods, id: 101 } : goods)),
    }))
    page.goodsSwiperClick({ goodsId: 101, goodsType: 2 })
    await customer.comesTo('packageOrder/pages/groupGoodsDetail/groupGoodsDetail')
  })

  it('does not lose a kept cart to a customer who leaves before the menu is there', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    // The menu comes 60 ms late and the customer has left by then. A page that stored its still
    // empty cart on leaving would wipe out the kept one.
    control.next(READ, { delay: 60 })
    await shell.open(MENU, { shopSn: STORE })
    await customer.taps('返回')
    await customer.comesTo('pages/index/index/index')
    await shell.open(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥8.8')
  })

  it('shows the store that the customer changes to, with its own goods', async () => {
    const customer = await openMenu({}, { as: undefined, stored: { locationAuth: 1 }, phone: { permissions: { location: 'granted' } } })
    await customer.taps('曙光路店')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    await customer.taps('黄龙时代店')
    await customer.comesTo(MENU)
    await customer.sees('黄龙时代店')
    // The chosen store's menu has to take the place of the old pages, not lie on top of them.
    expect(shell.pages()).toHaveLength(1)
    await customer.sees('展开更多已售罄商品(2件)')
  })

  it('forgets the store that was left, also when the next one can\'t be asked', async () => {
    const customer = await openMenu({ distance: '850m' })
    await customer.sees('距离您850m')
    control.next('/corvel/store/queryByStoreCode', { code: 500, message: '系统繁忙' })
    // Loads the same page again for another store, without a distance in the query. The 850m
    // belonged to the first store and must not stay beside the second, even though the request for
    // that one fails.
    void (shell.pages()[0]!.page as GoodsList).onLoad({ shopSn: OTHER })
    await customer.sees('门店信息没有加载出来')
    await customer.seesNo('850m')
    await customer.taps('点这里重新加载')
    await customer.sees('黄龙时代店')
  })

  it('goes on with what another menu above it has left', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await shell.open(MENU, { shopSn: STORE, again: 1 })
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.sees('预计到手 ￥13.2')
    // The lower menu still held one milk when it was covered. On coming back it has to take over
    // the two from the menu above, or its next change would store the old cart again.
    await shell.back()
    await customer.sees('预计到手 ￥13.2')
    // a menu that couldn't be loaded changes nothing
    control.next(READ, { code: 500, message: '菜单更新中' })
    await shell.open(MENU, { shopSn: OTHER })
    await customer.sees('菜单更新中')
    await shell.back()
    await customer.sees('预计到手 ￥13.2')
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥13.2')
    // the cart belongs to the last chosen store
    await shell.open(MENU, { shopSn: OTHER })
    await customer.taps('确定')
    await customer.taps('添加草莓鲜牛奶')
    // The lower menu was opened for STORE, but comes back as the other store with the 9.80
    // strawberry milk in its cart.
    await shell.back()
    await customer.sees('黄龙时代店')
    await customer.sees('预计到手 ￥9.8')
  })

  it('sells what waited in the cart as it is sold by now, and says what has gone', async () => {
    const customer = await openMenu()
    await customer.taps('添加草莓鲜牛奶')
    await customer.taps('现烤烘焙')
    await customer.taps('添加北海道牛奶卷')
    await customer.sees('预计到手 ￥27.8')
    // Fetches a genuine menu straight from the back end, past the app, so that single goods can be
    // changed in it before it is laid ready as the next answer.
    const { data } = await (await backEnd.request(`${READ}?shopCode=8883`)).json() as { data: StoreMenu }
    const goods = data.goodsCategoryDTOList!.flatMap(({ goodsDetailList = [] }) => goodsDetailList)
    Object.assign(goods.find(({ id }) => Number(id) === 103)!, { min: undefined, marketTimeLimitDiscountList: [] })
    Object.assign(goods.find(({ id }) => Number(id) === 406)!, { goodsStock: 0 })
    control.next(READ, { code: 200, message: '', data })
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('部分商品已售罄')
    // Before, it was 9.80 + 18.00 = 27.80. The roll is out of stock and drops out with its 18.00,
    // and the strawberry milk without its discount costs 11.80 instead of 9.80.
    await customer.sees('预计到手 ￥11.8')
  })

  it('has the prices of now, in the sheet of a goods and after a longer absence', async () => {
    const customer = await openMenu()
    const { data } = await (await backEnd.request(`${READ}?shopCode=8883`)).json() as { data: StoreMenu }
    const berry = data.goodsCategoryDTOList!.flatMap(({ goodsDetailList = [] }) => goodsDetailList).find(({ id }) => Number(id) === 103)!
    // Prices in the data are whole numbers, a hundredth of what is shown: 880 appears as ￥8.8.
    // Both fields are changed so that they agree.
    Object.assign(berry, { min: 880, marketTimeLimitDiscountList: berry.marketTimeLimitDiscountList!.map(one => ({ ...one, activityPrice: 880 })) })
    control.next(READ, { code: 200, message: '', data })
    await shell.relaunch(MENU, { shopSn: STORE, distance: '173m' })
    await customer.taps('添加草莓鲜牛奶')
    await customer.sees('预计到手 ￥8.8')
    await customer.taps('草莓鲜牛奶')
    await customer.taps('增加数量')
    await customer.taps('加入购物车')
    // The sheet asks for its goods afresh and gets the back end's own 9.80, not the 8.80 of the
    // prepared menu. It starts with the one in the cart, so one more makes 2 × 9.80 = 19.60.
    await customer.sees('预计到手 ￥19.6')

    await customer.sees('￥8.8原价')
    // the phone has no connection right after it wakes up
    control.next(READ.replace('/V2', ''), 'none')
    // After 9 minutes nothing is renewed, and both price and distance stay. After 11 the distance
    // is dropped, but the menu can't be read and the old price remains. The next return, after
    // just 1 minute, has to make up for the failed reading, and then the 8.80 is gone.
    for (const minutes of [9, 11, 1]) {
      shell.running.front = false
      await wait(minutes * 60000)
      shell.running.front = true
      await wait(500)
      expect(customer.text().includes('￥8.8原价')).toBe(minutes !== 1)
      expect(customer.text().includes('距离您173m')).toBe(minutes === 9)
    }
  })

  it('loses nothing when the system empties the phone\'s store, but what was ordered', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    // The open page still has its cart in memory and must go on from that: the next tap makes two
    // milks, not one.
    shell.storage.remove('cartDataStorage')
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.sees('预计到手 ￥13.2')
    await customer.taps('去结算')
    await customer.sees('应付：￥13.20')
    shell.storage.remove('cartDataStorage')
    // The order is still on its way when the customer goes back, so its success arrives while the
    // menu is in front. The menu must empty its cart even with nothing left in the store to
    // compare.
    control.next('/corvel/order/create', { delay: 3000 })
    await customer.taps('立即下单')
    await systemBack()
    // the menu has just stored its cart again
    shell.storage.remove('cartDataStorage')
    await wait(3000)
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.sees('商品已下单')
    await customer.sees('预计到手 ￥0.00')
  })

  it('lets go of a cart that was ordered while the customer was away, and of no other', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('去结算')
    await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
    // What the checkout is handed in the store. toMatchObject checks the named fields and lets
    // others be there.
    const { cartDataTemp } = JSON.parse(shell.storage.get('cartData'))
    expect(cartDataTemp).toMatchObject([{ wrapindex: 0, indexs: 0, fullMinusMoneyLimit: '', quantity: 1 }])
    await customer.sees('应付：￥8.80')
    control.next('/corvel/order/create', { delay: 3000 })
    await customer.taps('立即下单')
    await systemBack()
    await wait(3000)
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.sees('商品已下单')
    await customer.sees('预计到手 ￥0.00')
    // The same milk in the same number as the ordered cart. It is a new choice, though, and must
    // survive the relaunch instead of being taken for the one already paid for.
    await customer.taps('添加今日鲜牛奶 260ml')
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥8.8')
  })

  it('keeps what was put in while an order was on its way, and brings back nothing that was ordered', async () => {
    const customer = await openMenu()
    await customer.taps('招牌鲜奶茶')
    await customer.taps('加入购物车')
    await customer.taps('去结算')
    await customer.sees('应付：￥15.00')
    control.next('/corvel/order/create', { delay: 3000 })
    await customer.taps('立即下单')
    await systemBack()
    await customer.taps('添加草莓鲜牛奶')
    // Two goods at this moment: the tea, which is being ordered, and the strawberry milk added
    // since. The sheet for changing the discount is opened before the order succeeds and confirmed
    // after it, so what it remembers still has the tea in it. Confirming must leave the milk
    // alone, at 9.80.
    await customer.taps('购物车，2件')
    await customer.taps('切换活动')
    await wait(3000)
    await customer.taps('不使用优惠')
    await customer.taps('确认')
    await customer.sees('商品已下单')
    await customer.sees('预计到手 ￥9.8')
    await customer.sees('已选商品（1）')
  })

  it('adds what was chosen, and no more than there is', async () => {
    const customer = await openMenu()
    await customer.taps('现烤烘焙')
    await customer.taps('添加北海道牛奶卷')
    await customer.taps('增加北海道牛奶卷')
    await customer.taps('增加北海道牛奶卷')
    // The third roll is refused, and the total stays at 2 × 18.00 = 36.00. Two taps on less then
    // empty the cart, which shows that the refused one wasn't counted.
    await customer.sees('商品库存不足、无法继续添加商品')
    await customer.sees('预计到手 ￥36')
    await customer.taps('减少北海道牛奶卷')
    await customer.taps('减少北海道牛奶卷')
    await customer.sees('预计到手 ￥0.00')
  })

  it('shows a goods as it is in the cart, and a look at it changes nothing', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('增加今日鲜牛奶 260ml')
    await customer.taps('今日鲜牛奶 260ml')
    // The sheet opens with the two that are in the cart and puts back that number. If it added
    // them instead, there would be four.
    await customer.taps('加入购物车')
    await customer.seesNo('加入购物车')
    await customer.sees('预计到手 ￥13.2')
  })

  it('leads a friend who follows a shared goods to it, or says that it is gone', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 })
    await customer.taps('开始点餐')
    await customer.sees('锡兰红茶配一整杯鲜牛奶')
    // the menu scrolls to a shared category or goods, and shows what stands beside it
    for (const query of [{ scene: encodeURIComponent('sType=2&sId=6') }, { sType: 1, sId: 601 }]) {
      // The same kind of link comes in two forms: packed into an encoded scene, as from a scanned
      // code, or as plain parameters. Both must lead to the same porridge.
      const third = await openMenu(query)
      await third.taps('开始点餐')
      await third.sees('南瓜燕麦粥')
    }
    const other = await openMenu({ sType: 1, sId: 405 })
    await other.taps('开始点餐')
    await other.sees('此款商品太火爆啦,已被抢完！')
    await other.taps('继续选购')
    await other.seesNo('已被抢完')
  })

  const allowed = { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } as const
  // The marks of the ways to order as one string, such as "true,false", so that a test can compare
  // all of them at once, before and after.
  const marks = () => [...document.querySelectorAll('[role="radio"]')].map(way => way.getAttribute('aria-checked')).join()

  it('waits for the position of who wants a delivery, and forgets it once he has closed the question', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 }, { stored: { locationAuth: 1 }, phone: { permissions: allowed } })
    await customer.sees('开始点餐')
    // The position takes 1.5 seconds, and the sheet is closed before that. The 3 seconds of
    // waiting let it arrive, and it must no longer switch the stored order type to 3, the
    // delivery.
    const find = vi.spyOn(shell.phone, 'getPosition').mockImplementation(async () => {
      await wait(1500)
      return { latitude: 30.25961, longitude: 120.13026 }
    })
    await customer.taps('外送到家')
    await customer.sees('正在查找门店')
    await customer.taps('关闭')
    await wait(3000)
    find.mockRestore()
    expect(shell.storage.get('orderType')).not.toBe('3')
  })

  it('marks what is ordered, however often no position is found', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 }, { stored: { locationAuth: 1 }, phone: { permissions: allowed, position: null } })
    await customer.sees('开始点餐')
    const before = marks()
    for (let tries = 0; tries < 2; tries++) {
      await customer.taps('外送到家')
      // The second try puts something in the way that has to be left by a tap before the marks can
      // be compared.
      if (tries) await customer.taps('返回')
      await wait(500)
      expect(marks()).toBe(before)
    }
  })

  it('looks near a friend who has travelled, and is collected by whom has marked that before a store was found', async () => {
    // The stored position is an old one, while the phone itself is in Shanghai. Finding 人民广场店
    // proves that the phone was asked again.
    const stored = { orderType: '3', locationAuth: 1, latitude: 30.25961, longitude: 120.13026 }
    const customer = await openMenu({ sType: 1, sId: 201 }, { stored, phone: inShanghai() })
    await customer.sees('开始点餐')
    control.next('/corvel/store/queryNearlyStore', { delay: 1000 })
    await customer.taps('到店自取')
    await customer.taps('切换')
    // Checked while the nearby stores are still a second away: the pick-up must be stored without
    // waiting for them.
    expect(shell.storage.get('orderType')).toBe('1')
    await customer.sees('人民广场店')
  })

  it('says that no store is near who wants to collect in place of a delivery', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 }, { stored: { orderType: '3', latitude: 30.25961, longitude: 120.13026 } })
    await customer.sees('开始点餐')
    const before = marks()
    // Both ways of finding a store have to come back empty. If one of them named a store, the
    // message wouldn't appear and the mark would move.
    control.next('/corvel/store/queryNearlyStore', { code: 200, message: '', data: [] })
    control.next('/corvel/store/queryStoreListByPage', { code: 200, message: '', data: { list: [] } })
    await customer.taps('到店自取')
    await customer.sees('附近暂无门店')
    expect(marks()).toBe(before)
  })

  it('forgets a friend\'s link once the customer has declined its store', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await shell.open(MENU, { shopSn: OTHER, sType: 1, sId: 201 })
    await customer.taps('取消')
    await customer.sees('预计到手 ￥8.8')
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('预计到手 ￥8.8')
    // Leaves time for the sheet of the declined link to show up, as its absence would otherwise
    // prove nothing.
    await wait(500)
    expect(customer.text()).not.toContain('开始点餐')
    // a newer link counts, though it closes the question about another store
    await openLink(`/${MENU}?shopSn=${OTHER}`)
    await customer.sees('是否继续')
    await openLink(`/${MENU}?shopSn=${STORE}&sType=1&sId=201`)
    await customer.sees('开始点餐')
  })

  it('orders in the way that a friend\'s link has marked', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 })
    await customer.taps('开始点餐')
    await customer.taps('加入购物车')
    await customer.taps('去结算')
    await customer.sees('取餐时间：')
  })

  it.each([
    ['the privacy policy', { privacyConsent: false }, '', '同意并继续'],
    ['to say where he is', {}, '暂不开启', '下一步'],
  ])('leads a friend who refuses %s to the stores, and asks again only at a tap', async (_, stored, refuses, question) => {
    const customer = await openApp(MENU, { query: { sType: 1, sId: 201 }, stored })
    if (refuses) await customer.taps(refuses)
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    await customer.sees('定位服务未开启')
    await wait(500)
    expect(customer.text()).not.toContain(question)
    await customer.taps('去开启')
    await customer.sees(question)
  })

  it('waits for a shared goods, instead of opening it over what the customer does meanwhile', async () => {
    const customer = await openMenu({ sType: 1, sId: 201 })
    await customer.sees('开始点餐')
    // First the store is slow, and the customer is kept waiting with a message until the goods
    // open. Then the goods themselves are slow and he has gone to another page meanwhile: they
    // must not pop up once he is back.
    control.next('/corvel/store/queryByStoreCode', { delay: 3000 })
    await customer.taps('开始点餐')
    await customer.sees('加载中')
    await wait(3000)
    await customer.sees('锡兰红茶')
    await customer.taps('关闭')
    control.next('/corvel/goods/getSkuInfoAndSpecDataByGoodsId', { delay: 3000 })
    await customer.taps('桂花乌龙鲜奶')
    await shell.open('packageOrder/pages/nutritionCal/nutritionCal')
    await wait(3000)
    await shell.back()
    await wait(500)
    expect(customer.text()).not.toContain('加入购物车')
  })

  it('says why it can\'t be shown, and lets the customer try again', async () => {
    const customer = await openMenu()
    control.next(READ, { code: 500, message: '菜单更新中' })
    await shell.relaunch(MENU, { shopSn: STORE })
    await customer.sees('菜单更新中')
    await customer.taps('重新加载')
    await customer.sees('新鲜牛奶')
  })

  it('is read again for a customer who signs in on it, and keeps his cart', async () => {
    const customer = await openApp(MENU, { query: { shopSn: STORE } })
    await customer.taps('添加今日鲜牛奶 260ml')
    // Laid ready after the first reading, so it answers the next one. An empty menu on the screen
    // thus proves that signing in has read it again, and the 8.80 shows that the cart didn't go
    // with it.
    control.next(READ, { code: 200, message: '', data: { shopCode: STORE, goodsCategoryDTOList: [] } })
    await customer.taps('去结算')
    await customer.taps('本机号码一键登录')
    await customer.sees('这家门店还没有上架商品')
    await customer.sees('预计到手 ￥8.8')
  })

  it('survives codes that can\'t be read', async () => {
    // A cut-off character, a lone percent sign and an open brace: the first two make
    // decodeURIComponent throw, the last one JSON.parse.
    const customer = await openMenu({ q: '%E0%A4%A', scene: '%', addrInfo: '{' })
    await customer.sees('新鲜牛奶')
  })

  it('asks for a store when nobody names one', async () => {
    const customer = await openApp(MENU)
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    expect(shell.pages()).toHaveLength(1)
  })
})

describe('a closed store', () => {
  // Half a minute before midnight, when the store is closed and the next time on offer is
  // tomorrow.
  const night = at('23:59:30')

  it.each([
    ['1', '03-06(明天)', '去预定'],
    ['1', '明天', '本店已休息'],
    ['2', '03-06(明天)', '本店已休息'],
  ])('order type %s, times for %s: %s', async (orderType, time, text) => {
    const { setClock } = await import('@/common/clock')
    const customer = await openApp('pages/index/index/index', { stored: { orderType } })
    setClock(night)
    // The app and the back end have clocks of their own. Both must be set, or they would disagree
    // about which day is tomorrow.
    control.clock.set(night)
    control.next('/corvel/store/getDeliveryTime', { code: 200, message: 'success', data: [{ time }] }, 9)
    await shell.open(MENU, { shopSn: STORE, sType: 1, sId: 201 })
    await customer.sees(text)
    expect(customer.text()).not.toContain('success')
    // as a pick-up, which the sheet has marked
    await customer.taps('开始点餐')
    // The sheet orders as a pick-up even where type 2 was stored. With a dated time the goods
    // therefore open in the third row too, though the menu had said closed. The bare 明天 isn't
    // enough for that.
    await customer.sees(time === '明天' ? '本店已打烊' : '锡兰红茶')
    setClock()
  })

  it('offers others as far away as they are from the customer', async () => {
    vi.setSystemTime(at('05:00'))
    const customer = await openMenu({ shopSn: OTHER }, { stored: { orderType: '2', latitude: 30.25961, longitude: 120.13026 } })
    await customer.taps('看看附近门店')
    await customer.sees('去下单 173m')
    await customer.taps('去下单')
    // The distance shown in the list has to travel along to the menu of the store chosen there.
    await customer.sees('距离您173m')
  })

  it('is for a delivery one that is open, but brings nothing just now', async () => {
    vi.setSystemTime(at('13:30'))
    const customer = await openMenu({ shopSn: OTHER }, { stored: { orderType: '3' } })
    await customer.sees('去预定')
  })

  it('is for a delivery one that is open, but has switched deliveries off', async () => {
    const served = findStore(STORE)!
    served.isSupportDelivery = 0
    const customer = await openMenu({}, { stored: { orderType: '3' } })
    // Set back before the check, because the record belongs to the back end and a failed check
    // would otherwise leave deliveries off for the tests that follow.
    served.isSupportDelivery = 1
    await customer.sees('本店已休息')
  })

  it('that takes no orders today opens tomorrow', async () => {
    vi.setSystemTime(at('05:00'))
    const customer = await openMenu({ shopSn: '310033117' }, { stored: { orderType: '2' } })
    await customer.sees('本店已休息（明天')
  })

  // Two ways of noticing that the store has opened: a tap on a goods, or the page being shown
  // again, here by calling onShow directly.
  it.each(['添加高钙鲜牛奶', ''])('opens for who has waited on its menu (tap: "%s")', async tap => {
    vi.setSystemTime(at('05:00'))
    const customer = await openMenu({ shopSn: OTHER }, { stored: { orderType: '2' } })
    await customer.sees('本店已休息（今天07:00 开始营业）')
    vi.setSystemTime(at('07:01'))
    if (tap) await customer.taps(tap)
    else shell.pages().at(-1)!.page!.onShow?.()
    await customer.sees('去结算')
  })

  it('is asked again by a tap when nobody knew whether it takes orders for later', async () => {
    vi.setSystemTime(at('05:00'))
    const customer = await openApp('pages/index/index/index', { stored: { orderType: '1' } })
    control.next('/corvel/store/getDeliveryTime', { code: 500, message: '系统繁忙' })
    await shell.open(MENU, { shopSn: '310033111' })
    await customer.sees('本店已休息')
    // The first tap asks for the times again and turns the closed store into one that can be
    // ordered from for later. The goods is then put in by the second tap.
    await customer.taps('添加高钙鲜牛奶')
    await customer.sees('去预定')
    await customer.taps('添加高钙鲜牛奶')
    await customer.sees('￥9.8')
  })
})

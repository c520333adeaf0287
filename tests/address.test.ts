/*
 * Follows delivery addresses through the app: found on the map or in the address book, matched
 * with a store that delivers there, and used by menu, checkout and prizes. Pages pass an address
 * on partly in their query and partly in four storage entries, which `chosen` reads together. The
 * tests compare three places that can disagree: what the page shows, what the phone has stored and
 * what the sandbox holds, read with `book`. Several of them change the sandbox or the stored
 * position while a page is open, to see whether the page keeps to its own address or takes over
 * the new state.
 */
import type { AddressAdd } from '@/packageMy/pages/addressAdd/addressAdd'
import type { GoodsList } from '@/packageOrder/pages/goodsList/goodsList'
import { findMember, signOut } from '@sandbox/accounts'
import { addressesOf, mallAddressesOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { prizesOf } from '@sandbox/lotteries/prizes'
import { describe, expect, it } from 'vitest'
import { openRoute } from '@/common/links'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { simulated } from '@/simulated/phone'
import { inShanghai, openApp, startAtNoon, wait } from './app'

const HOME = 'pages/index/index/index'
const SELECT = 'packageIndex/pages/addressSelect/addressSelect'
const SEARCH = 'packageIndex/pages/addressSearch/addressSearch'
const CHANGE = 'packageIndex/pages/storeChange/storeChange'
const BOOK = 'packageMy/pages/addressList/addressList'
const FORM = 'packageMy/pages/addressAdd/addressAdd'
const MALL_FORM = 'packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const CHECKOUT = 'packageOrder/pages/orderSubmit/orderSubmit'

/**
 * A member with addresses from the start. The tests refer to three of them by id: 11, the default
 * at 曙光路122号, 12 in 湖滨花园, and 13 in Shaoxing, which is beyond the reach of `STORE`.
 */
const RICH = '13800000001'
/**
 * A member without any address at first, so a test can compare the whole book with what it has
 * just saved.
 */
const NEW = '13800000002'
const STORE = '310038883'
const permissions = { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } as const
const position = { latitude: 30.25961, longitude: 120.13026 }
const place = { ...position, city: '杭州市', address_detail: '浙江省杭州市西湖区曙光路122号' }
/**
 * The phone's permission and the app's own note `locationAuth` belong together. With the
 * permission alone the app still explains itself first, as a test of the checkout shows further
 * down.
 */
const located = { phone: { permissions }, stored: { locationAuth: 1 } } as const
/** far from all stores, but near an address */
const remote = { latitude: 30.0714, longitude: 120.6511 }

const query = () => shell.pages().at(-1)!.query
/**
 * Looks the member up anew with each call. Some tests also write through the result, for instance
 * by setting its `length` to 0, and so rely on getting the sandbox's own list.
 */
const book = (mobile: string) => addressesOf(findMember(mobile)!)
/**
 * `requestSubmit` fires the `submit` event like a press of the enter key, whereas `submit()` would
 * skip it and with it the page's own handler.
 */
const search = () => document.querySelector<HTMLFormElement>('.phone form[action=""]')!.requestSubmit()
/**
 * The order of the keys matters to the comparisons. An address from the book gives '3', '1', the
 * address and an empty text; a place found by its name gives '3', '2', an empty text and the name.
 */
const chosen = () => (['orderType', 'addrIn', 'addrInfo', 'addressLocationInfo'] as const).map(key => shell.storage.get(key))

/** Opens an address of a list to edit it. */
async function edits(customer: Customer, index: number) {
  // Waits for the list before looking for its buttons, as `index` counts those that are present,
  // starting at 0. If there are too few, the click throws.
  await customer.sees('+ 添加地址')
  document.querySelectorAll<HTMLElement>('.phone [aria-label="编辑"]')[index]!.click()
  await customer.sees('修改收货地址')
}

type Customer = Awaited<ReturnType<typeof openApp>>

/** Searches a place on the map by its name. */
async function findPlace(customer: Customer, name: string) {
  await customer.types('搜索小区、写字楼、学校', name)
  search()
  await customer.taps(name)
  // Confirms only after the name is followed directly by its province, which shows that the map
  // has taken over the place. Of the places searched this way, 人民广场 is the one in Shanghai; the
  // others lie in Zhejiang.
  await customer.sees(`${name}${name === '人民广场' ? '上海市' : '浙江省'}`)
  await customer.taps('确定')
}

startAtNoon()

describe('a delivery', () => {
  it('goes to an address that was found on the map and written down just before', async () => {
    const customer = await openApp(SELECT, { ...located, as: NEW })
    await customer.sees('没有收货地址')
    await customer.taps('+ 添加地址')
    await customer.comesTo(FORM)
    await customer.types('请输入收货人', '阿树')
    // Eleven digits, but no valid beginning. The page first complains about the empty fields and
    // gets to the format of the number once everything is filled in.
    await customer.types('请输入收货人手机号码', '12800000002')
    await customer.taps('保存收货地址')
    await customer.sees('请填写完整')
    await customer.taps('请选择收货地址')
    await findPlace(customer, '湖滨花园')
    await customer.types('例：14幢2单元503', '7幢2单元1201')
    await customer.taps('保存收货地址')
    await customer.sees('电话格式错误')
    await customer.types('请输入收货人手机号码', '13800000002')
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    // A second, impatient tap after the success. The book is later compared as a whole and must
    // hold one address, so this tap may not save another.
    await customer.taps('保存收货地址')
    await wait(1000)
    await customer.comesTo(SELECT)
    // The list must match in length too. The first address of a member becomes the default without
    // his asking for it.
    expect(book(NEW)).toMatchObject([{ name: '阿树', mobile: '13800000002', estate: '湖滨花园', address: '7幢2单元1201', city: '杭州市', district: '上城区', default: true }])

    await customer.taps('湖滨花园7幢2单元1201')
    await customer.comesTo(MENU)
    await customer.sees('湖滨花园')
    expect(chosen()).toMatchObject(['3', '1', { address: '7幢2单元1201' }, ''])
  })

  it('changes nothing where no store delivers', async () => {
    // The keys stand in the order in which `chosen` reads them, because `Object.values` is later
    // compared with its result. The choice that fails must leave all of these as they were.
    const before = { orderType: '1', addrIn: '1', addrInfo: { id: 12 } as never }
    const customer = await openApp(SELECT, { as: RICH, phone: { permissions, position: remote }, stored: { locationAuth: 1, ...before } })
    await customer.taps('浙江省绍兴市越城区鲁迅中路241号')
    await customer.sees('暂无可配送门店')
    expect([customer.at(), ...chosen()]).toEqual([SELECT, ...Object.values(before), ''])
  })

  it('does not look again for somebody who has just declined', async () => {
    const customer = await openApp(HOME, { as: RICH })
    await customer.taps('外送到家')
    await customer.taps('暂不开启')
    await customer.comesTo(SELECT)
    await customer.sees('定位未开启')
    await customer.sees('可配送收货地址')
    // He declined on the page before, so this one just states that the position is off and offers
    // his addresses. Asking again is left to his own tap on 去开启.
    await customer.seesNo('开启位置权限')
    await customer.taps('去开启')
    await customer.taps('下一步')
    await customer.taps('允许')
    await customer.taps('浙江省杭州市西湖区曙光路122号')
    await customer.comesTo(MENU)
  })

  it('goes to a place that a guest finds by its name, in whatever city he says', async () => {
    const customer = await openApp(SEARCH, { query: { city: '上海市' } })
    await customer.sees('赶紧搜索地址吧')
    await customer.types('搜索', '广场')
    search()
    await customer.sees('人民广场')
    await customer.seesNo('武林广场')
    await customer.taps('上海市')
    await customer.taps('浙江省')
    await customer.taps('杭州市')
    // The word typed before is searched again, now in the other city. A search thus depends on the
    // city chosen last, not on the one in the page's query.
    search()
    await customer.taps('黄龙时代广场')
    await customer.comesTo(MENU)
    await customer.sees('黄龙时代广场')
    await customer.sees('配送')
    expect(chosen()).toEqual(['3', '2', '', '黄龙时代广场'])
    // Kept from the menu before the store is changed. The new store's menu has to carry the same
    // name and coordinates, or the delivery would go somewhere else.
    const { lng, lat } = query()

    await customer.taps('配送')
    await customer.comesTo(CHANGE)
    await customer.taps('Brenvo鲜奶吧(浙大玉泉店)')
    await customer.comesTo(MENU)
    expect(query()).toMatchObject({ addressName: '黄龙时代广场', lng, lat })
  })
})

describe('the checkout of a delivery', () => {
  /** Searches a place, fills the cart there and opens the checkout. */
  async function deliverTo(name: string) {
    const customer = await openApp(SEARCH, { as: RICH, query: { city: '杭州市' } })
    await customer.types('搜索', name)
    search()
    await customer.taps(name)
    await customer.comesTo(MENU)
    await customer.taps('添加黑芝麻核桃鲜牛奶')
    await customer.taps('增加黑芝麻核桃鲜牛奶')
    await customer.taps('去结算')
    await customer.sees('应付：￥')
    return customer
  }

  it('fills in the default address where that is the place named by the menu', async () => {
    const customer = await deliverTo('黄龙时代广场')
    await customer.sees('曙光路122号黄龙时代广场')
  })

  it('knows that place also when the customer himself has moved on', async () => {
    const customer = await openApp(MENU, { as: RICH, stored: { ...place, orderType: '3' }, query: { shopSn: STORE, addressName: place.address_detail } })
    await customer.taps('添加黑芝麻核桃鲜牛奶')
    await customer.taps('增加黑芝麻核桃鲜牛奶')
    // Overwrites the stored position with one in Shaoxing; opening and closing another page then
    // gives the menu a chance to take it over. The checkout must still go by the place the menu
    // was opened for.
    shell.storage.setAll(remote)
    await shell.open(SEARCH)
    await shell.back()
    await customer.taps('去结算')
    await customer.sees('曙光路122号黄龙时代广场')
  })

  it('shows a phone without a valid sign-in no address; the chosen one is there again for its member', async () => {
    const customer = await deliverTo('黄龙时代广场')
    await customer.taps('曙光路122号')
    await customer.taps('湖滨花园7幢')
    // Ends the session in the sandbox, which the phone doesn't notice by itself. Sending the app
    // to the back and to the front again makes it ask, and the address has to disappear.
    signOut(findMember(RICH)!)
    shell.running.front = false
    await wait(100)
    shell.running.front = true
    await customer.seesNo('湖滨花园')
    await wait(2500)
    await customer.taps('立即下单')
    await customer.taps('本机号码一键登录')
    // This is the address he chose and not his default, so the choice was kept for him while it
    // was hidden.
    await customer.sees('湖滨花园7幢')
  })

  it('else asks for one, and offers those that the store delivers to', async () => {
    const customer = await deliverTo('浙江大学玉泉校区')
    // The place has no match in his default address, so nothing is filled in. The order is held
    // back with a message, and the list that opens offers the address at that place.
    await customer.sees('请添加收货地址')
    await customer.taps('立即下单')
    await customer.sees('请先选择收货地址')
    await customer.taps('浙江大学玉泉校区教工路门岗旁5幢')
    await customer.taps('立即下单')
    await customer.comesTo('packageOrder/pages/orderDetail/orderDetail')
    await customer.sees('教工路门岗旁5幢')
  })
})

describe('the menu of a delivery', () => {
  // `more` is spread last, so a test can replace `addressName` or add `addrInfo` while the store
  // stays the same.
  const openMenu = (more = {}) =>
    openApp(MENU, {
      as: RICH,
      phone: { permissions },
      stored: { locationAuth: 1, orderType: '3', ...place },
      query: { shopSn: STORE, addressName: place.address_detail, ...more },
    })
  // Reads the cart of the page on top, so it can be used only while a menu is there.
  const pieces = () => (shell.pages().at(-1)!.page as GoodsList).cart.totalNum

  it('changes its address, and gives up a cart only for another store, when told to', async () => {
    const customer = await openMenu()
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps(place.address_detail)
    await customer.taps('湖滨花园7幢2单元1201')
    await customer.sees('选择此地址将切换到Brenvo鲜奶吧(曙光路店)是否继续？')
    // This address belongs to the store that is already open, so the cart isn't at risk and no
    // warning may come. The piece in it is still there afterwards.
    await customer.seesNo('购物车中的商品将清空')
    await customer.taps('确认')
    await customer.seesNo('请选择你的收货地址')
    expect([pieces(), ...chosen()]).toMatchObject([1, '3', '1', { id: 12 }, ''])

    await customer.taps('湖滨花园')
    await customer.taps('浙江大学玉泉校区教工路门岗旁5幢')
    await customer.sees('购物车中的商品将清空')
    await customer.taps('取消')
    await customer.seesNo('购物车中的商品将清空')
    // Declining must leave everything as before: the cart with its one piece and the four entries.
    // The same address is then chosen again and confirmed, which changes the store and brings the
    // price down to 0.00.
    expect([pieces(), ...chosen()]).toMatchObject([1, '3', '1', { id: 12 }, ''])
    await customer.taps('浙江大学玉泉校区教工路门岗旁5幢')
    await customer.taps('确认')
    await customer.sees('Brenvo鲜奶吧(黄龙时代店)配送')
    await customer.sees('预计到手 ￥0.00')
  })

  it('leaves the cart of another one its destination, until the customer gives that cart up', async () => {
    const customer = await openMenu()
    await shell.open(MENU, { shopSn: '310033111', addressName: '湖滨花园', lng: 120.16, lat: 30.25 })
    await customer.taps('添加高钙鲜牛奶')
    await shell.back()
    // Going back would cost him the cart he has just filled for the other store. By declining he
    // keeps it, so he gets to the home page and not to the menu below, and store and destination
    // stay those of the kept cart.
    await customer.taps('取消')
    await customer.comesTo(HOME)
    expect([shell.storage.get('shopId'), shell.storage.get('addressLocationInfo')]).toEqual(['310033111', '湖滨花园'])
  })

  it('proposes for a new address where the customer is by now', async () => {
    const customer = await openMenu()
    // Moves the simulated phone to Shanghai while the menu and the stored position still say
    // Hangzhou. The form has to ask the phone, or it would propose the old place.
    Object.assign(simulated, inShanghai())
    await customer.taps(place.address_detail)
    await customer.taps('+ 添加地址')
    await customer.sees('人民大道120号 为您推荐最近的地址,请确认')
  })

  it('knows what has become of the address in use, and of no other', async () => {
    const customer = await openMenu({ addrInfo: JSON.stringify(book(RICH)[0]), addressName: '黄龙时代广场' })
    // A second menu over the first, each with an address of its own. Deleting the address used by
    // the upper one must not touch the lower one.
    await shell.open(MENU, { shopSn: STORE, addressName: place.address_detail })
    await customer.taps(place.address_detail)
    await customer.taps('湖滨花园7幢2单元1201')
    await customer.taps('确认')
    await customer.seesNo('请选择你的收货地址')
    await customer.taps('湖滨花园')
    await customer.sees('7幢2单元1201')
    await edits(customer, 1)
    await customer.taps('删除')
    await customer.taps('确定')
    await customer.seesNo('湖滨花园')
    // The deleted address stays in storage reduced to its id: `toEqual` would fail on any further
    // field with a value. So the record is known to be gone, but not shown as if it were still
    // valid.
    expect([book(RICH).some(({ id }) => id === 12), shell.storage.get('addrInfo')]).toEqual([false, { id: 12 }])
    await shell.back()
    await customer.sees('搜索商品 黄龙时代广场')
  })

  it.each([
    ['is none where no store delivers', '绍兴鲁迅故里', '暂无可配送门店', undefined],
    ['is none if the customer doesn\'t want the store that delivers there', '浙江大学玉泉校区', '是否继续？', '取消'],
    ['changes the store if he agrees', '浙江大学玉泉校区', '是否继续？', '确认'],
  ])('whose address in use was moved on another page %s', async (_, estate, told, answer) => {
    // The argument of `openMenu` below reads the book before `openApp` runs. Without the reset it
    // could get an address as the previous row has left it.
    control.reset()
    const customer = await openMenu({ addrInfo: JSON.stringify(book(RICH)[0]), addressName: '黄龙时代广场' })
    await customer.taps('添加今日鲜牛奶 260ml')
    await shell.open(FORM, { id: 11 })
    await customer.sees('曙光路122号')
    await wait(500)
    // Moves the address by writing into the form directly, which spares the way over the map. The
    // wait before lets the form finish loading, as late data would overwrite these values.
    const form = (shell.pages().at(-1)!.page as AddressAdd).form
    const { latitude, longitude, business } = book(RICH).find(address => address.estate === estate)!
    Object.assign(form.detailInfo, { latitude, longitude, business, estate })
    // the present store doesn't deliver to the new address
    if (answer) control.next('/corvel/user/address/getAddressEnableByStore/*', { code: 200, message: '', data: [[], book(RICH)] })
    await customer.taps('保存收货地址')
    await customer.sees('修改成功')
    await customer.comesTo(MENU)
    await customer.sees(told)
    if (answer) await customer.taps(answer)
    await wait(1000)
    // The new place is shown only if he agrees to the other store. In the other two rows the menu
    // is left without that address, and `addrIn` goes to '2'.
    expect(customer.text().includes(estate)).toBe(answer === '确认')
    expect(shell.storage.get('addrIn')).toBe(answer === '确认' ? '1' : '2')
  })

  it('offers in place of a closed store only those that deliver there', async () => {
    const customer = await openMenu({ addrInfo: JSON.stringify(book(RICH).find(({ id }) => id === 13)), addressName: '绍兴鲁迅故里' })
    await customer.sees('配送')
    control.next('/corvel/store/queryByStoreCode', {
      code: 200,
      message: '',
      data: { storeCode: STORE, isSupportDelivery: 0, longitude: 120.14, latitude: 30.26 },
    })
    // Has the lowest menu read its store again, now with the prepared answer that it doesn't
    // deliver. The test goes on without awaiting the call, as it watches the page for the result.
    void (shell.pages()[0]!.page as GoodsList).store.queryByStoreCode()
    await customer.taps('本店已休息')
    await customer.sees('附近没有其他门店')
  })

  it('leads to the other stores that deliver there, which know the address', async () => {
    // Here the address is encoded once more than in the other tests, and the menu must be able to
    // read both forms.
    const customer = await openMenu({ addrInfo: encodeURIComponent(JSON.stringify(book(RICH)[0])), addressName: '黄龙时代广场' })
    await customer.taps('Brenvo鲜奶吧(曙光路店)配送')
    await customer.comesTo(CHANGE)
    await customer.sees('当前地址可配送门店')
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.comesTo(MENU)
    expect(query()).toMatchObject({ shopSn: '310033111', addressName: '黄龙时代广场', tipsIndex: '4' })
    await customer.sees('Brenvo鲜奶吧(黄龙时代店)配送')
  })
})

describe('another store', () => {
  it('is offered where it isn\'t clear which one is meant, and costs no cart unasked', async () => {
    const customer = await openApp(MENU, { as: RICH, stored: place, query: { shopSn: STORE, indexFlag: 3 } })
    await customer.sees('选择门店')
    await customer.sees('正在浏览')
    // Closing the list leaves the store as it is. It is opened again by a tap on the store's name,
    // this time with something in the cart.
    await customer.taps('关闭')
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('Brenvo鲜奶吧(曙光路店)')
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('去点餐')
    await customer.taps('取消')
    // 8.8 is the price of the one bottle in the cart, so declining has kept it. After 确定 the price
    // is 0.00, and the list closes.
    await customer.sees('预计到手 ￥8.8')
    await customer.taps('去点餐')
    await customer.taps('确定')
    await customer.sees('预计到手 ￥0.00')
    await customer.seesNo('选择门店')
  })

  it('costs no cart unasked either on the page of its own', async () => {
    const customer = await openApp(MENU, { as: RICH, ...located, query: { shopSn: STORE } })
    // a goods that both stores sell
    await customer.taps('添加黑芝麻核桃鲜牛奶')
    // Declines first and agrees then, so the cart must survive the first round for the second to
    // have something to lose. Though both stores sell the goods, they aren't taken along to the
    // other one.
    for (const answer of ['取消', '确定']) {
      await shell.open('packageIndex/pages/storeSelect/storeSelectApp', { jump: 'goodList' })
      await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
      await customer.sees('购物车中的商品将清空')
      await customer.taps(answer)
      await customer.sees(answer === '取消' ? '预计到手 ￥13.8' : '预计到手 ￥0.00')
    }
    await customer.sees('Brenvo鲜奶吧(黄龙时代店)')
  })

  // The two ways of the link differ in what is asked and stored: '1' names a store for picking up
  // and sets `orderType` to '1', '0' names an address, here the default, and sets '3'.
  it.each([
    ['1', '自提门店', 'Brenvo鲜奶吧(曙光路店)', '1'],
    ['0', '收货地址', '黄龙时代广场默认', '3'],
  ])('is found for a friend who follows a link (way %s)', async (sIndex, title, shown, orderType) => {
    const customer = await openApp(MENU, { as: RICH, ...located, query: { sType: 1, sId: 201, sIndex } })
    await customer.sees(title)
    await customer.sees(shown)
    expect(shell.storage.get('orderType')).toBe(orderType)
    await customer.taps('开始点餐')
    await customer.sees('锡兰红茶配一整杯鲜牛奶')
  })

  it('is not to be had for a delivery to the end of the world', async () => {
    // `remote` is spread after `place`, so its coordinates win, while city and address text still
    // speak of Hangzhou. The search for stores must go by the coordinates.
    const customer = await openApp(MENU, { as: RICH, stored: { ...place, ...remote }, query: { shopSn: STORE, sType: 1, sId: 201 } })
    await customer.taps('外送到家')
    await customer.sees('当前位置附近暂无可配送门店')
    await customer.taps('到店自取')
    await customer.seesNo('当前位置附近暂无可配送门店')
  })
})

describe('the checkout', () => {
  // `prepare` runs after the start of the app and before the checkout is opened, so that it can
  // change the sandbox in time for the choice of an address. The cart gets four bottles: one by 添加
  // and three by 增加.
  const openCheckout = async (prepare = () => {}) => {
    const customer = await openApp(MENU, { as: RICH, stored: { ...place, locationAuth: 1, orderType: '3' }, query: { shopSn: STORE } })
    prepare()
    await customer.taps('添加今日鲜牛奶 260ml')
    for (let more = 0; more < 3; more++) await customer.taps('增加今日鲜牛奶 260ml')
    await customer.taps('去结算')
    await customer.comesTo(CHECKOUT)
    return customer
  }

  it('holds the address as the book has it', async () => {
    const customer = await openCheckout()
    await customer.taps('林小满 13800000001')
    await edits(customer, 0)
    // The `&` shows that the address reaches the form whole; unencoded in a query, it would end
    // the value there.
    await customer.sees('A&B座')
    await customer.types('请输入收货人', '林小满的同事')
    await customer.taps('保存收货地址')
    await customer.taps('关闭')
    // He hasn't chosen the address again, just closed the list. The checkout follows the change by
    // itself, as it does below when the address is deleted.
    await customer.sees('林小满的同事 13800000001')
    await customer.taps('林小满的同事')
    await edits(customer, 0)
    await customer.taps('删除')
    await customer.taps('确定')
    await customer.taps('关闭')
    await customer.sees('请添加收货地址')
  })

  it('leads back to the list from an address that was deleted elsewhere', async () => {
    const customer = await openCheckout()
    await customer.taps('林小满 13800000001')
    await customer.sees('+ 添加地址')
    // Empties the member's book while the list still shows it. The button that is tapped next
    // therefore leads to an address that no longer exists.
    book(RICH).length = 0
    document.querySelector<HTMLElement>('.phone [aria-label="编辑"]')!.click()
    await customer.sees('没有找到这个地址')
    await customer.sees('+ 添加地址')
    expect(document.querySelector('.phone [aria-label="编辑"]')).toBeNull()
  })

  it('shows an address whose change got no answer only once it has been read', async () => {
    const customer = await openCheckout()
    await customer.taps('林小满 13800000001')
    await edits(customer, 0)
    await customer.types('请输入收货人', '林小满的同事')
    // The change is carried out, but its answer and those to the next two requests are lost. The
    // app can't tell which name holds now.
    control.next('/corvel/user/address/update', { done: 'none' })
    // the next two requests get no answer either
    control.next('/corvel/user/address/*', 'none', 2)
    await customer.taps('保存收货地址')
    await customer.sees('请求失败')
    await customer.taps('返回')
    await customer.taps('确定')
    await wait(1000)
    await customer.taps('关闭')
    await customer.seesNo('请选择你的收货地址')
    // Neither the old nor the new version may be shown while it is uncertain. Once the prepared
    // failures are used up, the reload brings the changed name.
    expect(customer.text()).not.toContain('13800000001')
    await customer.taps('立即下单')
    await customer.taps('收货地址没有加载出来，重新加载')
    await customer.sees('林小满的同事 13800000001')
  })

  it('delivers to the address of its menu, whatever was ordered elsewhere meanwhile', async () => {
    // The stored address is read from the book while the arguments of `openApp` are put together,
    // so the sandbox has to be reset before that.
    control.reset()
    const customer = await openApp(MENU, { as: RICH, stored: { ...place, orderType: '3', addrIn: '1', addrInfo: book(RICH)[1] }, query: { shopSn: STORE } })
    await customer.sees('湖滨花园')
    await openRoute(`/${MENU}?shopSn=310033111`)
    await customer.taps('添加草莓鲜牛奶')
    await customer.taps('去结算')
    await customer.sees('店内就餐')
    // Two steps back close the checkout and the other store's menu. He then agrees to give up the
    // cart he filled there, and the first menu must have its own address and store again.
    await shell.back(2)
    await customer.taps('确定')
    await customer.sees('湖滨花园 Brenvo鲜奶吧(曙光路店)配送')
    for (const tap of ['添加', '增加']) await customer.taps(`${tap}黑芝麻核桃鲜牛奶`)
    await customer.taps('去结算')
    await customer.sees('7幢2单元1201')
    // an address chosen there also counts for the search and the menu
    await shell.back()
    await customer.taps('搜索商品')
    await customer.comesTo('packageOrder/pages/goodsListSearch/goodsListSearch')
    await customer.taps('去结算')
    await customer.taps('7幢2单元1201')
    await customer.taps('浙江大学玉泉校区教工路门岗旁5幢')
    // Closes the checkout and the search, so that the menu below is seen. It has to know of the
    // address although that was chosen two pages above it.
    await shell.back(2)
    await customer.sees('搜索商品 浙江大学玉泉校区')
  })

  it('knows where the customer is once he has agreed to that in the form', async () => {
    // The phone has granted the position, but the app holds no note of his consent. So its own
    // explanation comes, and the phone's question doesn't follow.
    const customer = await openApp(MENU, { as: RICH, phone: { permissions }, stored: { orderType: '3', addrIn: '2' }, query: { shopSn: STORE } })
    await shell.open(CHECKOUT, { shopSn: STORE })
    await customer.taps('林小满 13800000001')
    await customer.taps('+ 添加地址')
    await customer.taps('请选择收货地址')
    await customer.taps('下一步')
    await customer.sees('在地图上选择地址')
    expect([shell.storage.get('latitude'), shell.storage.get('city')]).toEqual([position.latitude, '杭州市'])
  })

  it('proposes no address to which the store does not deliver', async () => {
    // Makes 13 the default and takes that from all the others, so there is just one. As `STORE`
    // doesn't deliver there, the checkout must not fill it in.
    const customer = await openCheckout(() => book(RICH).forEach(address => { address.default = address.id === 13 }))
    await customer.sees('请添加收货地址')
  })
})

describe('the address book', () => {
  it('takes a number as it was copied', async () => {
    const customer = await openApp(FORM, { as: NEW, ...located })
    await customer.types('请输入收货人手机号码', '+86 138-0000-0002')
    // Country code, space and hyphens are dropped, which leaves the eleven digits. Field and form
    // are both checked, as the one is what he sees and the other what will be saved.
    expect(document.querySelector<HTMLInputElement>('.phone [type=tel]')!.value).toBe('13800000002')
    expect((shell.pages().at(-1)!.page as AddressAdd).form.detailInfo.mobile).toBe('13800000002')
  })

  // A refusal says nothing about an existing default, so the switch stays off and that default
  // isn't replaced by accident. Just the successful answer without data means that there is none,
  // and then the new address is proposed as the default.
  it.each([
    ['refused', { code: 500, message: '系统繁忙' }, false],
    ['that there is none', { code: 200, message: 'success' }, true],
  ])('makes a new address the default only where that is wanted; asked for the old one, it answers: %s', async (_, answer, isDefault) => {
    const customer = await openApp(BOOK, { as: RICH, ...located })
    control.next('/corvel/user/address/getDefaultAddress', answer)
    await customer.taps('新增收货地址')
    await customer.sees('设为默认地址')
    // Lets the answer arrive before the switch is read. Otherwise an off could be its state before
    // the answer.
    await wait(100)
    expect(document.querySelector('.phone [role=switch]')!.getAttribute('aria-checked')).toBe(String(isDefault))
  })

  it('leaves the default as it is when its owner signs in while he writes a new address', async () => {
    const customer = await openApp(FORM, located)
    await customer.types('请输入收货人', '林小满')
    await customer.types('请输入收货人手机号码', RICH)
    await customer.taps('请选择收货地址')
    await findPlace(customer, '武林广场')
    await customer.types('例：14幢2单元503', '3号')
    await customer.taps('保存收货地址')
    await customer.taps('本机号码一键登录')
    await expect.poll(isSignedIn).toBe(true)
    // The first tap led to the sign-in instead of saving, and what was written has to be there
    // still. As a guest he was taken to have no default address, but the member he turns out to be
    // has one, 11, and it must stay the default.
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    expect(book(RICH).filter(address => address.default)).toMatchObject([{ id: 11 }])
  })

  it('has a new address once, also when nobody answered, and none for who isn\'t signed in any more', async () => {
    const customer = await openApp(BOOK, { as: RICH, ...located })
    await customer.taps('新增收货地址')
    await customer.comesTo(FORM)
    await customer.types('请输入收货人', '林小满')
    await customer.types('请输入收货人手机号码', RICH)
    await customer.taps('请选择收货地址')
    await findPlace(customer, '武林广场')
    await customer.types('例：14幢2单元503', '3号')
    const before = book(RICH).length
    // The address is created, but nobody says so. The app must find out by itself: it reports
    // success, and the book has grown by exactly one, so it wasn't simply sent again.
    control.next('/corvel/user/address/create', { done: 'none' })
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    await wait(1000)
    await customer.sees('武林广场3号')
    expect(book(RICH)).toHaveLength(before + 1)
    signOut(findMember(RICH)!)
    shell.running.front = false
    await wait(100)
    shell.running.front = true
    await customer.seesNo('武林广场3号')
  })

  it('hands an address within reach of a store to the page below', async () => {
    const customer = await openApp(HOME, { as: RICH })
    // The list hands its choice over by setting `consignInfo` on the page below it, so that page
    // is held on to before the list opens.
    const below = shell.pages()[0]!.page as { consignInfo?: { id: number } }
    await shell.open(BOOK, { shopSn: STORE })
    await customer.sees('超出配送范围')
    // Out of the store's reach, so this tap must neither choose the address nor close the list;
    // the next tap still needs it.
    await customer.taps('绍兴鲁迅故里12号')
    await customer.taps('湖滨花园7幢2单元1201')
    await customer.comesTo(HOME)
    expect(below.consignInfo?.id).toBe(12)
  })

  it('sends a prize to a new address, once that is confirmed', async () => {
    // Goes as far as the question whether to send the prize there. It is used twice, because
    // agreeing and declining each need a start of their own.
    const write = async () => {
      const customer = await openApp(FORM, { as: NEW, ...located, query: { lotteryRecordId: 700 } })
      await customer.types('请输入收货人', '阿树')
      await customer.types('请输入收货人手机号码', NEW)
      await customer.taps('请选择收货地址')
      await findPlace(customer, '人民广场')
      await customer.types('例：14幢2单元503', '8楼')
      await customer.taps('保存收货地址')
      await customer.sees('提交后将无法修改，请谨慎选择')
      return customer
    }
    const customer = await write()
    await customer.sees('上海市黄浦区人民大道120号人民广场8楼')
    await customer.taps('确认')
    await customer.sees('保存成功')
    expect(prizesOf(findMember(NEW)!)[0]).toMatchObject({ addressName: '阿树', addressProvince: '上海市', addressDistrict: '黄浦区', addressAddress: '8楼' })
    await (await write()).taps('取消')
    await customer.comesTo('packageActivity/pages/bill/addressSelect/addressSelect')
    // Declining keeps the prize open but not the address from being saved: the book holds it, and
    // the page that follows lets him choose for the same prize. The number 700 comes back as text,
    // as it went through a query.
    expect([query(), book(NEW).length]).toEqual([{ from: 'lotteryRecord', lotteryRecordId: '700' }, 1])
  })
})

describe('the mall\'s address book', () => {
  it('writes a street once where the map knows no name', async () => {
    const customer = await openApp(MALL_FORM, { as: NEW, ...located })
    // Answers with a street but without the name of a place. Province, city and district stand at
    // the beginning of `shop_address` as well, and must be cut off, as the form has them in a
    // field of their own.
    control.next('/corvel/store/getCurrentCity', {
      code: 200,
      message: '',
      data: { shop_province: '浙江省', shop_city: '杭州市', shop_area: '上城区', shop_address: '浙江省杭州市上城区东坡路9号' },
    })
    await customer.taps('在地图上选择')
    await customer.sees('东坡路9号')
    await customer.taps('确定')
    await expect.poll(() => document.querySelector<HTMLTextAreaElement>('.phone textarea')!.value).toBe('东坡路9号')
  })

  it('saves no address without the codes of its region', async () => {
    const customer = await openApp(MALL_FORM, { as: NEW, ...located })
    // Makes two readings of the regions fail, so that their codes are still unknown at the first
    // saving. That one is refused and leaves the book empty; the second reads the regions again
    // and goes through without any new input.
    control.next('/corvel/system/area/getAllAreaInfoCache', 'none', 2)
    await customer.types('请输入收货人', '阿树')
    await customer.types('请输入收货手机号', NEW)
    await customer.taps('在地图上选择')
    await findPlace(customer, '湖滨花园')
    await customer.taps('保存收货地址')
    await customer.sees('省市区没有加载出来')
    expect(mallAddressesOf(findMember(NEW)!)).toEqual([])
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    expect(mallAddressesOf(findMember(NEW)!)).toMatchObject([{ provinceCode: '330000', cityCode: '330100', districtCode: '330102' }])
  })

  it('takes the region from the map, and an address in a city without districts', async () => {
    const customer = await openApp(MALL_FORM, { as: NEW, ...located })
    await customer.types('请输入收货人', '阿树')
    await customer.types('请输入收货手机号', NEW)
    await customer.taps('在地图上选择')
    await findPlace(customer, '湖滨花园')
    await customer.sees('浙江省-杭州市-上城区')
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    await shell.relaunch(MALL_FORM)
    // Waits until the first success message is gone. It would otherwise be taken for that of the
    // second address.
    await customer.seesNo('新增成功')
    await customer.types('请输入收货人', '阿树')
    await customer.types('请输入收货手机号', NEW)
    await customer.types('例：14幢2单元503', '1号')
    await customer.taps('请选择省市区')
    await customer.taps('广东省')
    await customer.taps('东莞市')
    await customer.taps('确定')
    // A city without districts is shown in the third place once more, but saved with an empty
    // `district`, as the comparison below requires.
    await customer.sees('广东省-东莞市-东莞市')
    await customer.taps('保存收货地址')
    await customer.sees('新增成功')
    expect(mallAddressesOf(findMember(NEW)!)).toMatchObject([
      { provinceCode: '330000', cityCode: '330100', districtCode: '330102', address: '东坡路7号湖滨花园' },
      { city: '东莞市', cityCode: '441900', district: '', address: '1号' },
    ])
  })
})

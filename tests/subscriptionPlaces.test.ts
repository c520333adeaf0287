/*
 * Checks how a subscription gets its store for pick-up and its address for delivery, without the
 * real pages around them. A small page object holds the two models and a screen draws the sheets
 * of both, so the tests call the models directly and tap in the sheets. find proposes something by
 * itself, open lets the customer choose, and a confirmed choice has to win when the two overlap or
 * repeat. The screen must be set before the app is opened.
 */
import type { Stored } from '@/stored'
import { findMember } from '@sandbox/accounts'
import { addressesOf } from '@sandbox/accounts/addresses'
import { control } from '@sandbox/control'
import { beforeAll, describe, expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import { ChoseAddr } from '@/features/subscription/choseAddr'
import ChoseAddrSheets from '@/features/subscription/ChoseAddr.vue'
import { ChoseShop } from '@/features/subscription/choseShop'
import ChoseShopSheet from '@/features/subscription/ChoseShop.vue'
import * as shell from '@/shell'
import { Page, usePage } from '@/shell/page'
import { setScreens } from '@/shell/stack'
import { simulated } from '@/simulated/phone'
import { inShanghai, openApp, startAtNoon, wait } from './app'

const RICH = '13800000001'
const NEW = '13800000002'
const STORES = '/corvel/zqg/activity/info/storeList'
const here: Partial<Stored> = {
  locationAuth: 1,
  latitude: 30.25961,
  longitude: 120.13026,
  city: '杭州市',
  address: '浙江省杭州市西湖区',
  address_detail: '浙江省杭州市西湖区曙光路122号',
}

/** Replaces the pages that sell and change subscriptions. */
class Subscription extends Page {
  /**
   * Gets a name whenever `shops` reports a store, so its length also shows that a repeated find
   * has reported nothing.
   */
  told: string[] = []
  shops = new ChoseShop(this, () => 81, ({ storeName }) => this.told.push(storeName))
  places = new ChoseAddr(this, () => 81)
}
const Screen = defineComponent(() => {
  const page = usePage(Subscription)
  return () => [h(ChoseShopSheet, { shops: page.shops }), h(ChoseAddrSheets, { places: page.places })]
})

startAtNoon()
beforeAll(() => setScreens(() => Screen))

async function open(as?: string, more: Parameters<typeof openApp>[1] = {}) {
  // `more` replaces `stored` as a whole: with `stored: {}` nothing of `here` is left, and the app
  // knows no place.
  const customer = await openApp('packageActivity/pages/cycleBuy/cycleBuy', { as, stored: here, ...more })
  return { customer, page: shell.pages().at(-1)!.page as Subscription }
}
/**
 * requestSubmit fires the submit event, as the enter key in the field does; submit() would pass
 * the handlers by.
 */
const search = () => document.querySelector<HTMLFormElement>('.phone form[action=""]')!.requestSubmit()

describe('the store of a subscription', () => {
  it('is the nearest one until another is confirmed', async () => {
    const { customer, page: { shops, told } } = await open(RICH)
    await shops.find()
    void shops.open()
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('关闭')
    expect(shops.store?.storeName).toBe('Brenvo鲜奶吧(曙光路店)')
    void shops.open()
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('确定')
    await customer.seesNo('选择门店')
    // Another search must leave the confirmed 黄龙时代店 alone, hence two names in `told` and not
    // three.
    await shops.find()
    expect(told).toEqual(['Brenvo鲜奶吧(曙光路店)', 'Brenvo鲜奶吧(黄龙时代店)'])
  })

  it('stays as it is while the customer only looks around', async () => {
    const { customer, page: { shops, told } } = await open(RICH)
    void shops.open()
    await customer.sees('附近的门店')
    // No find has run here, so no store is marked and 确定 has nothing to confirm. A search word
    // without hits doesn't mean that there is no store at all, so `none` stays false.
    await customer.taps('确定')
    await customer.sees('请选择门店')
    await customer.types('搜索', '没有这家店')
    search()
    await customer.sees('没有搜索到相应的门店，换个关键词或者城市试试吧～')
    expect([told, shops.none]).toEqual([[], false])
  })

  it('is not replaced by the nearest one that was found too late', async () => {
    const { customer, page: { shops, told } } = await open(RICH)
    control.next(STORES, { delay: 3000 })
    const late = shops.find()
    // Lets the request of find go out first, so that it takes the delay and not the list for the
    // sheet. Its late answer arrives after 黄龙时代店 was confirmed and must be dropped.
    await wait(1)
    void shops.open()
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('确定')
    await wait(3000)
    await late
    expect(told).toEqual(['Brenvo鲜奶吧(黄龙时代店)'])
  })

  it('is near the customer, who has travelled since the app has found him', async () => {
    // The stored place is in Hangzhou and the phone is in Shanghai; both searches must go by the
    // phone.
    const { page: { shops, places } } = await open(NEW, { phone: inShanghai() })
    await Promise.all([shops.find(), places.find()])
    expect(shops.store?.storeName).toBe('Brenvo鲜奶吧(人民广场店)')
    expect(places.address).toMatchObject({ city: '上海市', shopName: 'Brenvo鲜奶吧(人民广场店)' })
  })

  it.each([
    ['is looked for again when the customer has travelled on an open page', false, '人民广场店'],
    ['stays when he has chosen it himself', true, '曙光路店'],
  ])('%s', async (_, chosen, name) => {
    // Takes the permissions from inShanghai() but not the position, so the search starts out in
    // Hangzhou. The customer moves with Object.assign below, while the page stays open.
    const { customer, page: { shops } } = await open(NEW, { phone: { permissions: inShanghai().permissions } })
    await shops.find()
    expect(shops.store?.storeName).toContain('曙光路店')
    if (chosen) {
      void shops.open()
      await customer.sees('附近的门店')
      // find has already marked 曙光路店, so 确定 needs no tap on a store. Confirming turns the proposal
      // into his own choice, which the search after eleven minutes must not change.
      await customer.taps('确定')
    }
    Object.assign(simulated, inShanghai())
    await wait(11 * 60000)
    await shops.find()
    expect(shops.store?.storeName).toContain(name)
  })

  it('isn\'t one that was marked the last time, but not confirmed', async () => {
    const { customer, page: { shops, told } } = await open(RICH, { phone: { permissions: inShanghai().permissions } })
    void shops.open()
    await customer.taps('Brenvo鲜奶吧(黄龙时代店)')
    await customer.taps('关闭')
    // Holds up the second opening, so that 确定 is tapped while the sheet is still loading. A mark
    // left over from the first time would be confirmed here.
    control.next('/corvel/store/getCurrentCity', { delay: 3000 })
    void shops.open()
    await customer.taps('确定')
    await customer.sees('请选择门店')
    expect(told).toEqual([])
  })

  it('can be found in a city by somebody who doesn\'t say where he is', async () => {
    const { customer, page: { shops } } = await open(RICH, { stored: {}, phone: { locationService: false } })
    await shops.find()
    // Not knowing where the customer is differs from knowing that no store is there, so `store` is
    // empty but `none` stays false.
    expect([shops.store, shops.none]).toEqual([undefined, false])
    void shops.open()
    await customer.sees('定位服务未开启，')
    await customer.taps('搜索')
    await customer.taps('上海市')
    await customer.taps('上海市')
    control.next(STORES, { code: 500, message: '系统繁忙' })
    await customer.sees('附近的门店')
    search()
    await customer.sees('系统繁忙')
    await customer.taps('重新加载')
    await customer.taps('Brenvo鲜奶吧(徐家汇店)')
    await customer.taps('确定')
    expect(shops.store?.storeName).toBe('Brenvo鲜奶吧(徐家汇店)')
  })
})

describe('the address of a subscription', () => {
  it('is the default one until another is chosen, and follows the book', async () => {
    const { customer, page: { places } } = await open(RICH)
    await places.find()
    expect(places.address).toMatchObject({ id: 11, supportDelivery: true, shopName: 'Brenvo鲜奶吧(曙光路店)' })
    void places.open()
    await customer.sees('无法配送的地址')
    await customer.taps('湖滨花园7幢2单元1201')
    await customer.sees('选择此地址将切换到浙江省杭州市上城区7幢2单元1201是否继续？')
    await customer.taps('确认')
    await customer.seesNo('选择收货地址')
    expect(places.address).toMatchObject({ id: 12, shopCode: '310038883' })

    void places.open()
    await customer.sees('湖滨花园')
    // The second of these buttons belongs to address 12, the chosen one. After the edit it must
    // show the new name and keep its store.
    document.querySelectorAll<HTMLElement>('.phone [aria-label="编辑"]')[1]!.click()
    await customer.sees('修改收货地址')
    await customer.types('请输入收货人', '林小满的同事')
    await customer.taps('保存收货地址')
    await customer.sees('林小满的同事')
    expect(places.address).toMatchObject({ id: 12, name: '林小满的同事', shopCode: '310038883' })
    // Not awaited, since the question it asks is answered by the tap below. Deleting the chosen
    // address leaves none chosen.
    void places.remove(places.sheet.near.find(({ id }) => id === 12)!)
    await customer.taps('确定')
    await customer.sees('删除成功')
    expect(places.address).toBeUndefined()
  })

  it('can be where the customer is, though the app hasn\'t looked for him yet', async () => {
    const {
      customer,
      page: { places },
    } = await open(RICH, { stored: { locationAuth: 1 }, phone: { permissions: { ...simulated.permissions, location: 'granted' } } })
    await places.find()
    void places.open()
    await customer.taps('曙光路122号')
    await customer.seesNo('选择收货地址')
    expect(places.address).toMatchObject({ city: '杭州市', unshopFlag: false })
  })

  it.each([
    ['a store delivers', {}, { shopName: 'Brenvo鲜奶吧(曙光路店)', unshopFlag: false }],
    ['no store delivers', { latitude: 30.0714, longitude: 120.6511 }, { unshopFlag: true }],
  ])('is where the customer is when the book is empty, and says whether %s there', async (_, position, served) => {
    const { page: { places } } = await open(NEW, { stored: { ...here, ...position } })
    await places.find()
    // toEqual compares the whole object, so an `id`, or a store where none delivers, would fail.
    // Spreading `false` adds nothing, so the second case expects no `shopCode` and no `openTime`.
    expect(places.address).toEqual({
      city: '杭州市',
      address: '浙江省杭州市西湖区',
      addressInfo: '曙光路122号',
      ...served,
      ...('shopName' in served && { shopCode: '310038883', openTime: expect.any(String) }),
    })
  })

  it('can be a place that is found by its name; what fails is told and changes nothing', async () => {
    const { customer, page: { places } } = await open()
    void places.open()
    await customer.sees('登录后可使用已保存的收货地址')
    await customer.taps('请输入你的收货地址')
    await customer.types('请输入你的收货地址', '广场')
    search()
    // Meets the first tap on 武林广场, which must leave the address unset; the second tap gets a
    // regular answer and sets it.
    control.next('/corvel/zqg/common/listDeliveryShop', { code: 500, message: '系统繁忙' })
    await customer.taps('武林广场')
    await customer.sees('系统繁忙')
    expect(places.address).toBeUndefined()
    await customer.taps('武林广场')
    await customer.seesNo('选择收货地址')
    expect(places.address).toMatchObject({ city: '杭州市', addressInfo: '武林广场' })
  })

  it('can be made the default one where there is none', async () => {
    const { customer, page: { places } } = await open(RICH)
    void places.open()
    await customer.sees('湖滨花园')
    await customer.seesNo('设为默认')
    const book = addressesOf(findMember(RICH)!)
    // Takes the default away behind the app's back, so the sheet has to be opened again before it
    // offers 设为默认. The tap then marks the third of the four addresses.
    book[0]!.default = false
    void places.open()
    await customer.taps('设为默认')
    await customer.sees('设为默认值成功')
    expect(book.map(({ default: isDefault }) => !!isDefault)).toEqual([false, false, true, false])
  })
})

import type { Component } from 'vue'
import type { Route } from '@/pageTable'
import { afterEach, expect, it } from 'vitest'
import { createApp, defineComponent, h, nextTick } from 'vue'
import { globalData, resetGlobalData } from '@/globalData'
import * as shell from '@/shell'
import Phone from '@/shell/Phone.vue'
import { clearStack, setScreens } from '@/shell/stack'
import Tabbar from './tabbar.vue'

const HOME = 'pages/index/index/index'
const ORDERS = 'pages/order/orderList/orderListApp'
const MY = 'pages/my/my-index/my-index'
const MALL = 'packageMall/pages/diyPage/diyPage'
const CODE = 'pages/my/vipCode/vipCode'

let asked = 0
const page = (props?: Record<string, unknown>) => defineComponent({ render: () => props ? h(Tabbar, props) : h('p') })
const screens: Partial<Record<Route, Component>> = {
  [HOME]: page({ activeIdx: 0 }),
  [MY]: page({ activeIdx: '3' }),
  [ORDERS]: page({ activeIdx: '2', variant: 'orders', onMemberCode: () => asked++ }),
  [MALL]: page(),
  [CODE]: page(),
}
setScreens(route => screens[route]!)

let close = () => {}
afterEach(() => close())

async function start(route: Route) {
  const root = document.createElement('div')
  document.body.append(root)
  const app = createApp(Phone)
  app.mount(root)
  close = () => { clearStack(); app.unmount(); root.remove(); resetGlobalData(); shell.storage.clear() }
  await shell.relaunch(route)
}

const bar = () => document.querySelector(`[data-route="${shell.pages().at(-1)!.route}"]`)!
const open = () => shell.pages().map(({ route }) => route)
async function tap(text: string) {
  const button = [...bar().querySelectorAll<HTMLElement>('nav button')].find(it => (it.getAttribute('aria-label') ?? it.textContent) === text)
  button!.click()
  await new Promise(resolve => setTimeout(resolve, 20))
}

it('starts the tab pages afresh and opens the others on top', async () => {
  await start(HOME)
  expect(bar().querySelector('[aria-current]')?.textContent).toBe('首页')
  await tap('积分商城')
  expect(open()).toEqual([HOME, MALL])
  expect(shell.pages().at(-1)!.query).toEqual({ pageType: '2' })
  await shell.back()
  await tap('会员码')
  expect(open()).toEqual([HOME, CODE])
  await shell.back()
  shell.storage.set('orderListPageMark', 'orderListPage')
  await tap('订单')
  expect(open()).toEqual([ORDERS])
  expect(shell.storage.get('orderListPageMark')).toBe('')
})

it('lets the order tab decide about the member code, and switches tabs from there', async () => {
  await start(ORDERS)
  expect(bar().querySelector('[aria-current]')?.textContent).toBe('订单')
  await tap('会员码')
  expect([asked, open()]).toEqual([1, [ORDERS]])
  await tap('会员商城')
  expect(open()).toEqual([ORDERS, MALL])
  await shell.back()
  await tap('我的')
  expect(open()).toEqual([MY])
})

it('marks "我的" while there is a newer app', async () => {
  await start(HOME)
  globalData.needUpdate = true
  await nextTick()
  expect(bar().querySelector('.dot')?.parentElement?.textContent).toBe('我的')
  globalData.needUpdate = false
  await nextTick()
  expect(bar().querySelector('.dot')).toBeNull()
})

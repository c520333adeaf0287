/*
 * Opens the routes in the page table under each form listed in FORMS and requires the same visible
 * text and logged errors as under 'plain'. For that, open starts the app at a fixed hour and sets
 * the form, then wordsOf relaunches one route at a time and turns it into a string to compare. A
 * second table makes single requests fail as busy and checks that the page reports this and
 * doesn't claim an empty list.
 */
import type { Form } from '@sandbox/forms'
import type { Route } from '@/pageTable'
import { control } from '@sandbox/control'
import { FORMS } from '@sandbox/forms'
import { expect, it, vi } from 'vitest'
import { pageTable } from '@/pageTable'
import { relaunch } from '@/shell'
import { clearMessages } from '@/shell/messages'
import { at, customer, openApp, startAtNoon, wait } from './app'

startAtNoon()

const located = { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } } as const
const query = { g: 7001, goodsId: 7001, activityId: 8, code: 901, shopSn: '310038883', pageCid: 301 }

/**
 * The clock goes back to 12:00 on every call, so that texts that depend on the time can't differ
 * between two runs.
 */
async function open(form: Form, member?: string): Promise<void> {
  vi.setSystemTime(at('12:00'))
  await openApp('pages/index/index/index', { as: member, stored: { locationAuth: 1 }, phone: located })
  control.vary(form)
}

/** The text of a page after some ms, and the errors logged until then. */
async function wordsOf(route: Route, ms: number): Promise<string> {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Spying again on console.error can hand back the spy of the previous route with its calls,
  // which would count as errors of this one.
  errors.mockClear()
  clearMessages()
  await relaunch(route, { ...query, orderNo: route.startsWith('packageMall') ? 'sc88830032' : 'mm88830005' })
  await vi.dynamicImportSettled()
  await wait(ms)
  return [route, customer.text(), ...errors.mock.calls.map(call => String(call.at(-1)))].join('\n')
}

it.each([
  ['a guest', undefined],
  ['a member who has nothing yet', '13800000002'],
  ['one who has everything', '13800000001'],
  ['one with orders', '13800000005'],
])('every page says the same to %s, in whichever form the back end writes', async (_, member) => {
  const routes = [...pageTable.values()].map(({ route }) => route)
  const plain = new Map<Route, string>()
  await open('plain', member)
  for (const route of routes) plain.set(route, await wordsOf(route, 200))
  // The reference is left out by position, so 'plain' has to stay first in FORMS.
  for (const form of FORMS.slice(1)) {
    const others: Route[] = []
    await open(form, member)
    for (const route of routes) {
      if (await wordsOf(route, 200) !== plain.get(route)) others.push(route)
    }
    // compares again with a longer wait, in case the machine was busy
    for (const route of others) {
      await open('plain', member)
      const expected = await wordsOf(route, 3000)
      await open(form, member)
      // A soft failure lets the remaining routes run, and the prefix names the form in the report.
      expect.soft(`${form}: ${await wordsOf(route, 3000)}`).toBe(`${form}: ${expected}`)
    }
  }
}, 600000)

it.each([
  ['favourite stores', 'packageIndex/pages/storeSelect/storeSelectApp', '/corvel/store/collect/query', '赶紧去收藏'],
  ['comments', 'packageMall/pages/goodsDetail/goodsDetail', '/corvel/mall/mallGoodsComment/listComments', '0条评价'],
  ['coupons', 'packageMy/pages/my-coupon/my-coupon', '/corvel/coupon/query2', '全部 0'],
  ['goods in the cart', 'packageMall/pages/diyShoppingCart/diyShoppingCart', '/corvel/mall/mallCarts/getUserCarts', '（0）'],
] as const)('nobody reads that there are no %s because the back end is busy', async (_, route, path, none) => {
  await openApp('pages/index/index/index', { as: '13800000001', stored: { locationAuth: 1 }, phone: located })
  control.next(path, 'busy', 9)
  await relaunch(route, query)
  await customer.sees('系统繁忙')
  // The extra time lets a wrong empty text that arrives after the error still show up.
  await wait(500)
  expect(customer.text()).not.toContain(none)
})

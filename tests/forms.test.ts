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

/** What every page says, with the errors that it met. */
async function read(form: Form, member?: string): Promise<[Form, Route, string][]> {
  vi.setSystemTime(at('12:00'))
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  await openApp('pages/index/index/index', { as: member, stored: { locationAuth: 1 }, phone: located })
  control.vary(form)
  const told: [Form, Route, string][] = []
  for (const { route } of pageTable.values()) {
    clearMessages()
    await relaunch(route, { ...query, orderNo: route.startsWith('packageMall') ? 'sc88830032' : 'mm88830005' })
    await vi.dynamicImportSettled()
    await wait(200)
    told.push([form, route, [customer.text(), ...errors.mock.calls.map(call => String(call.at(-1)))].join('\n')])
    errors.mockClear()
  }
  return told
}

it.each([
  ['a guest', undefined],
  ['a member who has nothing yet', '13800000002'],
  ['one who has everything', '13800000001'],
  ['one with orders', '13800000005'],
])('every page says the same to %s, in whichever form the back end writes', async (_, member) => {
  const plain = await read('plain', member)
  for (const form of FORMS.slice(1)) {
    const told = await read(form, member)
    const other = [...told.keys()].filter(page => told[page]![2] !== plain[page]![2])
    // only the pages that differ: all of them would be too much to read
    expect.soft(other.map(page => told[page])).toEqual(other.map(page => [form, ...plain[page]!.slice(1)]))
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
  await wait(500)
  expect(customer.text()).not.toContain(none)
})

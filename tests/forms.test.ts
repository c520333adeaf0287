import type { Form } from '@sandbox/forms'
import type { Route } from '@/pageTable'
import { control } from '@sandbox/control'
import { FORMS } from '@sandbox/forms'
import { expect, it, vi } from 'vitest'
import { pageTable } from '@/pageTable'
import { relaunch } from '@/shell'
import { clearMessages } from '@/shell/messages'
import { customer, openApp, startAtNoon, wait } from './app'

startAtNoon()

const query = { g: 7001, goodsId: 7001, activityId: 8, code: 901, shopSn: '310038883', pageCid: 301 }

/** What every page says, with the errors that it met. */
async function read(form: Form, member?: string): Promise<[Form, Route, string][]> {
  vi.setSystemTime(new Date().setHours(12, 0, 0, 0))
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  await openApp('pages/index/index/index', { as: member, stored: { locationAuth: 1 }, phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } } })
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
}, 180000)

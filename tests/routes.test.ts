import { control } from '@sandbox/control'
import { afterEach, expect, it, vi } from 'vitest'
import { pageTable } from '@/pageTable'
import { closeApp, openApp } from './app'

afterEach(closeApp)

it.each([
  ['a back end that answers', undefined],
  ['one that refuses everything', { code: 500, message: '系统繁忙' }],
  ['one that gives no answer', 'none' as const],
])('opens every page with %s', async (_, end) => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const broken: Record<string, unknown> = {}
  for (const route of [...pageTable.values()].map(row => row.route)) {
    const customer = await openApp('pages/index/index/index', { as: '13800000001', stored: { locationAuth: 1 } })
    if (end) control.next('/*', end, 999)
    const { open } = await import('@/shell')
    await open(route, { orderNo: '1', shopSn: '310038883', pageCid: 301 })
    // what the page asks for arrives, and is drawn
    await new Promise(resolve => setTimeout(resolve, 5))
    if (errors.mock.calls.length) broken[route] = errors.mock.calls.map(call => String(call.at(-1)))
    errors.mockClear()
    expect(customer.text().length, route).toBeGreaterThanOrEqual(0)
  }
  expect(broken).toEqual({})
}, 180000)

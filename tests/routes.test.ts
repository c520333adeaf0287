/*
 * Opens the pages of the page table one after another, with a back end that answers, refuses or
 * stays silent, and expects content without errors in the console. Findings are gathered by route
 * in broken, so one run names all the failing pages.
 */
import type { Route } from '@/pageTable'
import { control } from '@sandbox/control'
import { expect, it, vi } from 'vitest'
import { built } from '@/builtScreens'
import { pageTable } from '@/pageTable'
import { relaunch } from '@/shell'
import { customer, openApp, startAtNoon, wait } from './app'

/** Pages without content: nothing opens the first two, and the third only opens the service chat. */
const blank = ['packageMy/pages/my-gift/my-gift', 'packageMy/pages/vitalityPoint/vitalityPoint', 'packageIndex/pages/kvoInternalWebWiew/kvoInternalWebWiew']

startAtNoon()

it('has a route for each page that is built', () => {
  const files = Object.keys(built).map(file => file.replace(/^\.\/|\.vue$/g, ''))
  // Keeps the next check from passing on an empty list.
  expect(files.length).toBeGreaterThan(80)
  expect(files.filter(file => !pageTable.has(file as Route))).toEqual([])
})

it.each([
  ['a back end that answers', undefined],
  ['one that refuses everything', { code: 500, message: '系统繁忙' }],
  ['one that gives no answer', 'none' as const],
])('opens every page with %s', async (_, end) => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const broken: Record<string, unknown> = {}
  await openApp('pages/index/index/index', { as: '13800000001', stored: { locationAuth: 1 } })
  // Set after the first page has opened normally; from here on the end applies to all requests.
  if (end) control.next('/*', end, Infinity)
  for (const { route } of pageTable.values()) {
    // One query serves all routes, with the order, store and category that some of them need.
    await relaunch(route, { orderNo: '1', shopSn: '310038883', pageCid: 301 })
    // waits until the page has its data
    await wait(100)
    if (errors.mock.calls.length) broken[route] = errors.mock.calls.map(call => String(call.at(-1)))
    // Cleared per page, so that an error isn't blamed on the next route too.
    errors.mockClear()
    // A skeleton, frame or image counts as content, since a page without answers may have no text.
    const drawn = () => {
      const page = document.querySelector(`[data-route="${customer.at()}"] .stack-page__body`)
      expect(page?.textContent || page?.querySelector('.skeleton, iframe, img')).toBeTruthy()
    }
    if (!blank.includes(route)) await vi.waitFor(drawn, 10_000).catch(() => { broken[route] = 'is blank' })
  }
  expect(broken).toEqual({})
}, 180000)

/*
 * Drives PayResultChannel through a fake socket and fake timers: when it connects again, when it
 * stays silent, and which messages open the result page. Each opened connection is recorded in
 * lines, and the tests play the server by calling the handlers of the latest one. The sign-in
 * token and the list of payments already shown are global, so they are reset after each test.
 */
import type { SocketEvents } from '@/shell/socket'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { RenewedCode } from '@/common/renewedCode'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { setSockets } from '@/shell/socket'
import { PayResultChannel } from './payResult'

/** Every connection that was opened, and whether it has ended. */
let lines: (SocketEvents & { url: string, ended: boolean })[]
let page: Page
let code: RenewedCode
let channel: PayResultChannel

beforeEach(() => {
  vi.useFakeTimers()
  globalData.java_token = 'T'
  lines = []
  setSockets((url, events) => {
    const line = { ...events, url, ended: false }
    lines.push(line)
    // Hanging up only sets a mark and doesn't call closed, so no retry starts from it.
    return () => { line.ended = true }
  })
  page = new Page()
  // The request for a code never settles, so code.val holds just what a test assigns.
  code = new RenewedCode(page, 59000, () => new Promise(() => {}))
  channel = new PayResultChannel(page, code)
  channel.websocketConnect()
})
afterEach(() => {
  setSockets()
  // Without emptying shownPayments, order 7 of one test would be ignored as already shown in the
  // next.
  Object.assign(globalData, { java_token: '', shownPayments: [] })
  vi.useRealTimers()
})

/**
 * Loses the latest connection and waits exactly the retry delay, so that a planned reconnection
 * has happened.
 */
const drop = async () => {
  lines.at(-1)!.closed!()
  await vi.advanceTimersByTimeAsync(1000)
}

it('tries once more after a connection that never stood', async () => {
  await drop()
  await drop()
  expect(lines).toHaveLength(2)
})

// The counter starts at 1 and rises to 3 with the first two openings, each of which allows another
// retry. The third opening allows none, so the third drop is final.
it('comes back after the first two that dropped, not after the third', async () => {
  for (let i = 0; i < 3; i++) {
    lines.at(-1)!.opened!()
    await drop()
  }
  expect(lines).toHaveLength(3)
})

it('has one line at a time, and none once the page is hidden or nobody is signed in', async () => {
  channel.websocketConnect()
  expect(lines.map(({ ended }) => ended)).toEqual([true, false])
  lines.at(-1)!.opened!()
  lines.at(-1)!.closed!()
  // Closing must also cancel the retry that the lost connection has just planned.
  channel.websocketClose()
  await vi.advanceTimersByTimeAsync(2000)
  expect(lines).toHaveLength(2)
  globalData.java_token = ''
  channel.websocketConnect()
  expect(lines).toHaveLength(2)
})

// A code sent as text counts like the number, and missing coupons or a filled list both travel as
// JSON text; the undefined rows open no page.
it.each([
  [
    { code: '200', data: { orderNo: '7', amount: '12.50', shopName: 'A&B', flag: 'true', marketPayCouponVOS: [] } },
    { orderNo: '7', amount: '12.50', shopName: 'A&B', flag: 'true', coupon: '[]' },
  ],
  [{ code: 500, data: { orderNo: '7' } }, undefined],
  [{ code: 200, data: { orderNo: '' } }, undefined],
  [null, undefined],
  ['no record', undefined],
])('makes of %o the result %o', (push, query) => {
  const open = vi.spyOn(page, 'open').mockResolvedValue()
  lines[0]!.message(typeof push === 'string' ? push : JSON.stringify(push))
  expect(open.mock.calls[0]?.[1]).toEqual(query)
})

it('tells a payment once, also on another page, and the code that has paid is gone', () => {
  const told = () => lines.at(-1)!.message(JSON.stringify({ code: 200, data: { orderNo: '7', amount: '1' } }))
  const open = vi.spyOn(page, 'open').mockResolvedValue()
  code.val = 'paid'
  told()
  expect(code.val).toBe('')
  code.val = 'next'
  // A repeated message returns before the code is dropped, so the next code stays usable.
  told()
  const other = new Page()
  const openOther = vi.spyOn(other, 'open')
  new PayResultChannel(other, code).websocketConnect()
  told()
  expect([open.mock.calls.length, openOther.mock.calls.length, code.val]).toEqual([1, 0, 'next'])
})

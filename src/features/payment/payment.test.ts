/*
 * Runs payOrder against a scripted back end and a payment app that agrees or refuses at once, with
 * fake timers in place of real waiting. A helper starts the payment without awaiting it and hands
 * back closures over its progress. The tests then advance the clock and compare the result, the
 * number of reads and the blocks that still cover the screen.
 */
import type { PayParams } from '@/api/records/order'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { resetGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { messages } from '@/shell/messages'
import { Page } from '@/shell/page'
import { payOrder } from './payment'
import { PayType } from './payTypes'
import { showedOrder } from './placedOrders'

class Checkout extends Page {}

const unpaid = { ok: true, code: 200, message: '', data: 'unpaid' }
const paid = { ...unpaid, data: 'paid' }
/**
 * Without data the code decides: 500 ends the wait as 'unknown', while this answer and a lost one
 * with code 0 just lead to the next read.
 */
const empty = { ok: true, code: 200, message: '请求失败' }
const lost = { ok: false, code: 0, message: '请求失败' }
const refused = { ok: false, code: 500, message: '系统繁忙' }
const ended = (record: string) => record === 'paid' ? 'paid' as const : record === 'closed' ? 'failed' as const : undefined

beforeEach(() => { vi.useFakeTimers() })
// The tests share the order number mm1, and placed orders are kept both in storage and in
// globalData, so a record left in either would reach the next test.
afterEach(() => {
  vi.useRealTimers()
  shell.storage.clear()
  resetGlobalData()
})

function start(answers: object[], { payType = PayType.wechat as string, pays = true, slow = 0 } = {}) {
  vi.spyOn(shell, 'requestPayment').mockImplementation(() => pays ? Promise.resolve() : Promise.reject(new Error('cancelled')))
  let reads = 0
  const read = async () => {
    // The last answer repeats, so [unpaid, paid] gives unpaid, paid, paid. The count rises when a
    // read begins, so a hanging one is included.
    const answer = answers[Math.min(reads++, answers.length - 1)]
    await new Promise(resolve => setTimeout(resolve, slow))
    return answer as typeof paid
  }
  const page = new Checkout()
  let end: string | undefined
  const late = vi.fn()
  void payOrder(page, { payType, params: { orderSn: 'mm1' } as PayParams, read, ended, late }).then(value => { end = value })
  return { page, late, end: () => end, reads: () => reads }
}

// With an app, reads begin after about 1, 2, 3, 4 and 5 s. After a refusal 'unpaid' is believed
// only from 5000 ms on, hence five reads. A closed order gives 'returned' only if an app reported
// the payment.
it.each([
  ['the back end knows of it', [lost, empty, unpaid, paid], {}, 'paid', 4],
  ['money has come for an order that is closed', [{ ...paid, data: 'closed' }], {}, 'returned', 1],
  ['the order may not be read', [refused], {}, 'unknown', 1],
  ['the payment app says no, and the back end still has heard of none', [unpaid], { pays: false }, 'failed', 5],
  ['the payment app says no, and the money has come', [unpaid, paid], { pays: false }, 'paid', 2],
  ['the balance has paid with the order', [paid], { payType: PayType.balance }, 'paid', 1],
  ['an order that was to be paid from the balance is closed', [{ ...paid, data: 'closed' }], { payType: PayType.balance }, 'failed', 1],
])('ends when %s', async (_, answers, options, end, reads) => {
  const payment = start(answers, options)
  await vi.advanceTimersByTimeAsync(5100)
  expect([payment.end(), payment.reads()]).toEqual([end, reads])
  expect(messages.blocks).toEqual([])
  expect(payment.late).not.toHaveBeenCalled()
})

it('uncovers the screen after a while and goes on reading, one read at a time', async () => {
  // A read takes 9 s and the pause 1 s, so reads begin at 1, 11, 21, 31 and 41 s; the block is
  // lifted at 30 s.
  const payment = start([unpaid], { slow: 9000 })
  await vi.advanceTimersByTimeAsync(29000)
  expect([messages.blocks.length, payment.reads()]).toEqual([1, 3])
  await vi.advanceTimersByTimeAsync(12000)
  expect([messages.blocks.length, payment.reads(), payment.end()]).toEqual([0, 5, undefined])
  expect(payment.late).toHaveBeenCalledOnce()
  payment.page.end()
  // The fifth read still answers at 50 s, but its result is dropped and no sixth follows.
  await vi.advanceTimersByTimeAsync(60000)
  expect([payment.reads(), payment.end()]).toEqual([5, 'unknown'])
})

it('stops waiting for a hanging request once a page shows how the order stands', async () => {
  const payment = start([unpaid], { slow: 60000 })
  await vi.advanceTimersByTimeAsync(2000)
  // Without an end the waiting payment isn't told anything, so the block stays.
  showedOrder('mm1', undefined)
  await vi.advanceTimersByTimeAsync(0)
  expect([payment.end(), messages.blocks.length]).toEqual([undefined, 1])
  showedOrder('mm1', 'paid')
  await vi.advanceTimersByTimeAsync(0)
  expect([payment.end(), messages.blocks.length]).toEqual(['paid', 0])
})

it('says nothing of a payment that was given up, once the order is paid anew', async () => {
  // This read answers at 41 s, when 'unpaid' would count as failed and wipe the record that the
  // second payment uses. The second one starts at 35 s, which ends the first as 'unknown', and
  // reads on past that moment.
  const first = start([unpaid], { pays: false, slow: 40000 })
  await vi.advanceTimersByTimeAsync(35000)
  const second = start([...Array.from({ length: 8 }, () => unpaid), paid])
  await vi.advanceTimersByTimeAsync(20000)
  expect([first.end(), second.end()]).toEqual(['unknown', 'paid'])
})

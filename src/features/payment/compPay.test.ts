/*
 * Runs CompPay against the sandbox back end: what the sheet shows for different answers about the
 * balance, and what reaches the page when a way to pay is tapped. The purse is shared by the
 * tests, so it is emptied before each.
 */
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { beforeEach, expect, it, vi } from 'vitest'
import { purse } from '@/features/member/purse'
import { setGlobalData } from '@/globalData'
import { messages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'
import { Page } from '@/shell/page'
import { CompPay } from './compPay'

const BALANCE = '/corvel/user/balance/getBalance'

beforeEach(() => {
  control.reset()
  purse.account.forget()
  setNetwork((url, init) => backEnd.request(url, init))
})

// A string is a balance in yuan, a number the code of a failed answer. 402 opens the sheet with 0
// for a valid sign-in, but with an undefined balance once the token has expired.
it.each([
  ['12.30', { shown: true, balance: 1230 }],
  [402, { shown: true, balance: 0 }],
  [402, { shown: true, balance: undefined }, 'expired'],
  [500, { shown: false }],
])('asks how to pay, with a balance of %s', async (balance, sheet, java_token = control.login('13800000002').java_token) => {
  setGlobalData({ java_token })
  control.next(BALANCE, typeof balance === 'number' ? { code: balance, message: '系统繁忙' } : { code: 200, message: 'success', data: { balance } })
  const pay = new CompPay(new Page(), () => {})
  await pay.openPopup(1230, 'deal')
  expect(pay).toMatchObject(sheet)
  if (!sheet.shown) expect(messages.toast?.text).toBe('系统繁忙')
})

it('hears one way to pay for the deal, however often it is tapped', async () => {
  const chosen = vi.fn()
  const pay = new CompPay(new Page(), chosen)
  await pay.openPopup(1230, 'deal')
  void pay.onHandleSelect('2')
  // The first tap is still being handled here, so this one is dropped.
  void pay.onHandleSelect('2')
  expect(chosen.mock.calls).toEqual([['2', 'deal']])
})

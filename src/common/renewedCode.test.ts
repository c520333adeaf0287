import type { Answer } from '@/api/types'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { globalData } from '@/globalData'
import { waiting } from '@/shell'
import { Page } from '@/shell/page'
import { RenewedCode } from './renewedCode'

const lost = { code: 0, ok: false, message: '请求失败' }
const refused = { code: 500, ok: false, message: '该卡已冻结' }

let asked: number
let code: RenewedCode
/** one entry for each request, the last for all others: its answer, or ms until the number of the request comes as the code */
let ends: (Answer<string> | number | undefined)[]

const fetch = async (): Promise<Answer<string>> => {
  const mine = String(++asked)
  const end = ends.length > 1 ? ends.shift() : ends[0]
  if (typeof end === 'number') await new Promise(resolve => setTimeout(resolve, end))
  return typeof end === 'object' ? end : { code: 200, ok: true, message: '', data: mine }
}

beforeEach(() => {
  vi.useFakeTimers()
  globalData.java_token = 'T'
  asked = 0
})
afterEach(() => {
  Object.assign(globalData, { java_token: '', refusedToken: '' })
  vi.useRealTimers()
})

const sleep = () => code.stop()
const wake = () => code.start()
const signOut = () => { globalData.refusedToken = 'T' }

/** A second, the code that is shown then, why there is no newer one, and how often it was asked for by then; `act` comes before. */
type Moment = [second: number, val: string, failure: string, asked: number, act?: () => unknown]

it.each<[string, typeof ends, { ms?: number, life?: number }, Moment[]]>([
  [
    'is renewed in time',
    [undefined],
    {},
    [
      [58, '1', '', 1],
      [59, '2', '', 2],
      [118, '3', '', 3],
    ],
  ],
  [
    'without a network stays while it pays, and then comes as soon as it can',
    [undefined, lost, lost, lost, lost, lost, lost, lost, undefined],
    {},
    [
      [60, '1', '请求失败', 2],
      [119, '1', '请求失败', 8],
      [121, '', '请求失败', 8],
      [130, '9', '', 9],
    ],
  ],
  [
    'isn\'t asked for again and again after a refusal',
    [refused, undefined],
    {},
    [
      [58, '', '该卡已冻结', 1],
      [59, '2', '', 2],
    ],
  ],
  [
    'comes by a tap after a refusal',
    [refused, undefined],
    {},
    [
      [5, '2', '', 2, () => code.refresh()],
      [63, '2', '', 2],
      [64, '3', '', 3],
    ],
  ],
  [
    'outlives a short sleep without a network',
    [undefined, lost],
    {},
    [
      [10, '1', '', 1, sleep],
      [15, '1', '请求失败', 2, wake],
    ],
  ],
  [
    'doesn\'t outlive a long one',
    [undefined, lost],
    {},
    [
      [10, '1', '', 1, sleep],
      [130, '', '请求失败', 2, wake],
    ],
  ],
  [
    'isn\'t renewed while the phone sleeps, but what was on its way is taken',
    [undefined, 5000, undefined],
    {},
    [
      [60, '1', '', 2, sleep],
      [100, '2', '', 2],
    ],
  ],
  ['goes once it has paid', [undefined], {}, [[10, '', '', 1, () => code.drop()]]],
  [
    'goes when nobody is signed in any more',
    [undefined, lost],
    {},
    [
      [10, '1', '', 1, signOut],
      [59, '', '请求失败', 2],
      [300, '', '请求失败', 2],
    ],
  ],
  [
    'that was long on its way is as much older',
    [40000],
    {},
    [
      [40, '1', '', 1],
      [59, '1', '', 2],
      [99, '2', '', 2],
    ],
  ],
  [
    'grows old where only a tap renews it',
    [undefined],
    { ms: Infinity },
    [
      [119, '1', '', 1],
      [120, '', '', 1],
      [300, '2', '', 2, () => code.refresh()],
    ],
  ],
  [
    'of a subscription stays until there is another one',
    [undefined, lost],
    { ms: 30000, life: Infinity },
    [
      [29, '1', '', 1],
      [600, '1', '请求失败', 59],
    ],
  ],
])('a code %s', async (_, answers, { ms = 59000, life }, moments) => {
  ends = [...answers]
  code = new RenewedCode(new Page(), ms, fetch, life)
  void code.start()
  let now = 0
  for (const [second, val, failure, times, act] of moments) {
    await vi.advanceTimersByTimeAsync((second - now) * 1000)
    act?.()
    await vi.advanceTimersByTimeAsync(0)
    expect([code.val, code.failure, asked], `after ${second} s`).toEqual([val, failure, times])
    now = second
  }
})

it('covers the screen for whoever has opened the page or tapped, and never by itself', async () => {
  ends = [5000]
  code = new RenewedCode(new Page(), 59000, fetch)
  void code.start()
  expect(waiting()).toBe(true)
  for (const [ms, act] of [[5000], [54000], [6000, sleep], [1000, wake]] as const) {
    await vi.advanceTimersByTimeAsync(ms)
    act?.()
    expect(waiting(), `after ${ms} ms`).toBe(false)
  }
  void code.refresh()
  expect(waiting()).toBe(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect(waiting()).toBe(false)
})

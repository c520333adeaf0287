import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { hex_md5 } from './md5'
import { bd09togcj02, checkPrice, deepClone, getDistance, isTabbarPath, throttle } from './util'

it.each([[1234, 12.34], [1200, 12], ['250', 2.5], ['0', 0], [0, '0.0'], ['', '0.0'], [undefined, '0.0']])('%j fen are %j', (fen, yuan) => {
  expect(checkPrice(fen)).toBe(yuan)
})

it('measures and converts positions', () => {
  expect(getDistance(31, 121, 31, 121)).toBe(0)
  // a quarter of the way round, with the missing point at 0, 0
  expect(getDistance(0, 90)).toBeCloseTo(12756274 * Math.PI / 4)
  const [longitude, latitude] = bd09togcj02(116.404, 39.915)
  expect(longitude).toBeCloseTo(116.39762729119315, 9)
  expect(latitude).toBeCloseTo(39.90865673957631, 9)
})

it('digests text', () => expect(hex_md5('牛奶')).toBe('7a5794ace915548d4c63821328554fc0'))

it.each([
  ['pages/index/index/index', true],
  ['pages/order/orderList/orderList', true],
  ['/pages/index/index/index', false],
  ['packageOrder/pages/goodsList/goodsList', false],
])('%s is a tab: %s', (route, tab) => expect(isTabbarPath(route)).toBe(tab))

it.each([
  [1, [0, 1001]],
  [2, [0, 1000]],
  [3, []],
])('throttles in mode %d', (mode, runs) => {
  vi.useFakeTimers()
  const act = vi.fn()
  const throttled = throttle(act, 1000, mode)
  for (const [wait, at] of [[0, 0], [500, 500], [500, 1000], [1, 1001]] as const) {
    vi.advanceTimersByTime(wait)
    throttled(at)
  }
  vi.advanceTimersByTime(1000)
  expect(act.mock.calls.flat()).toEqual(runs)
  vi.useRealTimers()
})

it('copies deeply', () => {
  const shared = { price: 5 }
  const act = () => {}
  const pattern = /milk/g
  pattern.lastIndex = 3
  const all = reactive({
    act,
    none: null,
    lines: [shared, shared],
    map: new Map([[shared, new Set([shared])]]),
    day: new Date(5),
    pattern,
    page: new URL('https://a.cn/?p=1'),
    bytes: new Uint8Array([1, 2]),
    itself: undefined as unknown,
  })
  all.itself = all
  const copy = deepClone(all)
  expect(copy).toEqual(all)
  expect(copy.itself).toBe(copy)
  expect(copy.lines[0]).toBe(copy.lines[1])
  expect(copy.pattern.lastIndex).toBe(3)
  expect(copy.act).toBe(act)
  copy.lines[0]!.price = 1
  copy.day.setTime(1)
  copy.bytes[0] = 9
  expect([shared.price, all.day.getTime(), all.bytes[0]]).toEqual([5, 5, 1])
})

it('warns of what it cannot copy', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  expect(deepClone({ later: Promise.resolve() })).toEqual({ later: undefined })
  expect(warn.mock.calls[0]![0]).toBe('Uncatched type：Promise')
})

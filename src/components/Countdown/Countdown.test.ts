import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import { timeOf } from '@/common/date'
import Countdown from './Countdown.vue'

let close = () => {}
beforeEach(() => vi.useFakeTimers({ now: timeOf('2024-05-01 12:00:00') }))
afterEach(() => { close(); vi.useRealTimers() })

function place(props: Record<string, unknown>) {
  const root = document.createElement('div')
  const given = reactive(props)
  const timeup = vi.fn()
  const app = createApp({ render: () => h(Countdown, { ...given, onTimeup: timeup }) })
  app.mount(root)
  close = () => app.unmount()
  return { given, timeup, cells: () => [...root.querySelectorAll('.countdown > span')].map(cell => cell.textContent).join(' ') }
}

it.each([
  ['a duration', { day: 1, hour: 2, minute: 3, second: 4 }, '01 天 02 : 03 : 04'],
  ['in words', { day: 1, hour: 2, minute: 3, second: 4, showColon: false }, '01 天 02 时 03 分 04 秒'],
  ['without empty days and hours', { minute: 15 }, '15 : 00'],
  ['with them when asked', { minute: 15, showDay: true, showHour: true }, '00 天 00 : 15 : 00'],
  ['an end', { endTime: '2024-05-03 13:00:05' }, '02 天 01 : 00 : 05'],
  ['a Unix time before an end', { timestamp: timeOf('2024-05-01 12:01:00') / 1000, endTime: '2024-05-03 13:00:05' }, '01 : 00'],
  ['an end that has passed', { endTime: '2024-05-01 11:59:00' }, '00 : 00'],
  ['an end that is no time', { endTime: 'soon' }, '00 : 00'],
])('shows %s', (_, props, shown) => expect(place(props).cells()).toBe(shown))

it.each([
  ['no end is known', {}, 0],
  ['the end is no time', { endTime: 'soon' }, 0],
  ['the end had passed before', { endTime: '2024-05-01 11:59:50' }, 3],
])('while %s', (_, props, asked) => {
  const { timeup } = place(props)
  // `timeup` comes again 20, 40 and 80 s after the end
  vi.advanceTimersByTime(100_000)
  expect(timeup).toHaveBeenCalledTimes(asked)
})

it('tells that the time is up, and asks again less and less often', async () => {
  const { cells, timeup } = place({ second: 2 })
  vi.advanceTimersByTime(1000)
  await nextTick()
  expect(cells()).toBe('00 : 01')
  expect(timeup).not.toHaveBeenCalled()
  const moments: number[] = []
  timeup.mockImplementation(() => moments.push(Date.now() - timeOf('2024-05-01 12:00:02')))
  vi.advanceTimersByTime(40_000)
  await nextTick()
  expect(cells()).toBe('00 : 00')
  expect(moments).toEqual([0, 2000, 4000, 8000, 16000, 32000])
})

it('does not lose the time that the app spent in the back', async () => {
  const { cells } = place({ minute: 15 })
  vi.setSystemTime(timeOf('2024-05-01 12:10:00'))
  vi.advanceTimersByTime(1000)
  await nextTick()
  expect(cells()).toBe('04 : 59')
})

it('goes on when the clock turns out to have been fast, in place of asking all the time', async () => {
  const { cells, timeup } = place({ endTime: '2024-05-01 12:20:00' })
  vi.setSystemTime(timeOf('2024-05-01 12:20:00'))
  vi.advanceTimersByTime(1000)
  expect(timeup).toHaveBeenCalledTimes(1)
  vi.setSystemTime(timeOf('2024-05-01 12:01:00'))
  vi.advanceTimersByTime(60_000)
  await nextTick()
  expect(cells()).toBe('18 : 00')
  expect(timeup).toHaveBeenCalledTimes(1)
})

it('takes a duration that arrives later, but only the first', async () => {
  const { given, cells } = place({ minute: 0 })
  given.minute = 5
  await nextTick()
  expect(cells()).toBe('05 : 00')
  given.minute = 9
  await nextTick()
  expect(cells()).toBe('05 : 00')
})

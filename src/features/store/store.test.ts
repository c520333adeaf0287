import type { StoreInfo } from '@/api/records/store'
import { afterEach, expect, it, vi } from 'vitest'
import { timeOf } from '@/common/date'
import { isOpenNow, queueLine, storeLabels } from './store'

const store = (fields: Partial<StoreInfo>) => fields as StoreInfo

afterEach(() => { vi.useRealTimers() })

it.each([
  [[11], ['现烤烘焙有售', 'Dunmere咖啡有售']],
  [[12, 2], ['生日蛋糕预订', 'Dunmere咖啡有售']],
  [[4, 99], []],
])('knows what labels %j stand for, each once', (ids, texts) => {
  expect(storeLabels(store({ storeLabelList: ids.map(id => ({ id })) })).map(({ text }) => text)).toEqual(texts)
})

it('finds only the labels that a list looks at', () => {
  expect(storeLabels(store({ storeLabelList: [{ id: 2 }, { id: 11 }] }), [1, 2]).map(({ text }) => text)).toEqual(['生日蛋糕预订'])
})

it.each([
  [0, 0, '无需等待,立即制作'],
  [undefined, undefined, '无需等待,立即制作'],
  [0, 3, '当前0单/3杯饮品待制作'],
])('tells a queue of %s orders and %s drinks', (makingOrderCount, makingGoodsCount, text) => {
  expect(queueLine(store({ makingOrderCount, makingGoodsCount }))).toBe(text)
})

it.each([
  ['12:00:00', '08:00-22:00', 1, true],
  ['12:00:00', '08:00-22:00', 0, false],
  ['12:00:00', '', 1, false],
  ['23:00:00', '22:00-02:00', 1, false],
  ['08:00:00', '08:00-22:00', 1, false],
  ['08:00:01', '08:00-22:00', 1, true],
  ['22:00:00', '08:00-22:00', 1, false],
])('at %s a store with the hours "%s" and isBusiness %s is open: %s', (time, openTime, isBusiness, open) => {
  vi.useFakeTimers({ now: timeOf(`2026-12-01 ${time}`), toFake: ['Date'] })
  expect(isOpenNow(store({ openTime, isBusiness }))).toBe(open)
})

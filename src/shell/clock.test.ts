import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { heedDate, now, setClock } from './clock'

const NOON = Date.UTC(2026, 2, 5, 4)

beforeEach(() => vi.useFakeTimers({ now: NOON }))
afterEach(() => {
  setClock()
  vi.useRealTimers()
})

const at = (ms: number) => new Date(NOON + ms).toUTCString()

it.each([
  ['a phone that is right', [[at(0), 300]], 0],
  ['one that is 20 minutes fast', [[at(-1200000), 0]], -1199500],
  ['in whole ms', [[at(-1200000), 301]], -1199349],
  ['an answer that took long, which says little', [[at(-3000), 20000]], 0],
  ['one that was put right meanwhile', [[at(3600000), 0], [at(0), 0]], 0],
  ['no header', [[null, 0]], 0],
] as const)('goes by the back end: %s', (_, answers, ahead) => {
  for (const [date, took] of answers) heedDate(date, NOON - took, NOON)
  expect(now() - NOON).toBe(ahead)
})

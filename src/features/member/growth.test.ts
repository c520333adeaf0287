/*
 * Checks the wording and figures of the level cards and the progress card against the thresholds
 * in `MemberLevel`: 1, 200 and 500 yuan for levels 2, 3 and 4. The first group passes one record
 * to the card formatters, the second goes through `progressOf` and `progressTypes`. One test sets
 * the clock, so it is reset after each test.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { setClock } from '@/common/clock'
import { timeOf } from '@/common/date'
import { formatterContion, formatterDeadline, formatterProgress, formatterProgressPercent, formatterUpgradeText, progressOf, progressTypes } from './growth'

afterEach(() => setClock())

describe('the texts of the level cards', () => {
  // The level is that of the member, so the goal is the next row: level 2 with 50 yuan has 150 to
  // go to 200. At 350 the percentage is capped at 100, but the fraction isn't.
  it.each([
    ['a gap', 2, 50, '升级金卡还需余额消费150元', '50/200', 25],
    ['cents', 2, 12.5, '升级金卡还需余额消费187.5元', '12.5/200', 6.25],
    ['nothing known', 1, undefined, '升级银卡还需余额消费1元', '0/1', 0],
    ['a level that is still to rise', 2, 350, '升级金卡还需余额消费0元', '350/200', 100],
    ['the top', 4, 960, '', '', 0],
  ])('tell of %s', (_, level, growthValueUpgrade, text, progress, percent) => {
    const info = { level, growthValueUpgrade }
    expect([formatterUpgradeText(info, level), formatterProgress(info, level), formatterProgressPercent(info, level)]).toEqual([text, progress, percent])
  })

  it('say what a level ahead takes, and until when one is kept', () => {
    // The gap of 0.001 yuan is rounded to cents and reads 0.
    expect(formatterContion({ growthValueUpgrade: 199.999 }, 3)).toBe('未获得，还需余额消费0元')
    expect(formatterContion({ growthValueUpgrade: 50 }, 4)).toBe('未获得，还需余额消费450元')
    const until = { level: 4, expirationTime: '2026-03-01 10:00:00' }
    expect(formatterDeadline({ ...until, growthValue: 500 })).toBe('2026-03-01到期|已保级')
    // Keeping compares the unrounded value with 500, so one cent less loses the second part.
    expect(formatterDeadline({ ...until, growthValue: 499.99 })).toBe('2026-03-01到期')
    expect(formatterDeadline({ level: 4 })).toBe('')
  })
})

describe('the progress card', () => {
  // A leap day: 12 or 24 months later there is no 29 February, so the dates move to 1 March.
  const upgradeTime = '2024-02-29 08:00:00'

  it.each([
    ['no record', {}, 'upgrade', '升级还需滚动 365 天内余额消费 0 元'],
    ['level 1', { level: 1 }, 'upgrade', '升级还需滚动 365 天内余额消费 1 元'],
    ['rounded amounts', { level: 2, growthValueUpgrade: 150.456 }, 'upgrade', '升级还需滚动 365 天内余额消费 49.54 元'],
    ['a kept level', { level: 3, growthValue: 200, upgradeTime }, 'relegation', '已保级（有效期顺延至2026-03-01）'],
    ['a level to be kept', { level: 3, growthValue: 199.99, upgradeTime }, 'relegation', '保级还需在2025-03-01前余额消费0.01 元'],
  ] as const)('speaks of %s', (_, info, type, line) => {
    expect(progressOf(info, type).line.join('')).toBe(line)
  })

  it('begins a year ago, on a day that exists', () => {
    setClock(timeOf('2028-02-29 12:00:00'))
    // 2027 has no 29 February either, hence 1 March.
    expect(progressOf({ level: 2, growthValueUpgrade: 150.5 }, 'upgrade')).toMatchObject({ since: '2027-03-01', amount: 150.5, threshold: 200 })
  })

  it('offers what the level allows', () => {
    expect([undefined, 1, 2, 3, 4].map(level => progressTypes({ level }).join())).toEqual(['upgrade', 'upgrade', 'upgrade', 'upgrade,relegation', 'relegation'])
  })
})

/*
 * Checks the sentences for delivery rules and the text of a period, including input without days.
 */
import { expect, it } from 'vitest'
import { DELIVERY, PICK_UP, rangeText, ruleText } from './zqgGoodsRules'

// 'constructor' is inherited by plain objects, so the lookup finds a function; its element 0 is
// undefined, which gives ''.
it.each([
  ['EVERY_DAY', DELIVERY, '订奶周期内，每天为您配送'],
  ['EVERY_DAY', PICK_UP, '订奶周期内，每天可到店自提'],
  ['constructor', PICK_UP, ''],
  ['', DELIVERY, ''],
])('the rule %j for way %i says %j', (rule, type, text) => expect(ruleText(rule, type)).toBe(text))

it.each([
  [null, ''],
  [[], ''],
  [['2026-12-25'], '2026-12-25 至 2026-12-25'],
  [['2026-12-25', '2026-12-27', '2026-12-29'], '2026-12-25 至 2026-12-29'],
])('the days %j run %j', (days, text) => expect(rangeText(days)).toBe(text))

/*
 * Checks how many pages a bill gives, the type of guest, and the wording of dates and names.
 */
import type { AnnualBill } from '@/api/records/bill'
import { expect, it } from 'vitest'
import { guestOf, storyOf } from './story'

/**
 * A member with purchases, so each case needs to name only what differs.
 */
const guest: AnnualBill = {
  memberName: '林小满',
  isOldUser: 1,
  isCost: 1,
  firstTime: '2019-06-08 09:05:00',
  totalDays: 1301,
  preferenceTime: '2022-03-05 06:08:00',
  maxGoodsType: 'C',
}
/**
 * Puts the figures back between the words and joins the lines with "|", which gives one string per
 * page.
 */
const told = (bill: AnnualBill) =>
  storyOf(bill).map(({ verses }) =>
    verses
      .flat()
      .map(({ words, figures }) => words.map((text, i) => text + (figures[i] ?? '')).join(''))
      .join('|'),
  )

// Both flags must be 1 for the six pages. An unknown type changes only the kind, not the story.
it.each([
  ['has bought something', {}, 6, 'c'],
  ['has bought nothing', { isCost: 0 }, 1, 'j'],
  ['is new', { isOldUser: 0, isCost: 0 }, 1, 'j'],
  ['is new and has bought something', { isOldUser: 0 }, 1, 'j'],
  ['is of no known kind', { maxGoodsType: 'Z' }, 6, 'j'],
])('tells the year of a member who %s', (_, more, pages, kind) => {
  const bill = { ...guest, ...more }
  expect([storyOf(bill).length, guestOf(bill)]).toEqual([pages, kind])
  expect(told(bill)[0]).toContain('亲爱的林小满')
})

it('tells dates as they stand, and no date where there is none', () => {
  expect(told(guest)[0]).toContain('从2019年06月08日认识至今|我们彼此陪伴了1301天')
  expect(told(guest)[2]).toContain('2022年03月05日06点08分')
  expect(told({ ...guest, firstTime: undefined, preferenceTime: undefined }).join()).not.toMatch(/认识至今|点.*分/)
})

// One mark of each bracket style is removed, so a second one of the same style stays.
it.each([
  ['鲜牛奶(下架)', '鲜牛奶'],
  ['鲜牛奶(下架)(下架)', '鲜牛奶(下架)'],
  ['鲜牛奶(下架)（下架）', '鲜牛奶'],
])('leaves out that %s is no longer sold', (name, shown) => {
  expect(told({ ...guest, maxGoods: name })[3]!.split('|')[1]).toBe(shown)
})

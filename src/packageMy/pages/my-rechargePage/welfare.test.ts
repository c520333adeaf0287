/*
 * Pins down how gifts are preselected, how taps change the choice, and which ids end up in the
 * order. Each case writes its gifts as a short text, which `items` turns into records and `rank`
 * into the input of the functions from `./welfare`. The cases share no state, so each can be
 * changed alone.
 */
import type { RechargeRank, RechargeWelfare } from '@/api/records/wallet'
import { describe, expect, it } from 'vitest'
import { choose, firstChoice, groupsOf, lacksGifts, settle, unchosenGroups } from './welfare'

/** Items from "1 2! 3-": the second has run out, the third has unlimited stock. */
const items = (rule: number, text: string, name = '福利'): RechargeWelfare[] => text.split(' ').map(word => ({
  id: Number.parseInt(word),
  rankStatus: rule,
  welfareGroupName: name,
  marketRechargeGiftAwardVos: [{ granting: word.endsWith('-') ? 1 : 0, e3plusStock: word.endsWith('!') ? 9 : 10, safeInventory: 10 }],
}))

/**
 * Fills the map and the flat list from the same gifts, because `groupsOf` reads the map while
 * `lacksGifts` reads the list, and `firstChoice` needs both.
 */
const rank = (groups: Record<string, RechargeWelfare[]>): RechargeRank =>
  ({ id: 1, rechargeAmount: 100, marketRechargeGiftWelfareVoMap: groups, marketRechargeGiftWelfareVos: Object.values(groups).flat() })

describe('the welfare of a recharge', () => {
  // In "everything beside a choice of one", 3 is the only gift of its group and so is preselected;
  // `settle` starts from it and appends 1 and 2, giving [3, 1, 2]. Keys like 2 and 10 come first
  // in ascending order, as JavaScript sorts integer keys before others.
  it.each([
    // test name, groups, the first choice, groups without a choice, ids in the order
    ['one of two', { a: items(1, '1 2') }, [], ['a'], undefined],
    ['one of one', { a: items(1, '1') }, [1], [], [1]],
    ['one of one that is short', { a: items(1, '1!') }, [], [], []],
    ['one of two, of which one is short', { a: items(1, '1! 2') }, [], ['a'], undefined],
    ['one of two that are not limited', { a: items(1, '1- 2-') }, [], [], undefined],
    ['several', { a: items(2, '1 2') }, [], ['a'], undefined],
    ['several, all short', { a: items(2, '1! 2!') }, [], [], []],
    ['everything', { a: items(3, '1 2') }, [1, 2], [], [1, 2]],
    ['everything, of which one is short', { a: items(3, '1! 2') }, [], [], [2]],
    ['everything beside a choice of one', { a: items(3, '1 2'), b: items(1, '3') }, [3], [], [3, 1, 2]],
    ['a choice in a group without a name', { a: items(1, '1 2', '') }, [], [], []],
    ['groups in the order of their keys', { 10: items(1, '1 2'), b: items(1, '3 4'), 2: items(2, '5 6') }, [], ['2', '10', 'b'], undefined],
    ['nothing', {}, [], [], []],
  ])('%s', (_, groups, first, waiting, asked) => {
    const it = rank(groups as Record<string, RechargeWelfare[]>)
    expect(firstChoice(it)).toEqual(first)
    expect(unchosenGroups(it, first)).toEqual(waiting)
    expect(settle(it, first)).toEqual(asked)
  })

  it.each([
    ['another one takes the place of the first', 1, [9, 1], 2, [9, 2]],
    ['the chosen one stays', 1, [9, 1], 1, [9, 1]],
    ['of several one more', 2, [1], 2, [1, 2]],
    ['of several one less', 2, [1, 2], 1, [2]],
    ['a short one', 2, [1], 3, [1]],
    ['what is given anyway', 3, [], 1, []],
  ])('a tap: %s', (_, rule, chosen, tapped, after) => {
    // Gift 9 belongs to no group here, so it must survive when 2 replaces 1.
    const [group] = groupsOf(rank({ a: items(rule, '1 2 3!') }))
    expect(choose(chosen, group!, group!.items.find(({ id }) => id === tapped)!)).toEqual(after)
  })

  it('stays chosen when the offer is loaded again, where it can still be had', () => {
    // 5 is dropped because it is short, 9 because no group has it.
    expect(firstChoice(rank({ a: items(1, '1 2'), b: items(2, '3 4 5!') }), [2, 3, 5, 9])).toEqual([2, 3])
  })

  it('passes a group whose rest is short, whatever stands before it', () => {
    // No gift of `b` is available, so 0 taken of 0 doesn't count as a missing choice.
    expect(settle(rank({ a: items(2, '1 2 3'), b: items(1, '4! 5!') }), [1, 2])).toEqual([1, 2])
  })

  // Under rule 1 one gift in stock is enough; under 2 and 3 a single short one counts.
  it.each([
    ['1 2!', 1, false],
    ['1! 2!', 1, true],
    ['1 2!', 2, true],
    ['1 2!', 3, true],
    ['1 2', 3, false],
  ])('%s under rule %d lacks gifts: %s', (text, rule, lacks) => expect(lacksGifts(rank({ a: items(rule, text) }))).toBe(lacks))
})

/*
 * Checks how cart lines are merged, sorted into rows and changed by edits that aren't saved yet.
 * The helpers build lines and stock answers whose defaults match, so a case names just what
 * matters to it. The later tests apply an edit to a cart that has changed in the meantime.
 */
import type { MallCartLine, MallSkuCheck } from '@/api/records/mall'
import { describe, expect, it } from 'vitest'
import { edited, withEdit } from './cartEdits'
import { linesOf, sortLines } from './cartRows'

let count = 0
/**
 * Edits are looked up by line id, so lines with the same id would share one edit.
 */
const line = (more: Partial<MallCartLine> = {}): MallCartLine =>
  ({ id: ++count, goodsId: 1, goodsName: '杯子', goodsType: 1, skuId: 1, skuCode: 'A', quantity: 2, salePrice: 100, storeCode: '8883', storeName: '一店', ...more })
const answer = (more: Partial<MallSkuCheck> = {}): MallSkuCheck => ({ goodsId: 1, skuCode: 'A', status: 1, stock: 10, ...more })
const limited = { buyLimitFlag: 1, buyLimitCount: 3, userBuyCount: 3 }
const forGold = { timeLimitDiscountMallVOList: [{ id: 1, startTime: '', vipRank: '3,4' }] }

it.each<[string, Partial<MallCartLine>, MallSkuCheck[], number]>([
  ['there', {}, [answer()], 0],
  ['there, but fewer', { quantity: 20 }, [answer()], 0],
  ['unknown to the check', {}, [], 0],
  ['off the shelf and without stock', {}, [answer({ status: 0, stock: 0 })], 2],
  ['sold out', {}, [answer({ stock: 0 })], 1],
  ['for other levels', forGold, [answer()], 999],
  ['at the end of its buy limit, whatever else', forGold, [answer({ ...limited, status: 0 })], 4],
])('a line that is %s', (_, more, check, state) => {
  // Level 2 is not in '3,4', so `forGold` gives 999, unless the used-up buy limit (3 of 3) is
  // found first.
  const { groups, invalid } = sortLines([line(more)], check, 2)
  expect([...groups.flatMap(({ rows }) => rows), ...invalid].map(row => row.state)).toEqual([state])
  expect(groups.length).toBe(state ? 0 : 1)
})

it('lines stand by store, those without one last; what can\'t be bought stands once', () => {
  const lines = [
    line({ storeCode: '-1' }),
    line({ storeCode: '3111' }),
    line(),
    line({ skuCode: 'B', quantity: 1 }),
    line({ skuCode: 'B', quantity: 4, storeCode: '3111' }),
  ]
  // B is sold out, so its 1 and 4 pieces become one row of 5, although their stores differ.
  const { groups, invalid } = sortLines(lines, [answer(), answer({ skuCode: 'B', stock: 0 })], 1)
  expect(groups.map(({ storeCode }) => storeCode)).toEqual(['3111', '8883', '-1'])
  expect(invalid).toMatchObject([{ quantity: 5, ids: [lines[3]!.id, lines[4]!.id] }])
})

it('express lines of one variant are one line; those of two stores stay two', () => {
  const two = [line({ quantity: 2 }), line({ quantity: 3, storeCode: '3111' })]
  // Express lines lose their store before merging, so 2 and 3 pieces become 5 there.
  const { express, atStore } = linesOf({ cartsId: 1, totalCount: 10, cartsDetailDeliveryList: two, cartsDetailList: two })
  expect(express).toMatchObject([{ quantity: 5, storeCode: '-1', storeName: '', removeTempGoodsFlag: 1 }])
  expect(atStore).toHaveLength(2)
})

describe('an edit that is made later', () => {
  const held = line({ quantity: 2 })
  const other = line({ quantity: 3, storeCode: '3111' })
  const store = { storeCode: '3111', storeName: '二店' }

  // One more piece is kept as from 2 to 3, so a line that has 3 already stays. Two fewer is from 2
  // to 0, which turns 5 into 5 + 0 - 2 = 3.
  it.each([
    ['changes the cart as it was', { more: 1 }, [held], [3]],
    ['is not made twice', { more: 1 }, [{ ...held, quantity: 3 }], [3]],
    ['leaves what has come in meanwhile', { more: -2 }, [{ ...held, quantity: 5 }], [3]],
    ['brings nothing back that was ordered', { more: 1 }, [], []],
    ['joins what the other store has', { store }, [held, other], [5]],
    ['joins it once', { store }, [{ ...other, quantity: 5 }], [5]],
  ])('%s', (_, change, lines, pieces) => {
    expect(edited(lines, withEdit({}, held, change)).map(({ quantity }) => quantity)).toEqual(pieces)
  })

  it('takes out what was joined, and no more', () => {
    const moved = withEdit({}, held, { store })
    const [joined] = edited([held, other], moved)
    // This needs the joined line to keep the id of `held`: that edit then goes from 2 to 0, and
    // the 3 pieces of `other` stay.
    expect(edited([held, other], withEdit(moved, joined!, { more: -2 }))).toMatchObject([{ quantity: 3 }])
  })
})

/*
 * Pins down two comparisons of orders: fitsRecord, by which placeOnce recognises a sent order in
 * what the back end returns, and isSameOrder, by which it notices that a new order repeats the
 * last one. The first has to tolerate differences in form, the second has to notice a changed wish
 * or price.
 */
import type { SentOrder } from '@/stored'
import { expect, it } from 'vitest'
import { fitsRecord, isSameOrder } from './sameOrder'

const latte = { goodsName: '拿铁', quantity: 1, specGroupItemName: '大杯,少冰' }
const sent = { orderType: 1, shopName: '湖滨店', kvoOrderGoodsList: [latte] }

// Undefined goods say nothing against a match, but an empty list does, since the latte is then
// known to be absent. The gift stands first, so goods can't be compared by position.
it.each<[string, object, boolean]>([
  // test name, what the record says in place of what was sent, whether it can be that order
  ['the same', {}, true],
  ['options joined in another way', { kvoOrderGoodsList: [{ ...latte, specGroupItemName: '大杯 | 少冰' }] }, true],
  ['a number as a text', { orderType: '1' }, true],
  ['a longer name', { shopName: 'Brenvo奶吧（湖滨店）' }, true],
  ['fields that are missing or empty', { orderType: undefined, shopName: '', kvoOrderGoodsList: undefined }, true],
  ['a gift beside the goods', { kvoOrderGoodsList: [{ goodsName: '小饼干', quantity: 1 }, latte] }, true],
  ['another store', { shopName: '城西店' }, false],
  ['another kind', { orderType: 3 }, false],
  ['another number of pieces', { kvoOrderGoodsList: [{ ...latte, quantity: 2 }] }, false],
  ['other options', { kvoOrderGoodsList: [{ ...latte, specGroupItemName: '中杯,少冰' }] }, false],
  ['no goods', { kvoOrderGoodsList: [] }, false],
])('compares an order with a record that has %s', (_, told, fits) => {
  // An undefined value in the row overwrites the sent one, so it really tests a missing field.
  expect(fitsRecord(sent, { ...sent, ...told })).toBe(fits)
})

const order: SentOrder = { route: 'packageOrder/pages/orderDetail/orderDetail', amount: 990, record: sent, wishes: ['13800000001', '少糖'] }

it.each<[string, Partial<SentOrder>, boolean]>([
  ['is the same, also if a recharge pays for it', { recharge: 1000 }, true],
  ['costs something else', { amount: 890 }, false],
  ['has other goods', { record: { ...sent, kvoOrderGoodsList: [{ ...latte, quantity: 2 }] } }, false],
  ['has another remark', { wishes: ['13800000001', ''] }, false],
])('knows whether a second order %s', (_, change, same) => {
  // The earlier order comes first, as in settleLast, so the recharge is only on the new one.
  expect(isSameOrder(order, { ...order, ...change })).toBe(same)
})

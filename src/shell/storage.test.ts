/*
 * Tests the key-value store against a browser store that refuses writes or is missing, one that
 * recovers while another window writes, and one that holds values of the wrong form. The tests
 * share the module's state and the real `localStorage`, so the hook clears both after each test.
 */
import type { Stored } from '@/stored'
import { afterEach, expect, it, vi } from 'vitest'
import { clear, get, remove, set, setAll } from './storage'

afterEach(() => clear())

it.each([
  ['a store that is full', { getItem: () => null, setItem: () => { throw new Error('full') }, removeItem: () => {} }],
  // some web views have no local storage
  ['no store at all', null],
])('keeps what it was given with %s', (_, store) => {
  const logged = vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(window, 'localStorage', 'get').mockReturnValue(store as unknown as Storage)
  setAll({ city: '杭州市', address: '曙光路' })
  expect([get('city'), get('address')]).toEqual(['杭州市', '曙光路'])
  expect(logged).toHaveBeenCalled()
  remove('city')
  expect(get('city')).toBe('')
  set('city', '宁波市')
  clear(['city'])
  expect([get('city'), get('address')]).toEqual(['宁波市', ''])
})

const ORDER = { since: 1, orderNo: 'N1' }

it('stores what a full store refused once there is room again', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const full = vi.spyOn(window, 'localStorage', 'get').mockReturnValue({ setItem: () => { throw new Error('full') } } as unknown as Storage)
  setAll({ placedOrders: [ORDER], address: '曙光路' })
  full.mockRestore()
  expect(localStorage.getItem('app:placedOrders')).toBeNull()
  // another window of the app
  localStorage.setItem('app:address', '"文三路"')
  // A browser sends this event to the other windows, not to the one that wrote, so the test must
  // dispatch it itself.
  dispatchEvent(new StorageEvent('storage', { key: 'app:address' }))
  // Nothing repeats the refused write of `placedOrders`; it must have arrived by the checks below.
  // The refused address must not, since the other window wrote a later one.
  set('city', '杭州市')
  expect(get('address')).toBe('文三路')
  expect(JSON.parse(localStorage.getItem('app:placedOrders')!)).toEqual([ORDER])
})

// An empty text as the last entry means that the value was rejected. One bad element rejects a
// whole list. The number 901 becomes "901" because the form of `birthday` is a text, while the 7
// inside a list passes unconverted.
it.each<[keyof Stored, unknown, unknown]>([
  ['placedOrders', [ORDER], [ORDER]],
  ['placedOrders', [], []],
  ['placedOrders', { 0: ORDER }, ''],
  ['placedOrders', [ORDER, null], ''],
  ['placedOrders', ['N1'], ''],
  ['ticke', [7], [7]],
  ['userInfoData', [], ''],
  ['userInfoData', null, ''],
  ['blessing', { giftCardNo: 'G1', msg: '早安' }, ''],
  ['birthday', 901, '901'],
  ['birthday', true, ''],
  ['birthday', { year: 1990 }, ''],
  ['latitude', 30.2, 30.2],
  ['latitude', [30.2], ''],
  ['storeHasStock', false, false],
])('reads %s, left as %j, as %j', (key, left, read) => {
  localStorage.setItem(`app:${key}`, JSON.stringify(left))
  expect(get(key)).toEqual(read)
})

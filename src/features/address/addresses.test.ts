/*
 * Checks that a change or deletion made while a second load is waiting outlives the older answer
 * to that load. Each request stays open until the test resolves it by hand, which fixes the order:
 * load, second request, change, late answer.
 */
import type { KeptAddress } from './addressBook'
import type { Answer } from '@/api/types'
import { afterEach, expect, it } from 'vitest'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { Addresses } from './addresses'

afterEach(() => { globalData.java_token = '' })

it.each([
  ['changed', (list: Addresses) => list.change(1, { isOld: true }), [{ id: 1, address: 'A', isOld: true }]],
  ['deleted', (list: Addresses) => list.drop(1), []],
])('an address that was %s isn\'t shown as before by a list that was asked for earlier', async (_, act, left) => {
  globalData.java_token = 'T'
  const before: Answer<KeptAddress[][]> = { ok: true, code: 200, message: '', data: [[{ id: 1, address: 'A' }]] }
  const answers: ((answer: typeof before) => void)[] = []
  const list = new Addresses(new Page(), () => new Promise<typeof before>(resolve => answers.push(resolve)))
  const first = list.load()
  answers[0]!(before)
  await first
  const late = list.load()
  act(list)
  // Still carries the address as it was before act, so taking it over would undo the change.
  answers[1]!(before)
  await late
  expect(list.near).toEqual(left)
})

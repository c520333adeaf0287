import { afterEach, beforeEach, expect, it } from 'vitest'
import { resetGlobalData, setGlobalData } from '@/globalData'
import { setNetwork } from '@/shell/network'
import { purse } from './purse'

const GONE = { code: 500, message: '系统繁忙' }

/** requests without an answer yet, oldest first */
let asked: ((answer: string | object) => Promise<unknown>)[] = []

function read() {
  const reading = purse.account.read()
  const answer = asked.at(-1)!
  return (value: string | object) => { void answer(value); return reading }
}

beforeEach(() => {
  asked = []
  setGlobalData({ java_token: 'one' })
  setNetwork(
    () =>
      new Promise(resolve =>
        asked.push(async answer => resolve(Response.json(typeof answer === 'string' ? { code: 200, data: { balance: answer } } : answer))),
      ),
  )
})
afterEach(() => {
  purse.account.forget()
  resetGlobalData()
})

it('goes by the newest answer, whichever comes last', async () => {
  const [older, newer] = [read(), read()]
  await newer('103.00')
  await older('3.00')
  expect(purse.balanceText).toBe('103.00')
})

it('keeps what it knows when a read fails, and takes an older answer in its place', async () => {
  await read()('3.00')
  await read()(GONE)
  expect(purse.balanceText).toBe('3.00')
  const [older, newer] = [read(), read()]
  await newer(GONE)
  await older('5.00')
  expect(purse.balanceText).toBe('5.00')
})

it('knows nothing after a payment until it has read anew', async () => {
  await read()('30.00')
  const before = read()
  purse.spent()
  const after = asked[2]!
  expect(purse.balanceText).toBe('-')
  await before('30.00')
  expect(purse.balanceText).toBe('-')
  await after('20.00')
  await expect.poll(() => purse.balanceText).toBe('20.00')
})

it('shows nobody what another member has, however late that arrives', async () => {
  await read()('30.00')
  const before = read()
  setGlobalData({ java_token: 'two' })
  expect(purse.balanceText).toBe('-')
  await before('30.00')
  expect(purse.balanceText).toBe('-')
  await read()('1.00')
  expect(purse.balanceText).toBe('1.00')
})

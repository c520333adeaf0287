/*
 * Drives the shared `purse` through a fake network whose requests stay open until a test answers
 * them, so that answers can arrive in any order. `sent` and `asked` grow together as requests go
 * out; `read` starts a balance request and returns the function that answers it. Tokens stand for
 * members: changing `java_token` changes who is asking.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import { resetGlobalData, setGlobalData } from '@/globalData'
import { setNetwork } from '@/shell/network'
import { purse } from './purse'

const GONE = { code: 500, message: '系统繁忙' }

/** addresses of all requests */
let sent: string[] = []
/** requests without an answer yet, oldest first */
let asked: ((answer: string | object) => Promise<unknown>)[] = []

function read() {
  const reading = purse.account.read()
  // Relies on the request going out before `account.read()` returns its promise.
  const answer = asked.at(-1)!
  return (value: string | object) => { void answer(value); return reading }
}

beforeEach(() => {
  asked = []
  sent = []
  setGlobalData({ java_token: 'one' })
  setNetwork(
    url =>
      new Promise(resolve => {
        sent.push(url)
        // A string is short for a successful balance answer in yuan; objects are sent as they are.
        asked.push(async answer => resolve(Response.json(typeof answer === 'string' ? { code: 200, data: { balance: answer } } : answer)))
      }),
  )
})
afterEach(() => {
  // `purse` outlives a test. Forgetting also stops a planned repetition, but the token of a member
  // whose account was seen stays.
  for (const holding of [purse.account, purse.sums, purse.standing]) holding.forget()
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
  // The failed answer brought no data, so it didn't raise `answered`, and the older request still
  // counts.
  await older('5.00')
  expect(purse.balanceText).toBe('5.00')
})

it('has nothing without a balance account, but never says so once an account was seen', async () => {
  // Needs a token that no earlier test used, as an account seen for `one` would turn code 402 into
  // a failure.
  setGlobalData({ java_token: 'new' })
  const none = { code: 402, message: '未开通余额账户' }
  await read()(none)
  expect(purse.balance).toBe(0)
  await read()('3.00')
  await read()(none)
  expect(purse.balance).toBe(300)
  // Drops the 300 fen but not the memory of the account, so the next 402 leaves the balance
  // unknown instead of 0.
  purse.account.forget()
  await read()(none)
  expect(purse.balance).toBeUndefined()
})

it('knows nothing after a payment until it has read anew', async () => {
  await read()('30.00')
  const before = read()
  purse.spent()
  // Third request: `spent` reads again at once, and the balance goes first.
  const after = asked[2]!
  expect(purse.balanceText).toBe('-')
  await before('30.00')
  expect(purse.balanceText).toBe('-')
  await after('20.00')
  // `spent` doesn't return its reading, so the test has to poll.
  await expect.poll(() => purse.balanceText).toBe('20.00')
})

it('refuses a price in points only if they are still missing now', async () => {
  const answers = (availablePoints: number) => asked.at(-1)!({ code: 200, data: { availablePoints } })
  const reading = purse.sums.read()
  void answers(5)
  await reading
  // With 5 points known, 8 are too many, so `refuse` loads them again; the answer 7 leaves 1
  // missing.
  const poor = purse.refuse(8)
  void answers(7)
  expect(await poor).toBe('积分不足，还需要1积分')
  // he has earned some meanwhile
  const rich = purse.refuse(8)
  void answers(8)
  expect(await rich).toBe('')
})

it('asks for the level once while an answer is on its way, but anew after a payment and for another member', async () => {
  const ask = () => { void purse.standing.read() }
  const levels = () => sent.filter(url => url.includes('/memberInfo')).length
  ask()
  ask()
  expect(levels()).toBe(1)
  purse.spent()
  // Joins the request that `spent` has just sent itself, which makes two in all.
  ask()
  expect(levels()).toBe(2)
  setGlobalData({ java_token: 'two' })
  ask()
  expect(levels()).toBe(3)
  await Promise.all(asked.map(answer => answer({ code: 200, data: { level: 2 } })))
  await expect.poll(() => purse.level).toBe(2)
  // Nothing is under way any more, so this sends a fourth.
  ask()
  expect(levels()).toBe(4)
})

it('shows nobody what another member has, however late that arrives', async () => {
  await read()('30.00')
  const before = read()
  setGlobalData({ java_token: 'two' })
  expect(purse.balanceText).toBe('-')
  // Stored under the old token, and therefore hidden from `two`.
  await before('30.00')
  expect(purse.balanceText).toBe('-')
  await read()('1.00')
  expect(purse.balanceText).toBe('1.00')
})

import type { Ending } from '@sandbox/endings'
import { findMember } from '@sandbox/accounts'
import { get, post } from '@sandbox/backEnd'
import { clock, DAY } from '@sandbox/clock'
import { control } from '@sandbox/control'
import { app } from '@sandbox/index'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { signature } from '@/api/signature'

post('/corvel/test/signed', ({ body }) => body.amount, { signed: true })
post('/corvel/test/broken', () => { throw new Error('broken') })

const USER = '/corvel/user/getRedisByUserInfo'
const MEMBER = '13800000001'

async function ask(path: string, body?: object, token = '') {
  const answer = await app.request(path, {
    method: body ? 'POST' : 'GET',
    headers: { token, 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  return await answer.json()
}

beforeEach(() => control.reset())

describe('tokens', () => {
  it.each([
    ['none', () => '', { isJava: true }, 4404],
    ['one that was never given', () => 'main-9-13800000001', { isJava: true }, 401],
    ['the main one', () => control.login(MEMBER).java_token, { isJava: true }, 200],
    ['the main one for an older call', () => control.login(MEMBER).java_token, {}, 200],
    ['the older one', () => control.login(MEMBER).token, {}, 200],
    ['the older one for a newer call', () => control.login(MEMBER).token, { isJava: true }, 401],
  ])('%s', async (_, token, body, code) => {
    expect(await ask(USER, body, token())).toMatchObject({ code })
  })

  it('end with time and when the number is unbound', async () => {
    const { java_token } = control.login(MEMBER)
    await ask('/corvel/user/unbindMobile', {}, java_token)
    expect(await ask(USER, {}, java_token)).toMatchObject({ code: 401 })

    const later = control.login(MEMBER).java_token
    control.clock.advance(364 * DAY)
    expect(await ask(USER, {}, later)).toMatchObject({ code: 200 })
    control.clock.advance(2 * DAY)
    expect(await ask(USER, {}, later)).toMatchObject({ code: 401 })
  })
})

it('binds an account to a number only on the phone that has signed in with it last', async () => {
  const bind = (vxOpenId: string) => ask('/corvel/user/registerAutoLogin', { userMobilePhoneBO: { token: `sim:${MEMBER}` }, vxOpenId })
  await ask('/corvel/user/wechatRegister', { code: 'own' })
  expect([await bind('stranger'), await bind('own')]).toMatchObject([{ code: 500 }, { code: 200 }])
  expect(findMember(MEMBER)!.wechatId).toBe('own')
})

describe('signature', () => {
  const record = { amount: 5000, name: '充值', isJava: true, isEncrypt: true }
  const sign = signature(record)

  it.each([
    ['as signed', { ...record, sign }, 200],
    ['changed since', { ...record, amount: 1, sign }, 500],
    ['not signed', record, 500],
    ['not said to be signed', { amount: 5000 }, 500],
  ])('%s', async (_, body, code) => {
    const { java_token } = control.login(MEMBER)
    // fields in the address aren't part of the signature
    expect(await ask('/corvel/test/signed?from=phone', body, java_token)).toMatchObject({ code })
  })

  it('counts where none is asked for, once it is there', async () => {
    expect(await ask(USER, { sign }, control.login(MEMBER).java_token)).toMatchObject({ code: 500, message: '签名错误' })
  })
})

describe('the next call', () => {
  const regions = '/corvel/store/queryRegionList'

  it('ends as planned, as often as planned', async () => {
    control.next('/corvel/store/*', { code: 500, message: '忙' }, 2)
    control.next(regions, 'none')
    control.next(regions, 'text')
    expect(await ask('/corvel/store/queryNearlyStore')).toEqual({ code: 500, message: '忙', data: null })
    expect(await ask(regions)).toMatchObject({ code: 500 })
    await expect(ask(regions)).rejects.toThrow('no answer')
    await expect(ask(regions)).rejects.toThrow(SyntaxError)
    expect(await ask(regions)).toMatchObject({ code: 200 })
  })

  it.each<[what: string, end: Ending, seen: unknown]>([
    ['nothing', { done: 'none' }, 'no answer'],
    ['a gateway\'s page', { done: 'text' }, 'SyntaxError'],
    ['another answer', { done: { code: 200, message: '' } }, { code: 200, message: '', data: null }],
  ])('does its work, and the caller gets %s', async (_, end, seen) => {
    const { java_token } = control.login(MEMBER)
    control.next('/corvel/user/update', end)
    const answer = await ask('/corvel/user/update', { nickName: '小鱼' }, java_token).catch(error => error instanceof SyntaxError ? 'SyntaxError' : error.message)
    expect(answer).toEqual(seen)
    expect(findMember(MEMBER)!.nickName).toBe('小鱼')
  })

  it('comes late', async () => {
    control.next(regions, { delay: 30 })
    const order: string[] = []
    await Promise.all([ask(regions).then(() => order.push('first')), ask(regions).then(() => order.push('second'))])
    expect(order).toEqual(['second', 'first'])
  })
})

it.each([
  ['advances', () => control.clock.advance(3600000)],
  ['is set', () => control.clock.set(clock.now() + 3600000)],
])('lets what is due happen in its order and at its moment when the clock %s', async (_, move) => {
  const start = clock.now()
  const seen: [string, number][] = []
  const note = (what: string) => seen.push([what, Math.round((clock.now() - start) / 1000)])
  clock.after(5000, () => note('last'))
  clock.after(1000, () => { note('first'); clock.after(2000, () => note('follows')) })
  clock.after(DAY, () => note('tomorrow'))
  move()
  await ask('/corvel/store/queryRegionList')
  expect(seen).toEqual([['first', 1], ['follows', 3], ['last', 5]])
})

it('has one answer for a path', () => {
  expect(() => post('/corvel/test/signed', () => 1)).toThrow('POST /corvel/test/signed')
  expect(() => get('/corvel/miniapp/collect/point/card/take/activity/:id', () => 1)).toThrow('/take/activity/:id')
})

it.each([
  ['a page of its own', 'http://localhost', 'application/json; charset=utf-8', 200],
  ['no page at all', undefined, 'application/json', 200],
  ['a page from elsewhere', 'http://localhost.example', 'application/json', 403],
  ['a page that hides where it is from', 'null', 'application/json', 403],
  ['a form', undefined, 'text/plain', 403],
])('is driven by %s only if that is its own and sends JSON', async (_, origin, type, status) => {
  const request = new Request('http://localhost/sandbox/reset', { method: 'POST', headers: { 'content-type': type }, body: '{}' })
  if (origin) request.headers.set('origin', origin)
  expect(await app.request(request)).toMatchObject({ status })
})

it('answers whatever goes wrong, and names a path that it doesn\'t know', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  expect(await ask('/corvel/test/broken', {}, control.login(MEMBER).java_token)).toEqual({ code: 500, message: '系统繁忙，请稍后重试', data: null })
  expect(told).toHaveBeenCalledOnce()
  expect(await ask('/corvel/no/such')).toMatchObject({ code: 404, message: expect.stringContaining('GET /corvel/no/such') })
})

it('keeps a member\'s own record, and nobody else\'s, until it is reset', async () => {
  const { java_token } = await ask('/sandbox/login', { mobile: '13800000077' })
  const change = (fields: object) => ask('/corvel/user/update', fields, java_token)
  expect(await change({ nickName: '小鱼', mailbox: 'yu@example.com', birthday: '2000-02-29' })).toMatchObject({ code: 200 })
  expect(await change({ birthday: '2000-03-01' })).toMatchObject({ code: 500 })
  expect((await ask('/corvel/user/getUserInfoSetting', undefined, java_token)).data)
    .toMatchObject({ modifyBirthday: false, user: { nickName: '小鱼', mailbox: 'yu@example.com', birthday: '2000-02-29' } })

  const service = (mobile: string) => ask(`/corvel/user/service/getUserInfo?mobile=${mobile}`, undefined, java_token)
  expect(await service('13800000077')).toMatchObject({ code: 200, data: { userNickName: '小鱼' } })
  expect(await service(MEMBER)).toMatchObject({ code: 500, data: null })

  await ask('/sandbox/reset', {})
  expect(await ask(USER, {}, java_token)).toMatchObject({ code: 401 })
})

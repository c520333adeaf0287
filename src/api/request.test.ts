/*
 * Runs `request` against a replaced network function and checks three things: what was sent, what
 * the caller gets back, and what remains in storage, `globalData` and the messages. These stores
 * are shared between the tests, so all of them are reset before each one. A test that needs a
 * particular answer sets it before it calls `request`, and then reads the recorded calls from
 * `sent`. `./signed` is imported only for its effect, as nothing is bound from it.
 */
import { Buffer } from 'node:buffer'
import { createDecipheriv } from 'node:crypto'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ENCRYPT_IV, ENCRYPT_KEY } from '@/config'
import { globalData, resetGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { clearMessages, messages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'
import { request } from './request'
import './signed'

interface Sent { url: string, method?: string, headers: Record<string, string>, body: any }
let sent: Sent[]

/**
 * Replaces the current answer but keeps `sent`. The call is recorded before `answer` runs, so a
 * request that fails or never ends is still listed.
 */
function answerWith(answer: () => Response | Promise<Response>) {
  setNetwork((url, { method, headers, body }) => {
    sent.push({ url, method, headers: headers as Record<string, string>, body: body && JSON.parse(body as string) })
    return answer()
  })
}

beforeEach(() => {
  clearMessages()
  resetGlobalData()
  shell.storage.clear()
  // The two tokens differ so that a test can tell which one was sent or emptied.
  shell.storage.set('token', 'older')
  shell.storage.set('java_token', 'main')
  sent = []
  answerWith(() => Response.json({ code: 200 }))
})

// The token is emptied in the first three rows, where the flag is set and `isJump` isn't true. The
// flag itself is cleared only where `isJump` is null or undefined: with false, 4404 empties the
// token and leaves the flag set.
describe('codes', () => {
  // code, whether the sign-in flag is set, isJump -> stored token, flag, toast
  it.each([
    [401, true, undefined, '', false, undefined],
    ['401', true, null, '', false, undefined],
    [4404, true, false, '', true, undefined],
    [401, false, true, 'older', false, undefined],
    [4403, true, true, 'older', true, undefined],
    ['409', true, true, 'older', true, '已下架'],
    [500, true, true, 'older', true, undefined],
  ])('%s with the flag %s and isJump %s', async (code, isJumpLogin, isJump, token, after, toast) => {
    globalData.isJumpLogin = isJumpLogin
    const answer = { code, message: '已下架', data: 7 }
    // Status 503 in every row shows that the code in the body decides, not the HTTP status.
    answerWith(() => Response.json(answer, { status: 503 }))
    expect(await request('/path', 'post', { isJump })).toEqual(answer)
    expect([shell.storage.get('token'), globalData.isJumpLogin, messages.toast?.text]).toEqual([token, after, toast])
    expect(shell.storage.get('java_token')).toBe('main')
  })

  it('a body that is no record comes as it is, and the customer hears of it', async () => {
    answerWith(() => new Response('<html>'))
    expect([await request('/path'), messages.toast?.text]).toEqual(['<html>', '请求失败'])
  })
})

it('sends the token that the data asks for, also after the stored one was removed', async () => {
  answerWith(() => Response.json({ code: 401 }))
  await request('/path', 'GET', { isJava: true })
  await request('/path')
  expect(sent.map(({ headers }) => headers.token)).toEqual(['main', 'older'])
  expect(sent[0]!.headers).toMatchObject({ 'content-type': 'application/json', 'requestParty': 'zfbxcx' })
})

describe('signature', () => {
  function signed({ sign }: { sign: string }) {
    const cipher = createDecipheriv('aes-128-cbc', Buffer.from(ENCRYPT_KEY()), Buffer.from(ENCRYPT_IV()))
    return cipher.update(sign, 'base64', 'utf8') + cipher.final('utf8')
  }

  // The same object is sent twice, so anything the first call had written into it would turn up in
  // the second signed text. `none` is missing there because JSON drops undefined values.
  it('covers the data as it stands, also when a record is sent again', async () => {
    const data: Record<string, unknown> = { name: '充值', none: undefined, isEncrypt: true }
    await request('/path', 'POST', data)
    await request('/path', 'POST', Object.assign(data, { amount: 5 }))
    expect(sent.map(({ body }) => signed(body))).toEqual(['{"name":"充值","isEncrypt":true}', '{"name":"充值","isEncrypt":true,"amount":5}'])
  })

  it('blocks the screen from the tap on', async () => {
    const answer = request('/path', 'POST', { isEncrypt: true })
    // Checked before the `await`, so the block must be up by the time `request` returns its
    // promise.
    expect(messages.blocks).toHaveLength(1)
    await answer
    expect(messages.blocks).toEqual([])
  })

  it('that cannot be made ends the request like one without an answer', async () => {
    const data: Record<string, unknown> = { isEncrypt: true }
    // A record that contains itself can't be turned into JSON.
    data.itself = data
    await expect(request('/path', 'POST', data)).rejects.toThrow('请求失败')
    expect([sent, messages.blocks, messages.toast?.text]).toEqual([[], [], '请求失败'])
  })
})

it('says nothing of a question that was asked again', async () => {
  const fail: ((reason: Error) => void)[] = []
  answerWith(() => new Promise((_, reject) => { fail.push(reject) }))
  const asked = ['older', 'newer'].map(price => request('/path', 'GET', { price }, true))
  const heard = []
  for (const [index, one] of asked.entries()) {
    // Needs `request` to reach the network without waiting first; otherwise `fail[0]` would not
    // exist yet.
    fail[index]!(new Error('timeout'))
    await one.catch(() => {})
    heard.push(messages.toast?.text)
  }
  expect(heard).toEqual([undefined, '请求失败'])
})

it('covers the screen while it waits, unless asked not to', async () => {
  const shown: (string | undefined)[] = []
  answerWith(() => { shown.push(messages.blocks[0]?.title); return Response.json({ code: 200 }) })
  await request('/path')
  await request('/path', 'GET', { isShowModel: true })
  expect([shown, messages.blocks]).toEqual([['加载中...', undefined], []])
})

it.each([
  ['no network', () => Promise.reject(new Error('offline'))],
  ['no answer in time', () => new Promise<Response>(() => {})],
])('tells and fails: %s', async (_, answer) => {
  vi.useFakeTimers()
  answerWith(answer)
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const ended = expect(request('/path', 'GET', { isShowModel: true })).rejects.toThrow('请求失败')
  await vi.advanceTimersByTimeAsync(60000)
  await ended
  vi.useRealTimers()
})

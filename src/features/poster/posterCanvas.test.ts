import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { clearMessages, messages } from '@/shell/messages'
import { Page } from '@/shell/page'
import { newPhone, simulated } from '@/simulated/phone'
import { saveToAlbum } from './album'
import { posterCanvas } from './posterCanvas'

const POSTER = {
  width: 100,
  height: 200,
  parts: [
    { fill: '--milk', x: 0, y: 0, width: 100, height: 200 },
    { text: '来自一位名字很长的朋友 Bartholomew', x: 10, y: 20, size: 10, width: 80, lines: 2 },
  ],
} as const
const written: string[] = []

beforeEach(() => {
  vi.useFakeTimers()
  written.length = 0
  const pen = { measureText: (text: string) => ({ width: 10 * [...text].length }), fillText: (text: string) => written.push(text) }
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(
    new Proxy(pen, { get: (own, name) => own[name as keyof typeof own] ?? (() => {}) }) as never,
  )
})
afterEach(() => {
  vi.useRealTimers()
  clearMessages()
  Object.assign(simulated, newPhone())
  shell.storage.clear()
})

/** a canvas that only works at the given try */
const managesAt = (good: number) => {
  let tries = 0
  return vi
    .spyOn(HTMLCanvasElement.prototype, 'toBlob')
    .mockImplementation(done => done(++tries === good ? new Blob(['picture'], { type: 'image/png' }) : null))
}

it.each([
  [1, 0, 'blob:', undefined],
  [2, 1000, 'blob:', undefined],
  [3, 1000, '', '图片保存失败'],
])('a canvas that manages it at try %i', async (good, ms, address, told) => {
  managesAt(good)
  const poster = posterCanvas(new Page(), { ...POSTER, parts: [...POSTER.parts] })
  expect(shell.waiting()).toBe(true)
  await vi.advanceTimersByTimeAsync(ms)
  expect((await poster).slice(0, 5)).toBe(address)
  expect(shell.waiting()).toBe(false)
  expect(messages.toast?.text).toBe(told)
  // words in Latin letters aren't split, and "…" stands for the missing end
  expect(written.slice(0, 2)).toEqual(['来自一位名字很长', '的朋友 Bar…'])
})

it.each([
  ['android', 'ask', [true, 'granted'], '图片保存成功'],
  ['ios', 'ask', ['granted'], '图片保存成功'],
  ['ios', 'ask', ['denied'], '您拒绝了应用保存相册权限'],
  ['android', 'denied', [true, 'granted'], '图片保存成功'],
  ['android', 'denied', [false], undefined],
] as const)('%s, whose album is at "%s", answered %j', async (platform, album, answers, told) => {
  simulated.platform = platform
  simulated.permissions.album = album
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const saved = saveToAlbum(new Page(), 'data:image/png;base64,AAAA', 'card')
  for (const answer of answers) {
    await vi.waitFor(() => expect(messages.modal ?? messages.question).toBeTruthy())
    if (messages.modal) messages.modal.answer(answer as boolean)
    else messages.question!.answer(answer)
  }
  expect(await saved).toBe(told === '图片保存成功')
  expect(messages.toast?.text).toBe(told)
  expect(download).toHaveBeenCalledTimes(told === '图片保存成功' ? 1 : 0)
})

it('a poster that could not be saved can be saved again', async () => {
  simulated.permissions.album = 'granted'
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => { throw new Error('The album is full') })
  expect(await saveToAlbum(new Page(), 'data:image/png;base64,AAAA', 'card')).toBe(false)
  expect(messages.toast?.text).toBe('图片保存失败')
})

import type { Answer } from '@/api/types'
import { expect, it } from 'vitest'
import { messages } from '@/shell/messages'
import { Reading } from './reading'

it('shows the newest record, keeps it when it can\'t be read again, and none of another under it', async () => {
  const answers: ((answer: Answer<string>) => void)[] = []
  const record = new Reading(() => new Promise<Answer<string>>(resolve => answers.push(resolve)))
  const comes = async (index: number, data?: string) => {
    answers[index]!({ code: data ? 200 : 500, ok: !!data, message: data ? '' : '系统繁忙', data })
    await new Promise(resolve => setTimeout(resolve))
    return [record.data, record.failure]
  }
  void record.load()
  expect(await comes(0)).toEqual([undefined, '系统繁忙'])
  void record.load()
  void record.load()
  expect(await comes(2, 'new')).toEqual(['new', ''])
  expect(await comes(1, 'old')).toEqual(['new', ''])
  void record.load()
  expect(await comes(3)).toEqual(['new', ''])
  expect(messages.toast?.text).toBe('系统繁忙')
  void record.load()
  record.clear()
  expect(await comes(4, 'another')).toEqual([undefined, ''])
})

import type { Answer } from '@/api/types'
import { expect, it, vi } from 'vitest'
import { Reading } from './reading'

it('shows the newest record, keeps it when it can\'t be read again, and never under the name of another', async () => {
  const answers: ((answer: Answer<string>) => void)[] = []
  const page = { id: 1, toast: vi.fn() }
  const record = new Reading(page, () => new Promise<Answer<string>>(resolve => answers.push(resolve)), () => page.id)
  const shown = () => [record.data, record.failure]
  const comes = async (index: number, data?: string) => {
    answers[index]!({ code: data ? 200 : 500, ok: !!data, message: data ? '' : '系统繁忙', data })
    await new Promise(resolve => setTimeout(resolve))
    return shown()
  }
  void record.load()
  expect(await comes(0)).toEqual([undefined, '系统繁忙'])
  void record.load()
  void record.load()
  expect(await comes(2, 'new')).toEqual(['new', ''])
  expect(await comes(1, 'old')).toEqual(['new', ''])
  void record.load()
  expect(await comes(3)).toEqual(['new', ''])
  expect(page.toast).toHaveBeenCalledExactlyOnceWith('系统繁忙')

  void record.load()
  page.id = 2
  void record.load()
  expect(shown()).toEqual([undefined, ''])
  expect(await comes(4, 'newer')).toEqual([undefined, ''])
  expect(await comes(5)).toEqual([undefined, '系统繁忙'])
})

import { afterEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { late, lateComponent } from './late'
import { clearMessages, messages } from './messages'
import { setNetwork } from './network'

afterEach(() => { vi.useRealTimers() })

it('asks again for code that has not come', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline')).mockResolvedValue('code')
  const code = late(load)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await code).toBe('code')
  expect(load).toHaveBeenCalledTimes(3)
})

it('offers to load the app again, once, when a part of a page does not come though the line is there', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let down = true
  setNetwork(() => down ? Promise.reject(new Error('offline')) : new Response())
  const app = createApp(lateComponent(() => Promise.reject(new Error('failed before'))))
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(10000)
  expect(messages.modal).toBeUndefined()
  down = false
  await vi.advanceTimersByTimeAsync(10000)
  expect(messages.modal?.confirmText).toBe('重新加载')
  messages.modal!.answer(false)
  await vi.advanceTimersByTimeAsync(30000)
  expect(messages.modal).toBeUndefined()
  app.unmount()
  clearMessages()
})

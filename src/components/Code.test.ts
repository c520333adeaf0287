import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import Code from './Code.vue'

it.each([
  ['a QR code', '6901234567892012', false, true],
  ['a bar code', '6901234567892012', true, true],
  ['no bar code', '牛奶', true, false],
])('draws %s of %s, which can be read off it', (_, text, bar, drawn) => {
  const root = document.createElement('div')
  createApp({ render: () => h(Code, { text, bar }) }).mount(root)
  expect(root.querySelector('svg')!.getAttribute('aria-label')).toBe(text)
  expect(root.querySelector('path')!.getAttribute('d')!.length > 100).toBe(drawn)
})

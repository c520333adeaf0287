import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import Price from './Price.vue'

it.each([
  [{ fen: 1280 }, '￥12.80'],
  [{ fen: 1280, was: 1680 }, '￥12.80￥16.80'],
  [{ fen: 1280, was: 1280 }, '￥12.80'],
  [{ fen: 1280, was: 1600, short: true }, '￥12.8￥16'],
  [{ fen: 0 }, '￥0.00'],
  [{ points: 1280 }, '1280积分'],
  [{ points: 1280, fen: 1280 }, '1280积分+￥12.80'],
  [{ points: 1280, fen: 1280, unit: '元' as const }, '1280积分+12.80元'],
])('%j reads %s', (props, text) => {
  const root = document.createElement('div')
  createApp({ render: () => h(Price, props) }).mount(root)
  expect(root.textContent).toBe(text)
})

import { expect, it } from 'vitest'
import { safeStyle } from './richText'

it.each([
  ['color: red; font-size:14px;text-align:center', 'color: red; font-size:14px;text-align:center'],
  ['position:fixed;inset:0;z-index:9;width:100%', 'width:100%'],
  ['background-color:#fff;background:url(//x.example)', 'background-color:#fff'],
  ['border:1px solid URL(//x.example);margin-top:8px', 'margin-top:8px'],
])('keeps of the style %s only what stays within the text', (style, safe) => {
  expect(safeStyle(style)).toBe(safe)
})

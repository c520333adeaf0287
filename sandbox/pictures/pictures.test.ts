import { expect, it } from 'vitest'
import { drawPicture } from './index'

const sources = import.meta.glob<string>(['/src/**/*.{vue,ts}', '/sandbox/**/*.ts', '!/**/*.test.ts'], { query: '?raw', import: 'default', eager: true })

it('draws every picture that the app and the back end name', () => {
  const named = Object.values(sources).flatMap(source => [...source.matchAll(/pictures\/([a-z][\w-]*)\.svg/g)].map(([, name]) => name!))
  expect(named.length).toBeGreaterThan(5)
  expect([...new Set(named)].filter(name => !drawPicture(name))).toEqual([])
})

it.each([
  'drink-mango-coconut-smoothie',
  'food-toast-strawberry',
  'set-coffee-hot-croissant',
  'gift-mug-matcha',
  'banner-autumn',
  'poster-newcomer',
  'store-3',
  'avatar-7',
  'level-4',
  'card-birthday-strawberry',
  'icon-coupon',
  'slip-LQ01',
  'ticket-LQ01',
  'code-group',
  'omen-4',
  'envelope-open',
  'prize-milk',
  'stamp-last',
  'year-3-late',
  'year-guest-j',
  'character-f',
  'bill-i',
  'energy-a',
  'print-times',
  'capsule-wishes',
  'certificate-breakfast',
  'share-invite',
  'logo',
])('draws %s whole', name => {
  const drawn = drawPicture(name)!
  expect(drawn).not.toMatch(/undefined|NaN/)
  const drawing = new DOMParser().parseFromString(drawn, 'image/svg+xml')
  expect(drawing.querySelector('parsererror')).toBeNull()
  const missing = [...drawn.matchAll(/url\(#([^)]+)\)/g)].filter(([, id]) => !drawn.includes(`id="${id}"`))
  expect(missing).toEqual([])
})

it('knows no other pictures', () => {
  expect(drawPicture('banner-nothing')).toBeUndefined()
  expect(drawPicture('nothing')).toBeUndefined()
  expect(drawPicture('food-nothing')).toBeUndefined()
})

/*
 * Checks that pictures named in source text really exist. At load it reads the raw text of the app
 * and the sandbox, tests left out, and lists the files in public/pictures; names are then found by
 * pattern, without running that code. A picture named by the app needs a file, while one named by
 * the sandbox may also come from drawPicture.
 */
import { readdirSync } from 'node:fs'
import { expect, it } from 'vitest'
import { guests } from '@/packageActivity/pages/bill/guests'
import { drawPicture } from './index'

const sources = (files: Record<string, string>) => Object.values(files).join('\n')
const app = sources(import.meta.glob<string>(['/src/**/*.{vue,ts}', '!/**/*.test.ts'], { query: '?raw', import: 'default', eager: true }))
const sandbox = sources(import.meta.glob<string>(['/sandbox/**/*.ts', '!/**/*.test.ts'], { query: '?raw', import: 'default', eager: true }))
const files = readdirSync('public/pictures')

/** what the app puts into names of pictures */
const parts: Record<string, string[]> = {
  'level': ['1', '2', '3', '4'],
  'omen': ['0', '1', '2', '3', '4', '5', '6'],
  'bill': Object.keys(guests),
  'character': Object.keys(guests),
  'year-guest': Object.keys(guests),
}

it('has a file for each picture that the app names', () => {
  // A name with a variable end is opened out through parts, so a template on "level" gives level-1
  // to level-4. If parts lacks the name, the raw text stays, matches no file and fails the test.
  const named = [...app.matchAll(/pictures\/([\w-]+?)(?:-\$\{[^}]+\})?\.svg/g)]
    .flatMap(([text, name]) => text.includes('$') ? parts[name!]?.map(part => `${name}-${part}`) ?? text : name!)
  // An empty list would pass the next check, so this floor shows that the pattern still finds
  // names.
  expect(named.length).toBeGreaterThan(100)
  expect(named.filter(name => !files.includes(`${name}.svg`))).toEqual([])
})

it('draws every other picture that the back end names', () => {
  const named = Array.from(sandbox.matchAll(/pictures\/([a-z][\w-]*)\.svg/g), ([, name]) => name!)
  expect(named.length).toBeGreaterThan(5)
  expect(named.filter(name => !files.includes(`${name}.svg`) && !drawPicture(name))).toEqual([])
})

it.each([
  'drink-mango-coconut-smoothie',
  'food-toast-strawberry',
  'set-coffee-hot-croissant',
  'gift-mug-matcha',
  'banner-autumn',
  'poster-newcomer',
  'avatar-7',
  'card-birthday-strawberry',
  'icon-coupon',
  'slip-LQ01',
  'ticket-LQ01',
  'code-group',
  'prize-milk',
])('draws %s whole', name => {
  const drawn = drawPicture(name)!
  expect(drawn).not.toMatch(/undefined|NaN/)
  const drawing = new DOMParser().parseFromString(drawn, 'image/svg+xml')
  expect(drawing.querySelector('parsererror')).toBeNull()
  // Each url(#id) must have its id in the same drawing, or the fill has nothing to point to.
  const missing = [...drawn.matchAll(/url\(#([^)]+)\)/g)].filter(([, id]) => !drawn.includes(`id="${id}"`))
  expect(missing).toEqual([])
})

it('knows no other pictures', () => {
  expect(drawPicture('banner-nothing')).toBeUndefined()
  expect(drawPicture('nothing')).toBeUndefined()
  expect(drawPicture('food-nothing')).toBeUndefined()
})

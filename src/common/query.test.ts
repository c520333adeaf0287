import { expect, it } from 'vitest'
import { entryOf, GetQueryString, readScene } from './query'

it.each([
  ['first', 'p', 'https://a.cn/?p=1&pType=2', '1'],
  ['whole names only', 'p', 'https://a.cn/?pType=2', undefined],
  ['no query', 'p', 'p=1', undefined],
  ['empty', 'p', 'https://a.cn/?p=', ''],
  ['escapes of both kinds, plus kept', 'p', 'https://a.cn/?p=%E5%A5%B6%u4E00+a%3Db', '奶一+a=b'],
  ['up to a second question mark', 'p', 'https://a.cn/?p=1?2&q=3', '1'],
  ['what cannot be decoded', 'p', 'https://a.cn/?p=100%', '100%'],
])('reads an address: %s', (_, name, address, value) => expect(GetQueryString(name, address)).toBe(value))

it.each([
  ['user%3D42%26id%3D7', '42'],
  ['user=42', '42'],
  ['userId%3D42', undefined],
])('reads the scene %s', (scene, user) => expect(readScene(scene, 'user')).toBe(user))

const CODE = 'https://a.cn/s?shopCode=310038883&sType=1&code=%25&shopCode&addrInfo=x'
it.each([
  ['a printed code', { q: encodeURIComponent(encodeURIComponent(CODE)) }, { shopCode: '', sType: '1', code: '%' }],
  ['a code that cannot be decoded', { q: '%E5%' }, {}],
  ['a code with a line break behind it', { q: `${encodeURIComponent(encodeURIComponent('x?shopCode=310038883'))}%0A` }, { shopCode: '310038883' }],
  ['a scene', { scene: 'user%3D42%26%26id%3D%25' }, { user: '42', id: '%' }],
  ['all ways at once, the link first', { q: 'x?id=1&g=1&p=1', scene: 'g=2&p=2', p: '100%' }, { id: '1', g: '2', p: '100%' }],
])('reads how a page was opened: %s', (_, query, entry) => expect(entryOf(query)).toEqual(entry))

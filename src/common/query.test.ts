import { expect, it } from 'vitest'
import { GetQueryString, readScene } from './query'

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

import { expect, it } from 'vitest'
import { addressLine } from './address'

const home = { province: '浙江省', city: '杭州市', district: '西湖区', estate: '黄龙时代广场', address: 'A座301' }

it.each([
  ['a place from the map', { ...home, business: '浙江省杭州市西湖区曙光路122号' }, '浙江省杭州市西湖区曙光路122号黄龙时代广场A座301'],
  ['a street alone', { ...home, business: '曙光路122号' }, '浙江省杭州市西湖区曙光路122号黄龙时代广场A座301'],
  ['a place without a name', { ...home, business: '浙江省杭州市西湖区曙光路122号', estate: '浙江省杭州市西湖区曙光路122号' }, '浙江省杭州市西湖区曙光路122号A座301'],
  ['a municipality, by hand', { province: '上海市', city: '上海市', district: '黄浦区', address: '人民大道1号' }, '上海市黄浦区人民大道1号'],
])('%s is said once', (_, address, line) => {
  expect(addressLine(address)).toBe(line)
})

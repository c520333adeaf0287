import type { Member } from '.'
import type { DeliveryAddress } from '../../src/api/records/address'
import { get, open, post, refuse } from '../backEnd'
import { state } from '../state'
import { findStore, metresTo } from '../stores'

const near = { province: '浙江省', city: '杭州市', district: '西湖区', longitude: 120.1334, latitude: 30.2571 }

const book = state(() => ({ addresses: new Map<number, DeliveryAddress[]>([
  [1, [
    { id: 11, name: '林小满', mobile: '13800000001', tag: '公司', estate: '黄龙时代广场', address: 'A&B座=3#1室 50%折后再右转', default: true, ...near },
    { id: 12, name: '林小满', mobile: '13800000001', tag: '家', estate: '湖滨花园', address: '7幢2单元1201', ...near, longitude: 120.1402, latitude: 30.2633 },
    { id: 13, name: '林妈妈', mobile: '13800000099', tag: '家', estate: '绍兴鲁迅故里', address: '12号', ...near, city: '绍兴市', longitude: 120.58211, latitude: 30.00137 },
  ]],
]) }))

const addressesOf = (member: Member) => book.addresses.get(member.id) ?? []
export const addressOf = (member: Member, id: unknown) => addressesOf(member).find(address => String(address.id) === String(id))

// a guest has none
open.get('/corvel/user/address/getDefaultAddress', ({ member }) => (member && addressesOf(member).find(address => address.default)) ?? null)
get('/corvel/user/address/getPersonalAddressList', ({ member }) => addressesOf(member))

/** Those that the store delivers to, and the others. */
post('/corvel/user/address/getAddressEnableByStore/:code', ({ member, path }) => {
  const store = findStore(path.code) ?? refuse(500, '门店不存在')
  const reached = (address: DeliveryAddress) => metresTo(store, address) <= store.radius
  const all = addressesOf(member)
  return [all.filter(reached), all.filter(address => !reached(address))]
})

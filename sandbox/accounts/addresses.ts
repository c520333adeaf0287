import type { Member } from '.'
import type * as api from '../../src/api'
import type * as mallApi from '../../src/api/mall'
import type { DeliveryAddress, MallAddress } from '../../src/api/records/address'
import type * as storeApi from '../../src/api/store'
import { pick } from '../../src/common/pick'
import { get, open, post, refuse } from '../backEnd'
import { state } from '../state'
import { deliveringStore } from '../stores'
import { findStore, metresTo } from '../stores/data'
import { placeAt } from '../stores/places'
import { isNamed } from '../stores/regions'

const near = { province: '浙江省', city: '杭州市', district: '西湖区', longitude: 120.1334, latitude: 30.2571 }

const books = state(() => ({
  count: 100,
  delivery: new Map<number, DeliveryAddress[]>([
    [
      1,
      [
        {
          id: 11,
          name: '林小满',
          mobile: '13800000001',
          tag: '公司',
          estate: '黄龙时代广场',
          business: '浙江省杭州市西湖区曙光路122号',
          address: 'A&B座=3#1室 50%折后再右转',
          default: true,
          ...near,
        },
        {
          id: 12,
          name: '林小满',
          mobile: '13800000001',
          tag: '家',
          estate: '湖滨花园',
          business: '浙江省杭州市上城区东坡路7号',
          address: '7幢2单元1201',
          ...near,
          district: '上城区',
          longitude: 120.1402,
          latitude: 30.2633,
        },
        {
          id: 14,
          name: '林小满',
          mobile: '13800000001',
          estate: '浙江大学玉泉校区',
          business: '浙江省杭州市西湖区浙大路38号',
          address: '教工路门岗旁5幢',
          ...near,
          longitude: 120.12385,
          latitude: 30.26372,
        },
        {
          id: 13,
          name: '林妈妈',
          mobile: '13800000099',
          tag: '家',
          estate: '绍兴鲁迅故里',
          business: '浙江省绍兴市越城区鲁迅中路241号',
          address: '12号',
          ...near,
          city: '绍兴市',
          district: '越城区',
          longitude: 120.6511,
          latitude: 30.0714,
        },
      ],
    ],
    [
      5,
      [
        {
          id: 51,
          name: '常来来',
          mobile: '13800000005',
          tag: '家',
          estate: '黄龙时代广场',
          business: '浙江省杭州市西湖区曙光路122号',
          address: 'A座301',
          default: true,
          ...near,
        },
        {
          id: 52,
          name: '常来来',
          mobile: '13800000005',
          tag: '公司',
          estate: '浙江大学玉泉校区',
          business: '浙江省杭州市西湖区浙大路38号',
          address: '行政楼2层',
          ...near,
          longitude: 120.12385,
          latitude: 30.26372,
        },
      ],
    ],
  ]),
  mall: new Map<number, MallAddress[]>([
    [
      1,
      [
        {
          id: 21,
          name: '林小满',
          mobile: '13800000001',
          province: '浙江省',
          provinceCode: '330000',
          city: '杭州市',
          cityCode: '330100',
          district: '西湖区',
          districtCode: '330106',
          address: '黄龙时代广场A座301',
          defaultAddressValue: true,
        },
      ],
    ],
  ]),
}))

type Book<T> = Map<number, T[]>

const ownOf = <T>(book: Book<T>, member: Member): T[] => book.get(member.id) ?? book.set(member.id, []).get(member.id)!
const find = <T extends { id: number }>(book: Book<T>, member: Member, id: unknown) => ownOf(book, member).find(address => String(address.id) === String(id))

/** Saves an address; only one address of a book can be the default. */
function save<T extends { id: number, name?: string, mobile?: string, address?: string }>(book: Book<T>, member: Member, record: T, flag: keyof T): void {
  if (!record.name || !record.address || !/^1[3-9]\d{9}$/.test(record.mobile ?? '')) refuse(500, '收货信息不完整')
  const own = ownOf(book, member)
  const known = own.find(({ id }) => id === record.id)
  if (record[flag]) own.forEach(address => Object.assign(address, { [flag]: false }))
  if (known) Object.assign(known, record)
  else own.push(record)
}

function remove<T extends { id: number }>(book: Book<T>, member: Member, ids: unknown): void {
  if (!Array.isArray(ids) || !ids.length) refuse(500, '请选择要删除的地址')
  book.set(member.id, ownOf(book, member).filter(({ id }) => !(ids as unknown[]).map(String).includes(String(id))))
}

// --- where orders of a store go ---

/** The address fields of an order's record. */
export const addressOnOrder = ({ name, mobile, province, city, district, address, ...more }: DeliveryAddress | MallAddress) => ({
  addressProvince: province,
  addressCity: city,
  addressDistrict: district,
  ...'estate' in more && { addressBusiness: more.business, addressEstate: more.estate },
  addressAddress: address,
  addressName: name,
  addressMobile: mobile,
})

export const addressesOf = (member: Member) => ownOf(books.delivery, member)
export const addressOf = (member: Member, id: unknown) => find(books.delivery, member, id)

function fields(sent: any): Omit<DeliveryAddress, 'id'> {
  const place = placeAt(sent) ?? refuse(500, '请在地图上选择收货地址')
  if (!String(sent.business).includes(place.city)) refuse(500, '收货地址与所选位置不符')
  return {
    ...pick(sent, 'name', 'mobile', 'tag', 'estate', 'business', 'address'),
    longitude: Number(sent.longitude),
    latitude: Number(sent.latitude),
    default: !!sent.default,
    province: place.province,
    city: place.city,
    district: place.area,
  }
}

// null for a guest, too
open.get<typeof api.getDefaultAddress>(
  '/corvel/user/address/getDefaultAddress',
  ({ member }) => (member && ownOf(books.delivery, member).find(address => address.default)) ?? null,
)
get<typeof api.getAddressInfo>('/corvel/user/address/get', ({ member, body }) => addressOf(member, body.id) ?? refuse(500, '地址不存在'))
post<typeof api.createAddress>('/corvel/user/address/create', ({ member, body }) =>
  save(books.delivery, member, { id: ++books.count, ...fields(body) }, 'default'))
post<typeof api.updateAddress>('/corvel/user/address/update', ({ member, body }) => {
  const { id } = addressOf(member, body.id) ?? refuse(500, '地址不存在')
  save(books.delivery, member, { id, ...fields(body) }, 'default')
})
post<typeof api.addressDel>('/corvel/user/address/deleteBatch', ({ member, body }) => remove(books.delivery, member, body))

/** Name and number of the last delivery, proposed for a new address. */
get<typeof storeApi.getNewAddressDefaultInfo>('/corvel/user/address/getNewAddressDefaultInfo', ({ member }) => {
  const [usual] = ownOf(books.delivery, member)
  return usual && { name: usual.name, mobile: member.mobile }
})

/** With a store's full code, each address says whether the store delivers there. */
get<typeof api.getAddressList>('/corvel/user/address/getPersonalAddressList', ({ member, body }) => {
  const store = findStore(body.shopSn)
  return ownOf(books.delivery, member).map(address => store ? { ...address, useful: metresTo(store, address) <= store.radius ? 1 : 0 } : address)
})

/** First the addresses to which the store delivers, then the others. */
post<typeof storeApi.getAddressEnableByStore>('/corvel/user/address/getAddressEnableByStore/:code{.*}', ({ member, path }) => {
  const store = findStore(path.code) ?? refuse(500, '门店不存在')
  const reached = (address: DeliveryAddress) => metresTo(store, address) <= store.radius
  const all = ownOf(books.delivery, member)
  return [all.filter(reached), all.filter(address => !reached(address))]
})

/** First the addresses to which a store delivers, each with that store, then the others. */
post<typeof api.getPersonalNearAddressList>('/corvel/user/address/getPersonalNearlyAddressList', ({ member }) => {
  const all = ownOf(books.delivery, member).map(address => {
    const store = deliveringStore(address)
    return { ...address, storeDistanceDTO: store && { storeName: store.storeName, storeCode: store.storeCode, distance: Math.round(metresTo(store, address)) } }
  })
  return [all.filter(({ storeDistanceDTO }) => storeDistanceDTO), all.filter(({ storeDistanceDTO }) => !storeDistanceDTO)]
})

// --- where goods of the mall are sent ---

export const mallAddressesOf = (member: Member) => ownOf(books.mall, member)
export const mallAddressOf = (member: Member, id: unknown) => find(books.mall, member, id)

function parcel(sent: any): Omit<MallAddress, 'id'> {
  const { province, provinceCode, city, cityCode, district, districtCode } = sent
  if (!province || !city) refuse(500, '请选择所在地区')
  if (!isNamed({ [provinceCode]: province, [cityCode]: city, [districtCode]: district })) refuse(500, '所在地区有误，请重新选择')
  return {
    ...{ province, provinceCode, city, cityCode, district, districtCode },
    ...pick(sent, 'name', 'mobile', 'address', 'longitude', 'latitude'),
    defaultAddressValue: !!sent.defaultAddressValue,
  }
}

get<typeof mallApi.getPersonalAddressList>('/corvel/user/mallAddress/getPersonalAddressList', ({ member }) => ownOf(books.mall, member))
post<typeof mallApi.createAdd>('/corvel/user/mallAddress/create', ({ member, body }) =>
  save(books.mall, member, { id: ++books.count, ...parcel(body) }, 'defaultAddressValue'))
post<typeof mallApi.updateAdd>('/corvel/user/mallAddress/update', ({ member, body }) => {
  const { id } = mallAddressOf(member, body.id) ?? refuse(500, '地址不存在')
  save(books.mall, member, { id, ...parcel(body) }, 'defaultAddressValue')
})
// these two endpoints also have an older path
for (const root of ['', '/corvel']) {
  get(`${root}/user/mallAddress/get`, ({ member, body }) => mallAddressOf(member, body.id) ?? refuse(500, '地址不存在'))
  post(`${root}/user/mallAddress/deleteBatch`, ({ member, body }) => remove(books.mall, member, body))
}

import type { DeliveryAddress, MallAddress } from '@/api/records/address'
import type { Answer } from '@/api/types'
import { markRaw } from 'vue'
import { addressDel, createAddress, getAddressInfo, getAddressList, getAllAreaInfoCache, updateAddress } from '@/api'
import { USUAL } from '@/api/endpoint'
import { createAdd, deleteBatchAdd, getMallAdd, getPersonalAddressList, updateAdd } from '@/api/mall'
import { findCodes } from './regions'

/** An address of either address book; fields that aren't known are absent. */
export type Address = Partial<DeliveryAddress & MallAddress>
/** An address that is stored in a book. */
export type KeptAddress = Address & { id: number, address: string }

/** One of the two address books: for deliveries by stores, and for parcels of the mall. */
export interface AddressBook {
  all: () => Promise<Answer<KeptAddress[]>>
  read: (id: number) => Promise<Answer<Address>>
  /** a new one has no id yet */
  save: (address: Address) => Promise<Answer>
  remove: (id: number) => Promise<Answer>
  /** required fields */
  needs: (keyof Address)[]
  /** adds what the customer doesn't enter himself; returns an error text if the address can't be saved */
  prepare?: (address: Address) => Promise<string>
}

export const storeBook: AddressBook = markRaw({
  all: () => getAddressList({ ...USUAL, shopSn: '' }),
  read: id => getAddressInfo({ ...USUAL, id }),
  save({ id, default: isDefault = false, address, business, latitude, longitude, mobile, name, estate, tag }) {
    const body = { ...USUAL, default: isDefault, address, business, latitude, longitude, mobile, name, estate, tag }
    return id ? updateAddress({ ...body, id }) : createAddress(body)
  },
  remove: id => addressDel([id]),
  needs: ['name', 'address', 'mobile', 'latitude'],
})

/** The mall's address book calls the default flag `defaultAddressValue`. */
const fromMall = (address: MallAddress): KeptAddress => ({ ...address, default: address.defaultAddressValue })

export const mallBook: AddressBook = markRaw({
  async all() {
    const answer = await getPersonalAddressList({})
    return { ...answer, data: answer.data?.map(fromMall) }
  },
  async read(id) {
    const answer = await getMallAdd({ id })
    return { ...answer, data: answer.data && fromMall(answer.data) }
  },
  save({ default: defaultAddressValue = false, ...address }) {
    const body = { ...address, defaultAddressValue }
    return address.id ? updateAdd(body) : createAdd(body)
  },
  remove: id => deleteBatchAdd([id]),
  // some cities have no districts
  needs: ['name', 'mobile', 'address', 'province', 'city'],
  async prepare(address) {
    if (address.provinceCode && address.cityCode) return ''
    const { data } = await getAllAreaInfoCache({ isQuiet: true })
    if (!data?.areas?.length) return '省市区没有加载出来，请稍后再试'
    findCodes(address, data.areas)
    return address.cityCode ? '' : '没有找到该地区，请重新选择'
  },
})

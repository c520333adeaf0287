import type { ServedAddress } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { KeptAddress } from '@/features/address/addressBook'
import type { Page } from '@/shell/page'
import { listUserAddress } from '@/api/cycleBuy'
import { regionText } from '@/features/address/address'

/** Whether a subscription can be delivered to an address; with `shopCode`, by this store. */
export const isServed = ({ supportDelivery, zqgStoreStoreResult: store }: ServedAddress, shopCode = ''): boolean =>
  supportDelivery === true && !!store && (!shopCode || String(store.storeCode) === shopCode)

/** A member's addresses: first those to which a subscription can be delivered (by the store `only`, if given), then the others. */
export async function listServed(asked: { activityId?: number | string, shopCode: string }, only = ''): Promise<Answer<ServedAddress[][]>> {
  const { data, ...answer } = await listUserAddress({ ...asked, isVerified: 1, isHeader: 1, isShowModel: true })
  return { ...answer, data: data && [data.filter(one => isServed(one, only)), data.filter(one => !isServed(one, only))] }
}

/** Asks the customer to confirm the address. */
export const agreesTo = (page: Page, address: KeptAddress): Promise<boolean | undefined> =>
  page.modal({ title: '温馨提示', content: `选择此地址将切换到${regionText(address)}${address.address}是否继续？`, confirmText: '确认' })

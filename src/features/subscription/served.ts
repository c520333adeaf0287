import type { ServedAddress } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import type { KeptAddress } from '@/features/address/addressBook'
import type { Page } from '@/shell/page'
import { listUserAddress } from '@/api/cycleBuy'
import { regionText } from '@/features/address/address'

/** Whether a subscription can be brought there, by one store where only that one counts. */
export const isServed = ({ supportDelivery, zqgStoreStoreResult: store }: ServedAddress, shopCode = ''): boolean => supportDelivery === true && !!store && (!shopCode || String(store.storeCode) === shopCode)

/** A member's addresses: those to which a subscription can be brought, then the others. `only` names the one store that counts. */
export async function listServed(asked: { activityId?: number | string, shopCode: string }, only = ''): Promise<Answer<ServedAddress[][]>> {
  const { data, ...answer } = await listUserAddress({ ...asked, isVerified: 1, isHeader: 1, isShowModel: true })
  return { ...answer, data: data && [data.filter(one => isServed(one, only)), data.filter(one => !isServed(one, only))] }
}

/** The customer agrees to have it sent there. */
export const agreesTo = (page: Page, address: KeptAddress): Promise<boolean | undefined> =>
  page.modal({ title: '温馨提示', content: `选择此地址将切换到${regionText(address)}${address.address}是否继续？`, confirmText: '确认' })

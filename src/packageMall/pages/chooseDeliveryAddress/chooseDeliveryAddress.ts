import type { Answer } from '@/api/types'
import type { KeptAddress } from '@/components/address/addressBook'
import type { Query } from '@/shell'
import { listUserAddress } from '@/api/cycleBuy'
import { listMallAddressByUserId } from '@/api/mall'
import { recordOf } from '@/common/query'
import { Addresses } from '@/components/address/addresses'
import { regionText } from '@/components/address/place'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** An address with the store that would bring the deliveries of a subscription there. */
export interface ServedAddress extends KeptAddress { supportDelivery?: boolean, zqgStoreStoreResult?: { storeCode: number | string } }

/** Those that can be served, by one store where only that one counts; any other is out of reach. */
export function served(all: ServedAddress[], shopCode = ''): ServedAddress[][] {
  const isNear = ({ supportDelivery, zqgStoreStoreResult: store }: ServedAddress) => supportDelivery === true && !!store && (!shopCode || String(store.storeCode) === shopCode)
  return [all.filter(isNear), all.filter(address => !isNear(address))]
}

/** Where an order of the mall goes: to an address of the book for parcels, or of that for deliveries by a store. */
export class ChooseDeliveryAddress extends Page {
  private query: Partial<Query> = {}
  isPlan = false
  addresses = new Addresses<KeptAddress>(this, () => this.isPlan ? this.readServed() : this.readParcel())

  onLoad(query: Query) {
    this.query = query
    this.isPlan = query.type === 'zqgOrder'
  }

  onShow() { void this.addresses.load() }

  private readParcel(): Promise<Answer<KeptAddress[][]>> {
    const { goodsIdList = [] } = recordOf<{ goodsIdList: number[] }>(this.query.data) ?? {}
    return listMallAddressByUserId({ checkAddressEnable: true, goodsIdList: goodsIdList.length ? goodsIdList : [this.query.goodsId ?? ''] })
  }

  private async readServed(): Promise<Answer<KeptAddress[][]>> {
    const { shopCode = '', activityId } = this.query
    const answer = await listUserAddress({ shopCode, isVerified: 1, isHeader: 1, isShowModel: true, ...activityId && { activityId } })
    return { ...answer, data: answer.data && served(answer.data, shopCode) }
  }

  async choose(address: KeptAddress) {
    if (!await this.modal({ title: '温馨提示', content: `选择此地址将切换到${regionText(address)}${address.address}是否继续？`, confirmText: '确认' })) return
    shell.storage.set('deliveryAddress', JSON.stringify(address))
    void this.back()
  }

  goAdd(id?: number) {
    void this.open(this.isPlan ? 'packageMy/pages/addressAdd/addressAdd' : 'packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd', { id })
  }
}

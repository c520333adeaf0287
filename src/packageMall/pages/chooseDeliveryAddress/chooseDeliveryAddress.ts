import type { Answer } from '@/api/types'
import type { KeptAddress } from '@/features/address/addressBook'
import type { Query } from '@/shell'
import { listMallAddressByUserId } from '@/api/mall'
import { recordOf } from '@/common/query'
import { Addresses } from '@/features/address/addresses'
import { agreesTo, listServed } from '@/features/subscription/served'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Lets the customer choose the address of a mall order, from the address book for parcels or that for store deliveries. */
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

  private readServed(): Promise<Answer<KeptAddress[][]>> {
    const { shopCode = '', activityId } = this.query
    return listServed({ shopCode, ...activityId && { activityId } }, shopCode)
  }

  async choose(address: KeptAddress) {
    if (!await agreesTo(this, address)) return
    shell.storage.set('deliveryAddress', JSON.stringify(address))
    void this.back()
  }

  goAdd(id?: number) {
    void this.open(this.isPlan ? 'packageMy/pages/addressAdd/addressAdd' : 'packageMy/pages/eCommerceAddressAdd/eCommerceAddressAdd', { id })
  }
}

import type { DeliveryAddress } from '@/api/records/address'
import type { StoreInfo } from '@/api/records/store'
import type { Query } from '@/shell'
import { getCollectShop } from '@/api'
import { queryNearlyEnableStore } from '@/api/store'
import { locked } from '@/common/locked'
import { OrderType, setOrderType } from '@/common/orderType'
import { recordOf, recordText } from '@/common/query'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { destinationName } from '@/features/address/delivery'
import { storedPosition } from '@/features/place/locationFlow'
import { leavesCart } from '@/features/store/leavesCart'
import { MENU } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Other stores that deliver to the customer's address; a tap opens the store's menu. */
export class StoreChange extends Page {
  leadsTo = [MENU] as const

  /** the address from the menu, maybe incomplete */
  nowAddr: Partial<DeliveryAddress> = {}
  addressName = ''
  /** short code of the present menu's store */
  checkedShopNo = ''
  private point: Partial<shell.Position> = {}

  stores = new Reading(this, () => queryNearlyEnableStore({ ...this.point, isVerified: 1, isHeader: 1, isShowModel: true }))
  private favourites: string[] = []

  onLoad({ addrInfo, shopNo = '', lng, lat, addressName = '' }: Query) {
    this.nowAddr = recordOf<DeliveryAddress>(addrInfo) ?? {}
    this.checkedShopNo = shopNo
    this.addressName = addressName
    const { longitude, latitude } = this.nowAddr
    this.point
      = longitude && latitude
        ? { longitude, latitude }
        : Number(lng) && Number(lat)
          ? { longitude: Number(lng), latitude: Number(lat) }
          : (storedPosition() ?? {})
  }

  onShow() {
    if (isSignedIn()) void this.getCollectShop()
    return this.stores.load()
  }

  private async getCollectShop() {
    const { data, message } = await getCollectShop({ ...this.point, pageNum: 1, pageSize: 999, isVerified: 1, isShowModel: true })
    if (data) this.favourites = data.map(({ storeCode }) => storeCode)
    else void this.toast(message)
  }

  isFavourite({ storeCode }: StoreInfo): boolean { return this.favourites.includes(storeCode) }

  choose = locked(async (store: StoreInfo) => {
    if (!await leavesCart(this, store.storeCode)) return
    const { nowAddr, addressName, point: { longitude: lng, latitude: lat } } = this
    setOrderType(OrderType.delivery)
    shell.storage.setAll({ shopId: store.storeCode, indexFlag: 2 })
    const name = nowAddr.address ? destinationName(nowAddr as DeliveryAddress) : addressName
    await this.open(MENU, { shopSn: store.storeCode, addressName: name, addrInfo: recordText(nowAddr), lng, lat, tipsIndex: 4 })
  }, 0)
}

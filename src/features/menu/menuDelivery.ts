import type { MenuPage } from './menuPage'
import type { DeliveryAddress } from '@/api/records/address'
import { getPersonalNearAddressList } from '@/api'
import { locked } from '@/common/locked'
import { recordText } from '@/common/query'
import { AddressSheet } from '@/features/address/addressSheet'
import { findDelivering } from '@/features/address/delivery'
import { LocationFlow } from '@/features/place/locationFlow'
import { Model } from '@/shell/model'

/** Changes where a delivery goes, or who brings it, without leaving the menu. */
export class MenuDelivery extends Model {
  location = new LocationFlow()
  sheet: AddressSheet

  constructor(private readonly page: MenuPage) {
    super()
    this.sheet = new AddressSheet(page, () => getPersonalNearAddressList({ isVerified: 1, isHeader: 1, isShowModel: true }), () => this.renew())
  }

  addrChose(): void {
    this.location.recall()
    this.sheet.open()
  }

  private renew(): void {
    const { address } = this.page
    address.renew(this.sheet.near.find(({ id }) => id === address.addrInfo?.id))
  }

  /** An address of the book, whose store takes over. */
  toGoodsListPage = locked(async (address: DeliveryAddress) => {
    const { storeName = '其他门店', storeCode } = address.storeDistanceDTO ?? {}
    const loses = this.page.cart.totalNum && storeCode !== this.page.store.shopCode
    const content = `选择此地址将切换到${storeName}是否继续？${loses ? '\n购物车中的商品将清空' : ''}`
    if (!await this.page.modal({ title: '温馨提示', content, confirmText: '确认' })) return
    const store = await findDelivering(this.page, address)
    if (store) await this.leave(this.page.deliver(address, store, !!loses))
  }, 0)

  goHere = locked(async () => {
    const { lat, lng, addressInfo } = this.location
    const here = { latitude: Number(lat), longitude: Number(lng), place: addressInfo }
    const store = await findDelivering(this.page, here)
    if (store) await this.leave(this.page.deliver(here, store))
  }, 0)

  private async leave(gone: Promise<boolean>): Promise<void> {
    if (await gone) this.sheet.shown = false
  }

  goAddressSearch(): void { void this.page.open('packageIndex/pages/addressSearch/addressSearch') }

  /** Another store that delivers to the same place. */
  shopChose(): void {
    const { address, ...place } = this.page.address.query()
    void this.page.open('packageIndex/pages/storeChange/storeChange', { addrInfo: recordText(address), shopNo: this.page.store.shortCode, ...place, goodsListFlag: true })
  }
}

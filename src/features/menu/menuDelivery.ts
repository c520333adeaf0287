import type { MenuPage } from './menuPage'
import type { DeliveryAddress } from '@/api/records/address'
import { getPersonalNearAddressList } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getAddressEnableByStore } from '@/api/store'
import { locked } from '@/common/locked'
import { recordText } from '@/common/query'
import { AddressSheet } from '@/features/address/addressSheet'
import { findDelivering, renewKept } from '@/features/address/delivery'
import { LocationFlow } from '@/features/place/locationFlow'
import { Model } from '@/shell/model'

/** Changes the destination of a delivery, or its store, without leaving the menu. */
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
    const now = this.sheet.near.find(({ id }) => id === address.addrInfo?.id)
    if (now) renewKept(now.id, now)
    address.renew(now)
  }

  /** The member has moved the address in use: looks for a store that delivers there; if there is none or he refuses it, the menu has no destination. */
  async follow(address: DeliveryAddress): Promise<void> {
    const { store } = this.page
    const { data } = await getAddressEnableByStore({ storeCode: store.shopCode, ...USUAL, isShowModel: true })
    if (!data || data[0]?.some(({ id }) => id === address.id)) return
    if (await this.choose(address)) {
      this.sheet.shown = false
    } else if (this.page.address.addrInfo?.id === address.id) {
      this.page.address.renew(undefined)
      this.page.address.keep(store.shopCode)
    }
  }

  /** Delivers to another address, once the customer has agreed to the store that does it. */
  private async choose(address: DeliveryAddress): Promise<boolean> {
    const { page } = this
    const store = await findDelivering(page, address)
    if (!store) return false
    const loses = !!page.cart.totalNum && store.storeCode !== page.store.shopCode
    const content = `选择此地址将切换到${store.storeName}是否继续？${loses ? '\n购物车中的商品将清空' : ''}`
    return !!await page.modal({ title: '温馨提示', content, confirmText: '确认' }) && page.deliver(address, store, loses)
  }

  toGoodsListPage = locked(async (address: DeliveryAddress) => { if (await this.choose(address)) this.sheet.shown = false }, 0)

  goHere = locked(async () => {
    const { lat, lng, addressInfo } = this.location
    const here = { latitude: Number(lat), longitude: Number(lng), place: addressInfo }
    const store = await findDelivering(this.page, here)
    if (store && await this.page.deliver(here, store)) this.sheet.shown = false
  }, 0)

  goAddressSearch(): void { void this.page.open('packageIndex/pages/addressSearch/addressSearch') }

  /** Opens the list of other stores that deliver to the same place. */
  shopChose(): void {
    const { address, ...place } = this.page.address.query()
    void this.page.open('packageIndex/pages/storeChange/storeChange', {
      addrInfo: recordText(address),
      shopNo: this.page.store.shortCode,
      ...place,
      goodsListFlag: true,
    })
  }
}

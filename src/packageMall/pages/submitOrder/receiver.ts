import type { Entry } from './entry'
import type { Plan } from './plan'
import type { MallAddress } from '@/api/records/address'
import type { MallReceiver } from '@/api/records/mallOrder'
import type { ServedAddress, ZqgPlan } from '@/api/records/subscription'
import type { Page } from '@/shell/page'
import { getRedisByUserInfo } from '@/api'
import { listMallAddressByUserId, orderGetDeliveryTime } from '@/api/mall'
import { newest } from '@/common/newest'
import { recordOf, recordText } from '@/common/query'
import { NO_STORE } from '@/features/mall/orderLine'
import { MAIN_STORE, rememberedStore } from '@/features/store/store'
import { listServed } from '@/features/subscription/served'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The delivery address, or the store where the goods are collected. */
export class Receiver extends Model {
  deliveryAddress: Partial<MallReceiver> = {}
  /** names of the goods that can't be sent to the customer's address */
  unreached: string[] = []
  /** short code; "-1": no store */
  storeCode = NO_STORE
  storeName = ''
  /** m; undefined until known */
  storeDistance: number | undefined = undefined
  /** YYYY-MM-DD of the first day on which the goods can be collected */
  deliveryTimeValue = ''
  addressMobile = ''
  /** why that day couldn't be loaded */
  failure = ''
  private reading = newest()

  readonly hasStore = derived(() => !!this.storeCode && this.storeCode !== NO_STORE)

  constructor(private readonly page: Page, private readonly entry: Entry, private readonly plan: Plan) { super() }

  begin(): void {
    const { goodsList, selectShopFlag, addrInfo } = this.entry
    const store = goodsList.findLast(({ storeCode }) => String(storeCode ?? NO_STORE) !== NO_STORE)
    this.storeCode = selectShopFlag ? String(store?.storeCode ?? NO_STORE).slice(-4) : rememberedStore()
    this.storeName = store?.storeName ?? ''
    const id = goodsList[0]?.deliveryAddressId
    this.deliveryAddress = id ? { ...addrInfo, id } : {}
  }

  /** Takes over an address or store that was chosen on another page. */
  takeChoice(): void {
    const address = recordOf<MallReceiver & ServedAddress>(shell.storage.get('deliveryAddress'))
    const store = shell.storage.get('orderChooseStore')
    if (this.entry.isDelivery) {
      shell.storage.remove('deliveryAddress')
      if (!address?.id) return
      this.deliveryAddress = address
      this.plan.takeStore(address)
    } else {
      shell.storage.remove('orderChooseStore')
      if (store) {
        this.storeCode = String(store).slice(-4)
        this.storeName = ''
        this.storeDistance = undefined
        this.deliveryTimeValue = ''
      }
    }
  }

  async load(): Promise<void> {
    this.failure = ''
    if (!this.entry.isDelivery) return this.getStoreDistance()
    if (this.plan.zqg) await this.renewServed(this.plan.zqg)
    else if (!this.deliveryAddress.id && !this.entry.zqg) await this.getUserDefaultAddress()
  }

  /** Loads the store for a subscription's address again, since the member may have changed the address. */
  private async renewServed({ activityId }: ZqgPlan): Promise<void> {
    const { data } = await listServed({ activityId, shopCode: '' })
    const address = data?.flat().find(({ id }) => id === this.deliveryAddress.id)
    if (!address) return
    this.deliveryAddress = address
    this.plan.takeStore(address)
  }

  private async getUserDefaultAddress(): Promise<void> {
    const goodsIdList = this.entry.goodsList.map(({ goodsId }) => goodsId)
    const answer = await this.reading(listMallAddressByUserId({ goodsIdList, checkAddressEnable: true, isShowModel: true }))
    if (!answer) return
    const { data, message } = answer
    if (!data) return void (this.failure = message)
    const [usable = [], far = []] = data
    const address = usable.find(one => one.default) ?? usable.at(-1)
    if (address && !this.deliveryAddress.id) this.deliveryAddress = address
    const home = far.find(one => one.default) ?? far[0]
    this.unreached = home && !address ? await this.findUnreached(home) : []
  }

  /** Finds out which goods can't be sent to the address, by one request for each: the answer for all doesn't say that. */
  private async findUnreached(address: MallAddress): Promise<string[]> {
    const goods = new Map(this.entry.goodsList.map(({ goodsId, goodsName }) => [goodsId, goodsName]))
    const names = await Promise.all([...goods].map(async ([goodsId, name]) => {
      const { data } = await listMallAddressByUserId({ goodsIdList: [goodsId], checkAddressEnable: true, isShowModel: true, isQuiet: true })
      return data?.[1]?.some(({ id }) => id === address.id) ? name : []
    }))
    return names.flat()
  }

  private async getStoreDistance(): Promise<void> {
    const { lines, selectShopFlag } = this.entry
    const [first] = lines
    if (!selectShopFlag || !first) return
    const only = lines.length === 1 ? { skuCode: first.skuCode, needStock: first.quantity } : { skuCode: '', needStock: '' }
    const answer = await this.reading(
      orderGetDeliveryTime({
        storeCode: this.storeCode,
        longitude: shell.storage.get('longitude'),
        latitude: shell.storage.get('latitude'),
        goodsId: first.goodsId,
        ...only,
        isShowModel: true,
      }),
    )
    if (!answer) return
    const { data, message } = answer
    // without a day for the pick-up, the order can't be placed
    if (!data && this.hasStore && !this.deliveryTimeValue) return void (this.failure = message)
    if (!data) return this.page.toast(message)
    if (this.hasStore && data.storeDistanceDTO) { this.storeDistance = data.storeDistanceDTO.distance; this.storeName = data.storeDistanceDTO.storeName }
    const [month] = data.mallDeliveryTimeDTOList ?? []
    const [day] = month?.deliveryTimeList ?? []
    this.deliveryTimeValue = day ? `${month!.monthStr}-${day.date}` : ''
  }

  /** Removes the phone number unless the customer has typed another one than that of the account; the next price brings it back. */
  forgetMobile(ofAccount: string | undefined): void {
    if (this.addressMobile === ofAccount) this.addressMobile = ''
  }

  /** Replaces the phone number by that of the account. */
  async getUserMobile(): Promise<void> {
    const { data, message } = await getRedisByUserInfo({ isShowModel: true, isVerified: true, isHeader: true })
    if (data) this.addressMobile = data.mobile || this.addressMobile
    else void this.page.toast(message)
  }

  getDeliveryAddress(): void {
    const { goodsList, zqg } = this.entry
    const goodsIdList = goodsList.map(({ goodsId }) => goodsId)
    void this.page.open('packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress', {
      data: recordText({ goodsIdList }),
      type: zqg ? 'zqgOrder' : '',
      activityId: this.plan.zqg?.activityId ?? '',
    })
  }

  getStore(): void {
    const { lines: [first, ...rest] } = this.entry
    void this.page.open('packageMall/pages/selectAddress/selectAddressApp', {
      checkOrderFlag: true,
      ...(first && !rest.length && { goodsId: first.goodsId, skuCode: first.skuCode }),
    })
  }

  // --- the fields of requests ---

  /** The store's code in requests. Without a store, orders name the last used store, and prices the main one. */
  shopCode(forPrice: boolean): string {
    const { isDelivery, selectShopFlag } = this.entry
    if (!isDelivery && this.hasStore) return this.storeCode
    return forPrice && !isDelivery && selectShopFlag ? MAIN_STORE : rememberedStore()
  }

  wanted() {
    const { isDelivery, zqg } = this.entry
    const { id } = this.deliveryAddress
    return isDelivery ? { orderType: 3, ...zqg ? { addressId: id } : { mallAddressId: id } } as const : { orderType: 1 } as const
  }

  /** why there is no address or store yet */
  readonly refusal = derived(() => {
    if (this.entry.isDelivery) return this.deliveryAddress.id ? '' : '请选择收货地址'
    return this.hasStore ? '' : '请选择门店'
  })
}

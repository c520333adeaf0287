/*
 * Loads the saved plan of a subscription order and derives from it the facts on the screen, the
 * extra order fields and the stock check. Until `load` has filled `zqg`, there are no facts or
 * extra fields, and the stock check passes. All three read the store through `shop`, which lays a
 * store found by `load` or `takeStore` over the plan's own.
 */
import type { Entry } from './entry'
import type { StoreInfo } from '@/api/records/store'
import type { ServedAddress, ZqgPlan } from '@/api/records/subscription'
import type { Fact } from '@/components/FactCard.vue'
import type { Page } from '@/shell/page'
import { checkStoreStock, planDetail, storeList } from '@/api/cycleBuy'
import { newest } from '@/common/newest'
import { planFacts } from '@/features/subscription/plan'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** The deliveries and the store of a subscription that is being ordered. */
export class Plan extends Model {
  zqg: ZqgPlan | undefined = undefined
  failure = ''
  /** the store for a pick-up, or for an address that was chosen after the plan was saved */
  private store: Partial<StoreInfo> | undefined = undefined
  /**
   * The spread must stay last, so that fields of the found store replace those of the plan.
   */
  private readonly shop = derived(() => {
    const { shopCode, shortShopCode, shopName } = this.zqg?.shopInfo ?? {}
    return { storeCode: shopCode, storeShortCode: shortShopCode, storeName: shopName, ...this.store }
  })

  private reading = newest()

  constructor(private readonly page: Page, private readonly entry: Entry) { super() }

  async load(): Promise<void> {
    const { zqg: orderNo, goodsList: [first], isDelivery } = this.entry
    // A loaded plan is kept; after a failure `zqg` is still undefined, so another call tries
    // again.
    if (!orderNo || this.zqg) return
    const answer = await this.reading(planDetail({ orderNo, searchAddress: true }))
    if (!answer) return
    const { data, message } = answer
    this.failure = data ? '' : message
    if (!data) return
    this.zqg = data
    if (isDelivery) return
    const stores = await storeList({
      storeShortCode: first?.storeCode,
      longitude: shell.storage.get('longitude'),
      latitude: shell.storage.get('latitude'),
      isShowModel: true,
    })
    // An empty list gives undefined, and `shop` falls back to the plan's store.
    this.store = stores.data?.list?.[0]
  }

  /** Another address may need another store. */
  takeStore({ zqgStoreStoreResult: store }: Partial<ServedAddress>): void {
    this.store = store ?? this.store
  }

  readonly facts = derived((): Fact[] => {
    const { zqg, shop: { storeName: shopName } } = this
    // A `deliveryNum` of 2 and a `cycle` of 15 give 30; without a cycle there are no facts.
    return zqg?.cycle ? planFacts(zqg, (zqg.deliveryNum ?? 0) * zqg.cycle, shopName ? { shopName } : undefined) : []
  })

  /** The fields of the order for a subscription; empty for other orders. */
  wanted() {
    const { zqg, shop } = this
    if (!zqg) return {}
    return {
      zqgOrderNo: this.entry.zqg,
      deliveryTime: zqg.firstDeliveryTime ? `${zqg.firstDeliveryTime.slice(0, 10)} 00:00:00` : null,
      shopCode: shop.storeShortCode,
      shopName: shop.storeName,
    }
  }

  /** Whether the store can make all deliveries; if not, says so. */
  async checkIventory(): Promise<boolean> {
    const { zqg, entry: { goodsList: [first] } } = this
    if (!zqg || !first) return true
    // The stock check takes the last four characters of the store code: "A10023" becomes "0023".
    const { ok, data, message } = await checkStoreStock({
      deliveryType: zqg.deliveryType,
      startTime: zqg.startTime,
      endTime: zqg.endTime,
      goodsId: first.goodsId,
      skuCode: first.skuCode,
      needStock: (zqg.deliveryNum ?? 0) * (zqg.cycle ?? 0),
      storeCode: this.shop.storeCode?.slice(-4),
    })
    if (data) return true
    // Only a successful answer with exactly `false` means too little stock; anything else shows
    // the message, and both cases return false without waiting for the customer.
    if (ok && data === false) void this.page.modal({ title: '温馨提示', content: '当前门店今日库存不足，请重新选择提货门店或返回修改订奶周期', confirmText: '我知道了', showCancel: false })
    else void this.page.toast(message)
    return false
  }
}

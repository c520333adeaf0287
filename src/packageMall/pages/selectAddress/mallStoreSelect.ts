/*
 * Adapts the general store selection to mall goods. Loading splits the query into the goods that
 * both store requests send along with the position, and the mode that is handed on when the
 * customer picks a store or goes to the search. So `onLoad` has to run before any request or
 * choice.
 */
import type { MallPickupStore } from '@/api/records/store'
import type { MallMode } from '@/features/store/mallChoice'
import type { Query } from '@/shell'
import { queryCollectStore, queryNearlyStore } from '@/api/mall'
import { chainTime } from '@/common/date'
import { setOrderType } from '@/common/orderType'
import { leaveForMall } from '@/features/store/mallChoice'
import { StoreSelect } from '@/features/store/storeSelect'
import * as shell from '@/shell'

/** Lets the customer choose the store where mall goods are collected. */
export class MallStoreSelect extends StoreSelect {
  private mode: MallMode = {}
  private wanted = {}
  /** it is before 13:50, so the goods arrive a day earlier (only shown in the web version) */
  textTodayFlag = false

  onLoad(query: Query) {
    super.onLoad(query)
    const { goodsId = '', skuCode = '', needStock = '1', mallCartFlag, checkOrderFlag, oldStoreCode = '' } = query
    this.wanted = { goodsId, skuCode, needStock }
    // Any non-empty text switches a flag on, even "0".
    this.mode = { mallCartFlag: !!mallCartFlag, checkOrderFlag: !!checkOrderFlag, oldStoreCode, goodsId }
    this.location.city = shell.storage.get('city')
  }

  onShow() {
    super.onShow()
    // Set anew at each showing, as the page may stay open past the limit. Comparing text works
    // because hours and minutes have two digits: "09:30" sorts before "13:50", which itself still
    // counts.
    this.textTodayFlag = chainTime().format('HH:mm') <= '13:50'
  }

  private place() {
    return { ...this.wanted, longitude: this.location.lng, latitude: this.location.lat }
  }

  protected askNearby() { return queryNearlyStore(this.place()) }
  protected askFavourites() { return queryCollectStore(this.place()) }

  /**
   * The store's limit outranks its stock. Without stock, the web version promises 1 day at 10:00
   * and 2 days at 14:00.
   */
  stockText({ hasStock, limitMallFlag }: MallPickupStore): string {
    if (limitMallFlag === 1) return '该门店暂不支持下单'
    if (hasStock) return '有现货,请跟门店确认后下单'
    return this.web ? `暂无现货,${this.textTodayFlag ? 1 : 2}天后可提` : '暂无现货,现在下单3天后可提'
  }

  /** Stores for which page the search has to find a store. */
  private tellSearch() {
    const { mallCartFlag, checkOrderFlag, oldStoreCode = '' } = this.mode
    setOrderType()
    shell.storage.setAll({ mallCartFlag, checkOrderFlag, oldStoreCode, isMall: true })
  }

  toSearch() {
    // Stored before the page opens, so that the search starts with this visit's mode.
    this.tellSearch()
    void this.open('packageIndex/pages/storeSearch/storeSearch')
  }

  chooseCity(city: string) {
    this.tellSearch()
    const { Inv, Inj } = this.regions
    void this.open('packageIndex/pages/storeSearch/storeSearchApp', { city, Inv, Inj })
  }

  /** Distance in metres; undefined if the customer's position is unknown. */
  metresTo({ distance = 0 }: MallPickupStore): number | undefined { return this.location.lat ? distance : undefined }

  async goShop(store: MallPickupStore) {
    if (store.limitMallFlag === 1) return this.toast('该门店暂不支持下单')
    // An unknown distance is handed on as 0, so 0 doesn't prove that the customer is near.
    leaveForMall({ ...store, distance: this.metresTo(store) ?? 0 }, this.mode)
    await this.back()
  }
}

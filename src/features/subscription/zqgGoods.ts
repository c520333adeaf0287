import type { SubscriptionPlace } from './choseAddr'
import type { ZqgSku } from '@/api/records/subscription'
import type { MallCheckoutItem } from '@/features/mall/orderLine'
import type { Page } from '@/shell/page'
import { storeList } from '@/api/cycleBuy'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { recordText } from '@/common/query'
import { currentUser, isSignedIn } from '@/common/session'
import { buyer } from '@/features/mall/buyer'
import { TIME_LIMITED } from '@/features/mall/orderLine'
import { discountOf } from '@/features/mall/prices'
import { storedPosition } from '@/features/place/locationFlow'
import { derived, Model } from '@/shell/model'
import { ChoseAddr } from './choseAddr'
import { ChoseShop } from './choseShop'
import { ZqgGoodsPlan } from './zqgGoodsPlan'
import { DELIVERY, PICK_UP } from './zqgGoodsRules'

const isReached = (place: SubscriptionPlace): boolean => 'unshopFlag' in place ? !place.unshopFlag : !!place.supportDelivery

/**
 * Orders a subscription: first delivery or pick-up, then days and pieces; then opens the
 * checkout. The page that creates it places `<ZqgGoodsPopup :zqg="page.subscription" />`.
 *
 *   subscription = new ZqgGoods(this)
 *   this.subscription.open(sku)
 */
export class ZqgGoods extends Model {
  shown = false
  step: 1 | 2 = 1
  sku: ZqgSku | undefined = undefined
  type = DELIVERY
  /** code of the store that is proposed first for a pick-up: that of a link, or of the former goods */
  shopSn = ''
  shops: ChoseShop
  places: ChoseAddr
  plan: ZqgGoodsPlan

  constructor(readonly page: Page) {
    super()
    const activity = () => this.sku?.activityId ?? ''
    this.shops = new ChoseShop(page, activity)
    this.places = new ChoseAddr(page, activity)
    this.plan = new ZqgGoodsPlan(this)
  }

  /** only the first variant is sold */
  readonly variant = derived(() => this.sku?.goodsSkuInfoList?.[0])
  /** the goods as shown; money in fen */
  readonly goods = derived(() => ({
    name: this.variant?.skuName || this.sku?.goodsName || '',
    picture: this.variant?.picUrl || this.sku?.goodsPic,
    price: this.variant?.price ?? this.sku?.price ?? 0,
  }))

  readonly ways = derived(() => [DELIVERY, PICK_UP].filter(way => this.sku?.deliveryTypeList?.includes(way)))
  /** there is an address that a store delivers to, or a store for the pick-up */
  readonly placed = derived(() => this.type === DELIVERY ? !!this.places.address && isReached(this.places.address) : !!this.shops.store?.storeCode)
  readonly shopCode = derived(() => (this.type === DELIVERY ? this.places.address?.shopCode : this.shops.store?.storeCode) ?? '')

  open(sku: ZqgSku): void {
    if (this.sku && this.sku.activityId !== sku.activityId) this.release()
    this.sku = sku
    this.shown = true
    this.step = 1
    this.plan.clear()
    this.plan.deliveryTimeMode = 1
    void currentUser({ ...USUAL, ...IN_PASSING })
    this.choose(this.ways[0] ?? DELIVERY)
  }

  /** For a change of goods: the chosen address and store are proposed again if they fit these goods. */
  private release(): void {
    this.places.release()
    this.shopSn = this.shops.store?.storeCode ?? this.shopSn
    this.shops.release()
  }

  choose(type: number): void {
    this.type = type
    void this.findPlace()
  }

  /** Proposes an address or store, if none is chosen. */
  async findPlace(): Promise<void> {
    if (this.type === DELIVERY) return this.places.find()
    if (!this.shopSn || this.shops.store || await this.getShopSn(this.shopSn)) await this.shops.find()
  }

  /** Loads the proposed store. False: that failed, and no other store may replace it unnoticed. */
  private async getShopSn(storeCode: string): Promise<boolean> {
    const { sku } = this
    const { data, message } = await storeList({ activityId: sku!.activityId, storeCode, ...storedPosition() })
    if (this.sku !== sku) return false
    if (!data) void this.page.toast(message)
    else this.shops.store ??= data.list?.[0]
    return !!data
  }

  next(): void {
    if (!this.placed) return
    this.step = 2
    void this.plan.load()
  }

  /** Goes back to the first step, or closes the sheet. */
  back(): void {
    if (this.step === 1) return this.close()
    this.plan.clear()
    this.step = 1
    void this.findPlace()
  }

  close(): void {
    this.shown = false
    this.plan.own.close()
  }

  readonly signedIn = derived(() => isSignedIn())
  signIn(): void { getLoginToken_ali() }

  order = held(() => this.page, async () => {
    if (!this.shown) return
    const { type, variant = {}, places: { address = {} } } = this
    const line = this.line()
    const [saved] = await Promise.all([this.plan.save(), buyer.learn([variant])])
    // the customer has left meanwhile
    if (!saved || !this.shown || !this.page.inFront) return
    this.close()
    const discount = discountOf(variant, buyer.level)
    const activity = discount?.runs ? { activityId: discount.id, activityType: TIME_LIMITED } : { activityId: '', activityType: '' }
    void this.page.open('packageMall/pages/submitOrder/submitOrder', {
      data: recordText([{ ...line, ...activity, quantity: saved.purchaseNum ?? 0 }]),
      addrInfo: recordText(address),
      isDelivery: type,
      zqg: saved.zqgOrderNo,
    })
  })

  private line(): Omit<MallCheckoutItem, 'quantity'> {
    const { goods, sku, variant, places: { address }, shops: { store }, type } = this
    return {
      goodsId: variant?.goodsId ?? sku!.goodsId,
      goodsName: goods.name,
      goodsPic: goods.picture,
      goodsType: sku!.goodsType ?? 0,
      salePrice: goods.price,
      skuCode: variant?.skuCode ?? '',
      ...(type === DELIVERY
        ? { storeCode: address?.shopCode ?? '', storeName: address?.shopName ?? '' }
        : { storeCode: store!.storeCode.slice(-4), storeName: store!.storeName }),
      ...(address && 'id' in address && { deliveryAddressId: address.id }),
    }
  }
}

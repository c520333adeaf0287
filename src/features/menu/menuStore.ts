import type { StoreInfo } from '@/api/records/store'
import type { OrderTypeCode } from '@/common/orderType'
import { getDeliveryTime, queryByStoreCode, setCollect } from '@/api/store'
import { now } from '@/common/clock'
import { locked } from '@/common/locked'
import { toFen, yuanText } from '@/common/money'
import { newest } from '@/common/newest'
import { OrderType } from '@/common/orderType'
import { isWithin, nextOpening } from '@/features/store/openHours'
import { derived, Model } from '@/shell/model'

/** The store's record, and whether it takes orders of this type now or for later. */
interface Reading { message?: string, shopInfo?: StoreInfo, takesOrders?: boolean, open?: boolean, forLater?: boolean }

/** The store of a menu: whether it takes orders, and what a delivery costs. */
export class MenuStore extends Model {
  /** full code; requests about goods send its last four characters */
  shopCode = ''
  distance = ''
  orderType: OrderTypeCode = OrderType.dineIn
  shopInfo: Partial<StoreInfo> = {}
  /** why the store couldn't be loaded */
  failure = ''

  /** the store takes orders, now or for later */
  shopFlag = true
  goPayText = '去结算'
  /** HH:MM of the next opening */
  shopOpenTime = ''
  /** that is still today */
  private opensToday = false
  /** why it isn't known whether the closed store takes orders for later */
  private unsure = ''
  shopCollect = false
  private reading = newest()

  readonly shortCode = derived(() => this.shopCode.slice(-4))
  readonly known = derived(() => !!this.shopInfo.storeCode)
  readonly delivery = derived(() => this.orderType === OrderType.delivery)
  readonly openingText = derived(() => this.shopOpenTime && `${this.opensToday ? '今天' : '明天'}${this.shopOpenTime} 开始营业`)
  /** fen; minimum order for a delivery */
  readonly orderMinPrice = derived(() => this.delivery ? toFen(this.shopInfo.defaultDeliveryPrice) : 0)

  /** `say` shows a refusal of the back end; `nowOnly`: no orders for later */
  constructor(private readonly say: (message: string) => unknown, private readonly nowOnly = false) {
    super()
  }

  /** Changes the store and forgets all about the former one. */
  choose(shopCode: string, distance = ''): void {
    this.reading.drop()
    this.shopCode = shopCode
    this.distance = distance
    this.shopInfo = {}
    this.failure = ''
    this.shopFlag = true
    this.goPayText = '去结算'
    this.shopOpenTime = ''
    this.unsure = ''
    this.shopCollect = false
  }

  /** Loads the store's record; if that fails, everything stays unchanged. */
  async queryByStoreCode(): Promise<void> {
    this.failure = ''
    const reading = await this.reading(this.read())
    if (!reading) return
    const { message = '', shopInfo, takesOrders, open, forLater } = reading
    if (message) this.say(message)
    if (!shopInfo) {
      if (!this.known) this.failure = message
      return
    }
    const hours = this.delivery ? shopInfo.deliveryTime : shopInfo.openTime
    this.shopInfo = shopInfo
    this.shopCollect = !!shopInfo.isCollect
    const { time, today } = nextOpening(hours, now())
    this.shopOpenTime = time
    this.opensToday = today && !!takesOrders
    this.unsure = message
    this.shopFlag = !!(open || forLater)
    this.goPayText = forLater ? '去预定' : '去结算'
  }

  private async read(): Promise<Reading> {
    const { delivery, orderType, shopCode: storeCode } = this
    const { data: shopInfo, message } = await queryByStoreCode({ storeCode, isShowModel: true })
    if (!shopInfo) return { message }
    const takesOrders = (delivery ? shopInfo.isSupportDelivery : shopInfo.isBusiness) === 1
    const open = takesOrders && isWithin(delivery ? shopInfo.deliveryTime : shopInfo.openTime, now())
    // dine-in is only possible now
    if (open || !takesOrders || orderType === OrderType.dineIn || this.nowOnly) return { shopInfo, takesOrders, open }
    const slots = await getDeliveryTime({ storeCode, orderType, isShowModel: true })
    // a day that can be booked is named by its date first: "12-25(明天)"
    const forLater = slots.data?.some(({ time }) => time.indexOf('明天') > 0)
    return { shopInfo, takesOrders, open, message: slots.data ? '' : slots.message, forLater }
  }

  /** Why the store takes no orders, or "". Loads the store again, since it may have opened meanwhile. */
  refusal(): string {
    if (this.shopFlag) return ''
    const refusal = this.unsure || '本店已打烊'
    void this.queryByStoreCode()
    return refusal
  }

  /** The cart bar's text about the delivery of an order of `payable` fen. */
  deliveryText(payable: number): string {
    const { defaultDeliveryPrice, deliveryAmount, freeDeliveryPrice, freeDeliveryAmount } = this.shopInfo
    if (payable < this.orderMinPrice) return `满${defaultDeliveryPrice}起送`
    const less = payable >= toFen(freeDeliveryPrice) ? toFen(freeDeliveryAmount) : 0
    const fee = toFen(deliveryAmount) - less
    return fee > 0 ? `另需配送费￥${yuanText(fee, { short: true })}` : ''
  }

  /** Adds the store to the favourites, or removes it. */
  onCollect = locked(async () => {
    const { shopCode, shopInfo, shopCollect } = this
    const { ok, message } = await setCollect({ sid: shopInfo.id, isVerified: 1, isHeader: 1 })
    if (!ok) this.say(message)
    else if (shopCode === this.shopCode) this.shopCollect = !shopCollect
  }, 0)
}

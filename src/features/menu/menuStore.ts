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

/** What a store says of itself, and what follows for an order of this type at this moment. */
interface Reading { message?: string, shopInfo?: StoreInfo, takesOrders?: boolean, open?: boolean, forLater?: boolean }

/** The store that a customer orders from: whether it takes orders, and what a delivery costs. */
export class MenuStore extends Model {
  /** full code; its last four characters name the store in requests about goods */
  shopCode = ''
  distance = ''
  orderType: OrderTypeCode = OrderType.dineIn
  shopInfo: Partial<StoreInfo> = {}
  /** why nothing is known of the store */
  failure = ''

  /** the store takes orders: now, or for later */
  shopFlag = true
  goPayText = '去结算'
  /** HH:MM of its next opening, and whether that is still today */
  shopOpenTime = ''
  private opensToday = false
  /** why nobody knows whether the closed store takes orders for later */
  private unsure = ''
  shopCollect = false
  private reading = newest()

  readonly shortCode = derived(() => this.shopCode.slice(-4))
  readonly known = derived(() => !!this.shopInfo.storeCode)
  readonly delivery = derived(() => this.orderType === OrderType.delivery)
  readonly openingText = derived(() => this.shopOpenTime && `${this.opensToday ? '今天' : '明天'}${this.shopOpenTime} 开始营业`)
  /** fen; a delivery below it isn't made */
  readonly orderMinPrice = derived(() => this.delivery ? toFen(this.shopInfo.defaultDeliveryPrice) : 0)

  /** `say` shows what the back end has against it; `nowOnly`: a closed store takes no orders for later */
  constructor(private readonly say: (message: string) => unknown, private readonly nowOnly = false) {
    super()
  }

  /** Another store: nothing of the one before holds for it. */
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

  /** Reads the store's record. One that can't be had leaves everything as it was. */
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
    const takesOrders = Number(delivery ? shopInfo.isSupportDelivery : shopInfo.isBusiness) === 1
    const open = takesOrders && isWithin(delivery ? shopInfo.deliveryTime : shopInfo.openTime, now())
    // at a table nobody eats tomorrow
    if (open || !takesOrders || orderType === OrderType.dineIn || this.nowOnly) return { shopInfo, takesOrders, open }
    const slots = await getDeliveryTime({ storeCode, orderType, isShowModel: true })
    return { shopInfo, takesOrders, open, message: slots.data ? '' : slots.message, forLater: slots.data?.some(({ time }) => time.indexOf('明天') > 0) }
  }

  /** Why nothing can be ordered at the moment, if so. The store is asked again: it may have opened meanwhile. */
  refusal(): string {
    if (this.shopFlag) return ''
    const refusal = this.unsure || '本店已打烊'
    void this.queryByStoreCode()
    return refusal
  }

  /** What the cart bar says of a delivery for so many fen. */
  deliveryText(payable: number): string {
    const { defaultDeliveryPrice, deliveryAmount, freeDeliveryPrice, freeDeliveryAmount } = this.shopInfo
    if (payable < this.orderMinPrice) return `满${defaultDeliveryPrice}起送`
    const less = payable >= toFen(freeDeliveryPrice) ? toFen(freeDeliveryAmount) : 0
    const fee = toFen(deliveryAmount) - less
    return fee > 0 ? `另需配送费￥${yuanText(fee, { short: true })}` : ''
  }

  /** Makes the store a favourite, or takes that back. */
  onCollect = locked(async () => {
    const { shopCode, shopInfo, shopCollect } = this
    const { ok, message } = await setCollect({ sid: shopInfo.id, isVerified: 1, isHeader: 1 })
    if (!ok) this.say(message)
    else if (shopCode === this.shopCode) this.shopCollect = !shopCollect
  }, 0)
}

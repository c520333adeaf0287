import type { Entry } from './entry'
import type { SlotChoice, SlotDay, Wish } from './timeSlots'
import type { DeliverySlotDay } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { getDeliveryTime } from '@/api/store'
import { now } from '@/common/clock'
import { newest } from '@/common/newest'
import { OrderType } from '@/common/orderType'
import { isOpenNow } from '@/features/store/store'
import { derived, Model } from '@/shell/model'
import { choiceText, choose, onlyDay, orderTime, slotAt, slotDays } from './timeSlots'

/** The time of the order: as soon as possible, or the time that the customer has chosen, as long as the store offers it. */
export class Slots extends Model {
  private answer: DeliverySlotDay[] | undefined = undefined
  private reading = newest()
  /** why there are no times */
  failure = ''

  timeList: SlotDay[] = []
  Inv = 0
  Inj: number | null = 0
  private wish: Wish | undefined = undefined
  /** the day on which the customer expects his delivery, also once the store has stopped delivering */
  private only: string | undefined = undefined
  timePop = false

  private readonly choice = derived((): SlotChoice => ({ day: this.Inv, slot: this.Inj }))
  /** the text of the time row */
  readonly time = derived(() => choiceText(this.timeList, this.choice, this.entry.orderType, this.entry.shopInfo, now()))

  constructor(private readonly page: Page, private readonly entry: Entry) { super() }

  async _onGetTime(): Promise<void> {
    const { orderType, shopSn } = this.entry
    const answer = await this.reading(getDeliveryTime({ storeCode: shopSn, orderType: orderType === OrderType.dineIn ? 1 : orderType, isShowModel: true }))
    if (!answer) return
    this.failure = answer.data ? '' : answer.message
    if (!answer.data) return this.page.toast(answer.message)
    this.answer = answer.data
    this.renew()
  }

  /** Updates the times for the present moment; false if the chosen one isn't offered any more. */
  private renew(): boolean {
    const { orderType, shopInfo } = this.entry
    this.timeList = slotDays(this.answer ?? [], orderType, shopInfo, now())
    this.only = onlyDay(orderType, shopInfo, now()) ?? this.only
    const holds = choose(this.timeList, this.wish, this.only)
    const { day, slot } = holds ?? choose(this.timeList, undefined, this.only) ?? { day: 0, slot: null }
    this.Inv = day
    this.Inj = slot
    const { wish } = this
    if (!holds) this.wish = undefined
    return !!holds || !wish || this.chooseAgain()
  }

  /** Whether the time on the screen is still possible when the customer taps to order. */
  holds(): boolean {
    const { time } = this
    return this.renew() && (time === this.time || this.chooseAgain())
  }

  private chooseAgain(): boolean {
    // dine-in needs no time
    if (this.entry.orderType === OrderType.dineIn) return true
    this.timePop = true
    void this.page.toast('可选时间范围变化,请重新选择')
    return false
  }

  /** The fields of the order for its time. */
  wanted() {
    return orderTime(this.timeList, this.choice, this.entry.orderType, this.entry.shopInfo, now())
  }

  /** Why there is no time to order for, or ""; tries again if loading has failed. */
  refusal(): string {
    const { orderType, shopInfo } = this.entry
    // dine-in is only possible now
    if (orderType === OrderType.dineIn) return isOpenNow(shopInfo) ? '' : '本店已打烊'
    if (slotAt(this.timeList, this.choice)) return ''
    if (this.failure && !this.timeList.length) {
      void this._onGetTime()
      return this.failure
    }
    if (!this.answer) return '正在查询可选时间，请稍候'
    return orderType === OrderType.delivery && this.timeList.some(({ slots }) => slots.length) ? '请选择期望送达时间' : '无可选送达时间'
  }

  selectTime(): void {
    this.timePop = true
    void this._onGetTime()
  }

  goods_close(): void { this.timePop = false }

  tabChange(day: number): void {
    this.Inv = day
    this.Inj = this.entry.orderType === OrderType.delivery ? null : 0
    this.wish = { date: this.timeList[day]!.date }
  }

  tabChanges(slot: number): void {
    this.Inj = slot
    const { soonest, moment } = slotAt(this.timeList, this.choice)!
    this.wish = soonest ? undefined : { date: this.timeList[this.Inv]!.date, moment }
    this.goods_close()
  }
}

import type { PickUpGoods } from '@/api/records/pack'
import type { Query } from '@/shell'
import { cyclePickUpCreate, cyclePickUpGetByOrderNo } from '@/api/activ'
import { now } from '@/common/clock'
import { held } from '@/common/locked'
import { Reading } from '@/common/reading'
import { earliestPickUp, PickUpMode } from '@/features/pack/firstPickUp'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const TOO_EARLY = '需要重新选择首次自提时间'

/** The pick-up plan of a pack: how often and from which day. Can be chosen once, and then only be viewed. */
export class PickUp extends Page {
  private orderNo = ''
  plan = new Reading(this, () => cyclePickUpGetByOrderNo({ orderNo: this.orderNo }))
  /** there is a plan, which can't be changed */
  readonly naviFlag = derived(() => !!this.plan.data?.orderNo)

  private goodsCode = ''
  readonly goods = derived(
    (): PickUpGoods | undefined => this.plan.data?.pickUpGoods?.find(({ goodsCode }) => goodsCode === this.goodsCode) ?? this.plan.data?.pickUpGoods?.[0],
  )

  pickUpMode: number = PickUpMode.daily
  /** days between two pick-ups, for the mode "custom" */
  value = 3
  /** YYYY-MM-DD; empty until chosen */
  pickUpTime = ''

  /** the picker for the first day is open */
  choosing = false
  /** first day that can be chosen */
  startDate = ''

  onLoad({ orderNo = '' }: Query) {
    this.orderNo = orderNo
  }

  /** Keeps choices that weren't saved yet. */
  async onShow() {
    await this.load()
    this.pickUpTime ||= this.plan.data?.pickUpTime?.slice(0, 10) ?? ''
  }

  private async load() {
    await this.plan.load()
    if (this.naviFlag) shell.setTitle('自提信息', this)
  }

  private earliest() {
    return earliestPickUp(this.pickUpMode, this.goods?.stock, now())
  }

  /** Whether the chosen day is still possible; if not, clears it. */
  private holds(): boolean {
    if (this.pickUpTime < this.earliest()) this.pickUpTime = ''
    return !!this.pickUpTime
  }

  chooseGoods({ goodsCode }: PickUpGoods) {
    this.goodsCode = goodsCode
    this.holds()
  }

  chooseMode(mode: number) {
    this.pickUpMode = mode
    this.holds()
  }

  chooseTime() {
    this.startDate = this.earliest()
    this.choosing = true
  }

  takeTime(day: string) {
    this.pickUpTime = day
    this.choosing = false
  }

  confirm = held(this, async () => {
    if (!this.holds()) return this.toast(TOO_EARLY)
    const { orderNo, pickUpMode, pickUpTime: day, value } = this
    const { goodsCode, goodsName } = this.goods!
    const pickUpTime = `${day} 00:00:00`
    const { ok, message } = await cyclePickUpCreate({
      orderNo,
      pickUpMode,
      pickUpTime,
      goodsCode,
      goodsName,
      ...(pickUpMode === PickUpMode.custom && { customizeDays: value + 1 }),
      isQuiet: true,
    })
    // after a lost answer, loads whether the plan was saved
    if (!ok) await this.load()
    const { data: plan } = this.plan
    if (ok || (this.naviFlag && plan?.pickUpMode === pickUpMode && plan?.pickUpTime === pickUpTime)) {
      void this.toast('自提信息添加成功')
      return this.open('packageActivity/pages/couponGroup/couponDetail/couponDetail', { orderNo })
    }
    if (message === TOO_EARLY) this.pickUpTime = ''
    void this.toast(message)
  })

  toWallet() {
    void this.open('packageMy/pages/my-coupon/my-coupon')
  }
}

import type { CollageRef } from '@/api/records/collage'
import type { DecorationModule } from '@/api/records/decoration'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { getDecorationByType } from '@/api'
import { getByOrderNo } from '@/api/activ'
import { recordOf } from '@/common/query'
import { CollageGroup } from '@/features/group/collageGroup'
import { OrderPrizes } from '@/features/reward/prizes'
import { Rewards } from '@/features/reward/rewards'
import { PointCard } from '@/features/task/pointCard'
import { globalData } from '@/globalData'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** ms between two questions; the back end takes a moment to work out what a payment has earned */
const PAUSE = 500
/** how often an order is looked for on a point card, and its prizes */
const CARD_QUESTIONS = 11
const PRIZE_QUESTIONS = 10

/** A payment that was made in a store, with all that it has earned; or the group that an order belongs to. */
export class OrderResult extends Page {
  orderNo = ''
  /** yuan */
  amount = ''
  shop = ''
  payType = ''

  modules: DecorationModule[] = []
  forceUpdates = false
  readonly host = derived((): ModuleHost => ({ page: this, forceUpdates: this.forceUpdates }))

  pointCard = new PointCard()
  prizes = new OrderPrizes()
  rewards = new Rewards(this)
  group = new CollageGroup(this, 4)
  private questions: (() => void)[] = []

  onLoad({ orderNo = '', amount = '', shopName = '', flag, orderType, orderInfo }: Query) {
    this.orderNo = orderNo
    this.amount = amount
    this.shop = shopName
    this.payType = flag === 'true' ? '会员储值' : '其他'
    if (Number(orderType) === 5) void this.group.load(recordOf<CollageRef>(orderInfo) ?? {}, orderNo)
    else this.ask(CARD_QUESTIONS, () => this.getByOrderNo())
    this.ask(PRIZE_QUESTIONS, () => this.prizes.getPrize(`pos${orderNo}`))
  }

  onShow() {
    void this.getDecorationByType()
    this.later(1000, () => this.rewards.automaticReward(true))
  }

  onHide() { this.rest() }
  onUnload() { this.rest() }

  private rest() {
    for (const stop of this.questions.splice(0)) stop()
    globalData.isBuy = false
  }

  /** Unlike the page's own, what is put off here ends when the page is hidden. */
  private later(ms: number, act: () => unknown) { this.questions.push(this.after(ms, act)) }

  /** Asks again after each answer, until it is the one that was waited for. */
  private ask(times: number, question: () => Promise<boolean>) {
    if (times && this.orderNo) this.later(PAUSE, async () => { if (!await question() && this.inFront) this.ask(times - 1, question) })
  }

  /** True: the order counts on a point card, which says how far it is. */
  async getByOrderNo(): Promise<boolean> {
    const { data } = await getByOrderNo({ orderNo: this.orderNo, isUnseen: true })
    if (data) void this.pointCard.getWelfareResident()
    return !!data
  }

  async getDecorationByType() {
    const { data, message } = await getDecorationByType({ pageType: 4, isShowModel: true })
    if (!data) return this.toast(message, { duration: 1000 })
    this.modules = (data.diypagePageDetailDTOList ?? []).filter(({ moduleCode }) => ['image', 'task'].includes(moduleCode))
    this.forceUpdates = !this.forceUpdates
  }

  goHome() { void this.switchTab(HOME) }
}

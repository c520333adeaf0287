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
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** ms between two requests, since the back end needs a moment to work out the rewards of a payment */
const PAUSE = 500
/** number of requests for the point card */
const CARD_QUESTIONS = 11
/** number of requests for the prizes */
const PRIZE_QUESTIONS = 10

/** The result of a payment in a store, with its rewards; or the group of an order. */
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
  }

  /** Runs `act` later, unless the page is hidden before. */
  private later(ms: number, act: () => unknown) { this.questions.push(this.after(ms, act)) }

  /** Repeats a request until it returns true. */
  private ask(times: number, question: () => Promise<boolean>) {
    if (times && this.orderNo) this.later(PAUSE, async () => { if (!await question() && this.inFront) this.ask(times - 1, question) })
  }

  /** True: the order counts for a point card, whose progress is then shown. */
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

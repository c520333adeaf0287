import type { PayGiftCoupon } from '@/api/records/reward'
import { getPayActivityByOrderNo } from '@/api'
import { getOrderPrize } from '@/api/activ'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** A prize as the pop-up shows it, whatever list it came from. */
export interface ShownPrize { name: string, count: string, button: string, open: () => void }

/** What a paid order won. A page owns one and places `PrizePopup`. */
export class OrderPrizes extends Model {
  prizeList: ShownPrize[] = []

  /** `withPoints`: the store order detail also tells of points. */
  async getPrize(orderNo: string, withPoints = false): Promise<void> {
    const { data } = await getOrderPrize({ activityType: 2, orderNo })
    if (!data) return
    const coupons = (data.couponList ?? []).map(({ name, num = 0 }) =>
      ({ name, count: `${num}张`, button: '去使用', open: () => this.goPrize() }))
    const lotteries = (data.lotteryList ?? []).map(({ id, name, num = 0 }) =>
      ({ name, count: `${num}次`, button: '去抽奖', open: () => this.goPrize(id) }))
    const points = withPoints
      ? (data.integralList ?? []).map(({ num = 0 }) => ({ name: '活动多送积分', count: `${num}积分`, button: '去查看', open: () => this.goInt() }))
      : []
    this.prizeList = [...coupons, ...lotteries, ...points]
  }

  goPrize(lotteryId?: number): void {
    if (lotteryId) void shell.open('packageActivity/pages/lottery/lottery/lottery', { activityId: lotteryId })
    else void shell.open('packageMy/pages/my-coupon/my-coupon')
    this.closePrizePopup()
  }

  goInt(): void {
    void shell.open('packageIndex/pages/integralList/integralList')
  }

  closePrizePopup(): void {
    this.prizeList = []
  }
}

/** The coupons and the vote that a payment earned. A page owns one and places `PayGiftPopup`. */
export class PayGift extends Model {
  shown = false
  lotterDisCountList: PayGiftCoupon[] = []
  voteId = 0
  usageTime = ''
  activityName = ''
  lockPayBtn = false

  async getPayActivityByOrderNo(orderNo: string): Promise<void> {
    const { data } = await getPayActivityByOrderNo({ orderNo })
    const vote = data?.marketPayPolitelyVoteDTO
    if (!data?.couponReturnList || !vote) return
    this.lotterDisCountList = data.couponReturnList
    this.voteId = vote.id
    this.usageTime = `${vote.startTime.slice(0, 10)}~~${vote.endTime.slice(0, 10)}`
    this.activityName = vote.activityName ?? ''
    this.shown = true
  }

  goVote(): void {
    if (this.lockPayBtn) return
    this.lockPayBtn = true
    setTimeout(() => { this.lockPayBtn = false }, 2500)
    void shell.open('packageActivity/pages/vote/vote/vote', { voteId: this.voteId })
    this.shown = false
  }
}

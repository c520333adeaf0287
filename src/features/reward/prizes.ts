import type { PayGiftCoupon } from '@/api/records/reward'
import { getPayActivityByOrderNo } from '@/api'
import { getOrderPrize } from '@/api/activ'
import { locked } from '@/common/locked'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** A prize in the form that the pop-up shows. */
interface ShownPrize { name: string, count: string, button: string, open: () => void }

/** number of orders that are remembered as shown */
const REMEMBERED = 50

/** The prizes of a paid order, shown once. The page that creates it places `PrizePopup`. */
export class OrderPrizes extends Model {
  prizeList: ShownPrize[] = []
  private orderNo = ''

  /** Loads and shows the prizes; `withPoints`: also points. True: the back end has worked out the prizes. */
  async getPrize(orderNo: string, withPoints = false): Promise<boolean> {
    if (seen().includes(orderNo)) return true
    const { data } = await getOrderPrize({ activityType: 2, orderNo, isUnseen: true })
    if (!data) return false
    const coupons = (data.couponList ?? []).map(({ name, num = 0 }) =>
      ({ name, count: `${num}张`, button: '去使用', open: () => this.goPrize() }))
    const lotteries = (data.lotteryList ?? []).map(({ id, name, num = 0 }) =>
      ({ name, count: `${num}次`, button: '去抽奖', open: () => this.goPrize(id) }))
    const points = withPoints
      ? (data.integralList ?? []).map(({ num = 0 }) => ({ name: '活动多送积分', count: `${num}积分`, button: '去查看', open: () => this.goInt() }))
      : []
    this.orderNo = orderNo
    this.prizeList = [...coupons, ...lotteries, ...points]
    return true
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
    shell.storage.set('prizesSeen', [...seen(), this.orderNo].slice(-REMEMBERED))
    this.prizeList = []
  }
}

const seen = (): string[] => shell.storage.get('prizesSeen') || []

/** The gift for a payment: coupons, or a vote. The page that creates it places `PayGiftPopup`. */
export class PayGift extends Model {
  shown = false
  lotterDisCountList: PayGiftCoupon[] = []
  voteId = 0
  usageTime = ''
  activityName = ''

  async getPayActivityByOrderNo(orderNo: string): Promise<void> {
    const { data } = await getPayActivityByOrderNo({ orderNo, isShowModel: true })
    const vote = data?.marketPayPolitelyVoteDTO
    if (!data?.couponReturnList || !vote) return
    this.lotterDisCountList = data.couponReturnList
    this.voteId = vote.id
    this.usageTime = [vote.startTime, vote.endTime].map(time => time?.slice(0, 10)).join('~~')
    this.activityName = vote.activityName ?? ''
    this.shown = true
  }

  goVote = locked(() => {
    void shell.open('packageActivity/pages/vote/vote/vote', { voteId: this.voteId })
    this.shown = false
  })
}

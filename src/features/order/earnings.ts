import type { OrderDetail } from '@/api/records/order'
import type { Page } from '@/shell/page'
import { openRoute } from '@/common/links'
import { OrderPrizes, PayGift } from '@/features/reward/prizes'
import { Rewards } from '@/features/reward/rewards'
import { Model } from '@/shell/model'
import { OrderStatus } from './order'

/** ms for which the message of a payment stands */
const MESSAGE = 1000

/**
 * What an order has earned: gifts for paying, prizes, rewards. It is told one thing after the other, when
 * the payment's own message has gone and only on the order's page. Placed by `EarningsPopups.vue`.
 */
export class Earnings extends Model {
  payGift = new PayGift()
  prizes = new OrderPrizes()
  rewards: Rewards
  /** the checkout has just been left: the payment may have brought a gift */
  giftExpected = false
  /** how often the order is asked yet: the back end takes a moment to work out what a payment earned */
  private questions = 3

  constructor(private readonly page: Page, private readonly withPoints = false) {
    super()
    this.rewards = new Rewards(page, openRoute)
  }

  /** Something is there to be read. */
  get open(): boolean {
    return this.payGift.shown || this.prizes.prizeList.length > 0 || this.rewards.rewardShow || !!this.rewards.imageSrc
  }

  /** The order has been read: what has it earned since? `mayWin`: it has come so far that there may be prizes. */
  look(order: Pick<OrderDetail, 'orderNo' | 'orderStatus'>, mayWin = order.orderStatus !== OrderStatus.unpaid): void {
    this.page.after(MESSAGE, async () => {
      if (this.open || !this.page.inFront) return
      if (mayWin && this.questions) {
        this.questions--
        await Promise.all([this.askForGift(order.orderNo), this.prizes.getPrize(order.orderNo, this.withPoints)])
      }
      if (!this.open) await this.rewards.automaticReward(true)
    })
  }

  private async askForGift(orderNo: string) {
    if (!this.giftExpected) return
    await this.payGift.getPayActivityByOrderNo(orderNo)
    this.giftExpected = !this.payGift.shown
  }
}

import type { OrderDetail } from '@/api/records/order'
import type { Page } from '@/shell/page'
import { openRoute } from '@/common/links'
import { OrderStatus } from '@/common/orderStatus'
import { OrderPrizes, PayGift } from '@/features/reward/prizes'
import { Rewards } from '@/features/reward/rewards'
import { Model } from '@/shell/model'

/** ms for which the message about a payment shows */
const MESSAGE = 1000

/**
 * What an order has earned: gifts for paying, prizes, rewards. Shown one after another on the order's page, once
 * the message about the payment has gone. Drawn by `EarningsPopups.vue`.
 */
export class Earnings extends Model {
  payGift = new PayGift()
  prizes = new OrderPrizes()
  rewards: Rewards
  /** the customer comes from the checkout, so there may be a gift for the payment */
  giftExpected = false
  /** how many more times to ask, since the back end needs a moment to work out the gift */
  private questions = 3

  constructor(private readonly page: Page, private readonly withPoints = false) {
    super()
    this.rewards = new Rewards(page, openRoute)
  }

  /** Whether something is shown. */
  get open(): boolean {
    return this.payGift.shown || this.prizes.prizeList.length > 0 || this.rewards.rewardShow || !!this.rewards.imageSrc
  }

  /** Called with each loaded order: asks what it has earned. `mayWin`: the order can have prizes already. */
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

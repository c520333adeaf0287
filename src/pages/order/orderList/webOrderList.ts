import type { Action } from './orderEntry'
import type { OrderListItem } from '@/api/records/order'
import type { PageNumber } from '@/common/pager'
import { yuanText } from '@/common/money'
import { paidMoney } from '@/features/order/refund'
import { Rewards } from '@/features/reward/rewards'
import { openServiceChat } from '@/features/service/serviceChat'
import * as shell from '@/shell'
import { OrderList } from './orderList'
import { webActionsOf, webStateText } from './webEntry'

/** The web version of the order list, which links open: not a tab, but with refunds, subscriptions and the chat. */
export class WebOrderList extends OrderList {
  stateText = webStateText
  actionsOf = webActionsOf
  isWeb = true
  rewards = new Rewards(this)

  protected begin() { this.initOrderData() }

  /** Also loads for a guest: the refusal offers a sign-in. */
  initOrderData() { void this.orders.start() }

  protected async read(page: PageNumber) {
    const answer = await super.read(page)
    void this.rewards.automaticReward(true)
    return answer
  }

  protected confirmed(orderNo: string) { return this.rewards.showEarned(orderNo) }

  act(action: Action, entry: OrderListItem) {
    switch (action) {
      case 'chat': return this.toContact(entry)
      case 'refund': return this.refund(entry)
      case 'plan': return this.open('packageActivity/pages/cycleBuy/cyclePlan', { zqg: entry.orderNo, status: entry.orderStatus })
      default: return super.act(action, entry)
    }
  }

  toContact(entry: OrderListItem) {
    this.keepFor(entry)
    void openServiceChat('mall')
  }

  refund({ orderNo, orderDetailDTOList = [], realTotalMoney, expensesAmount, orderQueryDTO: { id, giftCardAmount }, orderType }: OrderListItem) {
    const paid = paidMoney({ realTotalMoney, giftCardAmount })
    shell.storage.set('refundGoodsList', {
      orderNo,
      goodsList: orderDetailDTOList,
      refundAll: true,
      realTotalMoney: yuanText(paid),
      expensesAmount: yuanText(expensesAmount),
    })
    void this.open('packageMall/pages/refund/refund', { orderId: id, orderType })
  }
}

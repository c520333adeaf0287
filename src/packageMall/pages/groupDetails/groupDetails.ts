import type { ClubTogetherPageInfo } from '@/api/records/clubTogether'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { USUAL } from '@/api/endpoint'
import { orderGet } from '@/api/mall'
import { ClubGroup } from '@/features/group/clubGroup'
import { tellMoved } from '@/features/group/moved'
import { mallPaymentOf } from '@/features/payment/paymentEnd'
import { showedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const DETAIL = 'packageMall/pages/orderDetail/orderDetail'

/** The group of an order, opened after the payment or from the order's page. */
export class GroupDetails extends Page {
  orderNo = ''
  /** opened after the payment, and the customer wasn't yet told about his group */
  private paid = false
  private togetherStatus = ''
  group = new ClubGroup(this, isQuiet => this.read(isQuiet), { sortByEndTime: false, sortByLastNumAndEndTime: true })

  onLoad({ orderNo = '', togetherStatus = '', in: from }: Query) {
    this.orderNo = orderNo
    this.togetherStatus = togetherStatus
    this.paid = !!from
    shell.setTitle(from ? '支付成功' : '拼团详情', this)
  }

  onShow() {
    if (this.orderNo) void this.group.load()
  }

  private async read(isQuiet: boolean): Promise<Answer<ClubTogetherPageInfo>> {
    const { data, ...answer } = await orderGet({ ...USUAL, orderNo: this.orderNo, isShowModel: true, isQuiet })
    if (!data) return answer
    if (this.inFront) showedOrder(this.orderNo, mallPaymentOf(data))
    const { clubTogetherPageInfo: group = {} } = data
    this.tellMoved(group)
    return { ...answer, data: group }
  }

  private tellMoved({ selfOrder }: ClubTogetherPageInfo) {
    // after a payment from the balance, `togetherStatus` comes only with the group
    const status = this.togetherStatus || (this.paid && selfOrder?.togetherStatus) || ''
    if (status || selfOrder) { this.togetherStatus = ''; this.paid = false }
    void tellMoved(this, status)
  }

  /** Opens the order, or goes back to it. */
  toOrderDetail() {
    if (shell.pages().at(-2)?.route === DETAIL) void this.back()
    else void this.open(DETAIL, { orderNo: this.orderNo })
  }
}

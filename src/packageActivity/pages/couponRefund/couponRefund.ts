/*
 * Sends a refund request for the order whose id is in the query, with a reason picked from a fixed
 * list. RefundForm gets the reasons and two callbacks: send makes the request, and arrived tells
 * from the order whether a request exists. The order's number and amount come from the form's
 * handover instead of the query.
 */
import type { RefundReason } from '@/api/records/mallOrder'
import type { Query } from '@/shell'
import { getOrderDetail, userCreateOrderReturnApply } from '@/api'
import { USUAL } from '@/api/endpoint'
import { yuanText } from '@/common/money'
import { RefundForm } from '@/features/order/refundForm'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** the reason that the customer must describe himself */
const OTHER = 0

const reasons: RefundReason[] = [
  { code: 1, name: '不想要了' },
  { code: 2, name: '商品缺货' },
  { code: 3, name: '买错商品' },
  { code: 4, name: '选错门店' },
  { code: 6, name: '漏送商品' },
  { code: 7, name: '送错商品' },
  { code: 8, name: '商品质量问题' },
  { code: 11, name: '不想赠送了' },
  { code: 12, name: '优惠券过期' },
  { code: 13, name: '券未到账' },
  { code: OTHER, name: '其他原因' },
]

/** Requests the refund of a whole coupon pack. */
export class CouponRefund extends Page {
  private orderId = ''

  form: RefundForm = new RefundForm(this, {
    reasons,
    isOther: ({ code }) => code === OTHER,
    // orderId is read when the request is sent, so onLoad can set it after the form was built.
    send: ({ refuseReasonType, refuseReasonDesc = '' }) => userCreateOrderReturnApply({
      orderId: this.orderId,
      returnType: 1,
      refuseResult: 1,
      returnStatus: 0,
      oldStatus: 1,
      refuseReasonType,
      refuseReasonDesc,
      refuseOriginator: 1,
    }),
    arrived: () => this.arrived(),
  })

  /** yuan; empty if the order's page has passed none */
  readonly amount = derived(() => {
    const { realTotalMoney } = this.form.handover
    // Only undefined gives the empty text; an amount of 0 is still formatted.
    return realTotalMoney === undefined ? '' : yuanText(realTotalMoney, { short: true })
  })

  onLoad({ orderId = '' }: Query) { this.orderId = orderId }

  private async arrived(): Promise<boolean> {
    const { orderNo } = this.form.handover
    // Without an order number nothing is requested and the result is false, as after a read
    // without data. Any defined refuseStatus counts, even 0.
    const { data } = orderNo ? await getOrderDetail({ orderNo, ...USUAL, isShowModel: true }) : {}
    return data?.refuseStatus !== undefined
  }
}

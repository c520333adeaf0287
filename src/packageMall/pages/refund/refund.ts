import type { RefundInfo } from '@/api/records/mallOrder'
import type { Query } from '@/shell'
import { findRefundInfoByOrderNo, userApplyRefund } from '@/api/cycleBuy'
import { USUAL } from '@/api/endpoint'
import { orderGet, orderRefund, selectRefuseReason } from '@/api/mall'
import { toFen, toYuan, yuanText } from '@/common/money'
import { MallStatus } from '@/common/orderStatus'
import { RefundForm } from '@/features/order/refundForm'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { isPlanRefunded } from '../orderDetail/mallOrder'

/** the reason that the customer must describe himself */
const OTHER = 7
/** ms until another try to load the amount */
const RETRY = 5000

/** The first amount in a text, in fen; 0 if there is none. */
const amountIn = (text: unknown): number => toFen(String(text ?? '').match(/\d+(?:\.\d+)?/)?.[0])

/** Requests the refund of a mall order: of all goods, of one line, or of the deliveries of a subscription that are left. */
export class Refund extends Page {
  private orderId = ''
  /** the back end's data about a subscription, without `orderNo` for other orders; undefined until loaded */
  private info: RefundInfo | undefined = undefined
  private forget = () => {}
  private readonly isPlan = derived(() => !!this.info?.orderNo)

  form: RefundForm = new RefundForm(this, {
    reasons: () => selectRefuseReason(),
    isOther: (_, index) => index === OTHER,
    refusal: () => this.refusal(),
    send: reason => this.send(reason),
    arrived: () => this.arrived(),
  })

  private readonly first = derived(() => this.form.handover.goodsList[0])

  /** fen; undefined if unknown */
  readonly refundMoney = derived((): number | undefined => {
    const { info, first, form: { handover } } = this
    if (!info) return undefined
    if (this.isPlan) return info.refuseMoney ?? 0
    if (handover.refundAll) return amountIn(handover.realTotalMoney)
    // 0 if other refunds have used up the money, or the goods was paid with points
    return amountIn(first?.activityPrice)
  })

  /** points that are refunded */
  private readonly integral = derived(() => this.form.handover.goodsList.reduce((sum, { integral = 0 }) => sum + integral, 0))

  /** For a subscription: the number of pieces that the money is for. */
  readonly pieces = derived(() => {
    const paid = amountIn(this.form.handover.realTotalMoney)
    return this.isPlan && paid ? Math.round((this.first?.quantity ?? 0) * this.refundMoney! / paid) : undefined
  })

  private readonly deliveryMoney = derived(() => {
    const { handover } = this.form
    return this.isPlan ? this.info!.expensesAmount ?? 0 : amountIn(handover.refundAll ? handover.expensesAmount : this.first?.expensesAmount)
  })

  readonly amount = derived(() => this.refundMoney === undefined || this.integral ? '' : yuanText(this.refundMoney))
  readonly note = derived(() => {
    if (this.refundMoney === undefined) return '正在计算…'
    const { integral } = this
    const cash = this.refundMoney && integral ? `${yuanText(this.refundMoney)}元+` : ''
    const most = integral ? `${cash}${integral}积分` : `￥${yuanText(this.refundMoney)}元`
    return `不可修改,最多${most}${this.deliveryMoney ? `,含发货运费￥${yuanText(this.deliveryMoney)}` : ''}`
  })

  onLoad({ orderId = '' }: Query) {
    this.orderId = orderId
    void this.findRefundInfoByOrderNo()
  }

  onShow() { void this.form.load() }

  async findRefundInfoByOrderNo(again = false) {
    this.forget()
    const { ok, data, message } = await findRefundInfoByOrderNo({ orderId: this.orderId, startTime: null, isUnseen: again })
    if (ok) return void (this.info = data ?? {})
    if (!again) void this.toast(message)
    this.forget()
    this.forget = this.after(RETRY, () => this.findRefundInfoByOrderNo(true))
  }

  private refusal(): string {
    if (!this.info) {
      void this.findRefundInfoByOrderNo()
      return '正在计算退款金额，请稍候'
    }
    return this.isPlan && !this.info.minTime ? '请选择退款开始期次' : ''
  }

  private async send(reason: object) {
    const answer = await this.apply(reason)
    // more deliveries were made meanwhile, so the amount has fallen
    if (!answer.ok && this.isPlan) void this.findRefundInfoByOrderNo(true)
    return answer
  }

  private apply(reason: object) {
    const refuseMoney = this.refundMoney!
    const wanted = { orderId: this.orderId, returnType: 1, refuseResult: 1, totalMoney: refuseMoney, refuseMoney, oldStatus: 0, refuseOriginator: 1, ...reason }
    if (this.isPlan) return userApplyRefund({ ...wanted, needSave: true, startTime: this.info!.minTime })
    const { first } = this
    return orderRefund({
      ...wanted,
      ...(!this.form.handover.refundAll && first && { mallOrderGoodsDetailBOList: [{ id: first.id, refuseMoney: toYuan(refuseMoney) }] }),
    })
  }

  private async arrived(): Promise<boolean> {
    const { orderNo, refundAll } = this.form.handover
    const { data: order } = await orderGet({ ...USUAL, orderNo })
    if (!order) return false
    // maybe by now from another phone
    if ([MallStatus.refundAsked, MallStatus.refunded].includes(order.orderStatus)) return true
    if (refundAll) return !!order.refuseStatus || isPlanRefunded(order)
    return order.orderSkuDTOList?.find(({ id }) => id === this.first?.id)?.refuseStatus !== undefined
  }
}

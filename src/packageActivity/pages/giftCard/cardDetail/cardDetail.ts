/*
 * Sells a gift card in steps that hand one record on. goPay builds a Wanted from the current
 * choice, the popup returns it to buy together with the way of paying, buy places the order, and
 * confirm carries out the payment. The order therefore uses what was chosen at goPay, even if the
 * page's state changes meanwhile. What the page shows is derived from product, chosen and
 * countNum, so loading the product again can change the selected content by itself.
 */
import type { GiftCardOrderRequest } from '@/api/records/giftCard'
import type { PayParams } from '@/api/records/order'
import type { Content } from '@/features/giftCard/offer'
import type { Query } from '@/shell'
import type { SentOrder } from '@/stored'
import { getOrderDetail } from '@/api'
import { createGiftCardOrder, getGiftCardDetail } from '@/api/activ'
import { toYuan } from '@/common/money'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { contentsOf } from '@/features/giftCard/offer'
import { buyOnce, watchOrder } from '@/features/order/repay'
import { CompPay } from '@/features/payment/compPay'
import { payOrder } from '@/features/payment/payment'
import { paymentOf } from '@/features/payment/paymentEnd'
import { PayType } from '@/features/payment/payTypes'
import { noteOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const RECORD = 'packageActivity/pages/giftCard/paySucc/paySucc'
const flags = { isVerified: true, isHeader: true } as const

type Wanted = Omit<GiftCardOrderRequest, 'payType'>

/** Sells gift cards; the customer chooses picture, value and number. */
export class CardDetail extends Page {
  leadsTo = [RECORD] as const

  private id = ''
  product = new Reading(this, () => this.read())

  inv = 0
  readonly face = derived(() => this.product.data?.cardSurfaceBOList?.[this.inv])
  readonly contents = derived(() => this.product.data ? contentsOf(this.product.data) : [])
  /** key of the chosen value; by default the first one */
  private chosen = ''
  /**
   * findIndex gives -1 when nothing is chosen yet or the chosen value is gone or sold out, and
   * Math.max turns that into 0. With values A and B and B chosen this is 1; once B is sold out it
   * is 0, so A is selected, whether available or not.
   */
  readonly priceInv = derived(() => Math.max(0, this.contents.findIndex(({ key, available }) => available && key === this.chosen)))
  readonly content = derived((): Content | undefined => this.contents[this.priceInv])
  countNum = 1
  /**
   * A limit of 0 counts as no limit, like a missing one, and gives 999.
   */
  readonly maxCount = derived(() => this.product.data?.limitCnt || 999)
  /**
   * Also true until the product is loaded, as there is no content then.
   */
  readonly unPayFlag = derived(() => !this.content?.available)
  /** fen */
  readonly payAmount = derived(() => (this.content?.price ?? 0) * this.countNum)

  /**
   * The terms are accepted. goPay requires it, and moving to another value clears it, so the
   * customer must agree again.
   */
  isChoosed = false
  /** the coupons of a pack are shown */
  detailed = false
  compPay = new CompPay<Wanted>(this, (payType, wanted) => this.buy(payType, wanted))

  onLoad({ id = '' }: Query) {
    this.id = id
    return this.product.load()
  }

  private async read() {
    const answer = await getGiftCardDetail({ ...flags, id: this.id, isShowModel: true })
    if (answer.data) {
      shell.setTitle(answer.data.name, this)
      if (!contentsOf(answer.data)[0]?.available) void this.toast('当前礼品卡已全部售罄')
    }
    return answer
  }

  choosePrice(index: number) {
    // Tapping the selected value again keeps the number and the consent.
    if (index === this.priceInv) return
    this.isChoosed = false
    const content = this.contents[index]
    // Stores the key, not the index, so the choice still points to the same value if a reload
    // changes the order of the contents.
    if (content?.available) { this.chosen = content.key; this.countNum = 1 }
  }

  openDetail(index: number) {
    this.choosePrice(index)
    this.detailed = true
  }

  goPay() {
    if (!this.isChoosed) return this.toast('请勾选同意协议后进行购买')
    if (!isSignedIn()) return getLoginToken_ali()
    const wanted = this.order()
    return wanted && this.compPay.openPopup(wanted.totalMoney, wanted)
  }

  private order(): Wanted | undefined {
    const { product: { data: product }, content, face } = this
    // Gives undefined until product and content exist, and goPay then opens no popup. totalMoney
    // stays in fen, while parValue is the same amount passed through toYuan: a price of 5000 and 2
    // cards give a totalMoney of 10000.
    return product && content && {
      ...flags,
      giftCardType: product.type,
      giftCardId: product.id,
      goodsSkuCode: content.pack?.goodsSkuCode ?? '',
      mallGoodsId: content.pack?.mallGoodsId ?? '',
      giftCardGroupName: product.groupDTO?.name,
      goodsName: product.name,
      surfaceName: product.name,
      parValue: toYuan(this.payAmount),
      sharePic: face?.sharePic,
      surfacePic: face?.surfacePic,
      showStatus: product.showStatus,
      totalMoney: this.payAmount,
      quantity: this.countNum,
    }
  }

  private async buy(payType: string, wanted: Wanted) {
    const { totalMoney, quantity, giftCardType, goodsName, surfacePic, giftCardId, mallGoodsId, goodsSkuCode } = wanted
    const record = { orderType: 6, detailGroupDTOList: [{ giftCardType, goodsName, surfacePic, quantity }] }
    const sent: SentOrder = { route: RECORD, amount: totalMoney, record, wishes: [giftCardId, mallGoodsId, goodsSkuCode] }
    const { found, left, code, data, message } = await buyOnce(this, sent, () =>
      createGiftCardOrder({ ...wanted, payType }))
    if (left) return
    // Checked before data, since an order found here is shown and not paid as a new one.
    if (found) return this.showFound(found)
    if (!data) {
      // An answer with a code may mean that the product has changed, so it is loaded again.
      // Without a code the page keeps what it has.
      if (code) void this.reload()
      return this.toast(message, { duration: 3000 })
    }

    // not awaited, since the payment may take long and the button must not stay locked
    void this.confirm(data, totalMoney ? payType : PayType.balance, quantity)
  }

  /** Carries out the payment and shows its result once. */
  private async confirm(params: PayParams, payType: string, quantity: number) {
    const orderNo = params.orderSn
    // Set when late has opened the record page while payOrder was still running; the result that
    // follows must not open a second page.
    let shown = false
    const showOrder = () => {
      shown = true
      return this.open(RECORD, { orderNo })
    }
    let closed = false
    const { read, ended } = watchOrder(orderNo)
    const end = await payOrder(this, {
      payType,
      params,
      read,
      // Passes the verdict of watchOrder on unchanged and remembers whether the order itself has
      // failed. The end of payOrder alone wouldn't tell that from a payment that the customer
      // broke off.
      ended: order => {
        const end = ended(order)
        closed = end === 'failed'
        return end
      },
      late: showOrder,
    })
    if (shown) return
    if (end === 'paid') return this.showCards(orderNo, quantity)
    if (end === 'unknown') return showOrder()
    // an order that is still unpaid can be paid here again
    void this.toast(closed ? '订单异常' : '已取消支付')
    if (closed) void this.open('packageOrder/pages/orderDetail/orderDetail', { orderNo })
  }

  /** Loads the product again. If the chosen value is gone, the customer must agree to another one himself. */
  private async reload() {
    // Must be read before the load, because content follows the product. If the chosen B is sold
    // out afterwards, content falls back to A, the keys differ, and number and consent are reset.
    const key = this.content?.key
    await this.product.load()
    if (this.content?.key !== key) { this.countNum = 1; this.isChoosed = false }
  }

  /** The same cards were ordered a short time ago: opens that order. */
  private async showFound(orderNo: string) {
    const { data } = await getOrderDetail({ ...flags, orderNo, isShowModel: true })
    // Uses the quantity of the order found, not the number on this page; if it is missing,
    // showCards takes 1. An unpaid order, or one that couldn't be read, opens the record page.
    if (data && paymentOf(data) === 'paid') return this.showCards(orderNo, data.detailGroupDTOList?.[0]?.quantity)
    return this.open(RECORD, { orderNo })
  }

  /** Opens the page of a single card, or the wallet for several. */
  private async showCards(orderNo: string, quantity = 1) {
    void this.toast('支付成功')
    // if the customer has left, the link to the last order shows it
    if (!this.inFront) return
    if (quantity === 1) return this.open(RECORD, { orderNo, orderStatus: 4 })
    await this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1 })
    // Comes after the wallet has opened. A customer who has left returns above without this note,
    // which keeps the link to the order for him.
    noteOrder(orderNo, { settled: true })
  }
}

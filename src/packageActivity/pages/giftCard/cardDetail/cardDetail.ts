import type { GiftCardOrderRequest } from '@/api/records/giftCard'
import type { PayParams } from '@/api/records/order'
import type { Content } from '@/packageActivity/giftCard/offer'
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { createGiftCardOrder, getGiftCardDetail } from '@/api/activ'
import { locked } from '@/common/locked'
import { toYuan } from '@/common/money'
import { getLoginToken_ali } from '@/common/oneClick'
import { isUnpaid, payOrder, PayType } from '@/common/payment'
import { noteOrder, placedOrders, placeOnce } from '@/common/placedOrders'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { CompPay } from '@/components/payChoice/compPay'
import { contentsOf } from '@/packageActivity/giftCard/offer'
import { paymentOf } from '@/packageOrder/order/repay'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const RECORD = 'packageActivity/pages/giftCard/paySucc/paySucc'
const flags = { isVerified: true, isHeader: true } as const

type Wanted = Omit<GiftCardOrderRequest, 'payType'>

const watched = (orderNo: string) => ({ read: () => getOrderDetail({ ...flags, orderNo, isShowModel: true }), ended: paymentOf })

/** Sells gift cards: a face, what they hold, and how many. */
export class CardDetail extends Page {
  leadsTo = [RECORD] as const

  private id = ''
  product = new Reading(this, () => this.read())

  inv = 0
  face = derived(() => this.product.data?.cardSurfaceBOList?.[this.inv])
  contents = derived(() => this.product.data ? contentsOf(this.product.data) : [])
  /** key of what was chosen; else it is the first */
  private chosen = ''
  priceInv = derived(() => Math.max(0, this.contents.findIndex(({ key, available }) => available && key === this.chosen)))
  content = derived((): Content | undefined => this.contents[this.priceInv])
  countNum = 1
  maxCount = derived(() => Number(this.product.data?.limitCnt) || 999)
  unPayFlag = derived(() => !this.content?.available)
  /** fen */
  payAmount = derived(() => (this.content?.price ?? 0) * this.countNum)

  isChoosed = false
  /** what a pack holds is shown */
  detailed = false
  compPay = new CompPay(this, payType => this.buy(payType))
  /** what the customer saw when he went to pay */
  private wanted: Wanted | undefined = undefined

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
    if (index === this.priceInv) return
    this.isChoosed = false
    const content = this.contents[index]
    if (content?.available) Object.assign(this, { chosen: content.key, countNum: 1 })
  }

  openDetail(index: number) {
    this.choosePrice(index)
    this.detailed = true
  }

  goPay() {
    if (!this.isChoosed) return this.toast('请勾选同意协后进行购买')
    if (!isSignedIn()) return getLoginToken_ali()
    this.wanted = this.order()
    return this.wanted && this.compPay.openPopup(this.payAmount)
  }

  private order(): Wanted | undefined {
    const { product: { data: product }, content, face } = this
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

  private buy = locked(async (payType: string) => {
    this.compPay.onHidePop()
    const { wanted } = this
    if (!wanted || await this.showEarlier()) return
    const { totalMoney, quantity, giftCardId, mallGoodsId, parValue, surfacePic } = wanted
    const goods = [giftCardId, mallGoodsId, parValue, quantity, surfacePic].join()
    const { found, left, code, data, message } = await placeOnce(this, { route: RECORD, amount: totalMoney, goods }, () => createGiftCardOrder({ ...wanted, payType }))
    if (left) return
    // its answer was lost
    if (found) return await this.showEarlier() || this.open(RECORD, { orderNo: found })
    if (!data) {
      // what is sold may have changed
      if (code) void this.product.load()
      return this.toast(message, { duration: 3000 })
    }

    // the payment may take longer than the button is to rest
    void this.confirm(data, totalMoney ? payType : PayType.balance, quantity)
  }, 0)

  /** Sees to the payment; whatever has come of it is shown once. */
  private async confirm(params: PayParams, payType: string, quantity: number) {
    const orderNo = params.orderSn
    let shown = false
    const showOrder = () => {
      shown = true
      return this.open(RECORD, { orderNo })
    }
    const end = await payOrder(this, { payType, params, ...watched(orderNo), late: showOrder })
    if (shown) return
    if (end === 'paid') return this.showCards(orderNo, quantity)
    if (end === 'unknown') return showOrder()
    void this.toast(end === 'failed' ? '已取消支付' : '订单异常')
    if (end === 'returned') void this.open('packageOrder/pages/orderDetail/orderDetail', { orderNo })
  }

  /** One that was given up may have been paid all the same: true when that has to be seen first. */
  private async showEarlier(): Promise<boolean> {
    const orderNo = placedOrders().findLast(({ sent, settled }) => sent?.route === RECORD && !settled)?.orderNo
    if (!orderNo) return false
    const { data, message } = await watched(orderNo).read()
    if (!data) {
      void this.toast(message)
      return true
    }
    const end = paymentOf(data)
    if (end === 'paid') void this.showCards(orderNo, data.detailGroupDTOList?.[0]?.quantity)
    if (end === 'paid' || (!end && !await isUnpaid(this, orderNo, watched(orderNo)))) return true
    noteOrder(orderNo, { settled: true })
    return false
  }

  /** One card has a page, several are in the wallet. */
  private async showCards(orderNo: string, quantity = 1) {
    void this.toast('支付成功')
    // whoever looks at something else now still finds the order
    if (!this.inFront) return
    if (Number(quantity) === 1) return this.open(RECORD, { orderNo, orderStatus: 4 })
    await this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1 })
    noteOrder(orderNo, { settled: true })
  }
}

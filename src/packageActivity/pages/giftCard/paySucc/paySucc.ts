import type { GiftCard } from '@/api/records/giftCard'
import type { OrderDetail } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { getbaseUserInfo, getOrderDetail, getRedisByUserInfo } from '@/api'
import { getDetailByGiftCardNo, getDetailByOrderNo, getGiveRecordByKey } from '@/api/activ'
import { cancelGiveGiftCard } from '@/api/giftCard'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { CardUse } from '@/features/giftCard/cardUse'
import { cardTitle, isActivated, isBuyer, isPack } from '@/features/giftCard/standing'
import { OrderStatus } from '@/features/order/order'
import { cancelOrder, repay } from '@/features/order/repay'
import { PayType } from '@/features/payment/payment'
import { paymentOf } from '@/features/payment/paymentEnd'
import { placedOrder, showedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const GIVE = 'packageActivity/pages/giftCard/giveCard/giveCard'
const flags = { isVerified: true, isHeader: true, isShowModel: true } as const
/** ms between two looks at an order that isn't paid yet */
const REFRESH = 5000
/** digits of the moment that stands behind the card's number in the key of a gift */
const MOMENT = 13

/** A card with whoever looks at it, the order that has brought it or is to bring it; `dead`: its link leads nowhere. */
interface Shown { order?: OrderDetail, card?: GiftCard, userId?: number | string, dead?: boolean }

/** One gift card and what can be done with it: by whoever has bought it, and by the friend who was sent its link. */
export class PaySucc extends Page {
  leadsTo = [GIVE] as const

  private orderNo = ''
  private giftCardNo = ''
  private giveKey = ''
  record = new Reading<Shown>(this, () => this.read())
  use = new CardUse(this, () => this.load())
  /** the account has no number yet, which receiving a card needs */
  asksLogin = false
  private stopLooking = () => {}
  /** the page looks again by itself: nobody waits to hear why that failed */
  private isQuiet = false
  /** there is room for words on the card's face */
  isFull = false

  readonly card = derived(() => this.record.data?.card)
  readonly order = derived(() => this.record.data?.order)
  readonly unpaid = derived(() => this.order?.orderStatus === OrderStatus.unpaid)
  /** somebody else's card, which waits for the friend who has its key */
  readonly isGreeting = derived(() => !!this.giveKey && !!this.card && this.card.status < 2 && !isBuyer(this.card, this.record.data?.userId))
  readonly title = derived(() => {
    // the balance pays at once, even if the answer got lost and the order doesn't know yet
    if (this.unpaid) return placedOrder(this.orderNo)?.paid || String(this.order!.payType) === PayType.balance ? '支付确认中' : '支付失败,可重新支付'
    if (this.order?.orderStatus === OrderStatus.closed) return '订单已关闭'
    return this.card ? cardTitle(this.card) : ''
  })

  /** the ways to spend it are its buyer's; whoever received it has them in his wallet */
  readonly usable = derived(() => !!this.card && isActivated(this.card) && !isPack(this.card))

  onLoad({ orderNo = '', giftCardNo = '', giveKey = '' }: Query) {
    // a friend may not see the order; the key says which of its cards is his
    Object.assign(this, giveKey ? { giveKey, giftCardNo: giveKey.slice(0, -MOMENT) } : { orderNo, giftCardNo })
    const { platform, windowHeight, windowWidth } = shell.systemInfo()
    this.isFull = (shell.privacyAgreed() || platform === 'ios') && windowHeight > 1.8 * windowWidth
  }

  onShow() {
    this.use.code.resume()
    if (this.giveKey && !isSignedIn()) getLoginToken_ali()
    return this.load()
  }

  onHide() {
    this.use.code.rest()
    this.stopLooking()
  }

  async load(isQuiet = false) {
    this.stopLooking()
    this.isQuiet = isQuiet
    const { order, card } = (await this.record.load(isQuiet))?.data ?? {}
    const end = order && paymentOf(order)
    // who has gone before he saw what he has paid for would buy it again
    if (order && (card || end !== 'paid') && this.inFront) showedOrder(this.orderNo, end)
    const status = this.order?.orderStatus ?? OrderStatus.completed
    if (![OrderStatus.unpaid, OrderStatus.completed, OrderStatus.closed].includes(status as 0)) {
      void this.toast('订单异常')
      return this.redirect('packageOrder/pages/orderDetail/orderDetail', { orderNo: this.orderNo })
    }
    const isComing = this.order && !this.card && status !== OrderStatus.closed
    this.stopLooking()
    if (isComing && this.inFront) this.stopLooking = this.after(REFRESH, () => this.load(true))
  }

  private async read(): Promise<Answer<Shown>> {
    const { giveKey: giftCardGiveKey, giftCardNo, orderNo, isQuiet } = this
    if (giftCardGiveKey) {
      const gift = await getGiveRecordByKey({ ...flags, giftCardGiveKey })
      if (!gift.data) return { ...gift, data: undefined }
      if (gift.data.urlFlag === 0) return { ...gift, data: { dead: true } }
    }
    if (giftCardNo) return this.withViewer(await getDetailByGiftCardNo({ ...flags, giftCardNo }))
    const answer = await getOrderDetail({ ...flags, isQuiet, orderNo })
    const order = answer.data
    if (!order) return { ...answer, data: undefined }
    if (order.orderStatus !== OrderStatus.completed) return { ...answer, data: { order } }
    const cards = await getDetailByOrderNo({ ...flags, isQuiet, orderNo })
    const [card] = cards.data ?? []
    // paid just now, its cards are still to come
    if (!card && cards.ok) return { ...cards, data: { order } }
    const { data: shown, ...viewed } = await this.withViewer({ ...cards, data: card })
    return { ...viewed, data: shown && { order, ...shown } }
  }

  private async withViewer({ data: card, ...answer }: Answer<GiftCard>): Promise<Answer<Shown>> {
    if (!card) return answer
    const { data: user, ...refusal } = await getRedisByUserInfo({ ...flags })
    return user ? { ...answer, data: { card, userId: user.id } } : refusal
  }

  /** one thing at a time with an order or a gift */
  private once = held(this, (act: () => unknown) => isSignedIn() ? act() : getLoginToken_ali())

  getRePay() {
    return this.once(async () => {
      await repay(this, this.order!)
      await this.load()
    })
  }

  cancelPay() {
    return this.once(async () => {
      await cancelOrder(this, { orderNo: this.orderNo })
      await this.load()
    })
  }

  cancelGive() {
    return this.once(async () => {
      const { ok, message } = await cancelGiveGiftCard({ ...flags, isQuiet: true, giftCardNo: this.card!.giftCardNo })
      // he has tapped the link that he had sent: it is dead now, his card isn't
      this.giveKey = ''
      // its answer may have got lost, or the friend was faster
      await this.load()
      void this.toast(ok || this.card?.status === 0 ? '取消赠送成功' : message)
    })
  }

  goGive() { return this.open(GIVE, { giftCardNo: this.card!.giftCardNo }) }
  goWallet() { return this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1 }) }

  /** Receiving takes a member. */
  async goReceive() {
    const { ok, data } = await getbaseUserInfo({ ...flags, isJump: false })
    if (ok && !data?.mobile) this.asksLogin = true
    else await this.open('packageActivity/pages/giftCard/shareCard/shareCard', { giftCardNo: this.giftCardNo, giveKey: this.giveKey })
  }
}

import type { GiftCard } from '@/api/records/giftCard'
import type { OrderDetail } from '@/api/records/order'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { getbaseUserInfo, getOrderDetail, getRedisByUserInfo } from '@/api'
import { getDetailByGiftCardNo, getDetailByOrderNo, getGiveRecordByKey } from '@/api/activ'
import { cancelGiveGiftCard, getGiftCardBuyTypeMainList } from '@/api/giftCard'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderStatus } from '@/common/orderStatus'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { cardNumberIn } from '@/features/giftCard/giftKey'
import { cardTitle, isActivated, isBuyer, isHolder, isPack, isReceived } from '@/features/giftCard/standing'
import { PAYMENT_COMING } from '@/features/order/order'
import { cancelOrder, repay } from '@/features/order/repay'
import { paymentOf } from '@/features/payment/paymentEnd'
import { PayType } from '@/features/payment/payTypes'
import { paymentComes, placedOrder, showedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { CardUse } from './cardUse'

const GIVE = 'packageActivity/pages/giftCard/giveCard/giveCard'
const flags = { isVerified: true, isHeader: true, isShowModel: true } as const
/** ms between two requests for an unpaid order */
const REFRESH = 5000

/** The order, the card and the member who looks at it; `dead`: the link isn't valid any more. */
interface Shown { order?: OrderDetail, card?: GiftCard, userId?: number | string, dead?: boolean }

/** Whether the card's money is spent, which only the member's wallet knows. */
async function isEmpty({ id }: GiftCard): Promise<boolean> {
  const { data } = await getGiftCardBuyTypeMainList({ ...flags, isQuiet: true, pageNum: 1, pageSize: 100 })
  return data?.list?.find(one => one.id === id)?.balance === 0
}

/** The page of one gift card, for its buyer and for the friend who got the link. */
export class PaySucc extends Page {
  leadsTo = [GIVE] as const

  private orderNo = ''
  private giftCardNo = ''
  private giveKey = ''
  /** a friend has opened the link, but isn't signed in, which the card's data need */
  guest = false
  record = new Reading<Shown>(this, () => this.read())
  use = new CardUse(this, () => this.load())
  /** the account has no mobile number, which is needed to receive a card */
  asksLogin = false
  private stopLooking = () => {}
  /** the page loads again by itself, so failures aren't shown */
  private isQuiet = false
  /** all money of the card is spent */
  empty = false
  /** the screen has room for texts on the card */
  isFull = false

  readonly card = derived(() => this.record.data?.card)
  readonly order = derived(() => this.record.data?.order)
  readonly unpaid = derived(() => this.order?.orderStatus === OrderStatus.unpaid)
  /** another member's card that this one can receive */
  readonly isGreeting = derived(() => !!this.giveKey && !!this.card && this.card.status < 2 && !isBuyer(this.card, this.record.data?.userId))
  /** the balance pays at once, even if the answer got lost and the order doesn't know yet */
  readonly paymentComes = derived(() => this.unpaid && (paymentComes(this.order!) || String(this.order!.payType) === PayType.balance))
  readonly title = derived(() => {
    if (this.unpaid) return this.paymentComes ? PAYMENT_COMING.title : '支付失败,可重新支付'
    if (this.order?.orderStatus === OrderStatus.closed) return '订单已关闭'
    return this.card ? cardTitle(this.card, this.record.data?.userId) : ''
  })

  /** the coupons of a pack are in the wallet as soon as somebody has it */
  readonly usable = derived(() => this.card?.status === 2 && isHolder(this.card, this.record.data?.userId) && !isPack(this.card))

  onLoad({ orderNo = '', giftCardNo = '', giveKey = '' }: Query) {
    // a friend can't load the order; his key contains the card number
    Object.assign(this, giveKey ? { giveKey, giftCardNo: cardNumberIn(giveKey) } : { orderNo, giftCardNo })
    const { platform, windowHeight, windowWidth } = shell.systemInfo()
    this.isFull = (shell.privacyAgreed() || platform === 'ios') && windowHeight > 1.8 * windowWidth
  }

  onShow() {
    this.use.code.resume()
    this.guest = !!this.giveKey && !isSignedIn()
    return this.guest ? undefined : this.load()
  }

  onHide() {
    this.use.code.rest()
    this.stopLooking()
  }

  async load(isQuiet = false) {
    this.stopLooking()
    this.isQuiet = isQuiet
    const { order, card } = (await this.record.load(isQuiet))?.data ?? {}
    // an order placed on this phone exists, even if its record isn't written yet
    if (placedOrder(this.orderNo)) this.record.gone = false
    const end = order && paymentOf(order)
    // only counts as seen if the card was shown, so that the customer doesn't buy it again
    if (order && (card || end !== 'paid') && this.inFront) showedOrder(this.orderNo, end)
    const status = this.order?.orderStatus ?? OrderStatus.completed
    if (![OrderStatus.unpaid, OrderStatus.completed, OrderStatus.closed].includes(status)) {
      void this.toast('订单异常')
      return this.redirect('packageOrder/pages/orderDetail/orderDetail', { orderNo: this.orderNo })
    }
    const isComing = this.order && !this.card && status !== OrderStatus.closed
    this.stopLooking()
    if (isComing && this.inFront) this.stopLooking = this.after(REFRESH, () => this.load(true))
    // only now, since the card mustn't wait for it
    if (this.usable) this.empty = await isEmpty(this.card!)
  }

  private async read(): Promise<Answer<Shown>> {
    const { giveKey: giftCardGiveKey, giftCardNo, orderNo, isQuiet } = this
    if (giftCardGiveKey) {
      const gift = await getGiveRecordByKey({ ...flags, giftCardGiveKey })
      if (!gift.data) return { ...gift, data: undefined }
      const shown = await this.readCard(giftCardNo)
      // the link is also dead once its card was received, which doesn't matter to whoever has it
      const isHis = shown.data ? isReceived(shown.data.card!, shown.data.userId) : !shown.code
      return gift.data.urlFlag === 0 && !isHis ? { ...gift, data: { dead: true } } : shown
    }
    if (giftCardNo) return this.readCard(giftCardNo)
    const answer = await getOrderDetail({ ...flags, isQuiet, orderNo })
    const order = answer.data
    if (!order) return { ...answer, data: undefined }
    if (order.orderStatus !== OrderStatus.completed) return { ...answer, data: { order } }
    const cards = await getDetailByOrderNo({ ...flags, isQuiet, orderNo })
    const [card] = cards.data ?? []
    // the order was paid just now, and its cards don't exist yet
    if (!card && cards.ok) return { ...cards, data: { order } }
    const { data: shown, ...viewed } = await this.withViewer({ ...cards, data: card })
    return { ...viewed, data: shown && { order, ...shown } }
  }

  private async readCard(giftCardNo: string) { return this.withViewer(await getDetailByGiftCardNo({ ...flags, giftCardNo })) }

  private async withViewer({ data: card, ...answer }: Answer<GiftCard>): Promise<Answer<Shown>> {
    if (!card) return answer
    const { data: user, ...refusal } = await getRedisByUserInfo({ ...flags })
    return user ? { ...answer, data: { card, userId: user.id } } : refusal
  }

  /** runs one action at a time */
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
      // the giver has opened his own link, which isn't valid any more
      this.giveKey = ''
      // also after a refusal, since the friend may have received the card
      await this.load()
      void this.toast(ok || this.card?.status === 0 ? '取消赠送成功' : message)
    })
  }

  goGive() { return this.open(GIVE, { giftCardNo: this.card!.giftCardNo }) }
  /** A friend's card may have to be activated first, which only the wallet knows. */
  goUse(card: GiftCard) { return isActivated(card) ? this.use.start(card.id) : this.goWallet() }
  goWallet() { return this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1 }) }

  /** Receives the card; needs a member. */
  async goReceive() {
    const { ok, data } = await getbaseUserInfo({ ...flags, isJump: false })
    if (ok && !data?.mobile) this.asksLogin = true
    else await this.open('packageActivity/pages/giftCard/shareCard/shareCard', { giftCardNo: this.giftCardNo, giveKey: this.giveKey })
  }
}

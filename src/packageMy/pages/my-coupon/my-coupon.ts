/*
 * Shows three lists under tabs, each with its own pager, and sends the member on to use a coupon
 * or card. The query picks the tab and may bring an offer of gift cards to bind; each show then
 * asks who the member is. Lists load once that answer has a mobile number, and the offer opens at
 * the same moment. Scrolling, reloading and the test for an empty list work on the pager of the
 * active tab.
 */
import type { FriendShipCard } from '@/api/records/purse'
import type { GiftCardBuyRecord, UserCoupon } from '@/api/records/wallet'
import type { Query } from '@/shell'
import { getbaseUserInfo, selectCardInfoByMobile } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getDate } from '@/common/date'
import { openRoute } from '@/common/links'
import { getLoginToken_ali } from '@/common/oneClick'
import { OrderType, setOrderType } from '@/common/orderType'
import { Pager } from '@/common/pager'
import { recordText } from '@/common/query'
import { wantsSignIn } from '@/common/session'
import { CouponList } from '@/features/coupon/couponList'
import { jumpUse } from '@/features/coupon/couponUse'
import { CARD_FROZEN } from '@/features/payment/payment'
import { storedPosition } from '@/features/place/locationFlow'
import { Rewards } from '@/features/reward/rewards'
import { openNearestStore, STORE_PICKER } from '@/features/store/nearestStore'
import { Page } from '@/shell/page'
import { GiftCards } from './giftCards'
import { canotUseText } from './usability'

const COUPONS = 0
const FRIENDSHIP_CARDS = 2

/** The member's coupons, gift cards and friendship cards. */
export class MyCoupon extends Page {
  activeIndex = COUPONS
  /** undefined until known */
  signedIn: boolean | undefined = undefined
  failure = ''
  /** whether an empty list has a button to the gift-card shop */
  GiftIndexFlag = false

  coupons = new CouponList(1)
  /**
   * After a binding this restarts the pager of the tab that is active then.
   */
  gifts = new GiftCards(this, () => this.load())
  friendshipCards = new Pager<FriendShipCard>(page => selectCardInfoByMobile({ ...page, sort: 'DESC' }), undefined, 5)
  rewards = new Rewards(this, openRoute)
  /** asks how a coupon for a store is to be used */
  choosingWay = false

  onLoad({ activeIndex, bindId, ids }: Query) {
    // The query holds text, so "2" becomes 2; a missing or other value gives NaN or no match and
    // falls back to the coupons.
    this.activeIndex = [1, 2].find(index => index === Number(activeIndex)) ?? COUPONS
    // The offer is just kept here; it opens in `getbaseUserInfo`, once the member is known to be
    // signed in.
    if (bindId) this.gifts.binding.offer(bindId, ids ? ids.split(',') : [])
  }

  onShow() {
    void this.rewards.automaticReward()
    void this.getbaseUserInfo()
    this.gifts.code.resume()
  }

  onHide() { this.gifts.code.rest() }
  onUnload() { this.onHide() }

  onReachBottom() { void this.pager.more() }

  /**
   * The order of the array must match the tab numbers: 0 coupons, 1 gift cards, 2 friendship
   * cards.
   */
  private get pager(): Pager<unknown> {
    return [this.coupons.pager, this.gifts.pager, this.friendshipCards][this.activeIndex] as Pager<unknown>
  }

  get isEmpty(): boolean { return !this.pager.list.length && !this.pager.loading && !this.pager.failure }

  /**
   * Inside, the bare name is the imported request, not this method, which needs `this`.
   */
  async getbaseUserInfo() {
    this.failure = ''
    const answer = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    const { data, message } = answer
    // A lost answer must not hide lists already on show: a member known as signed in gets a toast,
    // otherwise the page shows the failure. An answer that asks for a sign-in goes on and sets
    // `signedIn` to false.
    if (!data && !wantsSignIn(answer)) {
      if (this.signedIn) void this.toast(message)
      else this.failure = message
      return
    }
    this.signedIn = !!data?.mobile
    // True for ids of three or more characters whose last two are 00 to 05: 1203 matches, 1213
    // doesn't.
    this.GiftIndexFlag = /.0[0-5]$/.test(String(data?.id ?? ''))
    if (!this.signedIn) return
    void this.gifts.binding.open()
    // Friendship cards resume by card number, as the member may return from a card noted in
    // `opened`; the other tabs start anew.
    if (this.activeIndex === FRIENDSHIP_CARDS) void this.friendshipCards.resume(({ cardNo }) => cardNo, true)
    else this.load()
  }

  toLogin() { getLoginToken_ali() }

  chooseTab(index: number) {
    if (index === this.activeIndex) return
    this.activeIndex = index
    this.coupons.chosen = 0
    // Without a sign-in nothing loads; `getbaseUserInfo` loads the active tab later.
    if (this.signedIn) this.load()
  }

  private load() { void this.pager.start() }

  // --- coupons ---

  reasonOf(coupon: UserCoupon): string { return canotUseText(coupon, getDate('time')) }

  jumpUse(coupon: UserCoupon) { this.choosingWay = jumpUse(this, coupon) }

  /** 0: shows the member's code in the store, 1: orders in the app */
  chooseWay(way: number) {
    if (way === 0) return this.goMemberCode()
    setOrderType(OrderType.takeAway)
    // The nearest store can be sought only from a known position; without one the customer picks a
    // store himself.
    return storedPosition() ? openNearestStore(this) : this.open(STORE_PICKER)
  }

  goMemberCode(card?: FriendShipCard) {
    return this.open('pages/my/vipCode/vipCode', { cradItem: card && recordText(card) })
  }

  goHistory() { return this.open('packageMy/pages/my-notuse-coupon/my-notuse-coupon') }

  // --- cards ---

  goGiftShop() { return this.open('packageActivity/pages/giftCard/cardIndex/cardIndex') }

  goGiftCard({ giftCardNo, exchangeType }: GiftCardBuyRecord) {
    return this.open('packageActivity/pages/giftCard/paySucc/paySucc', { giftCardNo, fromType: exchangeType === 2 ? 'exchange' : undefined })
  }

  /** Shows the code of a card with money; for a card with coupons, opens the list of coupons. */
  useGiftCard(card: GiftCardBuyRecord) {
    if (card.giftCardType === 2) this.chooseTab(COUPONS)
    else this.gifts.code.open(card.id)
  }

  goFriendshipCard(card: FriendShipCard) {
    // Either kind of freeze keeps the details closed, whereas `useFriendshipCard` looks at
    // `scanningFreezing` alone.
    if (card.scanningFreezing === 1 || card.inLineFreezing === 1) return this.toast(CARD_FROZEN)
    this.friendshipCards.opened = card
    return this.open('packageIndex/pages/equityCardInfo/equityCardInfo', { friendShipCardNo: card.cardNo })
  }

  useFriendshipCard(card: FriendShipCard) {
    if (card.scanningFreezing === 1) return this.toast(CARD_FROZEN)
    this.friendshipCards.opened = card
    return this.goMemberCode(card)
  }
}

import type { RechargeDeal } from './offer'
import type { PayParams } from '@/api/records/order'
import type { RechargeTier } from '@/api/records/wallet'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import type { QueryInput } from '@/shell/route'
import { nextAvailablePriceRank, postRechargeList } from '@/api'
import { marketActivityDataAdd } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { FAILED } from '@/api/request'
import { rechargeConfirm } from '@/api/signed'
import { cameBy, CampaignType, enterCampaign, NO_RECORD } from '@/common/campaign'
import { now } from '@/common/clock'
import { openWebPage } from '@/common/links'
import { held } from '@/common/locked'
import { toFen } from '@/common/money'
import { getLoginToken_ali, memberThere } from '@/common/oneClick'
import { entryOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { PRIVATE_HTML_URL, SERVICE_HOTLINE_TEXT, USER_AGREEMENT_URL } from '@/config'
import { endWish } from '@/features/coupon/couponWish'
import { HIGHEST_BALANCE, purse } from '@/features/member/purse'
import { RESULT, resumeRecharges, showRecharge } from '@/features/order/recharges'
import { watchOrder } from '@/features/order/repay'
import { payOrder } from '@/features/payment/payment'
import { PayType } from '@/features/payment/payTypes'
import { rememberOrder } from '@/features/payment/placedOrders'
import { currentPosition } from '@/features/place/locationFlow'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { RechargeOffer } from './offer'
import { lacksGifts, settle } from './welfare'

const CHANGED = '页面信息变更,请重新确认'

/** Recharges the balance: the customer chooses amount, gifts and payment app. */
export class MyRechargePage extends Page {
  leadsTo = [RESULT] as const

  offer = new RechargeOffer(this)

  /** the explanation for the position is open */
  explaining = false
  /** the description of the activity is open */
  describing = false

  /** what the customer is paying for; a copy, so that changes of the page don't affect it */
  deal: RechargeDeal | undefined = undefined
  payType: string = PayType.wechat
  isAgree = false
  /** the checkbox was tapped, so a missing tick may be pointed out */
  agreeTouched = false
  asksAgreement = false
  /** asks whether to go on although gifts have run out */
  confirming = false
  /** a recharge was paid, so amounts, gifts and coupons must be loaded again */
  private paid = false
  private shownBefore = false

  async onLoad(query: Query) {
    // the gifts depend on the store near the customer
    await Promise.all([this.load(), currentPosition()])
    void this.offer.getRechargeGift()
    if (this.readQuery(query)) void this.offer.getRechargeGift()
  }

  onShow() {
    this.describing = false
    this.offer.channel = globalData.promotionChannel || this.offer.channel
    if (this.paid) void this.startOver()
    this.paid = false
    void this.resume({ again: !this.shownBefore })
    this.shownBefore = true
  }

  async onSignedIn() {
    // an expired sign-in was refused the gifts, and nothing may be paid without them
    this.offer.successFlag = false
    await this.load()
    await this.offer.getRechargeGift()
  }

  /** Loads balance and amounts, while the customer's position is being searched. */
  private async load() {
    void purse.readBalance(this)
    await this.offer.getRechargeList()
    this.explaining = !shell.storage.get('locationAuth')
  }

  async startOver() {
    this.deal = undefined
    void purse.readBalance(this)
    await this.offer.startOver()
  }

  async authSubmit() {
    this.explaining = false
    shell.storage.set('locationAuth', 1)
    const position = await shell.getLocation().catch(() => undefined)
    if (!position) return
    shell.storage.set('latitude', position.latitude)
    shell.storage.set('longitude', position.longitude)
    await this.offer.getRechargeGift()
  }

  /** Takes over the fields of a link or printed code; true if other gifts may apply then. */
  private readQuery(query: Query): boolean {
    const { channel, giftId, qd, aType, shopCode, shopId } = entryOf(query)
    if (channel) this.offer.channel = channel
    if (giftId) this.offer.giftId = giftId
    if (qd && (aType || query.q || query.scene)) {
      this.offer.channel = qd
      setGlobalData({ promotionChannel: qd, activityType: aType || globalData.activityType })
      if (query.scene || cameBy(CampaignType.recharge)) void this.enterCampaign()
    }
    if (shopCode) setGlobalData({ shopSn: shopCode, shopId: shopId || globalData.shopId })
    return !!(giftId || shopCode)
  }

  private async enterCampaign() {
    const campaign = await enterCampaign(undefined, false)
    if (!campaign?.runs || !cameBy(CampaignType.recharge)) return
    void marketActivityDataAdd({ activityId: NO_RECORD, activityType: CampaignType.recharge, channel: globalData.promotionChannel, ...USUAL })
  }

  async goDetail() { if (await memberThere(this)) void this.open('packageMy/pages/my-rechargeRecord/my-rechargeRecord') }

  // --- paying ---

  goPay = held(this, async () => {
    if (this.offer.pending) return this.toast('正在加载，请稍候')
    const deal = this.offer.deal()
    if (await memberThere(this)) this.deal = deal
  })

  /** `confirmed`: the customer goes on without the missing gifts, or has accepted the terms. */
  onPay = held(this, async (confirmed?: boolean) => {
    const { deal, payType } = this
    if (!deal) return
    const earlier = await this.resume({ before: true })
    if (earlier === 'shown' || earlier === 'told') return
    if (earlier) return this.toast(earlier === 'paying' ? '支付确认中，请稍候' : FAILED)
    const welfare = await this.check(deal, confirmed)
    // `this.deal` is empty if the customer has closed the sheet meanwhile
    if (welfare && await this.stillIs(deal.tier) && this.deal && !this.closed) await this.pay(deal, payType, welfare)
  })

  /** The ids of the gifts for the order; undefined if it can't be placed yet, which the customer was told. */
  private async check(deal: RechargeDeal, confirmed: boolean | undefined): Promise<number[] | undefined> {
    const { tier, rank, applied, rechargeBenefitsList } = deal
    if ((purse.balance ?? 0) + toFen(tier.price) > HIGHEST_BALANCE) {
      void this.modal({ title: '支付上限', content: `一个用户的账户余额不可超过900元,如有疑问请电话咨询：${SERVICE_HOTLINE_TEXT()}`, confirmText: '我知道了', showCancel: false })
      return
    }
    if (!applied && !confirmed && !await this.hasGifts(deal)) return
    if (!this.isAgree) {
      this.asksAgreement = !!this.deal
      return
    }
    const welfare = applied ? rechargeBenefitsList : settle(rank, rechargeBenefitsList)
    if (!welfare) void this.toast('您还有福利未选择,请确认')
    return welfare
  }

  /** Whether all gifts of the amount are still available. If not, asks the customer or loads the present ones. */
  private async hasGifts({ rank, activity, rechargeBenefitsList: welfareIdList }: RechargeDeal): Promise<boolean> {
    if (!rank) return true
    if (!lacksGifts(rank)) {
      const { ok, code, data, message } = await nextAvailablePriceRank({
        activityId: activity?.id,
        activityRankId: rank.id,
        welfareIdList,
        ...USUAL,
        ...IN_PASSING,
      })
      if (ok && String(data) === String(rank.id)) return true
      const isGone = ok ? data === -1 : !!code
      if (!isSignedIn()) getLoginToken_ali()
      else if (isGone) this.change(ok ? CHANGED : message)
      else if (data === undefined) void this.toast(message)
      if (isGone || data === undefined) return false
    }
    this.confirming = !!this.deal
    return false
  }

  /** Whether the amount still has the same price, since the order only names its id. */
  private async stillIs({ id, price }: RechargeTier): Promise<boolean> {
    const { data, message } = await postRechargeList({ ...USUAL, isShowModel: false })
    const same = !!data?.list?.some(one => one.id === id && one.price === price)
    if (!data) void this.toast(message)
    else if (!same) this.change(CHANGED)
    return same
  }

  /** The offer has changed: loads it again and says why. */
  private change(message: string) {
    this.deal = undefined
    void this.toast(message, { duration: 2500 })
    void this.offer.renew()
  }

  /** Places the order and pays it. After a lost answer a second order does no harm, since an unpaid recharge costs nothing. */
  private async pay({ tier, rank, activity, storeCode, channel, applied }: RechargeDeal, payType: string, welfare: number[]) {
    const gifts = { activityId: activity ? String(activity.id) : '', activityRankId: rank?.id ?? '' }
    const sent = now()
    // the signature needs the fields in this order
    const answer = await rechargeConfirm({
      id: tier.id,
      channel,
      couponBillNoList: applied ? [applied.couponBillNo] : [],
      isVerified: 1,
      isShowModel: false,
      isHeader: true,
      shopCode: storeCode,
      promotionChannel: globalData.promotionChannel,
      orderSource: 4,
      ...gifts,
      activityWelfareIdList: welfare,
      rechargeGray: 1,
      sceneType: globalData.shopSn ? '1' : undefined,
      isEncrypt: true,
      payType: Number(payType),
    })
    if (!answer.data) return this.refuse(answer, !!applied)

    const isWanted = !!this.deal
    this.deal = undefined
    const orderNo = answer.data.orderSn
    const isGifted = rank && welfare.length > 0 && !applied
    const result = { money: tier.price, ...(isGifted && { fromtype: 'activity', ...gifts, activityWelfareIds: JSON.stringify(welfare), orderNo }) }
    rememberOrder(orderNo, { result })
    endWish('recharge', sent)
    // not if the customer has closed the sheet meanwhile
    if (isWanted) void this.confirm(answer.data, payType, result)
  }

  /** Carries out the payment; not awaited, since it may take long and the button must not stay locked. */
  private async confirm(params: PayParams, payType: string, result: QueryInput) {
    const orderNo = params.orderSn
    const end = await payOrder(this, { payType, params, ...watchOrder(orderNo) })
    if (end === 'paid') {
      this.paid = true
      void showRecharge(this, { orderNo, result })
    }
    // the order's page explains the refund
    if (end === 'returned') void this.open('packageOrder/pages/orderDetail/orderDetail', { orderNo })
    if (end !== 'failed') return
    void this.toast('支付失败', { duration: 1000 })
    this.after(1000, () => this.startOver())
  }

  private async refuse({ code, message }: Answer, withCoupon: boolean) {
    if (/^你的(?:首次注册|首次充值|最近消费)时间为/.test(message)) {
      await this.modal({ title: '无法参与当前活动', content: message, confirmText: '我知道了', showCancel: false })
      return void this.startOver()
    }
    void this.toast(message, { duration: 2500 })
    if ([CHANGED, '不满足活动参与条件'].includes(message)) {
      this.deal = undefined
      await this.wait(2000)
      return void this.startOver()
    }
    if (!code || !withCoupon) return
    // the coupon may have been used elsewhere, so the customer must see the amount without it
    this.deal = undefined
    void this.offer.loadCoupons()
  }

  /** Looks for earlier recharges first, so that one isn't paid twice. */
  private async resume(when: Parameters<typeof resumeRecharges>[1]) {
    const earlier = await resumeRecharges(this, when)
    if (earlier === 'shown') this.paid = true
    return earlier
  }

  // --- questions to the customer ---

  reselect() {
    this.confirming = false
    this.deal = undefined
  }

  goContinuePay() {
    this.confirming = false
    return this.onPay(true)
  }

  chooseAgree() {
    this.isAgree = !this.isAgree
    this.agreeTouched = true
  }

  agreeFn() {
    this.isAgree = true
    this.asksAgreement = false
    return this.onPay(true)
  }

  goUserAgreement(which: number) { openWebPage(which === 1 ? USER_AGREEMENT_URL() : PRIVATE_HTML_URL()) }
}

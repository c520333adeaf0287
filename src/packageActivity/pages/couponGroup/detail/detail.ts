import type { PayParams } from '@/api/records/order'
import type { MarketTicketActivity } from '@/api/records/pack'
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { couponPay, getCouponDetail } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { CampaignType } from '@/common/campaign'
import { held } from '@/common/locked'
import { getLoginToken_ali, openWebSignIn } from '@/common/oneClick'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { buyOnce, watchOrder } from '@/features/order/repay'
import { CampaignPage } from '@/features/pack/campaignPage'
import { CompPay } from '@/features/payment/compPay'
import { payOrder } from '@/features/payment/payment'
import { showedOrder } from '@/features/payment/placedOrders'
import { STORE_PICKER } from '@/features/store/nearestStore'
import { globalData } from '@/globalData'
import { derived } from '@/shell/model'
import { PickUpStore } from './pickUpStore'

const ORDER = 'packageActivity/pages/couponGroup/couponDetail/couponDetail'
const PLAN = 'packageActivity/pages/couponGroup/conDetail/conDetail'
const RESULT = 'packageActivity/pages/couponGroup/couponResult/couponResult'

/** `ticketSellType` of a pack whose goods are collected in a store */
const COLLECTED = 2

/** The button's text by `salesStatus`; only 0 can be bought. */
const stateNames = ['立即购买', '活动已结束', '已售完', '您已购买', '活动未开始', '活动已暂停']

/** what the customer saw when he tapped to pay */
interface Deal { pack: MarketTicketActivity, shopCode: string }

/** Sells a coupon pack. */
export class CouponPack extends CampaignPage<MarketTicketActivity> {
  leadsTo = [RESULT] as const
  protected visits = { activityType: CampaignType.couponPack, channel: 'TQXQ' }

  store = new PickUpStore(this)
  /** shows the hint that the store can be changed, for some seconds */
  shopTipFlag = false
  /** the terms are accepted */
  isSelect = false
  /** the account has no mobile number, so another sign-in is offered */
  loginDrawerShow = false
  private shownBefore = false

  compPay = new CompPay<Deal>(this, (payType, deal) => this.order(payType, deal))

  readonly button = derived(() => stateNames[Number(this.record.data?.salesStatus)])
  readonly onSale = derived(() => this.record.data?.salesStatus === 0)
  readonly isCollected = derived(() => this.record.data?.ticketSellType === COLLECTED)

  protected read() { return getCouponDetail({ id: this.id, channel: this.qd, ...USUAL }) }

  onLoad(query: Query) {
    const entry = this.entryOf(query)
    this.id = entry.id ?? ''
    if (this.id) void this.record.load()
    this.arrive(query)
    this.qd = entry.qd ?? ''
    void this.store.open(entry)
  }

  onShow() {
    this.shopTipFlag = true
    this.after(5000, () => { this.shopTipFlag = false })
    // the pack may have been bought on another page
    if (this.shownBefore && this.id) void this.record.load()
    this.shownBefore = true
  }

  /** `salesStatus` depends on the member. */
  onSignedIn() {
    this.loginDrawerShow = false
    if (this.id) void this.record.load()
  }

  closeLoginDrawer(goOther: boolean) {
    this.loginDrawerShow = false
    if (goOther) void openWebSignIn()
  }

  chooseStore() { void this.open(STORE_PICKER, { naviType: 5, id: this.id }) }
  toProtocol() { void this.open('packageActivity/pages/couponGroup/couponProtocal/couponProtocal', { id: this.id }) }

  /** The button "立即购买": checks everything, then asks how to pay. */
  buy = held(this, async () => {
    const pack = this.record.data!
    const { isSelect, isCollected, store: { shown, shopCode } } = this
    if (!await this.isMember()) return
    if (!isSelect) return this.toast('请先同意Brenvo购券协议')
    if (isCollected && !shown) {
      void this.toast('请选择门店')
      return this.chooseStore()
    }
    if (await this.isStill(pack)) await this.compPay.openPopup(pack.marketPrice, { pack, shopCode })
  })

  /** Whether a member is signed in. If that can't be found out it returns true, since the back end checks it too. */
  private async isMember(): Promise<boolean> {
    const answer = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    const { ok, code, data, message } = answer
    if (data?.mobile) return true
    if (!isSignedIn() || wantsSignIn(answer)) {
      getLoginToken_ali()
    } else if (data) {
      globalData.promotionChannel = this.qd || globalData.promotionChannel
      this.loginDrawerShow = true
    } else if (ok || !code) {
      void this.toast(message)
    } else {
      return true
    }
    return false
  }

  /** Whether the pack still has the price that the customer saw, since orders don't name one. If not, he sees the new one first. */
  private async isStill({ activityId, marketPrice }: MarketTicketActivity): Promise<boolean> {
    const { data, message } = await getCouponDetail({ id: activityId, channel: this.qd, ...USUAL })
    if (data && this.record.data?.activityId === activityId) this.record.data = data
    const state = Number(data?.salesStatus)
    if (!data) void this.toast(message)
    else if (state) void this.toast(stateNames[state] ?? '活动已暂停')
    else if (data.marketPrice !== marketPrice) void this.toast('价格有变动，请重新确认')
    else return true
    return false
  }

  private async order(payType: string, { pack, shopCode }: Deal) {
    if (!await this.isStill(pack)) return
    const { activityId } = pack
    const record = { orderType: 4, shopCode: pack.ticketSellType === COLLECTED ? shopCode : undefined, detailGroupDTOList: [{ activityId }] }
    const answer = await buyOnce(this, { route: ORDER, amount: pack.marketPrice, record }, () =>
      couponPay({ payType, activityId, outChannel: this.qd, promotionChannel: globalData.promotionChannel, shopCode, ...USUAL }))
    if (answer.left) return
    const orderNo = answer.found ?? answer.data?.orderSn
    // not awaited, since the payment may take long and the button must not stay locked
    if (orderNo && answer.data) return void this.pay(orderNo, pack, payType, answer.data)
    if (orderNo) return this.open(ORDER, { orderNo })
    void this.toast(answer.message, { duration: 1000 })
    await this.record.load()
  }

  /** Carries out the payment. If the result is unknown, opens the order's page. */
  private async pay(orderNo: string, { activityId, marketPrice: money, ticketSellType }: MarketTicketActivity, payType: string, params: PayParams) {
    const toOrder = () => this.open(ORDER, { orderNo })
    const end = await payOrder(this, { payType, params, ...watchOrder(orderNo), late: toOrder })
    if (end !== 'paid' && end !== 'failed') return toOrder()
    showedOrder(orderNo, end)
    void this.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000, ...end === 'paid' && { icon: 'success' } })
    if (end === 'failed') return
    if (ticketSellType === COLLECTED) void this.open(PLAN, { orderNo })
    else void this.redirect(RESULT, { orderNo, payType, money, activityId })
  }
}

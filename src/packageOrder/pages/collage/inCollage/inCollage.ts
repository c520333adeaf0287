import type { CollageRef } from '@/api/records/collage'
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { getMarketGpbuyingActivity } from '@/api/collage'
import { IN_PASSING } from '@/api/endpoint'
import { tidied } from '@/api/numbers'
import { cameBy, CampaignType, enterCampaign } from '@/common/campaign'
import { held } from '@/common/locked'
import { getLoginToken_ali, openWebSignIn } from '@/common/oneClick'
import { entryOf, recordOf, recordText } from '@/common/query'
import { isGone } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { CollageGroup } from '@/features/group/collageGroup'
import { MAIN_STORE_SN } from '@/features/store/store'
import { globalData, setGlobalData } from '@/globalData'
import { Page } from '@/shell/page'

/** ms between two requests for a group that waits for members */
const REFRESH = 5000

/** A group that buys a coupon goods, opened by its link: members, time left, and the button to join. */
export class InCollage extends Page {
  leadsTo = ['packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder'] as const

  group = new CollageGroup(this)
  /** why the group couldn't be loaded */
  failure = ''
  /** it failed since there is no such group */
  gone = false
  /** nobody is signed in, which the group's data needs */
  guest = !isSignedIn()
  /** the account has no mobile number, so another sign-in is offered */
  wantsNumber = false
  /** opened by a campaign, whose goods isn't known yet */
  private byCampaign = false
  private stop = () => {}

  onLoad(query: Query) {
    const { orderInfo, ...link } = entryOf({ ...query, scene: '' })
    const handed = recordOf<CollageRef>(orderInfo) ?? {}
    this.group.ref = tidied({
      activityId: link.activityId || handed.activityId,
      goodsId: link.goodsId || handed.goodsId,
      gpId: link.gpId || handed.gpId,
      shopCode: handed.shopCode || link.shopCode || globalData.shopSn || MAIN_STORE_SN,
    })
    // a scene names a campaign, but no group
    const { qd: promotionChannel, aType: activityType } = entryOf(query)
    if (promotionChannel && (activityType || !query.qd)) {
      setGlobalData({ promotionChannel, activityType })
      this.byCampaign = !query.qd || cameBy(CampaignType.groupBuying)
    }
  }

  onShow() { return this.load() }

  onHide() {
    this.stop()
    this.group.hide()
  }

  onUnload() { this.onHide() }

  onSignedIn() {
    this.wantsNumber = false
    return this.load()
  }

  /** Finds the goods of a campaign: the first one of its activity. True: there is none, so another try is useless. */
  private async findGoods(): Promise<boolean> {
    const { ref } = this.group
    const campaign = this.byCampaign && await enterCampaign(globalData.activityType, cameBy(CampaignType.groupBuying))
    if (campaign) {
      this.byCampaign = false
      Object.assign(ref, { activityId: campaign.activityId, goodsId: undefined })
    }
    if (!ref.activityId) return !this.byCampaign
    if (ref.goodsId) return false
    const answer = await getMarketGpbuyingActivity({ id: ref.activityId, isShowModel: true })
    const { ok, data, message } = answer
    if (data) ref.goodsId = data.marketGpbuyingGoodsDetailList?.[0]?.goodsId
    else void this.toast(message)
    return (ok || isGone(answer)) && !ref.goodsId
  }

  async load(): Promise<void> {
    this.failure = ''
    const hasNone = await this.findGoods()
    const { data, message } = await getbaseUserInfo({ ...IN_PASSING })
    this.guest = !isSignedIn() || (!!data && !data.id)
    if (this.guest) return
    if (!data) return this.refuse(message)
    const { ref } = this.group
    ref.userId = data.id
    if (ref.activityId && ref.goodsId) await this.look()
    else this.refuse('没有找到这个拼团', hasNone)
  }

  /** Shows a failure; what was loaded before stays. */
  private refuse(message: string, gone = false) {
    if (this.group.goodsInfo) return void this.toast(message)
    this.failure = message
    this.gone = gone
  }

  /** Loads the group again and again while it waits for members. */
  private async look() {
    this.stop()
    const refusal = await this.group.getCollagePrice()
    if (refusal) return this.refuse(refusal, this.group.gone)
    const goesOn = refusal === '' && this.group.goodsInfo?.gpDismissTimes
    // not if the customer comes from his order, where he has seen the state
    if (goesOn && !globalData.collageOrderBack && this.inFront) this.stop = this.after(REFRESH, () => this.look())
  }

  /** Does what the group's button says; an order needs a member with a mobile number. */
  act = held(this, async () => {
    const { group } = this
    const { status } = group
    if (status !== 1 && status !== 2) return group.goToPin()
    if (!isSignedIn()) return getLoginToken_ali()
    const { data, message } = await getbaseUserInfo({ ...IN_PASSING })
    if (!data) return this.toast(message)
    if (!data.mobile) return void (this.wantsNumber = true)
    // the group has changed since the tap, so the button now means something else
    if (group.status !== status) return
    if (status === 2) group.ref.gpId = ''
    group.order({ shopSn: group.ref.shopCode, ...group.ref })
  })

  closeLoginDrawer(goOther: boolean) {
    this.wantsNumber = false
    if (goOther) void openWebSignIn()
  }

  /** Opens the customer's own order in this group. */
  goOrder(orderNo: string) {
    void this.open('packageOrder/pages/collage/collageOrder/collageOrder', { orderInfo: recordText(this.group.ref), orderNo })
  }
}

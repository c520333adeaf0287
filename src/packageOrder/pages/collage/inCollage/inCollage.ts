import type { CollageRef } from '@/api/records/collage'
import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { getMarketGpbuyingActivity } from '@/api/collage'
import { enterCampaign } from '@/common/campaign'
import { locked } from '@/common/locked'
import { getLoginToken_ali, openWebSignIn } from '@/common/oneClick'
import { entryOf, recordOf } from '@/common/query'
import { isSignedIn } from '@/common/session'
import { globalData, setGlobalData } from '@/globalData'
import { CollageGroup, MAIN_STORE } from '@/packageOrder/collage/collageGroup'
import { Page } from '@/shell/page'

/** ms between two looks at a group that waits for its people */
const REFRESH = 5000
/** what the campaigns of these groups are called among all others */
const CAMPAIGN = 7

const asked = () => ({ isJump: false, isShowModel: true })

/** One group that buys a coupon goods, where the link to it leads: who is in it, how long it has, and the way into it. */
export class InCollage extends Page {
  leadsTo = ['packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder'] as const

  group = new CollageGroup(this)
  /** why there is nothing to show */
  failure = ''
  /** the account has no mobile number yet: the page asks for a sign-in with one */
  wantsNumber = false
  /** how the campaign that brought the customer is looked up */
  private campaign: Promise<void> | undefined = undefined
  private stop = () => {}

  onLoad(query: Query) {
    const { orderInfo, ...link } = entryOf({ ...query, scene: '' })
    const handed = recordOf<CollageRef>(orderInfo) ?? {}
    this.group.ref = {
      activityId: link.activityId || handed.activityId,
      goodsId: link.goodsId || handed.goodsId,
      gpId: link.gpId || handed.gpId,
      shopCode: handed.shopCode || link.shopCode || globalData.shopSn || MAIN_STORE,
    }
    // a scene only says which campaign brought the customer
    const { qd: promotionChannel, aType: activityType } = entryOf(query)
    if (promotionChannel && (activityType || !query.qd)) {
      setGlobalData({ promotionChannel, activityType })
      if (!query.qd || Number(activityType) === CAMPAIGN) this.campaign = this.enterCampaign()
    }
    if (!isSignedIn()) getLoginToken_ali()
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

  /** A campaign names an activity; its first goods is what the page shows. */
  private async enterCampaign() {
    const campaign = await enterCampaign(globalData.activityType, Number(globalData.activityType) === CAMPAIGN)
    if (!campaign) return
    const { ref } = this.group
    ref.activityId = campaign.activityId
    const { data, message } = await getMarketGpbuyingActivity({ id: ref.activityId, isShowModel: true })
    if (data) ref.goodsId = data.marketGpbuyingGoodsDetailList?.[0]?.goodsId
    else void this.toast(message)
  }

  async load(): Promise<void> {
    this.failure = ''
    await this.campaign
    const { data, message } = await getbaseUserInfo(asked())
    if (data?.id) this.group.ref.userId = data.id
    else this.failure = message
    if (data?.id) await this.look()
  }

  /** Looks at the group again and again, while it waits for its people. */
  private async look() {
    this.stop()
    const refusal = await this.group.getCollagePrice()
    const { goodsInfo } = this.group
    if (refusal && goodsInfo) void this.toast(refusal)
    else if (refusal) this.failure = refusal
    // on the way back from his order the customer sees how it stands once
    else if (refusal === '' && goodsInfo?.gpDismissTimes && !globalData.collageOrderBack && this.inFront) this.stop = this.after(REFRESH, () => this.look())
  }

  /** What the button of the group does; an order needs a member with a number. */
  act = locked(async () => {
    const { group } = this
    const { status } = group
    if (status !== 1 && status !== 2) return group.goToPin()
    if (!isSignedIn()) return getLoginToken_ali()
    const { data, message } = await getbaseUserInfo(asked())
    if (!data) return this.toast(message)
    if (!data.mobile) return void (this.wantsNumber = true)
    if (status === 2) group.ref.gpId = ''
    group.order({ shopSn: group.ref.shopCode, ...group.ref })
  }, 0)

  closeLoginDrawer(goOther: boolean) {
    this.wantsNumber = false
    if (goOther) void openWebSignIn()
  }

  /** The customer's own order in this group. */
  goOrder(orderNo: string) {
    void this.open('packageOrder/pages/collage/collageOrder/collageOrder', { orderInfo: encodeURIComponent(JSON.stringify(this.group.ref)), orderNo })
  }
}

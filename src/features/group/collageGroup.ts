import type { CollageCartLine, CollageRef, GpbuyingUnionInfo } from '@/api/records/collage'
import type { Page } from '@/shell/page'
import type { QueryInput } from '@/shell/route'
import { getOrderDetail } from '@/api'
import { getInCollage } from '@/api/collage'
import { USUAL } from '@/api/endpoint'
import { newest } from '@/common/newest'
import { setOrderType } from '@/common/orderType'
import { isGone } from '@/common/reading'
import { HOME } from '@/pageTable'
import { derived, Model } from '@/shell/model'
import { missingIn } from './collageStanding'

/** A group that buys a coupon goods. Used by its page, its orders and the payment result; pages that show it in a sheet place `CollageSheets.vue`. */
export class CollageGroup extends Model {
  ref: CollageRef = {}
  goodsInfo: GpbuyingUnionInfo | undefined = undefined
  /** the back end has no such group */
  gone = false
  /** the sheet with the group's state is open */
  shown = false
  /** the invitation is open */
  inviting = false

  readonly status = derived(() => this.goodsInfo?.pageButtonStatus ?? -1)
  readonly missing = derived(() => missingIn(this.goodsInfo ?? {}))
  private reading = newest()

  /** `groupType`: sent with the order line; depends on the page */
  constructor(private readonly page: Page, private readonly groupType: CollageCartLine['groupType'] = 7) { super() }

  /** Opens the sheet and loads the group of an order. */
  async load(ref: CollageRef, orderNo: string): Promise<void> {
    this.shown = true
    const { data, message } = await getOrderDetail({ orderNo, ...USUAL, isShowModel: true })
    const gpId = data?.detailGroupDTOList?.[0]?.gpId
    if (gpId) this.ref = { ...ref, gpId }
    const refusal = gpId ? await this.getCollagePrice() : !data && message
    if (refusal) void this.page.toast(refusal)
  }

  /** Loads the group. Returns why that failed; undefined if it didn't, or if a later call was made. */
  async getCollagePrice(): Promise<string | undefined> {
    const { activityId, goodsId, gpId, userId, shopCode } = this.ref
    const answer = await this.reading(getInCollage({ activityId, goodsId, gpId, userId, shopCode, isShowModel: true }))
    if (answer) this.gone = isGone(answer)
    if (!answer?.data) return answer?.message
    this.goodsInfo = answer.data
    return ''
  }

  /** Closes the sheets when the page is left. */
  hide(): void {
    this.shown = false
    this.inviting = false
  }

  /** Does what the group's button says. */
  goToPin(): void {
    switch (this.status) {
      case 0: this.shown = false
        this.inviting = true
        return
      case 1: case 2: return this.order()
      case 3: return void this.page.open('packageMy/pages/my-coupon/my-coupon')
      case 5: return
      default: void this.page.switchTab(HOME)
    }
  }

  /** Opens the checkout to join the group or to open another one. */
  order(handed?: QueryInput): void {
    const { goodsDetail = {}, goodsDetailVirtualDTO: { goodsName: name, goodsVirtualDTO = {} } = {}, priceShow: price } = this.goodsInfo!
    const { activityId, shopCode = '' } = this.ref
    // the back end may send "0" for "no group"
    const gpId = this.status === 1 && String(this.ref.gpId) !== '0' ? this.ref.gpId : undefined
    const line: CollageCartLine = {
      goodsId: goodsVirtualDTO.id,
      quantity: 1,
      name,
      pic: goodsDetail.goodsPictureUrlList?.[0],
      wrapindex: 1,
      indexs: 1,
      price,
      desc: goodsVirtualDTO.goodsDesc,
      sepcGroupItemId: goodsDetail.specGroupList ?? [],
      attributeId: goodsDetail.goodsSkuInfoList ?? [],
      goodsStock: goodsVirtualDTO.goodsAsq,
      isPackage: 1,
      groupType: this.groupType,
      activityId,
      ...gpId && { gpId },
    }
    setOrderType('5')
    void this.page.open('packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder', {
      cart: JSON.stringify([line]),
      ...(handed ?? { shopSn: shopCode.slice(-4), gpId }),
    })
  }
}

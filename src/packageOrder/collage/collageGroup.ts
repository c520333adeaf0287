import type { CollageRef, GpbuyingUnionInfo } from '@/api/records/collage'
import type { Page } from '@/shell/page'
import { getOrderDetail } from '@/api'
import { getInCollage } from '@/api/collage'
import { getCountdown } from '@/common/date'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'

/** A larger group shows so many places, the first of them as the captain. */
const SHOWN = 9

/** Who stands in the row of a group, and how many places are free. */
export function placesOf({ marketGpbuyingActivity, marketGpbuyingRecordReturnDTOList: members = [] }: GpbuyingUnionInfo) {
  const size = Number(marketGpbuyingActivity?.gpPeoplenum ?? 0)
  const pictures = members.slice(0, size > SHOWN ? SHOWN : undefined).map(({ headPortrait }) => headPortrait)
  return { pictures, free: Math.max(0, Math.min(size, SHOWN) - pictures.length), more: size > SHOWN }
}

/** The group that an order belongs to. A page owns one and places `CollageSheets.vue`. */
export class CollageGroup extends Model {
  private ref: CollageRef = {}
  goodsInfo: GpbuyingUnionInfo = {}
  /** the state of the group; the invitation */
  shown = false
  inviting = false

  status = derived(() => Number(this.goodsInfo.pageButtonStatus ?? -1))
  missing = derived(() => Math.max(0, Number(this.goodsInfo.marketGpbuyingActivity?.gpPeoplenum ?? 0) - (this.goodsInfo.marketGpbuyingRecordReturnDTOList?.length ?? 0)))
  /** days, hours, minutes and seconds */
  timeLeft = '0:0:0:0'
  private stop: (() => void) | undefined = undefined

  constructor(private readonly page: Page) { super() }

  /** Finds the group of an order, and how it stands. */
  async load(ref: CollageRef, orderNo: string): Promise<void> {
    this.shown = true
    const { data, message } = await getOrderDetail({ orderNo, isHeader: true, isVerified: 1, isShowModel: true })
    const gpId = data?.detailGroupDTOList?.[0]?.gpId
    if (!data) void this.page.toast(message)
    if (!gpId) return
    this.ref = { ...ref, gpId }
    await this.getCollagePrice()
  }

  async getCollagePrice(): Promise<void> {
    const { activityId, goodsId, gpId, userId, shopCode } = this.ref
    const { data, message } = await getInCollage({ activityId, goodsId, gpId, userId, shopCode, isShowModel: true })
    if (!data) return this.page.toast(message)
    this.goodsInfo = data
    this.count()
  }

  /** Counts down while the page is in front. */
  count(): void {
    this.rest()
    if (!this.goodsInfo.gpDismissTimes || !this.page.inFront) return
    this.stop = this.page.every(1000, () => this.getTimeLeft())
    this.getTimeLeft()
  }

  private getTimeLeft() {
    const { days, hours, minutes, seconds } = getCountdown(this.goodsInfo.gpDismissTimes ?? '')
    const over = !(days + hours + minutes + seconds > 0)
    this.timeLeft = over ? '0:0:0:0' : [days, hours, minutes, seconds].join(':')
    if (over) this.rest()
  }

  rest(): void { this.stop?.() }

  /** What the button of the group does. */
  goToPin(): void {
    switch (this.status) {
      case 0: return void Object.assign(this, { shown: false, inviting: true })
      case 1: case 2: return void this.order()
      case 3: return void this.page.open('packageMy/pages/my-coupon/my-coupon')
      case 5: return
      default: void this.page.switchTab('pages/index/index/index')
    }
  }

  /** Joins the group or opens another: either begins with an order of its goods. */
  private order() {
    const { goodsDetail = {}, goodsDetailVirtualDTO: { goodsName: name, goodsVirtualDTO = {} } = {}, priceShow: price } = this.goodsInfo
    const line = {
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
      groupType: 4,
      activityId: this.ref.activityId,
    }
    shell.storage.set('orderType', '5')
    void this.page.open('packageOrder/pages/collage/collageSubmitOrder/collageSubmitOrder', { cart: JSON.stringify([line]), shopSn: String(this.ref.shopCode ?? '').slice(-4) })
  }
}

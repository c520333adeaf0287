import type { MallAddress } from '@/api/records/address'
import type { ClubOrder } from '@/api/records/clubTogether'
import type { MallComment, MallPrices } from '@/api/records/mall'
import type { ZqgSku } from '@/api/records/subscription'
import type { JoinedGroup } from '@/features/mall/group'
import type { Way } from '@/features/mall/prices'
import type { Query } from '@/shell'
import { getAddressByLocation, getMallUserDefaultAddress, listComments, queryNiceCommentPercent } from '@/api/mall'
import { noteSender, sentBy } from '@/common/invitation'
import { locked } from '@/common/locked'
import { entryOf, recordOf } from '@/common/query'
import { OpenGroups } from '@/features/group/openGroups'
import { isPresale } from '@/features/mall/offers'
import { shipText, stockText } from '@/features/mall/shipping'
import { Shopper } from '@/features/mall/shopper'
import { subscriptionsOf } from '@/features/mall/subscription'
import { isSent } from '@/features/mall/variants'
import { LocationFlow } from '@/features/place/locationFlow'
import { Purchase } from '@/features/purchase/purchase'
import { HOME } from '@/pageTable'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { MemberBenefits } from './memberBenefits'
import { PICKED, PickUp } from './pickUp'

/** px scrolled until the title bar turns white */
const BAR = 40

/** said of an address to which a goods can't be sent */
export const UNSERVED = '该地区暂不支持销售'

/** What a page about a group passes on when it opens this one. */
interface GroupLink extends JoinedGroup {
  goodsId: number | string
  /** 2: to join the group */
  openGroup: number
  /** opens the sheet for that group */
  groupToDetailFlag: boolean
  /** opens the sheet to buy without a group */
  OriginalPriceFlag: boolean
  avaterUrl: string
  nickName: string
}

/** A mall goods with all ways to buy it. */
export class GoodsDetail extends Page {
  leadsTo = ['packageMall/pages/diyShoppingCart/diyShoppingCart', 'packageMall/pages/submitOrder/submitOrder'] as const

  goodsId = ''
  goodsIsDelete = false
  /** opened by a shared link */
  shareFlag = false
  /** opened by a distributor's link */
  invited = false
  link: Partial<GroupLink> = {}

  scrollFlag = false
  hideWhenScroll = false
  swiperCurrent = 0
  private stopHiding = () => {}

  /** address for express */
  deliveryAddress: MallAddress | undefined = undefined
  /** the goods can be sent there */
  enableDelivery = false
  commentPrecent: number | string = ''
  /** `total` is absent until known */
  comments: { total?: number, list: MallComment[] } = { list: [] }
  /** set if the goods can be subscribed to */
  zqg: ZqgSku | undefined = undefined
  private zqgKnown = false

  shopper = new Shopper()
  benefits = new MemberBenefits()
  pickUp = new PickUp()
  // also without the name of the place, since only the position is needed
  location: LocationFlow = new LocationFlow({ located: () => this.findDestination(), unnamed: () => this.findDestination() })
  purchase: Purchase = new Purchase(this, this.shopper, {
    destination: () => this.isDelivery
      ? { storeCode: '', storeName: '', deliveryAddressId: this.deliveryAddress?.id }
      : { storeCode: this.pickUp.storeCode.slice(-4), storeName: this.pickUp.storeName, storeHasStock: !!this.storeHasStock },
    deliverable: () => !this.isDelivery || !this.deliveryAddress || this.enableDelivery,
    hasDestination: () => this.hasDestination(),
  })

  /** open groups that can be joined; hidden if a link has brought the customer to one */
  others: OpenGroups = new OpenGroups(this, captain => this.joinGroup(captain))
  readonly offersGroups = derived(() => !this.link.clubGroupId && this.purchase.group?.together === 1)

  readonly goods = derived(() => this.purchase.goods)
  private readonly sku = derived(() => ({ goodsId: this.goodsId, skuCode: this.purchase.variant?.skuCode }))
  /** the chosen variant, else the goods itself */
  readonly item = derived((): MallPrices => this.purchase.variant ?? this.goods ?? {})
  /** the price without a group; a discount only counts then */
  readonly cost = derived(() => this.purchase.costFor(this.purchase.group ? 'cash' : this.purchase.usualWay))
  readonly isDelivery = derived(() => !!this.goods && isSent(this.goods))
  readonly presale = derived(() => !!this.goods && isPresale(this.goods))
  readonly deliveryTxt = derived(() => this.goods ? shipText(this.goods) : '')
  private readonly storeHasStock = derived(() => this.pickUp.hasStock(this.purchase.variant?.skuCode))
  readonly storeText = derived(() => this.goods ? stockText(this.goods, this.storeHasStock) : '')

  onLoad(query: Query) {
    this.invited = !!sentBy().acceptInviteId
    if (query.goodsIsDelete) {
      this.goodsIsDelete = true
      return
    }
    for (const key of [...PICKED, 'goodsId', 'deliveryAddress'] as const) shell.storage.remove(key)
    const { goodsId, id, g, shareMobile, toClubDetailObj } = entryOf(query)
    if (shareMobile) {
      this.shareFlag = true
      noteSender({ shareMobile })
    }
    this.link = recordOf<GroupLink>(toClubDetailObj) ?? {}
    this.goodsId = String(this.link.goodsId ?? goodsId ?? id ?? g ?? '')
    this.joinAsInvited()
  }

  async onShow() {
    if (this.goodsIsDelete) return
    this.pickUp.takePicked(this.purchase.variant?.skuCode)
    this.takeAddress()
    void this.ifCycleToShop()
    void this.readComments()
    const customer = this.shopper.check()
    void customer.then(() => this.benefits.load(this.goodsId, this.shopper.userId))
    const [isThere] = await Promise.all([this.purchase.load(this.goodsId, !!this.goods), customer])
    if (isThere) void this.loaded()
  }

  async load() {
    if (await this.purchase.load(this.goodsId)) void this.loaded()
  }

  private async loaded() {
    const { openGroup, groupToDetailFlag = !!openGroup, OriginalPriceFlag } = this.link
    Object.assign(this.link, { groupToDetailFlag: false, OriginalPriceFlag: false })
    if (groupToDetailFlag && this.purchase.group) void this.purchase.open('group')
    else if (OriginalPriceFlag) void this.purchase.open('cash', 'cash')
    this.findGroups()
    if (this.purchase.pack) return
    if (this.isDelivery ? await this.ownAddress() : this.pickUp.storeName) this.location.userLocationFlag = '1'
    else await this.location.start()
  }

  private findGroups() {
    if (this.offersGroups)
      void this.others.load({ clubTogetherId: this.purchase.group!.id, filterUnProcessClub: true, goodsId: this.goodsId, sortByEndTime: true })
  }

  // --- delivery address or pick-up store ---

  private findDestination() {
    const { lng: longitude, lat: latitude } = this.location
    return this.isDelivery ? this.proposeAddress() : this.pickUp.findNearest({ ...this.sku, longitude, latitude })
  }

  /** Looks for the nearest store again, since it depends on the variant; a store chosen by the customer stays. */
  followVariant() {
    if (this.pickUp.found) void this.findDestination()
  }

  private takeAddress() {
    const picked = recordOf<MallAddress>(shell.storage.get('deliveryAddress'))
    if (picked) this.sendTo(picked as MallAddress)
    shell.storage.remove('deliveryAddress')
  }

  private sendTo(address: MallAddress | undefined) {
    this.deliveryAddress = address
    this.enableDelivery = !!address?.enableDelivery
  }

  private async ownAddress(): Promise<boolean> {
    // after a sign-in, the member's address replaces the proposed place
    if (!this.deliveryAddress?.id) await this.readAddress()
    return !!this.deliveryAddress
  }

  private async readAddress(isShowModel = true) {
    const answer = await getMallUserDefaultAddress({ checkAddressEnable: true, goodsIdList: [this.goodsId], isShowModel })
    if (answer.data && !this.deliveryAddress?.id) this.sendTo(answer.data)
    return answer
  }

  /** For a tap to buy: whether there is an address, if the goods needs one. If not, leads the customer to it. */
  private async hasDestination(): Promise<boolean> {
    if (!this.isDelivery || this.deliveryAddress || this.enableDelivery) return true
    if (!(await this.shopper.isMember())) return false
    const { ok, data, message } = await this.readAddress(false)
    if (data?.enableDelivery) return true
    if (ok && !data) this.getDeliveryAddress()
    else void this.toast(data ? UNSERVED : message)
    return false
  }

  /** Proposes the customer's position if he has no address. */
  private async proposeAddress() {
    const { lat: latitude, lng: longitude } = this.location
    const { ok, data } = await getAddressByLocation({ goodsId: this.goodsId, latitude, longitude, isShowModel: true })
    if (this.deliveryAddress) return
    this.sendTo(data)
    // unknown: the checkout will say whether it can be sent there
    if (!ok) this.enableDelivery = true
  }

  getDeliveryAddress() {
    void this.open('packageMall/pages/chooseDeliveryAddress/chooseDeliveryAddress', { goodsId: this.goodsId })
  }

  selectStore() {
    void this.open('packageMall/pages/selectAddress/selectAddressApp', { ...this.sku, needStock: this.purchase.quantity })
  }

  // --- benefits, comments, subscription ---

  async showBenefits() {
    const { benefits } = this
    const failure = benefits.list.length ? '' : await benefits.load(this.goodsId, this.shopper.userId)
    if (failure) void this.toast(failure)
    benefits.shown = !failure
  }

  private async readComments() {
    const { goodsId } = this
    const [percent, { data }] = await Promise.all([
      queryNiceCommentPercent({ goodsId, isShowModel: true }),
      listComments({ goodsId, pageNum: 1, pageSize: 3, sortType: 1, isShowModel: true }),
    ])
    if (percent.data !== undefined) this.commentPrecent = percent.data
    if (data) this.comments = { total: data.total ?? data.list.length, list: data.list }
  }

  moreRemark() {
    if (this.comments.total !== 0) void this.open('packageMall/pages/evaluationList/evaluationList', { goodsId: this.goodsId })
  }

  private async ifCycleToShop(isShowModel = true) {
    const { code, message, data: [offer] = [] } = await subscriptionsOf([this.goodsId], { linkInfo: this.goodsId, isShowModel })
    this.zqg = offer ?? this.zqg
    this.zqgKnown ||= !!code
    if (!code && !isShowModel) void this.toast(message)
  }

  goodsPop() {
    this.purchase.subscribe(this.zqg!)
  }

  // --- the way to buy ---

  /** Joins the group of the link, if there is one; a group from the list only counts in the sheet that opens for it. */
  private joinAsInvited() {
    const { clubGroupId, ladderId, ladderNum } = this.link
    this.purchase.joined = clubGroupId ? { clubGroupId, ladderId, ladderNum } : undefined
  }

  private async joinGroup({ clubGroupId, ladderId, needNumber }: ClubOrder) {
    this.purchase.joined = { clubGroupId, ladderId, ladderNum: needNumber }
    await this.purchase.open('group')
    // there is nothing to choose, so the checkout opens at once
    if (this.purchase.group?.goodSkuList?.length === 1 && this.purchase.offers[0]?.act) this.purchase.take('group')
  }

  choose() {
    this.joinAsInvited()
    void this.purchase.choose()
  }

  /** Waits until it is known whether the goods can be subscribed to, so that nobody buys a single bottle by mistake. */
  buy = locked(async (act: Way | 'cart') => {
    if (!this.zqgKnown) await this.ifCycleToShop(false)
    if (this.zqg) this.goodsPop()
    else if (this.zqgKnown && await this.hasDestination()) await this.purchase.open(act === 'cart' ? 'cash' : act, act)
  }, 0)

  /** The buttons "单独购买" and "开团". */
  buyInGroup = locked(async (way: Way) => {
    if (way === 'group' && this.purchase.group?.status === 1) return this.toast('未到开团时间')
    if (!(await this.hasDestination())) return
    this.joinAsInvited()
    await this.purchase.open(way, way)
  }, 0)

  /** Called at the end of a countdown: loads the goods again, since prices and buttons change then. */
  async againGetGoodsDetail() {
    if (await this.purchase.load(this.goodsId, true, true)) this.findGroups()
  }

  // --- the page itself ---

  onPageScroll(top: number) {
    this.scrollFlag = top > BAR
    if (!this.scrollFlag) return
    this.hideWhenScroll = true
    this.stopHiding()
    this.stopHiding = this.after(1000, () => { this.hideWhenScroll = false })
  }

  goToMallPage() {
    void this.open('packageMall/pages/diyPage/diyPage', { pageType: 2 })
  }

  goBack() {
    if (this.shareFlag) void this.switchTab(HOME)
    else if (shell.pages().length > 1 || !this.invited) void this.back()
    else this.goToMallPage()
  }
}

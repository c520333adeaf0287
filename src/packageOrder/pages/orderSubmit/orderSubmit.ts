import type { Slot, SlotChoice, SlotDay } from './timeSlots'
import type { DeliveryAddress } from '@/api/records/address'
import type { OrderPreview, OrderPreviewLine } from '@/api/records/order'
import type { DeliverySlotDay, StoreInfo } from '@/api/records/store'
import type { Answer } from '@/api/types'
import type { CartHandoff, OrderLine } from '@/packageOrder/cart'
import type { Query } from '@/shell'
import { addDataCountQrcode, amountCalculation, getBalance, getDefaultAddress, getOrderDetail, getUserInfo } from '@/api'
import { createOrder, getAddressEnableByStore, getDeliveryTime, getGoodsAttr, getGoodsGroupInfoById, getOrderInfo, queryByStoreCode, submitOrder } from '@/api/store'
import { now } from '@/common/clock'
import { toFen, yuanText } from '@/common/money'
import { getLoginToken_ali } from '@/common/oneClick'
import { payOrder, PayType } from '@/common/payment'
import { decodeText, GetQueryString } from '@/common/query'
import { globalData } from '@/globalData'
import { paymentOf } from '@/packageOrder/order/repay'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { rechargeFor } from './preview'
import { choiceText, choose, orderTime, slotAt, slotDays } from './timeSlots'

/** fen; the balance may not grow beyond this by a recharge */
const HIGHEST_BALANCE = 90000
const MENU = 'packageOrder/pages/goodsList/goodsList'

/** Turns a cart into a priced and paid store order. */
export class OrderSubmit extends Page {
  leadsTo = ['packageOrder/pages/orderDetail/orderDetail'] as const

  // the way in: 0 from the menu, 1 and 2 a scanned goods code, 3 a scanned set meal
  qrType = 0
  private qr = { goodsId: '', skuId: '', skuCode: '', goodsGroupId: '', goodsGroupParam: '', goodsName: '' }

  shopSn = ''
  distance = ''
  shopInfo: Partial<StoreInfo> = {}
  orderType = '1'
  addrChoose = ''
  consignInfo: Partial<DeliveryAddress> = {}
  /** the customer chose the address on this page: nothing replaces it any more */
  private addressPicked = false
  addressList: DeliveryAddress[][] | undefined = undefined
  receivingPop = false

  goodsCart: OrderLine[] = []
  preview: OrderPreview | undefined = undefined
  /** why there is no price */
  refusal = ''
  private previews = 0

  isLogin = false
  userId: number | string = ''
  mobile = ''
  mobileRefused = false
  remarks = ''
  /** fen */
  balance = 0

  payType = ''
  payGroupType = ''
  lockBtn = false
  submitFlag = false
  /** an order that was placed, but whose page could not be opened */
  private unopened = ''

  timeList: SlotDay[] = []
  Inv = 0
  Inj: number | null = 0
  /** the moment that the customer tapped; untouched, the choice stays "as soon as possible" */
  private tappedTime = ''
  timePop = false

  // derived amounts, in fen
  totalMoney = derived(() => this.preview?.realTotalMoney ?? 0)
  totalAmount = derived(() => (this.preview?.totalMoney ?? 0) + this.deliverMoney + (this.preview?.packingMoney ?? 0))
  deliverMoney = derived(() => this.preview?.deliverMoney ?? 0)
  allSale = derived(() => (this.preview?.couponFee ?? 0) + (this.preview?.discountAmount ?? 0) + (this.preview?.giftCardAmount ?? 0))
  getPrePrice = derived(() => rechargeFor(this.totalMoney, this.balance))
  balanceOnly = derived(() => Number(this.preview?.consumeType) === 1)
  short = derived(() => this.totalMoney > this.balance)
  recharging = derived(() => this.payGroupType === '11' && this.short)
  goodsCartShow = derived((): OrderPreviewLine[] => this.preview?.orderGoodsDTOList ?? [])
  time = derived(() => choiceText(this.timeList, this.choice, this.orderType, this.shopInfo))

  private choice = derived((): SlotChoice => ({ day: this.Inv, slot: this.Inj }))
  private shopCode = derived(() => this.shopSn.slice(-4))

  async onLoad(query: Query) {
    globalData.orderSubmitEndFlg = false
    this.addrChoose = String(shell.storage.get('addrIn'))
    if (query.q) return this.loadScannedCode(decodeText(decodeText(query.q)))

    this.orderType = String(shell.storage.get('orderType') || '1')
    this.shopSn = query.shopSn ?? ''
    this.distance = query.distance ?? ''
    this.goodsCart = readCart()
    if (this.orderType === '3' && this.addrChoose === '1') this.consignInfo = shell.storage.get('addrInfo') || {}
    else shell.storage.remove('addrInfo')
  }

  async onShow() {
    this.addrChoose = String(shell.storage.get('addrIn'))
    void this.loadAddress()
    if (!this.qrType && !globalData.orderSubmitEndFlg) await this.loadPrice()
  }

  onSignedIn() { return this.loadPrice() }

  /** The user decides how the order is first priced, so it is waited for. */
  async loadPrice() {
    this.refusal = ''
    void this._onGetTime()
    await this.getUserInfo()
    await this.getBalance().catch(() => { this.refusal = '网络不给力，请稍后重试' })
  }

  // --- scanned code ------------------------------------------------------------------------

  private async loadScannedCode(code: string) {
    const read = (key: string) => GetQueryString(key, code) ?? ''
    this.qrType = Number(read('qrType'))
    this.shopSn = read('shopCode')
    shell.storage.remove('orderType')
    for (const key of ['goodsId', 'skuId', 'skuCode', 'goodsGroupId', 'goodsGroupParam'] as const) this.qr[key] = read(key)
    const line = this.qrType === 3 ? await this.getGoodsGroupInfoById(this.qr.goodsGroupId) : await this.getGoodsAttr(this.qr.goodsId)
    if (!line) return
    this.goodsCart = [line]
    void this.addDataCountQrcode(1)
    await this.loadPrice()
  }

  async getGoodsAttr(goodsId: string): Promise<OrderLine | undefined> {
    const { ok, data, message } = await getGoodsAttr({ goodsId, shopCode: this.shopCode })
    const sku = data?.goodsSkuInfoList?.find(({ id }) => String(id) === this.qr.skuId)
    if (!ok || !sku) {
      this.refuse(message || '商品不存在')
      return undefined
    }
    this.qr.goodsName = data!.goodsName
    return {
      activityId: '',
      groupType: 0,
      noDiscount: true,
      goodsId,
      specGroupItemId: sku.specGroupItem ? String(sku.specGroupItem).split(',') : [],
      quantity: 1,
      consumeType: 1,
      giftGoods: false,
    } as unknown as OrderLine
  }

  async getGoodsGroupInfoById(id: string): Promise<OrderLine | undefined> {
    const { ok, data, message } = await getGoodsGroupInfoById({ id })
    const parts = parseList(this.qr.goodsGroupParam)
    if (!ok || !parts) {
      this.refuse(message || '套餐信息有误，请重新扫码')
      return undefined
    }
    this.qr.goodsName = data!.goodsName
    return {
      goodsId: id,
      quantity: 1,
      groupType: 90,
      isPackage: 1,
      noDiscount: true,
      preGoodsGroupBOList: parts.map(part => ({ ...part, goodsType: 0, quantity: 1 })),
    } as unknown as OrderLine
  }

  /** Reports a scanned code: 1 when its goods were loaded, 2 when they are paid. */
  async addDataCountQrcode(dataType: 1 | 2) {
    if (!this.qrType) return
    try {
      const store = this.shopInfo.storeShortCode ? this.shopInfo : (await queryByStoreCode({ storeCode: this.shopSn, isShowModel: true })).data
      if (!store) return
      const goods = this.qrType === 3
        ? { goodsType: 2, goodsId: this.qr.goodsGroupId, skuCode: '' }
        : { goodsType: 1, goodsId: this.qr.goodsId, skuCode: this.qr.skuCode }
      await addDataCountQrcode({ shopCode: store.storeShortCode, shopName: store.storeName, goodsName: this.qr.goodsName, dataType, isShowModel: true, ...goods })
    } catch {
      // statistics are nobody's trouble
    }
  }

  // --- who orders, and where to ------------------------------------------------------------

  async getUserInfo() {
    const answer = await getUserInfo({ isShowModel: true, isJump: false })
    const user = answer.ok ? answer.data?.user : undefined
    this.isLogin = !!user?.mobile
    this.userId = user?.mobile ? user.id : ''
  }

  async getBalance() {
    const { ok, code, data, message } = await getBalance({})
    if (![200, 402].includes(Number(code))) return this.toast(message)
    this.balance = ok ? toFen(data?.balance) : 0
    await this.amountCalculation()
  }

  goAuthLogin() {
    void getLoginToken_ali()
  }

  private async loadAddress() {
    if (this.orderType !== '3' || this.addressPicked) return
    const stored: DeliveryAddress | '' = shell.storage.get('addrInfo')
    if (stored) this.consignInfo = stored
    if (this.addrChoose === '1') return
    const { ok, data } = await getDefaultAddress({})
    if (ok && !this.addressPicked) this.consignInfo = data ?? {}
  }

  goAddressList() {
    this.receivingPop = true
    void this.getAddressEnableByStore()
  }

  async getAddressEnableByStore() {
    const { ok, data, message } = await getAddressEnableByStore({ storeCode: this.shopSn, isVerified: 1, isHeader: true })
    if (ok) this.addressList = data ?? []
    else void this.toast(message)
  }

  chooseAddress(address: DeliveryAddress) {
    this.consignInfo = address
    this.addressPicked = true
    this.receivingPop = false
  }

  orderTypeChange(orderType: string) {
    this.orderType = orderType
    void this._onGetTime()
  }

  // --- when ------------------------------------------------------------------------------

  async _onGetTime() {
    const { orderType } = this
    const answer = await getDeliveryTime({ storeCode: this.shopSn, orderType: orderType === '2' ? 1 : orderType, isShowModel: true })
    if (orderType !== this.orderType) return
    if (!answer.ok) return void this.toast(answer.message)
    this.applySlots(answer.data ?? [])
  }

  private applySlots(days: DeliverySlotDay[]) {
    this.timeList = slotDays(days, this.orderType, this.shopInfo, now())
    let choice = choose(this.timeList, this.tappedTime)
    if (!choice && this.tappedTime) {
      this.tappedTime = ''
      choice = choose(this.timeList, '')
      this.timePop = true
      void this.toast('可选时间范围变化,请重新选择')
    }
    this.Inv = choice?.day ?? 0
    this.Inj = choice?.slot ?? null
  }

  selectTime() { this.timePop = true }
  goods_close() { this.timePop = false }

  tabChange(day: number) {
    this.Inv = day
    this.Inj = this.orderType === '3' ? null : 0
    this.noteTapped()
  }

  tabChanges(slot: number) {
    this.Inj = slot
    this.noteTapped()
    this.goods_close()
  }

  private noteTapped() {
    const slot = slotAt(this.timeList, this.choice)
    this.tappedTime = !slot || slot.soonest ? '' : slot.moment
  }

  // --- what it costs -----------------------------------------------------------------------

  /** What every request about this order carries. */
  private base() {
    return { shopCode: this.shopCode, preGoodsBOList: this.goodsCart, orderType: this.orderType, couponBillNoList: [] as string[] }
  }

  private priceBody() {
    return {
      ...this.base(),
      longitude: String(shell.storage.get('longitude') || '120.13026'),
      latitude: String(shell.storage.get('latitude') || '30.25961'),
      discountAmount: 0,
      payConsumeType: this.payType || 1,
      topUpAndPlaceAnOrder: this.payGroupType === '11',
      isVerified: 1,
      isHeader: 1,
    }
  }

  /** Lets the back end say which way to pay suits, then prices the order that way. */
  async amountCalculation() {
    if (!this.isLogin) {
      this.payType = PayType.alipay
    } else {
      const { ok, data, message } = await amountCalculation(this.priceBody())
      if (!ok) return this.refuse(message)
      if (Number(data) === 1) this.payType = PayType.alipay
      if (Number(data) === 2) this.payType = PayType.balance
    }
    await this.getPageInfo()
  }

  /** Prices the order. `byChoice`: a choice on the page asked, so that choice is kept where it can be. */
  async getPageInfo(byChoice = false) {
    const preview = ++this.previews
    void this.loadStore()
    const { data, message } = await getOrderInfo({ ...this.priceBody(), uniqueId: '', isShowModel: false })
    // a newer choice has been priced, or is being priced
    if (preview !== this.previews) return
    if (!data) return this.refuse(message)
    for (const tip of [data.tips, data.payMultipleChoice]) {
      if (tip) void this.toast(tip, { duration: 5000 })
    }
    this.refusal = ''
    this.preview = data
    this.mobile ||= data.phone ?? ''
    this.settlePayType(byChoice)
  }

  private settlePayType(byChoice: boolean) {
    if (this.payGroupType === '11') {
      if (this.short) return
      this.payGroupType = ''
      this.payType = PayType.balance
    } else if (this.short) {
      // the promotions of this order can only be paid from a balance that does not suffice
      if (this.balanceOnly) this.payType = ''
      else if (this.payType === PayType.balance || !this.payType) this.payType = PayType.alipay
    } else if (!byChoice || this.balanceOnly) {
      this.payType = PayType.balance
    }
  }

  private async loadStore() {
    const answer = await queryByStoreCode({ storeCode: this.shopSn, isShowModel: true })
    if (!answer.data) return
    this.shopInfo = answer.data
    if (this.qrType) {
      shell.storage.set('resgisterShopId', answer.data.id)
      globalData.shopId = String(answer.data.id)
    }
    await this._onGetTime()
  }

  payTypeChange(payType: string) {
    this.payType = payType
    this.payGroupType = ''
    void this.getPageInfo(true)
  }

  /** "11": recharge what is missing and pay from the balance, in one go. */
  payGroupTypeChange(group: '' | '11') {
    this.payGroupType = group
    this.payType = PayType.alipay
    void this.getPageInfo(true)
  }

  goAdd() {
    void this.open('packageMy/pages/my-recharge/my-recharge', { balance: yuanText(this.balance) })
  }

  selectMore() { void this.back() }

  /** What the back end refuses, told so that the customer can go on. */
  private refuse(message: string) {
    this.refusal = message
    if (/商品库存不足|已下架/.test(message)) return void this.offerMenu(message)
    if (message === '内部员工暂不支持参与本次活动') {
      const below = shell.pages().at(-2)?.page as { isBlackListClearCart?: boolean } | undefined
      if (below) below.isBlackListClearCart = true
    }
    void this.toast(message)
  }

  private async offerMenu(message: string) {
    const again = await this.modal({ content: `${message}，请重新选购`, cancelText: '暂不处理', confirmText: '重新选择' })
    if (again) await this.open(MENU, { shopSn: this.shopSn, indexFlag: 3, tipsIndex: 9 })
  }

  // --- ordering ----------------------------------------------------------------------------

  async goPay() {
    if (this.lockBtn) return
    this.lockBtn = true
    this.after(2500, () => { this.lockBtn = false })

    if (this.unopened) return this.goDetail(this.unopened)
    const missing = this.whatIsMissing()
    if (missing) return this.toast(missing)
    if (this.submitFlag) return
    this.submitFlag = true
    await this.selectPayType()
  }

  private whatIsMissing(): string {
    const slot: Slot | undefined = slotAt(this.timeList, this.choice)
    if (!this.preview) return this.refusal || '订单正在计算，请稍候'
    if (this.orderType === '3' && !this.consignInfo.id) return '请先选择收货地址'
    if (this.orderType !== '2' && !this.timeList.some(day => day.slots.length)) return '无可选送达时间'
    if (this.orderType !== '2' && !slot) return this.orderType === '3' ? '请选择期望送达时间' : '无可选送达时间'
    return this.payType ? '' : '请先选择支付类型'
  }

  private orderRequest() {
    const delivery = this.orderType === '3'
    return {
      ...this.base(),
      isVerified: true,
      isHeader: true,
      isShowModel: false,
      giftCardAmount: 0,
      preCreateBoList: this.goodsCart,
      mobile: this.mobile,
      orderRemarks: this.remarks,
      orderSource: '1',
      payType: this.payType,
      payTypeList: [this.payType],
      realTotalMoney: this.totalMoney,
      shopName: this.shopInfo.storeName,
      platform: 'kvo-plus',
      promotionChannel: globalData.promotionChannel || undefined,
      uniqueId: '',
      deliverType: this.orderType === '2' ? '0' : '1',
      deliverMoney: delivery ? this.deliverMoney : 0,
      addressId: delivery ? this.consignInfo.id : undefined,
      ...orderTime(this.timeList, this.choice, this.orderType, this.shopInfo, now()),
    }
  }

  /** Places the order and sees to its payment. */
  async selectPayType() {
    const { recharging, payType, totalMoney: amount } = this
    if (recharging && this.getPrePrice + this.balance >= HIGHEST_BALANCE) {
      this.submitFlag = false
      return this.toast('可得的余额不能大于900', { duration: 1000 })
    }
    const orderRequest = this.orderRequest()
    const answer = await (recharging
      ? submitOrder({ orderRequest, rechargeRequest: { couponBillNoList: [], orderSource: 3, payType: this.payType, payTypeList: [this.payType], price: this.getPrePrice } })
      : createOrder(orderRequest))
    // without an answer nobody knows whether the order exists; the back end says so at the next try
    if (!answer.data) return this.refuseOrder(answer, recharging)

    globalData.orderSubmitEndFlg = true
    const { orderSn } = answer.data
    const quick = !recharging && payType === PayType.wechat && !globalData.isIos
    const end = await payOrder(this, {
      payType: amount > 0 ? payType : PayType.balance,
      params: answer.data,
      read: () => getOrderDetail({ isHeader: true, isVerified: 1, orderNo: orderSn, isShowModel: true }),
      // a recharge that pays an order names it as soon as it exists
      ended: order => recharging && order.productOrderNo ? 'paid' : paymentOf(order) ?? (quick ? 'unknown' : undefined),
    })
    if (end === 'paid') void this.addDataCountQrcode(2)
    if (end !== 'unknown') await this.toast(end === 'paid' ? '支付成功' : '支付失败', { duration: 1000 })
    if (end === 'failed') this.after(1000, () => this.goDetail(orderSn))
    else await this.goDetail(orderSn)
  }

  private async refuseOrder({ code, refused, message }: Answer, recharging: boolean) {
    if (Number(code) === 9002) {
      await this.toast(message, { duration: 1000 })
      if (!recharging) shell.storage.remove('cartDataStorage')
      return this.redirect('packageOrder/pages/orderDetail/orderDetail', { in: 'pay', orderNo: String(refused), qrCodeSubmit: this.qrType ? 'qrCode' : undefined })
    }
    const elsewhere = ({
      '门店暂不支持该时间段配送,下次再来吧': 'packageIndex/pages/addressSelect/addressSelect',
      '门店已经打烊了,下次再来吧': 'packageIndex/pages/storeSelect/storeSelectApp',
    } as const)[message]
    this.submitFlag = false
    if (elsewhere) {
      await this.modal({ content: message, confirmText: '我知道了', showCancel: false })
      return this.open(elsewhere, { falseFlag: 1 })
    }
    this.mobileRefused = message === '手机号格式不正确,请重新输入'
    this.refuse(message)
  }

  async goDetail(orderSn: string) {
    const { data, message } = await getOrderDetail({ orderNo: orderSn, isShowModel: true })
    // the order exists whatever this answer is, so its page opens and asks again
    if (!data) void this.toast(message)
    shell.storage.remove('cartDataStorage')
    const linked = data?.productOrderNo
    const qrCodeSubmit = this.qrType ? 'qrCode' : undefined
    const withRider = data && Number(data.orderType) === 3 && Number(data.orderDeliverType) === 1 && ![0, 1, -1, 5].includes(Number(data.orderStatus))
    const [route, numbers] = withRider
      ? ['packageOrder/pages/orderDetailDeliver/orderDetailDeliver', { orderNo: orderSn }] as const
      : ['packageOrder/pages/orderDetail/orderDetail', { orderNo: linked || orderSn, productOrderNo: linked ? orderSn : undefined }] as const
    this.unopened = ''
    await this.open(route, { in: 'pay', ...numbers, giftPoptype: 0, qrCodeSubmit }).catch(() => { this.unopened = orderSn })
  }
}

/** The cart that the menu handed over; one that can't be read counts as empty. */
function readCart(): OrderLine[] {
  try {
    return (JSON.parse(shell.storage.get('cartData') || '{}') as Partial<CartHandoff>).cartDataTemp ?? []
  } catch {
    return []
  }
}

function parseList(text: string): Record<string, unknown>[] | undefined {
  try {
    const list = JSON.parse(text)
    return Array.isArray(list) ? list : undefined
  } catch {
    return undefined
  }
}

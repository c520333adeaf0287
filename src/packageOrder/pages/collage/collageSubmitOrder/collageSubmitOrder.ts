import type { CollageCartLine, CollageRef } from '@/api/records/collage'
import type { PayParams } from '@/api/records/order'
import type { CollageCreateRequest } from '@/api/records/ordering'
import type { StoreInfo } from '@/api/records/store'
import type { Query } from '@/shell'
import { getOrderDetail } from '@/api'
import { USUAL } from '@/api/endpoint'
import { tidied } from '@/api/numbers'
import { createOrder, getEnableCoupon, getOrderInfo, queryByStoreCode } from '@/api/store'
import { held } from '@/common/locked'
import { yuanText } from '@/common/money'
import { memberThere } from '@/common/oneClick'
import { OrderType } from '@/common/orderType'
import { entryOf, recordOf, recordText } from '@/common/query'
import { Reading } from '@/common/reading'
import { collagePaymentOf } from '@/features/group/collageStanding'
import { buyOnce } from '@/features/order/repay'
import { CompPay } from '@/features/payment/compPay'
import { payOrder } from '@/features/payment/payment'
import { PayType } from '@/features/payment/payTypes'
import { knownPosition } from '@/features/place/locationFlow'
import { MAIN_STORE_SN } from '@/features/store/store'
import { ORDER_TAB } from '@/pageTable'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const ORDER = 'packageOrder/pages/collage/collageOrder/collageOrder'

/** The checkout for a coupon goods that is bought in a group. */
export class CollageSubmitOrder extends Page {
  leadsTo = [ORDER] as const

  goodsCart: CollageCartLine[] = []
  remarks = ''
  shopInfo: Partial<StoreInfo> = {}
  /** undefined: unknown */
  couponList: unknown[] | undefined = undefined
  private ref: CollageRef = {}
  private shopSn = MAIN_STORE_SN
  private orderType: string = OrderType.dineIn

  preview = new Reading(this, () => {
    const { longitude, latitude } = knownPosition()
    return getOrderInfo({
      isVerified: 1,
      isHeader: 1,
      shopCode: this.shopSn.slice(-4),
      longitude: String(longitude),
      latitude: String(latitude),
      preGoodsBOList: this.goodsCart,
      orderType: this.orderType,
      couponBillNoList: [],
      discountAmount: 0,
    })
  })

  compPay = new CompPay<CollageCreateRequest>(this, (payType, request) => this.order({ ...request, payType, payTypeList: [payType] }))

  onLoad(query: Query) {
    const { cart, shopSn, activityId, goodsId, gpId, userId, shopCode } = entryOf(query)
    const lines = recordOf(cart)
    if (Array.isArray(lines)) this.goodsCart = lines
    this.ref = tidied({ activityId, goodsId, gpId, userId, shopCode })
    this.shopSn = shopSn || MAIN_STORE_SN
    this.orderType = shell.storage.get('orderType') || '2'
    return this.load()
  }

  onSignedIn() { return this.load() }

  async load(): Promise<void> {
    await this.preview.load()
    if (this.preview.data) await Promise.all([this.loadStore(), this.loadCoupons()])
  }

  private async loadStore() {
    const { data, message } = await queryByStoreCode({ storeCode: this.shopSn })
    if (data) this.shopInfo = data
    else void this.toast(message)
  }

  private async loadCoupons() {
    const { deliverMoney } = this.preview.data!
    const { data, message } = await getEnableCoupon({
      isVerified: true,
      isHeader: true,
      isShowModel: true,
      preCreateBOList: this.goodsCart,
      shopCode: this.shopSn,
      isFreight: deliverMoney > 0 ? 1 : 0,
      freight: deliverMoney > 0 ? yuanText(deliverMoney) : 0,
    })
    if (data) this.couponList = data.data?.ableCouponList ?? []
    else void this.toast(message)
  }

  /** The button "立即下单"; loads the price or the store first if it is missing. */
  goPay = held(this, async () => {
    const request = this.orderRequest()
    if (!await memberThere(this)) return
    if (!request) return this.load()
    // an order without the store's name is refused
    if (!this.shopInfo.storeName) await this.loadStore()
    const shopName = this.shopInfo.storeName
    if (shopName) await this.compPay.openPopup(request.realTotalMoney, { ...request, shopName })
  })

  private orderRequest(): Omit<CollageCreateRequest, 'shopName'> | undefined {
    const { data } = this.preview
    return data && {
      isVerified: true,
      isHeader: true,
      couponBillNoList: [],
      preCreateBOList: this.goodsCart,
      preGoodsBOList: this.goodsCart,
      mobile: data.phone,
      orderRemarks: this.remarks,
      orderType: 5,
      orderSource: '1',
      payType: '',
      payTypeList: [],
      realTotalMoney: data.realTotalMoney,
      shopCode: this.shopSn.slice(-4),
      gpId: this.ref.gpId || undefined,
      platform: 'kvo-plus',
    }
  }

  private async order(request: CollageCreateRequest): Promise<void> {
    const { payType, gpId, shopName, orderRemarks, preGoodsBOList, realTotalMoney: amount } = request
    // the same goods in another group is a different order
    const record = { orderType: 5, shopName, detailGroupDTOList: preGoodsBOList.map(({ activityId, goodsId }) => ({ activityId, goodsId, gpId })) }
    const { found, left, data, message } = await buyOnce(this, { route: ORDER, amount, record, wishes: [orderRemarks] }, () => createOrder(request))
    if (left) return
    if (found) return this.goOrder(found)
    if (data) return this.pay(data, amount > 0 ? payType : '')
    void this.toast(message, { duration: 2000 })
    await this.switchTab(ORDER_TAB)
  }

  /** Carries out the payment; the order's page shows the state of the group. Without `payType` there is nothing to pay. */
  private async pay(params: PayParams, payType: string): Promise<void> {
    const { orderSn: orderNo } = params
    const end = await payOrder(this, {
      payType: payType || PayType.balance,
      params,
      read: () => getOrderDetail({ orderNo, ...USUAL, isShowModel: true }),
      ended: collagePaymentOf,
      late: () => this.goOrder(orderNo),
    })
    if (end === 'failed') {
      void this.toast('支付失败', { duration: 1000 })
      return this.switchTab(ORDER_TAB)
    }
    if (end === 'paid' && payType === PayType.balance) await this.modal({ title: '支付成功', showCancel: false })
    else if (end === 'paid') void this.toast('支付成功')
    await this.goOrder(orderNo)
  }

  private goOrder(orderNo: string) { return this.redirect(ORDER, { from: 'pay', orderNo, orderInfo: recordText(this.ref) }) }
}

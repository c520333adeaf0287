import type { RefundInfo } from '@/api/records/mallOrder'
import type { StoreInfo } from '@/api/records/store'
import type { ServedAddress, VerificationRecord, ZqgConfig, ZqgCount, ZqgPlan, ZqgSku } from '@/api/records/subscription'
import { post } from './endpoint'

// --- Subscriptions ---

/** Subscription goods, page by page. */
export const queryList = post<{ list?: ZqgSku[], total?: number }>('/corvel/zqg/activity/info/queryZqgSkuList', { none: { list: [] } })
/** Subscription goods by ids. */
export const queryGoodsByIds = post('/corvel/zqg/activity/info/queryGoodsByIds')
/** Subscription SKUs by ids. */
export const querySkuInfoByIds = post('/corvel/zqg/activity/info/querySkuInfoByIds')
/** How long a subscription can run, and on which days. */
export const findBySkuId = post<ZqgConfig>('/corvel/zqg/activity/info/findBySkuId')
/** The number of days and pieces that a subscription comes to; `needSave` also stores it as a plan that can be ordered. */
export const calculatePurchaseNum = post<ZqgCount>('/corvel/zqg/activity/info/calculatePurchaseNum')
/** Whether a store has stock for a subscription order. */
export const checkStoreStock = post<boolean>('/corvel/zqg/activity/info/checkStoreHasStockWithGoodsId')
/** The pick-up stores of a subscription. */
export const storeList = post<{ list?: StoreInfo[] }>('/corvel/zqg/activity/info/storeList', { none: { list: [] } })
/** The delivery plan of a subscription order; with its address if `searchAddress` is true. */
export const planDetail = post<ZqgPlan>(
  ({ orderNo, searchAddress }) =>
    `/corvel/zqg/activity/info/planDetail?orderNo=${encodeURIComponent(orderNo)}${searchAddress ? `&searchAddress=${encodeURIComponent(searchAddress)}` : ''}`,
)
/** The deliveries of a plan within a time range. */
export const planListInTimeRange = post<{ suspendPlanNum?: number, beenPlanSum?: number, oldPlanList?: string[] }>(
  '/corvel/zqg/sku/delivery/plan/planListInTimeRange',
)
/** Changes where a plan goes and how many pieces come each time, or pauses it from `startTime` to `endTime`. */
export const changePlan = post('/corvel/zqg/sku/delivery/plan/changePlan')
/** Confirms the receipt of today's delivery (the delivery's own order number). */
export const confirmReceipt = post('/corvel/zqg/sku/delivery/plan/confirmReceipt?orderNo={orderNo}')
/** Renews the pick-up code of a subscription. */
export const refreshVerificationCode = post<string>('/corvel/zqg/sku/delivery/plan/refreshVerificationCode')
/** The pick-up records of a subscription. */
export const zqgVerificationRecordList = post<{ list?: VerificationRecord[] }>('/corvel/zqg/verification/record/zqgVerificationRecordList?orderNo={orderNo}', {
  none: { list: [] },
})
/** The default address with the store that delivers there. */
export const getDefaultAddressStore = post<ServedAddress | null>('/corvel/zqg/common/selectUserDefaultAddress')
/** The member's delivery addresses, with the store that would bring a subscription there. */
export const listUserAddress = post<ServedAddress[]>('/corvel/zqg/common/listUserAddress', { none: [] })
/** The stores that can deliver a subscription to a position. */
export const queryDeliveryShop = post<{ list?: StoreInfo[] }>('/corvel/zqg/common/listDeliveryShop', { none: { list: [] } })
/** What can be refunded of a subscription order; for any other mall order the answer has no `orderNo`. */
export const findRefundInfoByOrderNo = post<RefundInfo | null>('/corvel/mallOrder/findRefundInfoByOrderNo')
/** Applies for the refund of a subscription order. */
export const userApplyRefund = post('/corvel/mallOrder/userApplyRefund')

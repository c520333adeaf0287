import type { PageResult } from './types'
import type { MallAddress } from '@/api/records/address'
import type { DecorationPage } from '@/api/records/decoration'
import type { MallCart, MallCategory, MallComment, MallGoods, MallGoodsTile, MallSkuCheck, MemberPriceLabel } from '@/api/records/mall'
import type { MallOrder, MallOrderPreview, MallPickUpDays, RefundReason } from '@/api/records/mallOrder'
import type { OrderListItem, PayParams } from '@/api/records/order'
import type { MallOrderCreateRequest, RechargeAndPayRequest, RepayRequest, UnpaidRequest } from '@/api/records/ordering'
import type { MallPickupStore } from '@/api/records/store'
import { get, post } from './endpoint'

// --- Goods, cart and decorated pages ---

/** One mall goods with its SKUs (`id`). */
export const getGoodsById = get<MallGoods>('/corvel/mall/mallGoodsDetail/getGoodsById')
/** Mall goods by ids, for decorated goods modules. */
export const queryGoodsListInfo = post<MallGoodsTile[]>('/corvel/mall/mallGoodsDetail/queryGoodsListInfo', { none: [] })
/** Mall goods search, page by page. */
export const searchList = post<Partial<PageResult<MallGoodsTile>>>('/corvel/mall/mallGoodsDetail/searchList', { none: { list: [] } })
/** Mall goods list; `api/cycleBuy` has another function of this name. */
export const queryList = post('/corvel/mall/mallGoodsDetail/queryList')
/** Stock, shelf state and buy limits of mall SKUs. */
export const checkStockAndUpDownStatus = post<MallSkuCheck[]>('/corvel/mall/mallGoodsDetail/checkStockAndUpDownStatus')
/** The member prices of a mall goods by level. */
export const getMemberPriceByGoodsId = post<{ memberLabelInfoList?: MemberPriceLabel[] }>('/corvel/mall/mallGoodsMember/getMemberPriceByGoodsId', { none: {} })
/** The member level configuration; the argument may be absent. */
export const getUserLevelConfig = get<{ level: number, upgradeLevelConsume?: number }[]>('/corvel/scrm/user/level/config')
/** Whether the user is on the mall's block list of internal staff. */
export const checkUserBlacklist = get<boolean>('/corvel/mall/checkUserBlacklist')
/** The comments of a mall goods, page by page. */
export const listComments = post<PageResult<MallComment>>('/corvel/mall/mallGoodsComment/listComments', { none: { list: [] } })
/** The share of good comments of a mall goods. */
export const queryNiceCommentPercent = get<number>('/corvel/mall/mallGoodsComment/queryNiceCommentPercent', { number: true })
/** Nearby stores that carry a mall goods, with stock. */
export const queryNearlyStore = get<MallPickupStore[]>('/corvel/mall/mallGoodsShopRelation/queryNearlyStore', { none: [] })
/** Favourite stores that carry a mall goods, with stock. */
export const queryCollectStore = get<MallPickupStore[]>('/corvel/mall/mallGoodsShopRelation/queryCollectStore', { none: [] })
/** A mall category with its goods. */
export const getDetailWithGoodsInfoById = post<MallCategory>('/corvel/mall/mallGoodsCategory/getDetailWithGoodsInfoById?id={id}')
/** The user's mall cart. */
export const getUserCarts = post<MallCart>('/corvel/mall/mallCarts/getUserCarts', { reads: true })
export const addToCarts = post('/corvel/mall/mallCarts/addToCarts')
/** Changes or removes cart lines. */
export const updateBatchCarts = post('/corvel/mall/mallCarts/updateBatchCarts')
/** Removes the ordered lines from the cart. */
export const removeBatchCartsGoods = post('/corvel/mall/mallCarts/removeBatchCartsGoods')
/** A decorated page by `pageType`; same name and path as in `api/index`. */
export const getDecorationByType = get<DecorationPage>('/corvel/decoration/diypagePage/getDecorationByTypeNew')
/** A decorated page by its page id. */
export const getDecorationByPageCid = get<DecorationPage>('/corvel/decoration/diypagePage/getDecorationByPageCid')
/** Configured pop-ups; same name and path as in `api/index`. */
export const selectDecoration = get('/corvel/decoration/diypagePopup/selectDecoration')

// --- Mall addresses ---

/** The user's mall addresses; the argument may be absent. */
export const getPersonalAddressList = get<MallAddress[]>('/corvel/user/mallAddress/getPersonalAddressList', { sets: { isShowModel: false }, none: [] })
/** One mall address (`id`), by the path without the context word. */
export const getMallAdd = get<MallAddress>('/user/mallAddress/get', { sets: { isShowModel: false } })
/** Creates a mall address (`MallAddress`). */
export const createAdd = post('/corvel/user/mallAddress/create')
/** Updates a mall address. */
export const updateAdd = post('/corvel/user/mallAddress/update')
/** Deletes mall addresses (an array of ids, which is the whole body). */
export const deleteBatchAdd = post('/user/mallAddress/deleteBatch')
/** The default mall address; `api/index` has another function of this name. */
export const getDefaultAddress = get('/corvel/user/mallAddress/getDefaultAddress')
/** The default mall address, and whether a goods can be sent there. */
export const getMallUserDefaultAddress = post<MallAddress>('/corvel/mall/mallCarts/getMallUserDefaultAddress', { reads: true })
/** The default address of the mall cart. */
export const getUserDefaultAddress = post('/corvel/mall/mallCarts/getUserDefaultAddress')
/** The addresses of the mall cart. */
export const getUserAddressList = post('/corvel/mall/mallCarts/listUserAddress')
/** The mall addresses to which goods can be sent, then the others. */
export const listMallAddressByUserId = post<(MallAddress & { default?: boolean })[][]>('/corvel/mall/mallCarts/listMallAddressByUserId', { none: [[], []] })
/** An address derived from the current position. */
export const getAddressByLocation = get<MallAddress>('/corvel/mall/mallCarts/getAddressByLocation')

// --- Mall orders ---

/** Prices a mall order before creating it. */
export const orderPreCreate = post<MallOrderPreview>('/corvel/mallOrder/preCreate', { reads: true })
/** Which pay type the mall checkout preselects. */
export const orderAmountCalculation = post<1 | 2>('/corvel/mallOrder/amountCalculation', { reads: true })
/** The delivery times and store distance of the mall checkout. */
export const orderGetDeliveryTime = get<MallPickUpDays>('/corvel/mallOrder/getDeliveryTime', { reads: true })
/** Creates a mall order; the answer holds `PayParams`. */
export const orderCreate = post<PayParams, MallOrderCreateRequest>('/corvel/mallOrder/v2/create')
/** Recharges and pays a mall order from the balance in one step. */
export const rechargeAndUseBalanceToOrder = post<PayParams, RechargeAndPayRequest<MallOrderCreateRequest>>('/corvel/mallOrder/rechargeAndUseBalanceToOrder')
/** Pays an unpaid mall order again (`orderNo`, `payType`). */
export const orderRePay = post<PayParams, RepayRequest>('/corvel/mallOrder/rePay')
/** Cancels an unpaid mall order. */
export const orderCancelPay = post<unknown, UnpaidRequest>('/corvel/mallOrder/cancelPay')
/** One mall order (`MallOrder`). */
export const orderGet = get<MallOrder>('/corvel/mallOrder/get', { reads: true })
/** A mall order by number. */
export const orderGetOrderByNo = get('/corvel/mallOrder/getOrderByNo')
/** The order tab's lists of all order kinds, page by page (`OrderListItem`). */
export const orderQueryInfo = post<PageResult<OrderListItem>>('/corvel/mallOrder/queryInfo', { none: { list: [] } })
/** Same request, used to find out whether an order was placed: without `none`, missing data doesn't mean "no orders". */
export const lookForOrders = post<PageResult<OrderListItem>>('/corvel/mallOrder/queryInfo', { reads: true })
/** Confirms the receipt of a mall order. */
export const orderConfirmOrder = get('/corvel/mallOrder/confirmOrder')
/** Changes the status of a mall order. */
export const orderUpdateStatus = post('/corvel/mallOrder/updateStatus')
/** Evaluation of a mall order. */
export const orderCreateComment = post('/corvel/mallOrder/createComment')
/** Records who shared a mall order. */
export const orderShare = post('/corvel/mallOrder/orderShare')
/** Applies for the refund of a mall order. */
export const orderRefund = post('/corvel/mallOrder/createReturnApply')
/** The refund reasons to choose from. */
export const selectRefuseReason = get<RefundReason[]>('/corvel/mallOrder/mallOrder/order/selectRefuseReason')
/** Urges the shipment of a mall order. */
export const rePushSapMallOrder = post('/corvel/mall/mallOrderSapSplit/rePushSapMallOrder')

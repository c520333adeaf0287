import type { PageResult } from './types'
import type { DeliveryAddress, PlaceSuggestion } from '@/api/records/address'
import type { CouponOffer } from '@/api/records/checkout'
import type { GoodsSpecData, MenuGoods, StoreMenu } from '@/api/records/menu'
import type { AgeGenderInfo, NutrientValue, NutritionCategory, NutritionGoods } from '@/api/records/nutrition'
import type { OrderPreview, PayParams } from '@/api/records/order'
import type { CollageCreateRequest, OrderCreateRequest, RechargeAndPayRequest } from '@/api/records/ordering'
import type { SetMeal } from '@/api/records/setMeal'
import type { DeliverySlotDay, StoreInfo } from '@/api/records/store'
import type { PointsLogEntry } from '@/api/records/wallet'
import { withAhead } from './ahead'
import { get, post } from './endpoint'

// --- Stores ---

/** One store by its full `storeCode` (`StoreInfo`). */
export const queryByStoreCode = get<StoreInfo>('/corvel/store/queryByStoreCode', { reads: true })
/** The provinces and cities that have stores, for the city picker. */
export const queryRegionList = get<Record<string, string[]>>('/corvel/store/queryRegionList', { reads: true })
/** Stores near a position in a city; `api/mall` has another function of this name. */
export const queryNearlyStore = get<StoreInfo[]>('/corvel/store/queryNearlyStore', { none: [] })
/** Stores near a position, by POST on the same path. */
export const getNearby = post('/corvel/store/queryNearlyStore')
/** The nearest enabled store to a position. */
export const queryNearestStore = get<StoreInfo | null>('/corvel/store/queryNearestEnableStore', { reads: true })
/** Enabled stores near a position, page by page. */
export const queryNearlyEnableStore = get<StoreInfo[]>('/corvel/store/queryNearlyEnableStore', { none: [] })
/** Enabled favourite stores near a position. */
export const queryNearlyEnableStoreCollect = post('/corvel/store/queryNearlyEnableStoreCollect')
/** The stores within a distance of a position (`distance` 3000 from its callers). */
export const queryNearlyStoreByDistance = get<StoreInfo[]>('/corvel/store/queryNearlyStoreByDistance', { none: [] })
/** The stores within one kilometre, for the store map. */
export const queryNearlyStoreOneKm = get<StoreInfo[]>('/corvel/store/queryNearlyStoreOneKm', { none: [] })
/** Nearby stores that have a community group. */
export const queryNearlyStoreWithCommunity = get<StoreInfo[]>('/corvel/store/queryNearlyStoreWithCommunity?latitude={latitude}&longitude={longitude}', {
  none: [],
})
/** Store search by keyword, page by page. */
export const queryStoreListByPage = post<PageResult<StoreInfo>>('/corvel/store/queryStoreListByPage', { none: { list: [] } })
/** Nearby and favourite stores for the menu's store switcher. */
export const queryNearbyStoreByCollect = post<StoreInfo[]>('/corvel/store/collect/nearbyStoreByCollect', { none: [] })
/** The user's frequent and favourite stores (`pageNum` 1, `pageSize` 5 from its callers); same path as `getCollectShop`. */
export const getOftenGo = post<StoreInfo[]>('/corvel/store/collect/query', { sets: { isVerified: true, isHeader: true }, none: [] })
/** Marks or unmarks a store as favourite (`sid`). */
export const setCollect = post('/corvel/store/collect/create')
/** Place suggestions for the address search. */
export const getTakeWayList = post<PlaceSuggestion[]>('/corvel/store/getPlaceSuggestion', { none: [] })
/** The pick-up or delivery times of a store for an order type (`DeliverySlotDay`). */
export const getDeliveryTime = post<DeliverySlotDay[]>('/corvel/store/getDeliveryTime', { none: [] })
/** Nearby stores for a map, by the older path. */
export const getMapList = post('/Store/getMapNearbyStore', { legacy: true })

// --- Addresses, menu and store checkout ---

/** The user's delivery addresses: those that the store delivers to, then the others. */
export const getAddressEnableByStore = post<DeliveryAddress[][]>('/corvel/user/address/getAddressEnableByStore/{storeCode}', { none: [[], []] })
/** The name and phone number offered for a new address. */
export const getNewAddressDefaultInfo = get<{ name?: string, mobile?: string } | null>('/corvel/user/address/getNewAddressDefaultInfo', { reads: true })
/** A store's menu by category. */
export const getGoodsByShopCodeV2 = withAhead(get<StoreMenu>('/corvel/goods/getGoodsCategoryByShopCode/V2', { reads: true }))
/** A store's menu by category, earlier version. */
export const getGoodsByShopCode = get<StoreMenu>('/corvel/goods/getGoodsCategoryByShopCode')
/** The options and SKUs of a store goods. */
export const getGoodsAttr = get<GoodsSpecData>('/corvel/goods/getSkuInfoAndSpecDataByGoodsId', { reads: true })
/** A set meal. */
export const getGoodsGroupInfoById = post<SetMeal>('/corvel/goods/goodsGroup/get', { reads: true })
/** Searches a store's menu by the user's keyword (`storeCode`: the store's short code). */
export const getGoodsByKey = post<MenuGoods[]>('/corvel/goods/goodsShopRelation/searchGoodsByStoreCodeAndKeyword?storeCode={storeCode}&keyword={keyword}', {
  none: [],
})
/** The user's recent purchases. */
export const recentPurchases = get('/corvel/goods/recentPurchases')
/** Prices a store order before creating it (`OrderPreview`). */
export const getOrderInfo = post<OrderPreview>('/corvel/order/preCreate', { reads: true })
/** The usable and unusable coupons of a checkout. */
export const getCouponQueryWithUnavailable = post<CouponOffer>('/corvel/coupon/couponQueryWithUnavailable', { none: {} })
/** The usable coupons of the group-buying checkout. */
export const getEnableCoupon = post<{ data?: { ableCouponList?: unknown[] } }>('/corvel/coupon/couponMemberEnabled', { none: {} })
/** Usable coupons, second version. */
export const getEnableCouponV2 = post('/corvel/coupon/couponEnabledQueryV2')
/** Creates a store order; the answer holds `PayParams`. */
export const createOrder = post<PayParams, OrderCreateRequest | CollageCreateRequest>('/corvel/order/create')
/** Recharges and pays a store order from the balance in one step (`orderRequest`, `rechargeRequest`). */
export const submitOrder = post<PayParams, RechargeAndPayRequest<OrderCreateRequest>>('/corvel/order/rechargeAndUseBalanceToOrder')
/** The points log, page by page, by the older path. */
export const getIntegerList = post<{ integralData?: { list?: PointsLogEntry[] } }>('/User/getIntegralPageLogs', { legacy: true, none: {} })

// --- Nutrition calculator ---

/** The age and gender the user saved. */
export const getByUserPhone = get<AgeGenderInfo>('/corvel/userAgeAndGenderInfo/getByUserPhone')
/** Saves the user's age and gender. */
export const createUserAgeSex = post('/corvel/userAgeAndGenderInfo/create')
/** What somebody needs of each nutrient in a day, by `age` in years and `gender`. */
export const getByAgeRange = post<NutrientValue[]>('/corvel/ageStandardNutrition/getByAgeRange')
/** The calculator's categories. */
export const queryClassify = post<Partial<PageResult<NutritionCategory>>>('/corvel/public/marketNutritionCalculator/queryClassify', { none: { list: [] } })
/** The goods of a category. */
export const queryGoods = post<Partial<PageResult<NutritionGoods>>>('/corvel/public/marketNutritionCalculator/queryGoods', { none: { list: [] } })
/** Marks a category as read. */
export const addUserBrowsingRecord = post('/corvel/public/marketNutritionCalculator/addUserBrowsingRecord?classifyId={classifyId}')
/** The calculator's statement (title and text). */
export const selectSpecification = get<{ specificationTitle?: string, specificationContent?: string }>(
  '/corvel/public/marketNutritionCalculator/selectSpecification',
)

import type { GpbuyingUnionInfo, MarketGpbuying, MarketGpbuyingActivity } from '@/api/records/collage'
import { get, post } from './endpoint'

// Group buying of coupon products

/** The state of a group (`activityId`, `goodsId`, `gpId`, `userId`, `shopCode`). */
export const getInCollage = post<GpbuyingUnionInfo>('/corvel/marketGpbuyingUnion/getGpbuyingUnionInfo')
/** A group-buying activity with its end time and rules. */
export const getMarketGpbuyingActivity = post<MarketGpbuyingActivity>('/corvel/marketGpbuyingUnion/getMarketGpbuyingActivity?id={id}')
/** The group of an order. */
export const queryByOrderNo = post<MarketGpbuying>('/corvel/marketGpbuyingUnion/queryByOrderNo?orderNo={orderNo}')
/** The share QR picture of a group; same name and path as in `api/index`. */
export const QRCodeImage = get('/corvel/activity/getQRCodeImage')
/** The same QR code as Base64 text. */
export const QRCodeImageBase64 = get('/corvel/activity/getQRCodeImageBase64')

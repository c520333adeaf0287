import type { DistGoods, DistGoodsCode, DistInvitation } from './records/invitation'
import { post } from './endpoint'

// Distribution goods and invitations

/** A distribution goods (`itemId`). */
export const getDistGoodsInfo = post<DistGoods>('/corvel/api/distItem/queryByItemId')
/** The QR code and short link of a distribution goods. */
export const getDistItemQRcode = post<DistGoodsCode>('/corvel/api/distItem/QRCode')
/** The distributor's invitation card. */
export const getInviteInfo = post<DistInvitation>('/corvel/api/invitation/queryUserInvitation')

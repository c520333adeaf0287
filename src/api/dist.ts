import { post } from './endpoint'

// Distribution goods and invitations

/** A distribution goods (`itemId`). */
export const getDistGoodsInfo = post('/corvel/api/distItem/queryByItemId')
/** The QR code and short link of a distribution goods. */
export const getDistItemQRcode = post('/corvel/api/distItem/QRCode')
/** The distributor's invitation card. */
export const getInviteInfo = post('/corvel/api/invitation/queryUserInvitation')

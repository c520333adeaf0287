import { get, post } from './endpoint'

// Club-together groups of the mall

/** A club-together group's page (`checkSeat`). */
export const showClubTogetherPageInfo = post('/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo?clubGroupId={clubGroupId}')
/** The open club-together groups of a goods; the path holds two slashes after the context word. */
export const listOrderByGoodsIdAndExtraCond = post('/corvel//app/mallClubTogetherOrder/listOrderByGoodsIdAndExtraCond')
/** The share QR code of a club-together group. */
export const makeQrcode = get('/corvel/app/mallClubTogetherOrder/makeQrcode')

import type { ClubTogetherPageInfo, OpenClub } from './records/clubTogether'
import { get, post } from './endpoint'

// Club-together groups of the mall

/** A club-together group's page; `checkSeat`: refuses when nobody can join it any more. */
export const showClubTogetherPageInfo = post<ClubTogetherPageInfo>('/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo?clubGroupId={clubGroupId}')
/** The open club-together groups of a goods; the path holds two slashes after the context word. */
export const listOrderByGoodsIdAndExtraCond = post<OpenClub[]>('/corvel//app/mallClubTogetherOrder/listOrderByGoodsIdAndExtraCond', { none: [] })
/** The share QR code of a club-together group. */
export const makeQrcode = get('/corvel/app/mallClubTogetherOrder/makeQrcode')

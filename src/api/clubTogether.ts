import type { ClubTogetherPageInfo, OpenClub } from './records/clubTogether'
import { get, post } from './endpoint'

// Club-together groups of the mall

/** A club-together group's page; with `checkSeat` it is refused when the group is full or over. */
export const showClubTogetherPageInfo = post<ClubTogetherPageInfo>('/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo?clubGroupId={clubGroupId}')
/** The open club-together groups of a goods; the back end's path does have two slashes. */
export const listOrderByGoodsIdAndExtraCond = post<OpenClub[]>('/corvel//app/mallClubTogetherOrder/listOrderByGoodsIdAndExtraCond', { none: [] })
/** The share QR code of a club-together group. */
export const makeQrcode = get('/corvel/app/mallClubTogetherOrder/makeQrcode')

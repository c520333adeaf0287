import type { PageResult } from './types'
import type { GiftCardOffer } from '@/api/records/checkout'
import type { BindingCard, GiftCardBuyRecord } from '@/api/records/wallet'
import { post } from './endpoint'

// Gift cards

/** The user's gift cards by state, for the gift-card tab of the coupon page. */
export const getGiftCardBuyTypeMainList = post<Partial<PageResult<GiftCardBuyRecord>>>('/corvel/giftCard/giftCardBuyRecord/getGiftCardBuyTypeMainList', {
  none: { list: [] },
})
/** Gift cards by purchase type. */
export const getGiftCardBuyTypeList = post('/corvel/giftCard/giftCardBuyRecord/getGiftCardBuyTypeList')
/** The number of the user's gift cards. */
export const getGiftCardCount = post('/corvel/giftCard/giftCardBuyRecord/getGiftCardCount')
/** Further gift-card information. */
export const getGiftCardOtherInfo = post('/corvel/giftCard/giftCardBuyRecord/getGiftCardOtherInfo', { sets: { isShowModel: false } })
/** The gift cards usable at a checkout (`listInput`). */
export const getGiftCardUsableTypeList = post<GiftCardOffer[]>('/corvel/giftCard/giftCardBuyRecord/getGiftCardUsableTypeList', { none: [] })
/** Starts using a received gift card. */
export const activateGiftCard = post('/corvel/giftCard/giftCardBuyRecord/activateGiftCard?giftCardNo={giftCardNo}')
/** A fresh in-store payment code of a gift card. */
export const refreshQrcode = post<string>('/corvel/giftCard/giftCardBuyRecord/refreshQrcode?id={id}')
/** The spending records of one gift card. */
export const getConsumeRecordList = post('/corvel/giftCard/giftCardConsumeRecord/getConsumeRecordList?giftCardNo={giftCardNo}')
/** Withdraws a pending gift of a gift card. */
export const cancelGiveGiftCard = post('/corvel/giftCard/giftCardGiveRecord/cancelGiveGiftCard?giftCardNo={giftCardNo}')
/** Creates a binding record for handing over gift cards (`giftCardIds`); the answer is the binding key. */
export const goToBinging = post<string | number>('/corvel/giftCard/giftCardBindingUserRecord/goToBinging')
/** The gift cards of a binding record (`id`). */
export const selectBingingGiftCard = post<BindingCard[]>('/corvel/giftCard/giftCardBindingUserRecord/selectBingingGiftCard', { none: [] })

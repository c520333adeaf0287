import type { PayParams } from './records/order'
import type { RechargeRequest } from './records/ordering'
import { post } from './endpoint'
import { signWith } from './request'
import { signature } from './signature'

// The endpoints whose callers set `isEncrypt`, which signs the request. Only the pages that use them load the code for
// that, and have it before the first tap.

signWith(signature)

/** Creates a stored-value recharge order. */
export const rechargeConfirm = post<PayParams, RechargeRequest>('/corvel/order/createStoreOrder2', { sets: { platform: 'kvo-plus' } })
/** Binds the gift cards of a binding record to the user (`bingKey`, `giftCardNos`). */
export const batchBinging = post('/corvel/giftCard/giftCardBuyRecord/batchBinging')

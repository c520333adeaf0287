import type { GiftCardBuyRecord } from '@/api/records/wallet'
import type { Page } from '@/shell/page'
import { getGiftCardBuyTypeMainList, goToBinging } from '@/api/giftCard'
import { held } from '@/common/locked'
import { Pager } from '@/common/pager'
import { GiftCode } from '@/features/giftCard/giftCode'
import { Model } from '@/shell/model'
import { Binding } from './binding'

/** The action of a card's button; undefined: no button. */
export function actionOf({ receivedStatus, giftCardType, balance, couponStatus }: GiftCardBuyRecord): 'bind' | 'use' | 'used' | undefined {
  if (receivedStatus === '未绑定') return 'bind'
  if (giftCardType !== 2 && !((balance ?? 0) > 0)) return undefined
  return couponStatus === undefined ? undefined : ({ 1: 'use', 0: 'used' } as const)[couponStatus]
}

/** The member's gift cards, with the code to pay and the cards that can be bound. */
export class GiftCards extends Model {
  pager = new Pager<GiftCardBuyRecord>(page => getGiftCardBuyTypeMainList({ ...page }))
  readonly binding: Binding
  readonly code: GiftCode

  /** `bound` is called after cards were bound */
  constructor(private readonly page: Page, bound: () => unknown) {
    super()
    this.binding = new Binding(page, bound)
    this.code = new GiftCode(page, () => this.pager.start())
  }

  bind = held(() => this.page, async ({ id }: GiftCardBuyRecord) => {
    const { data, message } = await goToBinging({ giftCardIds: [id] })
    if (!data) return this.page.toast(message)
    this.binding.offer(String(data))
    await this.binding.open()
  })
}

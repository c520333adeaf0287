/*
 * Tells from a gift card's status and its buyer and holder how it stands towards a member, and
 * words this for the page. The small predicates decide, and the title and the facts are built on
 * them. Both ask first whether the buyer activated the card himself, since he is then buyer and
 * holder at once.
 */
import type { GiftCard } from '@/api/records/giftCard'
import type { Fact } from '@/components/FactCard.vue'

/**
 * Ids may come as numbers or as text, so 7 equals '7'. An undefined first id matches nothing;
 * otherwise a card without holder and buyer would count as activated.
 */
const isSame = (one: unknown, other: unknown) => one !== undefined && String(one) === String(other)

export const isBuyer = (card: GiftCard, userId: unknown): boolean => isSame(card.cardBuyerId, userId)
export const isHolder = (card: GiftCard, userId: unknown): boolean => isSame(card.cardHolderId, userId)
export const isPack = (card: GiftCard): boolean => card.giftCardType === 2
/** Whether the buyer uses the card himself. */
export const isActivated = (card: GiftCard): boolean => card.status === 2 && isSame(card.cardHolderId, card.cardBuyerId)
/** Whether this member has the card from a friend. */
export const isReceived = (card: GiftCard, userId: unknown): boolean => card.status === 2 && !isActivated(card) && isHolder(card, userId)

export function cardTitle(card: GiftCard, userId: unknown): string {
  switch (card.status) {
    case 0: return `${card.exchangeType === 2 ? '兑换' : '购卡'}成功,可直接赠送给好友`
    case 1: return '等待好友领取中'
    // Whoever is neither activating nor receiving gets the wording for a card given away.
    case 2: return isActivated(card) ? '激活成功' : isReceived(card, userId) ? '已收到好友的礼品卡' : '赠送成功'
    default: return ''
  }
}

/** Who received or activated a card and when; only for the buyer and the holder. */
export function cardFacts(card: GiftCard, userId: unknown): { heading: string, facts: Fact[] } | undefined {
  if (card.status !== 2) return undefined
  if (isActivated(card)) return { heading: '激活信息', facts: [{ name: '激活人', value: card.cardBuyerNickName }, { name: '激活时间', value: card.activationTime }] }
  // Activated cards were handled above, so the buyer seen here gave the card to somebody else.
  if (isBuyer(card, userId)) return { heading: '领取信息', facts: [{ name: '领取人', value: card.cardHolderNickName }, { name: '领取时间', value: card.receiveTime }] }
  if (isReceived(card, userId)) return { heading: '赠卡人信息', facts: [{ name: '赠卡人', value: card.cardBuyerNickName }, { name: '赠卡时间', value: card.receiveTime }] }
}

/*
 * Keeps the friendship cards and binds them to members. A card without a holder can be bound by
 * its number and key; from then on it is found through its holder, and its money is counted in the
 * ledger. The reset binds some cards in the past and books payments on the first one.
 */
import type { Member } from '../accounts'
import type { Card } from './cards'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { book } from '../ledger'
import { onReset, state } from '../state'
import { stores } from '../stores/data'
import { bindCard } from './cards'

/** A prepaid card; a member binds it by its number and key. */
export interface FriendshipCard extends Card {
  /**
   * The number is made from it: 11 gives 668800000011. Ids below 100 are bound at a reset, the
   * others stay free.
   */
  id: number
  key: string
  /** can't pay in a store, or online */
  frozen?: 'store' | 'online'
}

/** Listed in sandbox/README.md. */
const card = (id: number, value: number, more: Partial<FriendshipCard> = {}): FriendshipCard => ({
  id,
  no: `6688${String(id).padStart(8, '0')}`,
  key: String(800000 + id),
  value,
  ...more,
})
const kept = state(() => ({
  cards: [
    card(1, 20000),
    card(2, 5000, { frozen: 'store' }),
    ...Array.from({ length: 7 }, (_, i) => card(11 + i, 10000 * (i + 1))),
    card(101, 10000),
    card(102, 30000),
  ],
}))

/** The member's cards, the one bound last first. */
export const friendshipCardsOf = ({ id }: Member): FriendshipCard[] =>
  kept.cards.filter(({ holderId }) => holderId === id).sort((a, b) => b.boundAt!.localeCompare(a.boundAt!))

export const friendshipCardOf = (member: Member, number: unknown): FriendshipCard =>
  friendshipCardsOf(member).find(({ no }) => no === String(number)) ?? refuse(500, '未查询到该联谊卡')

export function bindFriendshipCard(member: Member, number: unknown, key: unknown): FriendshipCard {
  const card = kept.cards.find(one => one.no === String(number).trim() && one.key === String(key).trim()) ?? refuse(500, '卡号或密钥不正确')
  // A second binding would book the card's value to the ledger again.
  if (card.holderId) refuse(500, card.holderId === member.id ? '您已绑定过这张卡' : '该卡已被其他会员绑定')
  bindCard(member, card)
  return card
}

onReset(() => {
  const now = clock.now()
  // Card 1 is bound 31 days ago and card 17 47 days ago, so lower ids come first in a member's
  // list.
  for (const card of kept.cards.filter(({ id }) => id < 100)) clock.at(now - (30 + card.id) * DAY, () => bindCard({ id: card.id < 10 ? 1 : 4 }, card))
  // payments of the last days, one of them cancelled
  for (let i = 0; i < 12; i++) {
    // Every half day from 7 to 1.5 days ago. Eleven payments less one return take 8800 fen from
    // the 20000 of card 1, which leaves 11200.
    clock.at(now + ((i - 14) * DAY) / 2, () =>
      book({ id: 1 }, `card:${kept.cards[0]!.no}`, i === 6 ? 880 : -880, i === 6 ? 'undone' : 'order', { orderNo: `pos8800${20 + i}`, store: stores[0]! }))
  }
})

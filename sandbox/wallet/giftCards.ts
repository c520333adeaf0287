import type { Member } from '../accounts'
import type { Card } from './cards'
import type { CouponKind } from './coupons'
import { chainTime } from '../../src/common/date'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { bindCard } from './cards'
import { grantCoupon } from './coupons'

/** A gift card; it can be given away until it is bound. */
export interface GiftCard extends Card {
  id: number
  name: string
  picture: string
  /** coupons, if the card has no money */
  pack?: (CouponKind & { count: number })[]
  buyerId?: number
  /** number of the order with which it was bought */
  orderNo?: string
  /** YYYY-MM-DD HH:mm:ss */
  boughtAt: string
  /** the giver's message */
  words?: string
  /** the giver's name */
  nickName?: string
  fromCompany?: boolean
  /** received for a code, not bought */
  exchanged?: boolean
  /** offered to a friend who hasn't received it yet */
  offered?: boolean
}

const YEAR = 365 * DAY

const kept = state(() => ({ cards: [] as GiftCard[] }))

export function addGiftCard(card: Omit<GiftCard, 'id' | 'no' | 'boughtAt'>): GiftCard {
  const id = 1001 + kept.cards.length
  const added = { boughtAt: clock.text(), ...card, id, no: `8800${String(id * 7919).padStart(12, '0')}` }
  kept.cards.push(added)
  return added
}

/** The member's cards, newest first. */
export const giftCardsOf = ({ id }: Member): GiftCard[] => kept.cards.filter(({ holderId }) => holderId === id).reverse()

export const findGiftCard = (no: unknown): GiftCard | undefined => kept.cards.find(one => one.no === String(no))
export const giftCardsBoughtWith = (orderNo: string): GiftCard[] => kept.cards.filter(one => one.orderNo === orderNo)

/** YYYY-MM-DD HH:mm:ss */
export const goodUntil = ({ boundAt, boughtAt }: GiftCard): string => chainTime(boundAt ?? boughtAt).add(3, 'year').format('YYYY-MM-DD HH:mm:ss')

/** A card of this member, or one without a holder. */
export function giftCardFor(member: Member, id: unknown): GiftCard {
  const card = kept.cards.find(one => String(one.id) === String(id))
  return card && [member.id, undefined].includes(card.holderId) ? card : refuse(500, '礼品卡不存在')
}

/** Binds a card, which can't be undone: its money can be spent, and its coupons belong to the member. */
export function bindGiftCard(member: Member, card: GiftCard): void {
  if (card.boundAt) return
  if (card.offered) refuse(500, '礼品卡正在赠送中，请先取消赠送')
  bindCard(member, card)
  for (const { count, ...kind } of card.pack ?? []) {
    for (let n = 0; n < count; n++) grantCoupon(member, { ...kind, validTo: clock.text(YEAR) })
  }
}

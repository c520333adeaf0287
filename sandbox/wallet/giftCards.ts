import type { Member } from '../accounts'
import type { Card } from './cards'
import type { CouponKind } from './coupons'
import { chainTime } from '../../src/common/date'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { bindCard } from './cards'
import { grantCoupon } from './coupons'

/** A card that can be given away until it is bound. */
export interface GiftCard extends Card {
  id: number
  name: string
  picture: string
  /** coupons in place of money */
  pack?: (CouponKind & { count: number })[]
  buyerId?: number
  /** number of the order that it was bought with */
  orderNo?: string
  /** YYYY-MM-DD HH:mm:ss */
  boughtAt: string
  /** what the giver said, and under which name */
  words?: string
  nickName?: string
  fromCompany?: boolean
  /** got for a code, not bought */
  exchanged?: boolean
  /** on its way to a friend who hasn't taken it yet */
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

/** The newest first. */
export const giftCardsOf = ({ id }: Member): GiftCard[] => kept.cards.filter(({ holderId }) => holderId === id).reverse()

export const findGiftCard = (no: unknown): GiftCard | undefined => kept.cards.find(one => one.no === String(no))
export const giftCardsBoughtWith = (orderNo: string): GiftCard[] => kept.cards.filter(one => one.orderNo === orderNo)

/** YYYY-MM-DD HH:mm:ss */
export const goodUntil = ({ boundAt, boughtAt }: GiftCard): string => chainTime(boundAt ?? boughtAt).add(3, 'year').format('YYYY-MM-DD HH:mm:ss')

/** A card that this member has, or that nobody has yet. */
export function giftCardFor(member: Member, id: unknown): GiftCard {
  const card = kept.cards.find(one => String(one.id) === String(id))
  return card && [member.id, undefined].includes(card.holderId) ? card : refuse(500, '礼品卡不存在')
}

/** For good: its money can be spent, its coupons lie among the member's. */
export function bindGiftCard(member: Member, card: GiftCard): void {
  if (card.boundAt) return
  if (card.offered) refuse(500, '礼品卡正在赠送中，请先取消赠送')
  bindCard(member, card)
  for (const { count, ...kind } of card.pack ?? []) {
    for (let n = 0; n < count; n++) grantCoupon(member, { ...kind, validTo: clock.text(YEAR) })
  }
}

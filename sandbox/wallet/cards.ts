import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { amountOf, book } from '../ledger'

/** A card that holds money: a gift card or a friendship card. Once it is bound its money stands in the ledger, under its number. */
export interface Card {
  no: string
  /** fen, when it was new */
  value: number
  /** the member who has it */
  holderId?: number
  /** YYYY-MM-DD HH:mm:ss; before that nobody can pay with it */
  boundAt?: string
}

/** fen */
export function cardBalance({ no, value, holderId, boundAt }: Card): number {
  return boundAt && holderId ? amountOf({ id: holderId }, `card:${no}`) ?? 0 : value
}

export function bindCard({ id }: Pick<Member, 'id'>, card: Card): void {
  Object.assign(card, { holderId: id, boundAt: clock.text() })
  if (card.value) book({ id }, `card:${card.no}`, card.value, 'recharge')
}

/** Takes what an order costs, or a part of it; it comes back by itself when the order comes to nothing. */
export function payFromCard(card: Card, order: Order, amount = order.realTotalMoney): void {
  if (!card.boundAt || cardBalance(card) < amount) refuse(500, '卡内余额不足')
  book({ id: card.holderId! }, `card:${card.no}`, -amount, 'order', order)
}

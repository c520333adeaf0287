import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import { refuse } from '../backEnd'
import { clock } from '../clock'
import { amountOf, book } from '../ledger'

/** A gift card or friendship card with money. Once it is bound to a member, its balance is in the ledger. */
export interface Card {
  no: string
  /** fen at the start */
  value: number
  /** the member who has it */
  holderId?: number
  /** YYYY-MM-DD HH:mm:ss; undefined: can't pay yet */
  boundAt?: string
}

/** The balance of a card in fen. */
export function cardBalance({ no, value, holderId, boundAt }: Card): number {
  return boundAt && holderId ? amountOf({ id: holderId }, `card:${no}`) ?? 0 : value
}

export function bindCard({ id }: Pick<Member, 'id'>, card: Card): void {
  Object.assign(card, { holderId: id, boundAt: clock.text() })
  if (card.value) book({ id }, `card:${card.no}`, card.value, 'recharge')
}

/** Pays an order or a part of it; the money returns automatically if the order is closed. */
export function payFromCard(card: Card, order: Order, amount = order.realTotalMoney): void {
  if (!card.boundAt || cardBalance(card) < amount) refuse(500, '卡内余额不足')
  book({ id: card.holderId! }, `card:${card.no}`, -amount, 'order', order)
}

import type { Member, Order } from './records'

/** A payment or a refund, for all who count a member's purchases; money in fen. */
interface Spending {
  order: Order
  /** 1 paid, 0 partly refunded, -1 completely refunded */
  orders: 1 | 0 | -1
  pieces: number
  money: number
}

/** Events that other domains react to. */
interface Events {
  /** an invited customer has signed in; `isNew`: he was registered by that */
  invited: { friend: Member, inviteUserId: unknown, activityId: unknown, isNew: boolean }
  registered: Member
  orderPaid: Order
  orderCompleted: Order
  /** the order was never paid, was cancelled or refunded */
  orderClosed: Order
  /** for everything that counts orders, pieces or money; all refunds of an order add up to its payment */
  spent: Spending
}

const listeners: { [E in keyof Events]?: ((value: Events[E]) => void)[] } = {}

export function on<E extends keyof Events>(event: E, listener: (value: Events[E]) => void): void {
  (listeners[event] ??= [] as never[]).push(listener as never)
}

export function happened<E extends keyof Events>(event: E, value: Events[E]): void {
  for (const listener of listeners[event] ?? []) listener(value)
}

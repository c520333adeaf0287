import type { Member, Order } from './records'

/** What a payment adds to a member's shopping, or a refund takes off it; money in fen. */
interface Spending {
  order: Order
  /** 1 paid; -1 nothing is left of it, 0 some of it has gone back */
  orders: 1 | 0 | -1
  pieces: number
  money: number
}

/** What happens in one domain and matters to others. */
interface Events {
  /** somebody signs in who was invited; `isNew`: by that he has become a member */
  invited: { friend: Member, inviteUserId: unknown, activityId: unknown, isNew: boolean }
  registered: Member
  orderPaid: Order
  orderCompleted: Order
  /** it came to nothing: never paid, cancelled or refunded */
  orderClosed: Order
  /** whoever counts orders, pieces or money listens to this alone: all refunds of an order add up to what was paid */
  spent: Spending
}

const listeners: { [E in keyof Events]?: ((value: Events[E]) => void)[] } = {}

export function on<E extends keyof Events>(event: E, listener: (value: Events[E]) => void): void {
  (listeners[event] ??= [] as never[]).push(listener as never)
}

export function happened<E extends keyof Events>(event: E, value: Events[E]): void {
  for (const listener of listeners[event] ?? []) listener(value)
}

import type { Member, Order } from './records'

/** What happens in one domain and matters to others. */
interface Events {
  registered: Member
  orderPaid: Order
  orderCompleted: Order
  /** it came to nothing: never paid, cancelled or refunded */
  orderClosed: Order
}

const listeners: { [E in keyof Events]?: ((value: Events[E]) => void)[] } = {}

export function on<E extends keyof Events>(event: E, listener: (value: Events[E]) => void): void {
  (listeners[event] ??= [] as never[]).push(listener as never)
}

export function happened<E extends keyof Events>(event: E, value: Events[E]): void {
  for (const listener of listeners[event] ?? []) listener(value)
}

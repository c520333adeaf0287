// The numbers by which records of orders name their kind and state.

export const OrderKind = { takeAway: 1, dineIn: 2, delivery: 3, couponPack: 4, groupBuy: 5, giftCard: 6 }

/** The states of an order of a store. */
export const OrderStatus = {
  /** its refund has failed, so that the staff must handle it */
  exception: -2,
  closed: -1,
  unpaid: 0,
  paid: 1,
  preparing: 2,
  ready: 3,
  completed: 4,
  cancelled: 5,
  onTheWay: 6,
  delivered: 7,
}

/** Whether an order to be delivered is being made or on its way. */
export const isBeingBrought = (status: number): boolean => [OrderStatus.preparing, OrderStatus.onTheWay].includes(status)

/** The states of a mall order, where some numbers mean something else. */
export const MallStatus = {
  closed: -1,
  unpaid: 0,
  paid: 1,
  toStore: 2,
  /** at the store where it is collected, or sent to the customer */
  ready: 3,
  completed: 4,
  refundAsked: 5,
  refunded: 6,
  /** a running subscription */
  subscribed: 20,
}

/** Whether a subscription hands out what waits at the store; also while its rest is to be refunded. */
export const handsOut = (status: number): boolean => [MallStatus.subscribed, MallStatus.refundAsked].includes(status)

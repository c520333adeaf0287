import type { Cart } from './types'
import { now } from '@/common/clock'
import { recordOf } from '@/common/query'
import { placedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { quantities, totals, without } from './cart'
import { settle } from './pricing'

/** The cart of one store that menu, search and scanned codes share, kept in the phone's store. */
interface KeptCart {
  /** full code of the store */
  shopCode: string
  /** how far away it is, as a text to show */
  distance?: string
  cartData: Cart
  /** how many pieces are in it; for `leavesCart` */
  pieces?: number
  /** full code of the store for which the customer has agreed to give this cart up; until the next change */
  leftFor?: string
  /** copies handed to the checkout: pieces by line key, under the id that the order will carry */
  copies?: Record<string, Record<string, number>>
  /** its goods were ordered, and the customer hasn't been told yet */
  ordered?: boolean
}

const stored = () => recordOf<KeptCart>(shell.storage.get('cartDataStorage')) ?? {}

export function keptCart(): KeptCart {
  const { shopCode = '', cartData = {}, ...more } = stored()
  try {
    return { ...more, shopCode, cartData: settle(cartData) }
  } catch (error) {
    // written by an older version of the app
    console.warn(error)
    return { shopCode, cartData: {} }
  }
}

export function keepCart(cart: KeptCart): void {
  const { pieces } = totals(cart.cartData)
  const copies = pieces ? cart.copies ?? stored().copies : undefined
  shell.storage.set('cartDataStorage', JSON.stringify({ ...cart, pieces, copies }))
}

/** Notes what is in the cart when the checkout opens; returns the id of that copy. */
export function copyCart(): string {
  const id = String(now())
  const cart = keptCart()
  keepCart({ ...cart, copies: { ...cart.copies, [id]: quantities(cart.cartData) } })
  return id
}

/** Removes ordered goods from the cart. What was added after the checkout got its copy stays. */
export function takeOrdered(orderNo: string): void {
  const id = placedOrder(orderNo)?.sent?.cart ?? ''
  const { copies: { [id]: ordered, ...copies } = {}, cartData, ...cart } = keptCart()
  // the system has emptied the phone's store meanwhile, but an open menu still has these goods
  if (id && !shell.storage.get('cartDataStorage')) keepCart({ shopCode: '', cartData: {}, ordered: true })
  if (ordered) keepCart({ ...cart, cartData: without(cartData, ordered), copies, ordered: true })
}

/** What was added to a cart since it was `former`. */
export function cartSince(cart: string, former: string): string {
  const { cartData = {}, shopCode, distance } = recordOf<KeptCart>(cart) ?? {}
  const left = without(cartData, quantities(recordOf<KeptCart>(former)?.cartData ?? {}))
  const { pieces } = totals(left)
  return pieces ? JSON.stringify({ shopCode, distance, cartData: left, pieces }) : ''
}

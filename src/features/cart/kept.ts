import type { Cart } from './types'
import { now } from '@/common/clock'
import { recordOf } from '@/common/query'
import { placedOrder } from '@/features/payment/placedOrders'
import * as shell from '@/shell'
import { quantities, totals, without } from './cart'
import { settle } from './pricing'

/** The one cart that menu, search and scan fill, as the phone's store keeps it. It belongs to one store. */
interface KeptCart {
  /** full code of the store, and how far away it is */
  shopCode: string
  distance?: string
  cartData: Cart
  /** the copies that the checkout has got of it: by the id that an order gives, the pieces of each line */
  copies?: Record<string, Record<string, number>>
  /** goods of it were ordered, and no page has said so yet */
  ordered?: boolean
}

const stored = () => recordOf<KeptCart>(shell.storage.get('cartDataStorage')) ?? {}

export function keptCart(): KeptCart {
  const { shopCode = '', cartData = {}, ...more } = stored()
  try {
    return { ...more, shopCode, cartData: settle(cartData) }
  } catch (error) {
    // an older app has written it
    console.warn(error)
    return { shopCode, cartData: {} }
  }
}

export function keepCart(cart: KeptCart): void {
  const copies = totals(cart.cartData).pieces ? cart.copies ?? stored().copies : undefined
  shell.storage.set('cartDataStorage', JSON.stringify({ ...cart, copies }))
}

/** The checkout gets the cart as it is now; tells the id of that copy. */
export function copyCart(): string {
  const id = String(now())
  const cart = keptCart()
  keepCart({ ...cart, copies: { ...cart.copies, [id]: quantities(cart.cartData) } })
  return id
}

/** There is an order. What was put into the cart since it got its copy stays, as does a cart that was begun since. */
export function takeOrdered(orderNo: string): void {
  const id = placedOrder(orderNo)?.sent?.cart ?? ''
  const { copies: { [id]: ordered, ...copies } = {}, cartData, ...cart } = keptCart()
  if (ordered) keepCart({ ...cart, cartData: without(cartData, ordered), copies, ordered: true })
}

/** What somebody has put into a cart since it was another one's. */
export function cartSince(cart: string, former: string): string {
  const { cartData = {}, shopCode, distance } = recordOf<KeptCart>(cart) ?? {}
  const left = without(cartData, quantities(recordOf<KeptCart>(former)?.cartData ?? {}))
  return totals(left).pieces ? JSON.stringify({ shopCode, distance, cartData: left }) : ''
}

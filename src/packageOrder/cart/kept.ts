import type { Cart } from './types'
import { now } from '@/common/clock'
import { recordOf } from '@/common/query'
import * as shell from '@/shell'
import { totals } from './cart'
import { settle } from './pricing'

/** The one cart that menu, search and scan fill, as the phone's store keeps it. It belongs to one store. */
export interface KeptCart {
  /** full code of the store, and how far away it is */
  shopCode: string
  distance?: string
  cartData: Cart
  /** names this cart from its first goods until it is empty; an order tells by it which one it was made of */
  id?: string
  /** it is empty because its goods were ordered, and no page has said so yet */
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

export function keepCart(cart: Omit<KeptCart, 'id'>): void {
  const id = totals(cart.cartData).pieces ? stored().id ?? String(now()) : undefined
  shell.storage.set('cartDataStorage', JSON.stringify({ ...cart, id }))
}

/** An order was made of a cart, named by its id: nothing of it is left to order. One that was begun since stays. */
export function emptyOrdered(id: string | undefined): void {
  const { shopCode, distance, id: kept } = keptCart()
  if (id && id === kept) keepCart({ shopCode, distance, cartData: {}, ordered: true })
}

import { globalData } from '@/globalData'

/**
 * Changes of the mall cart are made one after the other. The back end takes a list that is sent back as the
 * whole cart: one that arrives late would take out what has been put in since it was read.
 */
export function inTurn<T>(change: () => Promise<T>): Promise<T> {
  const done = Promise.resolve(globalData.mallCartChange).then(change)
  globalData.mallCartChange = done.catch(() => {})
  return done
}

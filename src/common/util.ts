import { pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { now } from './clock'
import { yuanText } from './money'

export { deepClone } from './deepClone'
export { bd09togcj02, getDistance } from './geo'

/** The short form of an amount on tiles: 1234 is 12.34, nothing is "0.0". */
export const checkPrice = (fen?: number | string): number | '0.0' => fen ? Number(yuanText(fen, { short: true })) : '0.0'

/** Goes back and lets the page below load again with the store that was chosen here. */
export async function backOnLoad(shopSn: string, distance?: string): Promise<void> {
  const below = shell.pages().at(-2)?.page
  await shell.back()
  await below?.onLoad?.(distance === undefined ? { shopSn } : { shopSn, distance })
}

/** At most one run in `wait` ms: at the first call (mode 1), or after the wait with its arguments (2). */
export function throttle<A extends unknown[]>(act: (...args: A) => unknown, wait = 1000, mode = 1): (...args: A) => void {
  let last = -Infinity
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...args) => {
    // the phone's clock may have been put back meanwhile
    if (mode === 1 && Math.abs(now() - last) > wait) {
      last = now()
      act(...args)
    } else if (mode === 2) {
      timer ??= setTimeout(() => { timer = undefined; act(...args) }, wait)
    }
  }
}

/** The web order list counts as a tab here, although no tab switch leads to it. */
export const isTabbarPath = (route: string): boolean => !!pageTable.get(route)?.tab || route === 'pages/order/orderList/orderList'

/** "/" and the route of the topmost page. */
export const getCurrentPage = (): string => `/${shell.pages().at(-1)?.route ?? ''}`

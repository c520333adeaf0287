import { pageTable } from '@/pageTable'
import * as shell from '@/shell'
import { now } from './clock'
import { yuanText } from './money'

export { deepClone } from './deepClone'
export { bd09togcj02, getDistance } from './geo'

/** A price as short as possible: 1234 fen is 12.34; "0.0" for nothing. */
export const checkPrice = (fen?: number | string): number | '0.0' => fen ? Number(yuanText(fen, { short: true })) : '0.0'

/** Goes back and reloads the page below with the chosen store. */
export async function backOnLoad(shopSn: string, distance?: string): Promise<void> {
  const below = shell.pages().at(-2)?.page
  await shell.back()
  await below?.onLoad?.(distance === undefined ? { shopSn } : { shopSn, distance })
}

/** Runs `act` at most once in `wait` ms: mode 1 at the first call, mode 2 after the wait, with the first call's arguments. */
export function throttle<A extends unknown[]>(act: (...args: A) => unknown, wait = 1000, mode = 1): (...args: A) => void {
  let last = -Infinity
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...args) => {
    // `abs`, since the clock may have been set back meanwhile
    if (mode === 1 && Math.abs(now() - last) > wait) {
      last = now()
      act(...args)
    } else if (mode === 2) {
      timer ??= setTimeout(() => { timer = undefined; act(...args) }, wait)
    }
  }
}

/** Whether a page is a tab; counts the web order list as one. */
export const isTabbarPath = (route: string): boolean => !!pageTable.get(route)?.tab || route === 'pages/order/orderList/orderList'

/** "/" and the route of the topmost page. */
export const getCurrentPage = (): string => `/${shell.pages().at(-1)?.route ?? ''}`

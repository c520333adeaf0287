import type { Component } from 'vue'
import { defineAsyncComponent } from 'vue'
import { modal, toast } from './messages'
import { answers } from './network'

/** Loads code that isn't needed at once; tries again until it comes. `failing` is called when it has failed for some seconds. */
export async function late<T>(load: () => Promise<T>, failing = () => {}): Promise<T> {
  for (let wait = 250; ; wait = Math.min(2 * wait, 10_000)) {
    try { return await load() } catch (error) {
      console.warn(error)
      if (wait >= 8000) failing()
      await new Promise(resolve => setTimeout(resolve, wait))
    }
  }
}

/**
 * Starts the app anew on its present page, since a newer release has other files. Only if the server answers: a web view
 * without a line would show a page of its own.
 */
export async function reload(): Promise<void> {
  if (await answers(location.pathname)) location.reload()
  else toast('网络连接失败，请检查网络')
}

/** the app has just been started anew, and no page has come since */
let restarted = (performance.getEntriesByType('navigation')[0] as PerformanceNavigationTiming | undefined)?.type === 'reload'
export function pageCame(): void { restarted = false }

/** Does the same by itself for a page whose code doesn't come, but only once. `stuck`: the customer still stands before it, and a new start loses nothing. */
export async function reloadOnce(stuck: () => boolean): Promise<void> {
  if (restarted || !stuck() || !await answers(location.pathname) || !stuck()) return
  restarted = true
  location.reload()
}

let offered = false
/** Offers that once, if the line is there but a part of the page doesn't come. */
async function offerReload(): Promise<void> {
  if (offered) return
  offered = true
  offered = await answers(location.pathname)
  if (offered && await modal({ content: '网络不稳定，部分内容没有加载出来', confirmText: '重新加载' })) await reload()
}

const loaders = new WeakMap<Component, () => Promise<Component>>()

/** A component that is loaded when it is first drawn. */
export function lateComponent<T extends Component>(load: () => Promise<{ default: T }>): T {
  let loading: Promise<T> | undefined
  const loader = () => loading ??= late(load, offerReload).then(module => module.default)
  const component: T = defineAsyncComponent(loader)
  loaders.set(component, loader)
  return component
}

/** Loads the code of late components that will be needed; they are then drawn together with what is around them. */
export const fetchEarly = (...components: Component[]): Promise<unknown> => Promise.all(components.map(one => loaders.get(one)?.()))

import type { AsyncComponentLoader, Component } from 'vue'
import { defineAsyncComponent } from 'vue'
import { toast } from './messages'
import { answers } from './network'

/** Loads code that isn't needed at once; tries again until it comes. */
export async function late<T>(load: () => Promise<T>): Promise<T> {
  for (let wait = 250; ; wait = Math.min(2 * wait, 10_000)) {
    try { return await load() } catch (error) {
      console.warn(error)
      await new Promise(resolve => setTimeout(resolve, wait))
    }
  }
}

/** A component that is loaded when it is first drawn. */
export const lateComponent = <T extends Component>(load: AsyncComponentLoader<T>): T => defineAsyncComponent(() => late(load))

/**
 * Starts the app anew on its present page. Old web views never ask again for code that failed once, and a newer release
 * has other files. Only if the server answers, since a web view without a line would show a page of its own.
 */
export async function reload(): Promise<void> {
  if (await answers(location.pathname)) location.reload()
  else toast('网络连接失败，请检查网络')
}

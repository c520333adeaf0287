import type { AsyncComponentLoader, Component } from 'vue'
import { defineAsyncComponent } from 'vue'

/** Loads code that isn't needed at once; tries again until it comes. */
export async function late<T>(load: () => Promise<T>): Promise<T> {
  for (let wait = 1000; ; wait = Math.min(2 * wait, 10_000)) {
    try { return await load() } catch (error) {
      console.warn(error)
      await new Promise(resolve => setTimeout(resolve, wait))
    }
  }
}

/** A component that is loaded when it is first drawn. */
export const lateComponent = <T extends Component>(load: AsyncComponentLoader<T>): T => defineAsyncComponent(() => late(load))

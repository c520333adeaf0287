import type { AsyncComponentLoader, Component } from 'vue'
import { defineAsyncComponent } from 'vue'

/** Fetches code that isn't needed at once. Where it doesn't come it is asked for again, ever more seldom. */
export async function late<T>(load: () => Promise<T>): Promise<T> {
  for (let wait = 1000; ; wait *= 2) {
    try { return await load() } catch { await new Promise(resolve => setTimeout(resolve, wait)) }
  }
}

/** A component whose code comes when it is first drawn. */
export const lateComponent = <T extends Component>(load: AsyncComponentLoader<T>): T => defineAsyncComponent(() => late(load))

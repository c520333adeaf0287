import type { InjectionKey } from 'vue'
import type { Query } from './route'
import type { StackEntry } from './stack'
import { inject } from 'vue'
import { Model } from '@/common/model'

/**
 * A page's behaviour. Its fields and methods are public, because pages call each other by name;
 * the screen binds to it through `usePage`. Handlers that a page does not need are left out.
 */
// eslint-disable-next-line ts/no-unsafe-declaration-merging
export interface Page {
  onLoad?(query: Query): unknown
  onShow?(): unknown
  /** somebody has signed in on this page; without it the show handler runs again */
  onSignedIn?(): unknown
  /** after the first drawing */
  onReady?(): unknown
  onHide?(): unknown
  onUnload?(): unknown
  onReachBottom?(): unknown
  onPageScroll?(top: number): unknown
  onPullDownRefresh?(): unknown
  /** the system's back action; true: the page has dealt with it */
  onBackPress?(): boolean
}

// eslint-disable-next-line ts/no-unsafe-declaration-merging
export class Page extends Model {
  private stops = new Set<() => void>()

  /** Runs `act` once after `ms`, unless the page has closed by then. Returns the way to stop it. */
  after(ms: number, act: () => unknown): () => void {
    const timer = setTimeout(() => { this.stops.delete(stop); act() }, ms)
    const stop = () => { clearTimeout(timer); this.stops.delete(stop) }
    this.stops.add(stop)
    return stop
  }

  /** Runs `act` every `ms` until stopped or the page closes. */
  every(ms: number, act: () => unknown): () => void {
    const timer = setInterval(act, ms)
    const stop = () => { clearInterval(timer); this.stops.delete(stop) }
    this.stops.add(stop)
    return stop
  }

  /** Runs `act` when the page closes. Returns the way to forget it. */
  atEnd(act: () => void): () => void {
    this.stops.add(act)
    return () => this.stops.delete(act)
  }

  /** Resolves after `ms`; never when the page closes before. */
  pause(ms: number): Promise<void> {
    return new Promise(resolve => this.after(ms, resolve))
  }

  endTimers(): void {
    for (const stop of this.stops) stop()
  }
}

export const entryKey: InjectionKey<StackEntry> = Symbol('entry')

/** Makes the page object of the screen being set up and hands it to the page stack. */
export function usePage<T extends Page>(PageClass: new () => T): T {
  const page = new PageClass()
  inject(entryKey)?.attach(page)
  return page
}

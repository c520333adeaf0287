import type { InjectionKey } from 'vue'
import type { ModalOptions, ToastOptions } from './messages'
import type { Query, QueryInput } from './route'
import type { StackEntry } from './stack'
import type { Route } from '@/pageTable'
import { inject } from 'vue'
import { FAILED, isQuestion, modal, toast } from './messages'
import { Model } from './model'
import { aliveEntries, back, open, openEntries, redirect, relaunch, switchTab } from './stack'

/**
 * The behaviour of a page. Its public fields and methods can be used by other pages;
 * the screen gets it from `usePage`. All handlers are optional.
 */
// eslint-disable-next-line ts/no-unsafe-declaration-merging
export interface Page {
  onLoad?(query: Query): unknown
  onShow?(): unknown
  /** after a sign-in on this page; without this handler `onShow` runs again */
  onSignedIn?(): unknown
  /** after the page was first drawn */
  onReady?(): unknown
  onHide?(): unknown
  /** `back`: closed by going back to the page below */
  onUnload?(back: boolean): unknown
  onReachBottom?(): unknown
  onPageScroll?(top: number): unknown
  onPullDownRefresh?(): unknown
  /** the back key with no sheet open, or the title bar's arrow; true: the page has handled it */
  onBackPress?(): boolean
  /** pages that a tap can open; their code is loaded when the phone is idle */
  leadsTo?: readonly Route[]
}

/** a new promise each time, since a shared one would keep every closed page that waits for it in memory */
const never = () => new Promise<never>(() => {})

/**
 * A page opens pages, shows messages and sets timers through its own methods. Once it has closed they do
 * nothing and their promises never settle, so code after an `await` stops there. A page that
 * another one covers can't open pages either.
 */
// eslint-disable-next-line ts/no-unsafe-declaration-merging
export class Page extends Model {
  closed = false
  /** the acts of `hold` that are running; until they end the page takes no taps */
  acting = new Set<symbol>()
  private stops = new Set<() => void>()
  private goingBack: Promise<void> | undefined = undefined

  get held(): boolean { return this.acting.size > 0 }

  /** whether this page is on top */
  get inFront(): boolean {
    const entry = aliveEntries.find(({ page }) => page.value === this)
    return !this.closed && (!entry || entry === openEntries.at(-1))
  }

  /** For a page that isn't in front: never settles if it has closed; resolves if it is only covered, as it will show again. */
  private nothing(): Promise<void> { return this.closed ? never() : Promise.resolve() }

  open(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? open(route, query) : this.nothing() }
  redirect(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? redirect(route, query) : this.nothing() }
  relaunch(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? relaunch(route, query) : this.nothing() }
  switchTab(route: Route): Promise<void> { return this.inFront ? switchTab(route) : this.nothing() }
  /** Several calls at the same time go back only once. */
  back(count?: number): Promise<void> { return this.inFront ? this.goingBack ??= back(count).finally(() => { this.goingBack = undefined }) : this.nothing() }

  /** "请求失败" is only said while this page is in front, since it doesn't say what has failed. */
  toast(text: string, options?: ToastOptions): Promise<void> {
    return this.inFront || (!this.closed && text !== FAILED) ? toast(text, options) : this.nothing()
  }

  /** A question is only asked while this page is in front. */
  modal(options: ModalOptions): Promise<boolean | undefined> {
    if (this.closed) return never()
    return this.inFront || !isQuestion(options) ? modal(options) : Promise.resolve(undefined)
  }

  /** Runs `act` once after `ms`. Returns a function that cancels it. */
  after(ms: number, act: () => unknown): () => void {
    return this.keep(stop => { const timer = setTimeout(() => { stop(); act() }, ms); return () => clearTimeout(timer) })
  }

  /** Resolves after `ms`, unless the page closes before. */
  wait(ms: number): Promise<void> { return new Promise(resolve => this.after(ms, resolve)) }

  /** Runs `act` every `ms` until stopped. */
  every(ms: number, act: () => unknown): () => void {
    return this.keep(() => { const timer = setInterval(act, ms); return () => clearInterval(timer) })
  }

  /** Runs `act` when the page closes, or at once if it has closed. Returns a function that cancels it. */
  atEnd(act: () => void): () => void {
    if (this.closed) act()
    else this.stops.add(act)
    return () => this.stops.delete(act)
  }

  private keep(start: (stop: () => void) => () => void): () => void {
    if (this.closed) return () => {}
    const stop = () => { end(); this.stops.delete(stop) }
    const end = start(stop)
    this.stops.add(stop)
    return stop
  }

  /** Called by the page stack when the page closes. */
  end(): void {
    this.closed = true
    for (const stop of this.stops) stop()
  }
}

export const entryKey: InjectionKey<StackEntry> = Symbol('entry')

/** Makes the page object of a screen and registers it with the page stack. */
export function usePage<T extends Page>(PageClass: new () => T): T {
  const page = new PageClass()
  inject(entryKey)?.attach(page)
  return page
}

/** For pages that draw their own head: `back` is what its arrow does. It stays in reach while the page is held. */
export function drawsHead(back: () => unknown): void {
  const entry = inject(entryKey, undefined)
  if (entry) entry.ownBack = back
}

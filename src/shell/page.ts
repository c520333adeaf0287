import type { InjectionKey } from 'vue'
import type { ModalOptions, ToastOptions } from './messages'
import type { Query, QueryInput } from './route'
import type { StackEntry } from './stack'
import type { Route } from '@/pageTable'
import { inject } from 'vue'
import { isQuestion, modal, toast } from './messages'
import { Model } from './model'
import { aliveEntries, back, open, openEntries, redirect, relaunch, switchTab } from './stack'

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
  /** `back`: the customer returns to the page below */
  onUnload?(back: boolean): unknown
  onReachBottom?(): unknown
  onPageScroll?(top: number): unknown
  onPullDownRefresh?(): unknown
  /** back, by the phone's key when no sheet is open or by the title bar; true: the page has dealt with it */
  onBackPress?(): boolean
  /** pages one tap away, whose code is fetched while the phone has nothing else to do */
  leadsTo?: readonly Route[]
}

/** a new one each time: one for all would keep every closed page that waits for it */
const never = () => new Promise<never>(() => {})

/**
 * A page says, opens and puts off everything through its own methods: once it has closed, nothing of
 * that happens any more, whatever answer it was still waiting for. Nor does a page open another one
 * after the customer has gone on from it.
 */
// eslint-disable-next-line ts/no-unsafe-declaration-merging
export class Page extends Model {
  closed = false
  /** the acts that are being carried out while the page stays as it stands (`hold`) */
  acting = new Set<symbol>()
  private stops = new Set<() => void>()
  private goingBack: Promise<void> | undefined = undefined

  get held(): boolean { return this.acting.size > 0 }

  /** the customer is on this page */
  get inFront(): boolean {
    const entry = aliveEntries.find(({ page }) => page.value === this)
    return !this.closed && (!entry || entry === openEntries.at(-1))
  }

  /** What has closed doesn't go on; a page that is merely covered does, since it will be shown again. */
  private nothing(): Promise<void> { return this.closed ? never() : Promise.resolve() }

  open(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? open(route, query) : this.nothing() }
  redirect(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? redirect(route, query) : this.nothing() }
  relaunch(route: Route, query?: QueryInput): Promise<void> { return this.inFront ? relaunch(route, query) : this.nothing() }
  switchTab(route: Route): Promise<void> { return this.inFront ? switchTab(route) : this.nothing() }
  /** However many have asked for it, it is one step. */
  back(count?: number): Promise<void> { return this.inFront ? this.goingBack ??= back(count).finally(() => { this.goingBack = undefined }) : this.nothing() }

  toast(text: string, options?: ToastOptions): Promise<void> { return this.closed ? never() : toast(text, options) }
  /** A question about something that isn't on the screen any more is not asked. */
  modal(options: ModalOptions): Promise<boolean | undefined> {
    if (this.closed) return never()
    return this.inFront || !isQuestion(options) ? modal(options) : Promise.resolve(undefined)
  }

  /** Runs `act` once after `ms`. Returns the way to stop it. */
  after(ms: number, act: () => unknown): () => void {
    return this.keep(stop => { const timer = setTimeout(() => { stop(); act() }, ms); return () => clearTimeout(timer) })
  }

  /** Goes on after `ms`, if the page is still there. */
  wait(ms: number): Promise<void> { return new Promise(resolve => this.after(ms, resolve)) }

  /** Runs `act` every `ms` until stopped. */
  every(ms: number, act: () => unknown): () => void {
    return this.keep(() => { const timer = setInterval(act, ms); return () => clearInterval(timer) })
  }

  /** Runs `act` when the page closes, or at once if it has. Returns the way to forget it. */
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

  /** For the page stack: the page has closed. */
  end(): void {
    this.closed = true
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

/** For a page, or a part of it, that draws the head itself: what its arrow does. That can be tapped also while the page is held. */
export function drawsHead(back: () => unknown): void {
  const entry = inject(entryKey, undefined)
  if (entry) entry.ownBack = back
}

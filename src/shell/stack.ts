import type { Component, Ref, ShallowRef } from 'vue'
import type { Page } from './page'
import type { Query, QueryInput } from './route'
import type { PageRow, Route } from '@/pageTable'
import { markRaw, reactive, ref, shallowReactive, shallowRef, watch } from 'vue'
import { HOME, pageTable } from '@/pageTable'
import { late, pageCame, reloadOnce } from './late'
import { block, tellFault, turnTo } from './messages'
import { isWaiting } from './network'
import { screenLoaded } from './pictures'
import { findRoute, fromOutside, fullPath, splitLink, toQuery } from './route'

/** One open page: what it was opened with, its screen and, once set up, its behaviour. */
export class StackEntry {
  private static count = 0
  readonly key = ++StackEntry.count
  readonly fullPath: string
  readonly title: Ref<string>
  readonly pulling = ref(false)
  readonly page: ShallowRef<Page | undefined> = shallowRef()
  /** draws the page; its code may come late */
  readonly screen: ShallowRef<Component | undefined> = shallowRef()
  /** what the arrow does in a head that the page draws itself */
  ownBack?: () => void
  /** closed by a relaunch or a tab switch: pages that it was about to open don't open */
  dismissed = false
  /** the customer has typed something there, other than a search, and has not sent it yet */
  typed = false
  private closed = false
  private drawn!: () => void
  readonly whenDrawn = new Promise<void>(resolve => this.drawn = resolve)

  constructor(readonly row: PageRow, readonly query: Query) {
    this.fullPath = fullPath(row.route, query)
    this.title = ref(row.title)
  }

  /** Loads the code of the screen, as often as it takes. */
  async load(): Promise<void> {
    const stuck = () => top() === this && !this.screen.value && nothingToLose()
    this.screen.value = await late(async () => this.closed ? undefined : await screenOf(this.row.route), () => void reloadOnce(stuck))
    if (this.screen.value) pageCame()
  }

  /** Called by the screen while it is set up, before the first drawing. */
  attach(page: Page): void {
    this.page.value = page
    run(page, 'onLoad', { ...this.query })
    // if its code came late, another page may lie over it by now
    if (top() === this) this.show()
  }

  ready(): void {
    run(this.page.value, 'onReady')
    this.drawn()
    whenIdle(() => void this.loadNext())
  }

  /** Loads the code of the pages that are probably opened next. It leaves the line to what this page shows. */
  private async loadNext(): Promise<void> {
    await screenLoaded()
    this.page.value?.leadsTo?.forEach(route => void Promise.resolve(screenOf(route)).catch(() => {}))
  }

  show(): void {
    tell('shown', this)
    run(this.page.value, 'onShow')
  }

  hide(): void {
    tell('hidden', this)
    run(this.page.value, 'onHide')
  }

  unload(): void {
    this.closed = true
    tell('unloaded', this)
    run(this.page.value, 'onUnload', !this.dismissed)
    this.page.value?.end()
  }
}

/** What other code can see of an open page. */
export interface OpenPage {
  route: Route
  query: Query
  fullPath: string
  page: Page | undefined
}

/** A watcher of all pages; called before the handlers of the page itself. */
interface PageWatcher {
  shown?: (page: OpenPage) => void
  hidden?: (page: OpenPage) => void
  unloaded?: (page: OpenPage) => void
}

const watchers = new Set<PageWatcher>()

export function watchPages(watcher: PageWatcher): void {
  watchers.add(watcher)
}

function tell(event: keyof PageWatcher, entry: StackEntry): void {
  for (const watcher of watchers) watcher[event]?.(outside(entry))
}

/** Runs a handler of a page; an error in it is shown, but doesn't stop the change of pages. */
function run<K extends 'onLoad' | 'onShow' | 'onReady' | 'onHide' | 'onUnload'>(
  page: Page | undefined,
  handler: K,
  ...args: Parameters<NonNullable<Page[K]>>
): void {
  // errors of a closed page are only logged
  const fail = (error: unknown) => (page?.closed ? console.error(error) : tellFault(error))
  try {
    const result = (page?.[handler] as ((...args: unknown[]) => unknown) | undefined)?.(...args)
    if (result instanceof Promise) result.catch(fail)
  } catch (error) {
    fail(error)
  }
}

const state = {
  /** the open pages, the topmost last */
  entries: shallowReactive<StackEntry[]>([]),
  /** also the tab pages that are kept out of sight */
  alive: shallowReactive<StackEntry[]>([]),
}
/** `slides`: the topmost page slides over the one below; `entering`: it is still on its way. */
export const motion = reactive({ slides: false, entering: false })

export const openEntries: readonly StackEntry[] = state.entries
export const aliveEntries: readonly StackEntry[] = state.alive
watch(() => top(), turnTo, { flush: 'sync' })

let screenOf: (route: Route) => Component | Promise<Component>

/** Sets how the screen of a route is found; the code of most is loaded then. */
export function setScreens(find: typeof screenOf): void {
  screenOf = find
}

const whenIdle: (act: () => void) => unknown = globalThis.requestIdleCallback ?? (act => setTimeout(act, 500))

/** ms; if the code of a page takes longer, the app shows that it waits */
const PROMPT = 150

/** ms; after that the page opens without its code, and says that it still loads */
const PATIENCE = 4000

async function makeEntry(route: Route, input?: QueryInput): Promise<StackEntry> {
  const entry = markRaw(new StackEntry(pageTable.get(route)!, toQuery(input)))
  let lift: (() => void) | undefined
  const slow = setTimeout(() => { lift = block('加载中...') }, PROMPT)
  let late: ReturnType<typeof setTimeout>
  await Promise.race([entry.load(), new Promise(resolve => { late = setTimeout(resolve, PATIENCE) })])
  clearTimeout(slow)
  clearTimeout(late!)
  lift?.()
  return entry
}

function top(): StackEntry | undefined {
  return state.entries.at(-1)
}

/** Whether the app can start anew without a word: nothing is being ordered, paid or asked, and nothing was typed that hasn't been sent. */
const nothingToLose = (): boolean => !isWaiting() && !state.alive.some(({ typed, page }) => typed || page.value?.held)

function outside(entry: StackEntry): OpenPage {
  return { route: entry.row.route, query: entry.query, fullPath: entry.fullPath, page: entry.page.value }
}

/** The open pages, the topmost last. */
export function pages(): OpenPage[] {
  return state.entries.map(outside)
}

// Changes of pages run one after another. While a page closes, it can only ask for a change if it closes
// by going back; when a relaunch or a tab switch closes it, its requests are ignored (`deaf`).
let running: Promise<unknown> = Promise.resolve()
let deaf = false
let opening: { path: string, done: Promise<void> } | undefined

function transition(change: () => Promise<void> | void): Promise<void> {
  if (deaf) return Promise.resolve()
  const done = running.then(change)
  running = done.catch(() => {})
  return done
}

/** Closes pages, ignoring whatever pages they ask for while they close. */
function silently(close: () => void): void {
  deaf = true
  try { close() } finally { deaf = false }
}

function close(entry: StackEntry): void {
  entry.dismissed = deaf
  entry.unload()
  const open = state.entries.indexOf(entry)
  if (open >= 0) state.entries.splice(open, 1)
  state.alive.splice(state.alive.indexOf(entry), 1)
}

async function push(entry: StackEntry, slides = false): Promise<void> {
  Object.assign(motion, { slides, entering: slides })
  state.alive.push(entry)
  state.entries.push(entry)
  await entry.whenDrawn
}

/** The route and query of a link; a relative one is read from the page on top. */
export function readLink(link: string): { route?: Route, query: Query } {
  const { path, query } = splitLink(link)
  return fromOutside(findRoute(path, top()?.row.route), query)
}

/** Opens a page on top of the others; ignored if the same page is just being opened, as after a second tap. */
export async function open(route: Route, query?: QueryInput): Promise<void> {
  const path = fullPath(route, toQuery(query))
  if (opening?.path === path) return opening.done
  const asker = top()
  const done = transition(async () => {
    const entry = await makeEntry(route, query)
    if (asker?.dismissed) return
    top()?.hide()
    await push(entry, !!top())
  })
  const mine = opening = { path, done }
  return done.finally(() => { if (opening === mine) opening = undefined })
}

/** Opens a page in place of the topmost one. */
export async function redirect(route: Route, query?: QueryInput): Promise<void> {
  return transition(async () => {
    const entry = await makeEntry(route, query)
    silently(() => close(top()!))
    await push(entry)
  })
}

/** Closes all pages and opens this one. `between` runs while none is open. */
export async function relaunch(route: Route, query?: QueryInput, between?: () => Promise<void>): Promise<void> {
  return transition(async () => {
    const entry = await makeEntry(route, query)
    silently(() => {
      while (top()) close(top()!)
      while (state.alive.length) close(state.alive.at(-1)!)
    })
    await between?.()
    await push(entry)
  })
}

/** Switches to a tab page. Other tab pages are kept, all others close. */
export async function switchTab(route: Route): Promise<void> {
  if (!pageTable.get(route)?.tab) throw new Error(`${route} is no tab page`)
  return transition(async () => {
    const waiting = state.alive.find(entry => entry.row.route === route && (entry === state.entries[0] || !state.entries.includes(entry)))
    if (waiting && top() === waiting) return
    const entry = waiting ?? await makeEntry(route)
    silently(() => {
      if (state.entries.length === 1 && top()!.row.tab) top()!.hide()
      while (state.entries.length > 1) close(top()!)
      const root = top()
      if (root && !root.row.tab) close(root)
    })
    state.entries.length = 0
    if (!waiting) return push(entry)
    state.entries.push(entry)
    entry.show()
  })
}

/**
 * Closes the topmost pages and shows the one below; leads home if there is only one page,
 * as after a link from outside.
 */
export async function back(count = 1): Promise<void> {
  if (state.entries.length === 1 && !deaf) {
    if (!top()!.row.tab) await switchTab(HOME)
    return
  }
  return transition(() => {
    const length = Math.max(1, state.entries.length - count)
    motion.slides = true
    while (state.entries.length > length) close(top()!)
    top()?.show()
  })
}

/** The app went to the background, or came back. */
export function hideTopPage(): void { top()?.hide() }
export function showTopPage(): void { top()?.show() }

/** Closes all pages at once, as when the app ends. */
export function clearStack(): void {
  silently(() => { while (state.alive.length) close(state.alive.at(-1)!) })
  state.entries.length = 0
  running = Promise.resolve()
  opening = undefined
}

import type { Query } from './route'
import type { Route } from '@/pageTable'
import { watch } from 'vue'
import { HOME, pageTable } from '@/pageTable'
import { browserStore } from './browserStore'
import { quit } from './device'
import { dismiss } from './messages'
import { nextPaint } from './painted'
import { prompt } from './privacy'
import { findRoute, fromOutside, sayable } from './route'
import { closeTopSheet } from './sheets'
import { back, openEntries, pages, switchTab } from './stack'

/** Holds the last address with the page's whole query, so that a reload finds it. */
const KEPT = 'page'
const session = browserStore('sessionStorage')
interface Kept { address?: string, query?: Query }

/** characters; a longer query isn't written into the address. */
const LONGEST = 1500

/** The page in the address bar: if it was `reloaded`, with its whole query, else one that somebody typed or linked to. */
export function readAddress(): { route: Route, query: Query, reloaded?: true } {
  const [path = '', ...rest] = location.hash.slice(1).split('?')
  const route = findRoute(path)
  if (!route) return { route: HOME, query: {} }
  // blanks may have been copied along
  const said = Object.fromEntries(Array.from(new URLSearchParams(rest.join('?')), ([key, value]) => [key, value.trim()]))
  const { address, query = said } = kept()
  return address === location.hash ? { route, query, reloaded: true } : fromOutside(route, said)
}

function kept(): Kept {
  try {
    return JSON.parse(session.get(KEPT) ?? '{}')
  } catch {
    return {}
  }
}

/** The address of a page, only with fields that a link may have, since it can be read and copied. */
function addressOf({ route, query }: { route: Route, query: Query }): string {
  const text = new URLSearchParams(pageTable.get(route)!.handedOver ? {} : sayable(query)).toString()
  return `#/${route}${text && text.length <= LONGEST ? `?${text}` : ''}`
}

/** Writes the topmost page into the address bar. */
function showAddress(): void {
  const top = pages().at(-1)
  if (!top) return
  const address = addressOf(top)
  session.set(KEPT, JSON.stringify({ address, query: top.query } satisfies Kept))
  if (location.hash !== address) history.replaceState(history.state, '', address)
}

/** The system's back action: out of a dialog or sheet, the page's own back, else one page back, home, or out of the app. */
export async function systemBack(): Promise<void> {
  // the consent prompt has no way back but out of the app
  if (prompt.answer) return quit()
  if (dismiss() || closeTopSheet()) return
  const open = pages()
  const top = open.at(-1)
  if (!top || top.page?.onBackPress?.()) return
  if (open.length > 1) await back()
  else if (pageTable.get(top.route)?.tab) quit()
  else await switchTab(HOME)
}

/**
 * Lets the browser's own way back act as the phone's: below the entry that shows the app the history has others, and
 * arriving there means "back". Each has its number as its state. `enter` opens an address that somebody has typed or pasted.
 */
export function watchAddress(enter: (route: Route, query: Query) => Promise<void>): void {
  /** the entry that shows the app; a reload keeps it */
  let top = Number(history.state)
  if (!top) {
    history.replaceState(0, '')
    history.pushState(top = 1, '')
  }
  // an iPhone leaps over entries that were made without a tap, and so out of the app
  const push = () => history.pushState(++top, '')
  const pushAtTap = () => addEventListener('click', push, { capture: true, once: true })
  pushAtTap()

  // later, since writing it takes some ms, in which the page could be drawn
  watch(() => openEntries.at(-1), () => void nextPaint().then(showAddress), { immediate: true })
  let goesBack = false
  addEventListener('popstate', ({ state }) => {
    if (state === null) {
      history.replaceState(++top, '')
      pushAtTap()
      const { route, query } = readAddress()
      void enter(route, query)
    } else if (state < top) {
      // up again, to the entry made by a tap
      goesBack = true
      history.go(top - state)
    } else if (goesBack) {
      goesBack = false
      // restores the address, since the page may stay
      showAddress()
      void systemBack()
    }
  })
}

import type { Query } from './route'
import type { Route } from '@/pageTable'
import { watch } from 'vue'
import { HOME, pageTable } from '@/pageTable'
import { browserStore } from './browserStore'
import { quit } from './device'
import { dismiss } from './messages'
import { prompt } from './privacy'
import { findRoute, fromOutside, sayable } from './route'
import { closeTopSheet } from './sheets'
import { back, openEntries, pages, switchTab } from './stack'

/** The address that the app has written last, with all that its page was opened with: a reload finds it in the session. */
const KEPT = 'page'
const session = browserStore('sessionStorage')
interface Kept { address?: string, query?: Query }

/** A longer query stays in the session alone. */
const LONGEST = 1500

/** The page that the address bar names: the app's own after a reload, else one that somebody has typed or linked to. */
export function readAddress(): { route: Route, query: Query } {
  const [path = '', ...rest] = location.hash.slice(1).split('?')
  const route = findRoute(path)
  if (!route) return { route: HOME, query: {} }
  // a blank may have been copied along
  const said = Object.fromEntries(Array.from(new URLSearchParams(rest.join('?')), ([key, value]) => [key, value.trim()]))
  const { address, query = said } = kept()
  return address === location.hash ? { route, query } : fromOutside(route, said)
}

function kept(): Kept {
  try {
    return JSON.parse(session.get(KEPT) ?? '{}')
  } catch {
    return {}
  }
}

/** What no link may say is for nobody to read or to copy either. */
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
  // consent is given or refused; who wants neither leaves the app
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
 * The browser's back button is the phone's: below the one entry that shows the app lies another,
 * and arriving there means that the person went back. `enter` opens what somebody has typed or pasted.
 */
export function watchAddress(enter: (route: Route, query: Query) => Promise<void>): void {
  history.replaceState('floor', '')
  history.pushState('app', '')
  watch(() => openEntries.at(-1), showAddress, { immediate: true })
  addEventListener('popstate', event => {
    if (event.state === 'app') return
    const typed = event.state !== 'floor'
    if (typed) {
      const { route, query } = readAddress()
      history.replaceState('floor', '')
      history.pushState('app', '')
      void enter(route, query)
    } else {
      history.pushState('app', '')
      // a page that stays has its address back
      showAddress()
      void systemBack()
    }
  })
}

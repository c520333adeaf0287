import type { Query } from './route'
import type { Route } from '@/pageTable'
import { watch } from 'vue'
import { HOME, pageTable } from '@/pageTable'
import { running } from './device'
import { dismiss } from './messages'
import { prompt } from './privacy'
import { findRoute, splitLink } from './route'
import { closeTopSheet } from './sheets'
import { back, openEntries, pages, relaunch, switchTab } from './stack'

/** A longer query stays in the session as long as its page is on top; the address says only that there is one. */
const LONGEST = 1500
const KEPT = '~'

/** The page that the address bar names, so that a reload or a pasted address opens it. */
export function readAddress(): { route: Route, query: Query } {
  const { path, query } = splitLink(location.hash.replace(/^#/, ''))
  const route = findRoute(path)
  if (!route) return { route: HOME, query: {} }
  if (query[KEPT]) return { route, query: keptQuery() }
  return { route, query: Object.fromEntries(new URLSearchParams(location.hash.split('?').slice(1).join('?'))) }
}

function keptQuery(): Query {
  try {
    return JSON.parse(sessionStorage.getItem(KEPT) ?? '{}')
  } catch {
    return {}
  }
}

/** A sign-in that goes along to a web page is for nobody to read or to copy. */
function addressOf({ route, query: { token: _, ...query } }: { route: string, query: Query }): string {
  const text = new URLSearchParams(query).toString()
  if (text.length <= LONGEST) {
    sessionStorage.removeItem(KEPT)
    return `#/${route}${text ? `?${text}` : ''}`
  }
  sessionStorage.setItem(KEPT, JSON.stringify(query))
  return `#/${route}?${KEPT}=1`
}

/** Writes the topmost page into the address bar. */
function showAddress(): void {
  const top = pages().at(-1)
  if (top && location.hash !== addressOf(top)) history.replaceState(history.state, '', addressOf(top))
}

/** The system's back action: out of a dialog or sheet, the page's own back, else one page back, home, or out of the app. */
export async function systemBack(): Promise<void> {
  // consent is given or refused; who wants neither leaves the app
  if (prompt.answer) return void (running.front = false)
  if (dismiss() || closeTopSheet()) return
  const open = pages()
  const top = open.at(-1)
  if (!top || top.page?.onBackPress?.()) return
  if (open.length > 1) await back()
  else if (pageTable.get(top.route)?.tab) running.front = false
  else await switchTab(HOME)
}

/**
 * The browser's back button is the phone's: below the one entry that shows the app lies another,
 * and arriving there means that the person went back.
 */
export function watchAddress(): void {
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
      void relaunch(route, query)
    } else {
      history.pushState('app', '')
      // a page that stays has its address back
      showAddress()
      void systemBack()
    }
  })
}

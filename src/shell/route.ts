import type { Route } from '@/pageTable'
import { linkFields, pageTable } from '@/pageTable'

/** A page's query: texts, handed over exactly as given. */
export type Query = Record<string, string>

/** What an opener may pass: numbers and flags travel as texts, absent values not at all. */
export type QueryInput = Record<string, string | number | boolean | null | undefined>

export function toQuery(input: QueryInput = {}): Query {
  const query: Query = {}
  for (const [key, value] of Object.entries(input)) {
    if (value !== undefined && value !== null) query[key] = String(value)
  }
  return query
}

/**
 * Takes a link text from outside apart: at the first "?", at "&" and at the first "=" of each
 * pair. Nothing is decoded: a page decodes the values that it knows to be encoded.
 */
export function splitLink(text: string): { path: string, query: Query } {
  // blanks and line breaks are copied along
  const link = text.trim()
  const mark = link.indexOf('?')
  if (mark < 0) return { path: link, query: {} }
  const query: Query = {}
  for (const pair of link.slice(mark + 1).split('&')) {
    if (!pair) continue
    const equals = pair.indexOf('=')
    if (equals < 0) query[pair] = ''
    else query[pair.slice(0, equals)] = pair.slice(equals + 1)
  }
  return { path: link.slice(0, mark), query }
}

/**
 * The route of the page table that a text names, or undefined. A route stands with or without a
 * leading "/"; any other text is read relative to the folder of the page that names it.
 */
export function findRoute(text: string, from = ''): Route | undefined {
  const plain = text.replace(/^\/+/, '')
  const named = pageTable.get(plain)
  if (named) return named.route
  const parts = from.split('/').slice(0, -1)
  for (const part of text.split('/')) {
    if (part === '..') parts.pop()
    else if (part && part !== '.') parts.push(part)
  }
  const relative = parts.join('/')
  return pageTable.get(relative)?.route
}

export function fullPath(route: string, query: Query): string {
  const pairs = Object.entries(query).map(([key, value]) => `${key}=${value}`)
  return `/${route}${pairs.length ? `?${pairs.join('&')}` : ''}`
}

/** What of a query a link may say. */
export const sayable = (query: Query): Query => Object.fromEntries(Object.entries(query).filter(([key]) => linkFields.has(key)))

/** Whether a page lives from what the one before has left for it; what a printed code names is there without. */
export function isHandedOver(route: string, query: Query): boolean {
  const { handedOver, printed } = pageTable.get(route) ?? {}
  return !!handedOver && !(printed && query.q)
}

/**
 * Where somebody arrives who comes by a link, a card, a notification or a code. Whoever has written it is a stranger,
 * who hands nothing over: that is judged here, and by no page.
 */
export function fromOutside<R extends Route | undefined>(route: R, query: Query): { route: R | Route, query: Query } {
  return { route: route && isHandedOver(route, query) ? pageTable.get(route)!.handedOver! : route, query: sayable(query) }
}

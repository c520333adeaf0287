import type { Route } from '@/pageTable'
import { linkFields, pageTable } from '@/pageTable'

/** A page's query: texts, handed over exactly as given. */
export type Query = Record<string, string>

/** A query as callers write it: numbers and flags become texts, empty values are left out. */
export type QueryInput = Record<string, string | number | boolean | null | undefined>

export function toQuery(input: QueryInput = {}): Query {
  const query: Query = {}
  for (const [key, value] of Object.entries(input)) {
    if (value !== undefined && value !== null) query[key] = String(value)
  }
  return query
}

/**
 * Splits a link from outside at the first "?", at "&" and at the first "=" of each pair.
 * Decodes nothing: pages decode the values that come encoded.
 */
export function splitLink(text: string): { path: string, query: Query } {
  // blanks and line breaks may have been copied along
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
 * Finds the route that a text names, with or without a leading "/". Any other text is read relative
 * to `from`, the page that names it.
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

/** The part of a query that a link may contain. */
export const sayable = (query: Query): Query => Object.fromEntries(Object.entries(query).filter(([key]) => linkFields.has(key)))

/** Whether a page needs data that the page before leaves for it; not if it is opened by a printed code that has them. */
export function isHandedOver(route: string, query: Query): boolean {
  const { handedOver, printed } = pageTable.get(route) ?? {}
  return !!handedOver && !(printed && query.q)
}

/**
 * The page and query that a link, card, notification or printed code may open. Their writer may be anybody, so
 * everything from outside is checked here, and pages needn't.
 */
export function fromOutside<R extends Route | undefined>(route: R, query: Query): { route: R | Route, query: Query } {
  return { route: route && isHandedOver(route, query) ? pageTable.get(route)!.handedOver! : route, query: sayable(query) }
}

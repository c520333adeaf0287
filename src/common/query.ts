import type { Query } from '@/shell'
import { tidied } from '@/api/numbers'
import { sayable } from '@/shell/route'

/** Decodes a percent-encoded text; returns it unchanged if that fails. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/**
 * The value of a key in the query of an address, or undefined. Printed codes also use the older
 * escapes of the form %u4E00.
 */
export function GetQueryString(name: string, address: string): string | undefined {
  const query = address.split('?')[1] ?? ''
  for (const pair of query.split('&')) {
    if (!pair.startsWith(`${name}=`)) continue
    const value = pair.slice(name.length + 1).replace(/%u([\da-f]{4})/gi, (_, code) => String.fromCharCode(Number.parseInt(code, 16)))
    return decodeText(value)
  }
  return undefined
}

/** The value of a key in the scene text of a printed code, which is encoded as a whole. */
export function readScene(scene: string, name: string): string | undefined {
  return GetQueryString(name, `?${decodeText(scene)}`)
}

const pairsOf = (text: string): [string, string][] => text.split('&').filter(Boolean).map(pair => {
  const [key = '', ...value] = pair.split('=')
  return [key, GetQueryString(key, `?${key}=${value.join('=')}`) ?? '']
})

/**
 * The query of a page, whether it came by a printed code (`q`: the code's address, encoded twice), a scene (encoded
 * pairs) or a link. Where a key comes twice, the link counts before the scene, and that before the code.
 */
export function entryOf({ q = '', scene = '', ...link }: Query): Partial<Query> {
  const code = decodeText(decodeText(q)).split('?').slice(1).join('?')
  return { ...sayable(Object.fromEntries([...pairsOf(code.trim()), ...pairsOf(decodeText(scene).trim())])), ...link }
}

/** A link for cards and printed codes, with encoded values, so that none of them can add another key. */
export function linkTo(path: string, query: Record<string, string | number>): string {
  return `${path}?${Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&')}`
}

/** Reads a record from JSON, encoded or not; undefined if that fails. */
export function recordOf<T extends object>(text: string | undefined): Partial<T> | undefined {
  for (const json of [text ?? '', decodeText(text ?? '')]) {
    try {
      const value = JSON.parse(json)
      if (value && typeof value === 'object') return tidied(value)
    } catch {}
  }
  return undefined
}

/** Writes a record as encoded JSON, for the query of another page. */
export const recordText = (record: object): string => encodeURIComponent(JSON.stringify(record))

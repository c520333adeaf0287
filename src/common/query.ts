import type { Query } from '@/shell'
import { tidied } from '@/api/numbers'
import { sayable } from '@/shell/route'

/** A percent-encoded text as it reads; one that can't be decoded stays as it came. */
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

/** The value of a key in the scene text of a printed code, which comes encoded as a whole. */
export function readScene(scene: string, name: string): string | undefined {
  return GetQueryString(name, `?${decodeText(scene)}`)
}

const pairsOf = (text: string): [string, string][] => text.split('&').filter(Boolean).map(pair => {
  const [key = '', ...value] = pair.split('=')
  return [key, GetQueryString(key, `?${key}=${value.join('=')}`) ?? '']
})

/**
 * What a page was opened with, whichever way: a printed code (`q`, the code's address encoded twice), a
 * scene (encoded pairs) or a link. Values are plain texts; the more direct way wins. It never throws.
 */
export function entryOf({ q = '', scene = '', ...link }: Query): Partial<Query> {
  const code = decodeText(decodeText(q)).split('?').slice(1).join('?')
  return { ...sayable(Object.fromEntries([...pairsOf(code.trim()), ...pairsOf(decodeText(scene).trim())])), ...link }
}

/** A link as cards and printed codes carry it: each value is encoded, so that none can pass for another one. */
export function linkTo(path: string, query: Record<string, string | number>): string {
  return `${path}?${Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&')}`
}

/** A record that another page or a link hands over as JSON, encoded or not; nothing where it can't be read. */
export function recordOf<T extends object>(text: string | undefined): Partial<T> | undefined {
  for (const json of [text ?? '', decodeText(text ?? '')]) {
    try {
      const value = JSON.parse(json)
      if (value && typeof value === 'object') return tidied(value)
    } catch {}
  }
  return undefined
}

/** A record as a page hands it to another one. */
export const recordText = (record: object): string => encodeURIComponent(JSON.stringify(record))

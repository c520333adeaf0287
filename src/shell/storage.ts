import type { Stored } from '@/stored'
import { formOf } from '@/stored'
import { browserStore } from './browserStore'

/**
 * The phone's key-value store. Keeps types apart (2 isn't "2"), returns copies, and "" for a
 * missing key.
 */
const PREFIX = 'app:'
const store = browserStore('localStorage')

/** Whether a value has the form declared in `stored.ts`: a list, a record with at least these fields, or a plain value; a number may replace a text. */
function fits(value: unknown, form: unknown): boolean {
  if (Array.isArray(form)) return Array.isArray(value) && value.every(one => fits(one, form[0]))
  if (typeof form !== 'object') return typeof value === 'string' || typeof value === 'number' || (typeof value === 'boolean' && typeof form !== 'string')
  return (
    !!value
    && typeof value === 'object'
    && !Array.isArray(value)
    && Object.entries(form!).every(([field, one]) => fits((value as Record<string, unknown>)[field], one))
  )
}

export function get<K extends keyof Stored>(key: K): Stored[K] | '' {
  const text = store.get(PREFIX + key)
  if (text === null) return ''
  const form = formOf(key)
  try {
    const value = JSON.parse(text)
    if (fits(value, form)) return typeof form === 'string' ? String(value) as Stored[K] : value
  } catch {}
  // an unreadable value is removed
  remove(key)
  return ''
}

export function set<K extends keyof Stored>(key: K, value: Stored[K] | '' | undefined): void {
  store.set(PREFIX + key, value === undefined ? null : JSON.stringify(value))
}

export function setAll(values: Partial<Stored>): void {
  for (const key of Object.keys(values) as (keyof Stored)[]) set(key, values[key])
}

export function remove(key: keyof Stored): void {
  store.set(PREFIX + key, null)
}

/** Deletes everything but the keys in `kept`, also what earlier versions stored. */
export function clear(kept: readonly (keyof Stored)[] = []): void {
  const stays = new Set(kept.map(key => PREFIX + key))
  for (const key of store.keys()) {
    if (key.startsWith(PREFIX) && !stays.has(key)) store.set(key, null)
  }
}

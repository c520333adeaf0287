import type { Stored } from '@/stored'

/**
 * The phone's key-value store. It keeps types apart (2 is not "2"), hands out copies, and answers
 * a missing key with "".
 */
const PREFIX = 'app:'

export function get<K extends keyof Stored>(key: K): Stored[K] | '' {
  const text = localStorage.getItem(PREFIX + key)
  if (text === null) return ''
  try {
    return JSON.parse(text)
  } catch {
    // a value that can't be read is worth as much as none
    remove(key)
    return ''
  }
}

export function set<K extends keyof Stored>(key: K, value: Stored[K] | '' | undefined): void {
  if (value === undefined) remove(key)
  else localStorage.setItem(PREFIX + key, JSON.stringify(value))
}

export function setAll(values: Partial<Stored>): void {
  for (const key of Object.keys(values) as (keyof Stored)[]) set(key, values[key])
}

export function remove(key: keyof Stored): void {
  localStorage.removeItem(PREFIX + key)
}

/** Forgets everything, as when the app's data is deleted, but for `kept`: also what an earlier version has left. */
export function clear(kept: readonly (keyof Stored)[] = []): void {
  const stays = new Set(kept.map(key => PREFIX + key))
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(PREFIX) && !stays.has(key)) localStorage.removeItem(key)
  }
}

/**
 * The phone's key-value store. It keeps types apart (2 is not "2"), hands out copies, and answers
 * a missing key with "".
 */
const PREFIX = 'app:'

export function get<T = any>(key: string): T {
  const text = localStorage.getItem(PREFIX + key)
  return (text === null ? '' : JSON.parse(text)) as T
}

export function set(key: string, value: unknown): void {
  if (value === undefined) remove(key)
  else localStorage.setItem(PREFIX + key, JSON.stringify(value))
}

export function remove(key: string): void {
  localStorage.removeItem(PREFIX + key)
}

/** Forgets everything, as when the app's data is deleted. */
export function clear(): void {
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(PREFIX)) localStorage.removeItem(key)
  }
}

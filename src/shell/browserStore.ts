/**
 * Texts by key in a store of the browser. What it doesn't take, as when it is full or blocked, is kept in memory until the
 * app ends, and tried again with each later change; null means deleted.
 */
export function browserStore(name: 'localStorage' | 'sessionStorage') {
  const untaken = new Map<string, string | null>()
  const read = <T>(act: (store: Storage) => T): T | undefined => { try { return act(window[name]) } catch { return undefined } }
  function write(key: string, text: string | null): void {
    if (text === null) window[name].removeItem(key)
    else window[name].setItem(key, text)
    untaken.delete(key)
  }
  // another window of the app has stored something newer
  addEventListener('storage', ({ key }) => untaken.delete(key!))
  return {
    get: (key: string): string | null => untaken.has(key) ? untaken.get(key)! : read(store => store.getItem(key)) ?? null,
    set(key: string, text: string | null): void {
      untaken.set(key, text)
      try {
        write(key, text)
      } catch (error) {
        console.warn('not kept beyond this run:', key, error)
      }
      for (const [other, left] of untaken) read(() => write(other, left))
    },
    keys: (): string[] => [...untaken.keys(), ...read(Object.keys) ?? []],
  }
}

/**
 * Texts by key in a store of the browser. What it doesn't take, as when it is full or blocked, is kept in memory until the
 * app ends; null means deleted.
 */
export function browserStore(name: 'localStorage' | 'sessionStorage') {
  const untaken = new Map<string, string | null>()
  const read = <T>(act: (store: Storage) => T): T | undefined => { try { return act(window[name]) } catch { return undefined } }
  return {
    get: (key: string): string | null => untaken.has(key) ? untaken.get(key)! : read(store => store.getItem(key)) ?? null,
    set(key: string, text: string | null): void {
      untaken.set(key, text)
      try {
        if (text === null) window[name].removeItem(key)
        else window[name].setItem(key, text)
        untaken.delete(key)
      } catch (error) {
        console.warn('not kept beyond this run:', key, error)
      }
    },
    keys: (): string[] => [...untaken.keys(), ...read(Object.keys) ?? []],
  }
}

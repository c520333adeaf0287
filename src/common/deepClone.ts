/**
 * A deep copy, also of reactive records. Keeps cycles, shared parts and functions;
 * leaves out what can't be copied, such as a promise, with a warning.
 */
export function deepClone<T>(value: T): T {
  const copies = new Map<unknown, unknown>()

  function clone(part: any): any {
    if (typeof part !== 'object' || part === null) return part
    if (!copies.has(part)) copy(part, made => { copies.set(part, made); return made })
    return copies.get(part)
  }

  /** Registers the copy before its parts are copied, since they may refer back to it. */
  function copy(part: any, note: <C>(made: C) => C) {
    const kind = Object.prototype.toString.call(part).slice(8, -1)
    switch (kind) {
      case 'Map': {
        const made = note(new Map())
        part.forEach((item: unknown, key: unknown) => made.set(key, clone(item)))
        return
      }
      case 'Set': {
        const made = note(new Set())
        part.forEach((item: unknown) => made.add(clone(item)))
        return
      }
      case 'Array': case 'Arguments': case 'Object': {
        const made: any = note(kind === 'Object' ? {} : Array.from({ length: part.length }))
        for (const key of Object.keys(part)) made[key] = clone(part[key])
        return
      }
      case 'RegExp': note(new RegExp(part)).lastIndex = part.lastIndex; return
      case 'URL': note(new URL(part)); return
    }
    try {
      note(structuredClone(part))
    } catch (error) {
      console.warn(`Uncatched type：${kind}`, error)
    }
  }

  return clone(value)
}

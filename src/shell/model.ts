import { computed, reactive } from 'vue'

/**
 * Base of every class whose fields a screen shows. The constructor returns the reactive form of the object, so its
 * fields, cached getters and arrow functions are reactive, and the class
 * works in a test without a screen.
 */
export class Model {
  constructor() {
    return reactive(this)
  }
}

/** A cached getter: `total = derived(() => this.lines.length)` reads like a plain field. */
export function derived<T>(get: () => T): T {
  return computed(get) as unknown as T
}

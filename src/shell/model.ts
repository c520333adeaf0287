import { computed, reactive } from 'vue'

/**
 * Base of everything that keeps state a screen shows. The constructor hands out the reactive
 * form of the object, so fields, cached getters and arrow functions of every class that extends
 * it are reactive, and the class runs in a test without any screen.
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

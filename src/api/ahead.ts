import type { Fields } from './endpoint'
import type { Answer } from './types'
import { mainToken } from './request'

/** ms for which an answer asked for ahead may be used */
const FRESH = 20000

/** Another member may have other prices. */
const keyOf = (fields?: Fields) => mainToken() + JSON.stringify(fields)

/**
 * Lets an endpoint be asked `ahead`, before the page that needs the answer has its code: the page's own first call with
 * the same fields, for the same member, then takes that answer.
 */
export function withAhead<T>(ask: (fields?: Fields) => Promise<Answer<T>>) {
  const answers = new Map<string, Promise<Answer<T>>>()
  const take = (fields?: Fields) => {
    const key = keyOf(fields)
    const answer = answers.get(key)
    answers.delete(key)
    return answer ?? ask(fields)
  }
  return Object.assign(take, {
    ahead(fields: Fields) {
      const key = keyOf(fields)
      answers.set(key, ask(fields))
      setTimeout(() => answers.delete(key), FRESH)
    },
  })
}

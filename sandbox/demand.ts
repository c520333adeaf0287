import { refuse } from './backEnd'

/** What was refused for it. Not every caller reads its answer: no story of the tests may leave any. */
export const contradictions: string[] = []

/** Nothing, 0 and an empty text say the same. */
const textOf = (value: unknown): string => JSON.stringify(value || '')

/**
 * Refuses a request that contradicts itself or what the back end knows: each of these fields has to say
 * just this.
 *
 *   demand(body, { orderSource: '1', shopName: store.storeName, addressId: undefined })
 */
export function demand(sent: any, wanted: Record<string, unknown>): void {
  for (const [field, value] of Object.entries(wanted)) {
    if (textOf(sent[field]) === textOf(value)) continue
    contradictions.push(`${field} is ${textOf(sent[field])} and not ${textOf(value)}`)
    refuse(500, `参数有误：${field}`)
  }
}

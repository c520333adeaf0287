import { refuse } from './refusal'

/** Requests that `demand` has refused. Tests fail if there are any, since the app may ignore the answer. */
export const contradictions: string[] = []

/** Nothing, 0 and an empty text count as equal. */
const textOf = (value: unknown): string => JSON.stringify(value || '')

/**
 * Refuses a request whose fields differ from these values, because it would contradict itself or
 * the back end's data.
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

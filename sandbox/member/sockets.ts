import type { Member } from '../accounts'
import { memberOf } from '../accounts'
import { toJson } from '../forms'

type Send = (text: string) => void

const listeners = new Map<Send, string>()

/**
 * A phone that wants to hear of payments, with the sign-in that stands in its address. Answers the way to
 * end it; nothing for a sign-in that doesn't hold.
 */
export function listen(token: string, send: Send): (() => void) | undefined {
  if (!memberOf(token, true)) return undefined
  listeners.set(send, token)
  return () => { listeners.delete(send) }
}

/** Tells a member's phones. */
export function push(member: Member, message: object): void {
  for (const [send, token] of listeners) {
    if (memberOf(token, true) === member) send(toJson(message))
  }
}

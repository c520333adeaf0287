import type { Member } from '../accounts'
import { memberOf } from '../accounts'
import { toJson } from '../forms'

type Send = (text: string) => void

const listeners = new Map<Send, string>()

/**
 * Registers a phone for messages about payments; the token comes from its address. Returns a function that
 * ends it; undefined for an invalid token.
 */
export function listen(token: string, send: Send): (() => void) | undefined {
  if (!memberOf(token, true)) return undefined
  listeners.set(send, token)
  return () => { listeners.delete(send) }
}

/** Sends a message to all phones of a member. */
export function push(member: Member, message: object): void {
  for (const [send, token] of listeners) {
    if (memberOf(token, true) === member) send(toJson(message))
  }
}

import { signIn } from './accounts'
import { clock } from './clock'
import { resetState } from './state'

/** How a call ends in place of its answer. */
export type Ending = 'none' | 'text' | { code: number, message: string, data?: unknown } | { delay: number }

interface Planned { path: string, end: Ending, times: number }

let planned: Planned[] = []

/** For tests and for whoever holds the simulated phone: what a real back end would not let them do. */
export const control = {
  reset(): void {
    planned = []
    clock.reset()
    resetState()
  },
  /** Signs a member in, a new one if need be, and gives the tokens as the phone stores them. */
  login: (mobile: string): { token: string, java_token: string } => signIn(mobile),
  /** Lets the next calls of a path end otherwise; a path may end in "*". */
  next(path: string, end: Ending, times = 1): void { planned.push({ path, end, times }) },
  clock,
}

const matches = (pattern: string, path: string) => pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern

/** Thrown out of the back end: whoever carries the call breaks the connection. */
export class NoAnswer extends Error {}

/** The planned ending of a call, if there is one. */
export async function takeEnding(path: string): Promise<Response | undefined> {
  const plan = planned.find(one => matches(one.path, path))
  if (!plan) return undefined
  if (--plan.times <= 0) planned = planned.filter(one => one !== plan)
  if (plan.end === 'none') throw new NoAnswer('no answer')
  if (plan.end === 'text') return new Response('<html>502</html>', { status: 502 })
  if ('delay' in plan.end) {
    const { delay } = plan.end
    await new Promise(resolve => setTimeout(resolve, delay))
    return undefined
  }
  return Response.json({ data: null, ...plan.end })
}

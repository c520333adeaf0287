import type { HonoRequest } from 'hono'
import { written } from './forms'
import { state } from './state'

/** What the app gets in place of the answer: nothing, the error page of a gateway, "系统繁忙", or another answer. */
type Lost = 'none' | 'text' | 'busy' | { code: number, success?: boolean, message?: string, errorMessage?: string, data?: unknown }

/** The end of a call. `done`: the request is carried out first, or `later` ms after the connection has broken; otherwise it isn't. */
export type Ending = Lost | { done: Lost, later?: number } | { delay: number }

const plans = state(() => ({ list: [] as { path: string, end: Ending, times: number }[] }))

export function planEnding(path: string, end: Ending, times = 1): void {
  plans.list.push({ path, end, times })
}

const matches = (pattern: string, path: string) => pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern

function takeEnding(path: string): Ending | undefined {
  const plan = plans.list.find(one => matches(one.path, path))
  if (plan && --plan.times <= 0) plans.list = plans.list.filter(one => one !== plan)
  return plan?.end
}

/** Thrown to break the connection without an answer. */
export class NoAnswer extends Error {}

const GATEWAY_PAGE = '<html><head><title>504 Gateway Time-out</title></head><body><h1>504 Gateway Time-out</h1></body></html>'

function lose(end: Lost): Response {
  if (end === 'none') throw new NoAnswer('no answer')
  if (end === 'text') return new Response(GATEWAY_PAGE, { status: 504, headers: { 'content-type': 'text/html' } })
  return written(end === 'busy' ? { code: 500, message: '系统繁忙', data: null } : { data: null, ...end })
}

/** Answers a call, or ends it as planned by `planEnding`. */
export async function endCall(call: HonoRequest, work: () => Promise<Response>): Promise<Response> {
  const end = takeEnding(call.path)
  if (!end) return work()
  if (typeof end === 'object' && 'delay' in end) {
    await new Promise(resolve => setTimeout(resolve, end.delay))
    return work()
  }
  if (typeof end === 'object' && 'done' in end) {
    if (end.later) {
      // read now, since that is impossible once the call has ended
      await call.text()
      setTimeout(() => void work(), end.later)
    } else {
      await work()
    }
    return lose(end.done)
  }
  return lose(end)
}

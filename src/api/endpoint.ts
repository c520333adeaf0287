import type { Answer } from './types'
import type { Method } from '@/shell/network'
import { FAILED, request } from '@/api/request'

/** Fields of a request; its options travel among them. */
export type Fields = Record<string, any>

/** How a request is made. */
export interface Options {
  isVerified?: boolean | 1
  isHeader?: boolean | 1
  isShowModel?: boolean
  isQuiet?: boolean
  isJump?: boolean
  isEncrypt?: boolean
}

/** What most requests carry for the back end's own use. */
export const USUAL = Object.freeze({ isHeader: true, isVerified: 1 } as const)
/** Nothing covers the screen, and a sign-in that has expired is left to the caller. */
export const IN_PASSING = Object.freeze({ isJump: false, isShowModel: true } as const)

interface Rules {
  /** fields that the endpoint always has, whatever the caller gave */
  sets?: Fields
  /** all that is sent: the caller's fields go into the path only */
  fixed?: Fields
  /** answers to the older sign-in token */
  legacy?: boolean
  /** says whether it went well by `success` and not by its code */
  bySuccess?: boolean
  /** fields of the answer in which null means 0 */
  zeros?: string[]
}

/** Fills "{field}" in a path with the field's encoded value. */
const fill = (path: string, data: Fields): string => path.replace(/\{(\w+)\}/g, (_, field) => encodeURIComponent(String(data[field])))

/** How an order stands and of which kind it is: numbers that the back end may write as texts. */
const CODES = new Set(['orderFlag', 'orderType', 'orderStatus', 'oldStatus', 'childrenOrderStatus', 'returnStatus', 'refundStatus', 'orderDeliverType', 'deliverStatus', 'payType'])

/** A null field is an absent one, so that a default catches it; what a list lacks it doesn't hold. */
function tidied(value: any): any {
  if (value === null) return undefined
  if (Array.isArray(value)) {
    // in a list of lists the place says what a list is
    return value.some(Array.isArray) ? value.map(item => tidied(item) ?? []) : value.filter(item => item !== null).map(tidied)
  }
  if (typeof value !== 'object') return value
  for (const key of Object.keys(value)) {
    if (value[key] === null) delete value[key]
    else if (typeof value[key] === 'object') value[key] = tidied(value[key])
    else if (CODES.has(key) && /^-?\d+$/.test(value[key])) value[key] = Number(value[key])
  }
  return value
}

/** `F` says what may be sent, where a misspelt field would cost money. */
type Endpoint<T, F extends Fields> = (data?: F) => Promise<Answer<T>>

/**
 * One operation of the back end. The data may be a list, which is then the whole body. Options are
 * written into the data itself, so that a signature covers them.
 */
function endpoint<T, F extends Fields>(method: Method, path: string | ((data: Fields) => string), { sets, fixed, legacy, bySuccess, zeros = [] }: Rules): Endpoint<T, F> {
  return async (data: Fields = {}) => {
    const address = typeof path === 'string' ? fill(path, data) : path(data)
    const body = fixed ? { ...fixed } : Object.assign(data, legacy ? {} : { isJava: true }, sets)
    const answer = await request<T>(address, method, body).catch(() => undefined)
    const ok = bySuccess ? !!answer?.success : Number(answer?.code) === 200
    const told = answer?.data as Fields | undefined
    for (const field of zeros) {
      if (told?.[field] === null) told[field] = 0
    }
    const record = tidied(told)
    const lost = !answer || (ok && record === undefined)
    return { code: answer?.code || 0, ok, message: (!lost && (answer.errorMessage || answer.message)) || (ok && !lost ? '' : FAILED), [ok ? 'data' : 'refused']: record }
  }
}

// Said to have no effects, so that a build leaves out the operations that nobody calls.

/* @__NO_SIDE_EFFECTS__ */
export function get<T = unknown, F extends Fields = Fields>(path: string | ((data: Fields) => string), rules: Rules = {}): Endpoint<T, F> {
  return endpoint('GET', path, rules)
}

/* @__NO_SIDE_EFFECTS__ */
export function post<T = unknown, F extends Fields = Fields>(path: string | ((data: Fields) => string), rules: Rules = {}): Endpoint<T, F> {
  return endpoint('POST', path, rules)
}

/* @__NO_SIDE_EFFECTS__ */
export function put<T = unknown>(path: string | ((data: Fields) => string), rules: Rules = {}): Endpoint<T, Fields> {
  return endpoint('PUT', path, rules)
}

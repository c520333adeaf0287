import type { Answer, ApiResponse } from './types'
import type { Method } from '@/shell/network'
import { FAILED, hasDecided, mainToken, request, wantsSignIn } from '@/api/request'
import { globalData } from '@/globalData'
import { numberOf, tidied } from './numbers'

/** Fields of a request, with the options of the request client among them. */
export type Fields = Record<string, any>

/** How a request is made; `request()` and `heed()` say what each option does. */
export interface Options {
  isVerified?: boolean | 1
  isHeader?: boolean | 1
  /** true: the screen is not covered, despite the name */
  isShowModel?: boolean
  isQuiet?: boolean
  isUnseen?: boolean
  isJump?: boolean
  isEncrypt?: boolean
}

/** Flags that the back end expects with most requests. */
export const USUAL = Object.freeze({ isHeader: true, isVerified: 1 } as const)
/** The app doesn't cover the screen meanwhile, and an expired sign-in starts no new one. */
export const IN_PASSING = Object.freeze({ isJump: false, isShowModel: true } as const)

interface Rules {
  /** fields that are always sent, over those of the caller */
  sets?: Fields
  /** the whole body; the caller's fields only fill the path */
  fixed?: Fields
  /** takes the older `token` in place of `java_token` */
  legacy?: boolean
  /** its answer tells success by `success`, not by `code` */
  bySuccess?: boolean
  /** the answer's `data` is itself a number */
  number?: true
  /**
   * What stands for missing data, or for a missing field of it, after a success: `none: []`, `none: { list: [] }`.
   * Without it `data` stays undefined. Never for what orders, pays or gives, nor for a search for a placed order.
   */
  none?: unknown
  /** only reads, as every endpoint with a `none`: asked again on a bad line, and for the member if a guest signs in meanwhile */
  reads?: true
  /** fields in which null means 0, though a missing one doesn't */
  zeros?: string[]
}

/** Fills "{field}" in a path with the field's encoded value. */
const fill = (path: string, data: Fields): string => path.replace(/\{(\w+)\}/g, (_, field) => encodeURIComponent(String(data[field])))

/** Fills in what is missing from `none`; a list in `none` (`[[], []]`) holds one default for each place. */
function filled(record: any, none: any): any {
  if (record === null || record === undefined) return structuredClone(none)
  if (typeof none !== 'object') return record
  if (Array.isArray(none)) return none.length ? none.map((empty, place) => filled(record[place], empty)) : record
  for (const field of Object.keys(none)) record[field] = filled(record[field], none[field])
  return record
}

/** `F` types what may be sent; only endpoints that order or pay narrow it. */
type Endpoint<T, F extends Fields> = (data?: F) => Promise<Answer<T>>

/**
 * Declares one operation of the back end. Its data may also be a list, which is then the whole body.
 * Adds its own fields to the caller's object, so that a signature covers them.
 */
function endpoint<T, F extends Fields>(
  method: Method,
  path: string | ((data: Fields) => string),
  { sets, fixed, legacy, bySuccess, number, none, reads = none !== undefined || undefined, zeros = [] }: Rules,
): Endpoint<T, F> {
  return async (data: Fields = {}) => {
    const address = typeof path === 'string' ? fill(path, data) : path(data)
    const body = fixed ? { ...fixed } : Object.assign(data, legacy ? {} : { isJava: true }, sets)
    const ask = async (): Promise<ApiResponse<T> | undefined> => {
      const asker = mainToken()
      const isGuest = !asker || asker === globalData.refusedToken
      // a copy: `request()` removes fields from it, and this may run twice
      const answer = await request<T>(address, method, Array.isArray(body) ? body : { ...body }, reads).catch(() => undefined)
      const toldGuest = answer && (isGuest || wantsSignIn(answer))
      return reads && toldGuest && mainToken() && mainToken() !== asker ? ask() : answer
    }
    const answer = await ask()
    const ok = bySuccess ? !!answer?.success : Number(answer?.code) === 200
    const told = answer?.data as Fields | undefined
    for (const field of zeros) {
      if (told?.[field] === null) told[field] = 0
    }
    const known = number ? numberOf(told) : tidied({ data: told }).data
    const record = ok ? filled(known, none) : known
    const lost = !answer || (ok && record === undefined)
    return {
      code: hasDecided(answer) ? Number(answer.code) || 0 : 0,
      ok,
      message: (!lost && (answer.errorMessage || answer.message)) || (ok && !lost ? '' : FAILED),
      [ok ? 'data' : 'refused']: record,
    }
  }
}

// Marked as free of side effects, so that a build drops the endpoints that nobody calls.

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

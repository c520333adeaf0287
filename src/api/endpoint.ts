import type { Answer, ApiResponse } from './types'
import type { Method } from '@/shell/network'
import { FAILED, hasDecided, mainToken, request, wantsSignIn } from '@/api/request'
import { globalData } from '@/globalData'
import { numberOf, tidied } from './numbers'

/** Fields of a request; its options travel among them. */
export type Fields = Record<string, any>

/** How a request is made. */
export interface Options {
  isVerified?: boolean | 1
  isHeader?: boolean | 1
  isShowModel?: boolean
  isQuiet?: boolean
  isUnseen?: boolean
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
  /** the data is itself a number */
  number?: true
  /**
   * What a success without data means, or without a field: `none: []`, `none: { list: [] }`. Where nothing is said,
   * it stays unknown, as it must for deeds, for payments, and for looking whether an order was placed.
   */
  none?: unknown
  /** changes nothing, as whatever has a `none`: what a guest was told is asked again for the member who has signed in meanwhile */
  reads?: true
  /** fields of the answer in which null means 0, and nothing at all something else */
  zeros?: string[]
}

/** Fills "{field}" in a path with the field's encoded value. */
const fill = (path: string, data: Fields): string => path.replace(/\{(\w+)\}/g, (_, field) => encodeURIComponent(String(data[field])))

/** Puts what "none" means in the place of what isn't there; a list of empties names the places of its answer. */
function filled(record: any, none: any): any {
  if (record === null || record === undefined) return structuredClone(none)
  if (typeof none !== 'object') return record
  if (Array.isArray(none)) return none.length ? none.map((empty, place) => filled(record[place], empty)) : record
  for (const field of Object.keys(none)) record[field] = filled(record[field], none[field])
  return record
}

/** `F` says what may be sent, where a misspelt field would cost money. */
type Endpoint<T, F extends Fields> = (data?: F) => Promise<Answer<T>>

/**
 * One operation of the back end. The data may be a list, which is then the whole body. Options are
 * written into the data itself, so that a signature covers them.
 */
function endpoint<T, F extends Fields>(method: Method, path: string | ((data: Fields) => string), { sets, fixed, legacy, bySuccess, number, none, reads = none !== undefined || undefined, zeros = [] }: Rules): Endpoint<T, F> {
  return async (data: Fields = {}) => {
    const address = typeof path === 'string' ? fill(path, data) : path(data)
    const body = fixed ? { ...fixed } : Object.assign(data, legacy ? {} : { isJava: true }, sets)
    const ask = async (): Promise<ApiResponse<T> | undefined> => {
      const asker = mainToken()
      const isGuest = !asker || asker === globalData.refusedToken
      // the client takes out what is for its own ears, and this may be asked twice
      const answer = await request<T>(address, method, Array.isArray(body) ? body : { ...body }).catch(() => undefined)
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
    return { code: hasDecided(answer) ? Number(answer.code) || 0 : 0, ok, message: (!lost && (answer.errorMessage || answer.message)) || (ok && !lost ? '' : FAILED), [ok ? 'data' : 'refused']: record }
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

import { state } from './state'

/**
 * How the back end writes what it answers, all of it legal: `texts` writes numbers as texts, `flags` the 0 and 1 of a
 * flag as false and true, `nulls` an empty list as null and data that holds nothing else too, and `bare` leaves out
 * what says nothing. In the plain form, what isn't there is null.
 */
export const FORMS = ['plain', 'texts', 'flags', 'nulls', 'bare'] as const
export type Form = typeof FORMS[number]

const current = state(() => ({ form: 'plain' as Form }))

export function vary(form: Form = 'plain'): void {
  if (!FORMS.includes(form)) throw new Error(`There is no form ${form}, only ${FORMS.join(', ')}`)
  current.form = form
}

/** Written the same in every form: only the number 1 opens the birthday's greeting, a cart without its list wasn't read, and a limit that is null is 0, while none at all is no limit. */
const FIXED = new Set(['isShowBirthdayPopup', 'cartsDetailList', 'limitGiftCount', 'limitInviteCount', 'numberTimes'])
const FLAG = /^is[A-Z]|(?:Flag|Switch)$/

const isEmpty = (value: unknown) => value === null || value === undefined || (Array.isArray(value) && !value.length)
const holdsNothing = (value: unknown): boolean => isEmpty(value) || (typeof value === 'object' && Object.values(value!).every(holdsNothing))

function inForm(key: string, value: unknown): unknown {
  const { form } = current
  if (FIXED.has(key)) return value ?? null
  if (form === 'texts' && typeof value === 'number') return String(value)
  if (form === 'flags' && FLAG.test(key) && (value === 0 || value === 1)) return value === 1
  if (form === 'nulls' || form === 'bare') {
    if (key === 'data' ? holdsNothing(value) : isEmpty(value)) return form === 'bare' ? undefined : null
  }
  return value ?? null
}

/** What the back end says, as it leaves it. */
export const toJson = (told: object): string => JSON.stringify(told, inForm)
export const written = (answer: object): Response => new Response(toJson(answer), { headers: { 'content-type': 'application/json' } })

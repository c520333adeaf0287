import { state } from './state'

/**
 * The forms in which the back end may write answers. `texts`: numbers as texts; `flags`: 0 and 1 of
 * flags as booleans; `nulls`: empty lists as null, as well as data with nothing else; `bare`: without
 * empty fields; `plain`: missing values are null.
 */
export const FORMS = ['plain', 'texts', 'flags', 'nulls', 'bare'] as const
export type Form = typeof FORMS[number]

const current = state(() => ({ form: 'plain' as Form }))

export function vary(form: Form = 'plain'): void {
  if (!FORMS.includes(form)) throw new Error(`There is no form ${form}, only ${FORMS.join(', ')}`)
  current.form = form
}

/**
 * Fields that are the same in every form: only the number 1 opens the birthday greeting, a cart without its list counts as
 * not loaded, and a limit of null means 0, unlike an absent one.
 */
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

/** Writes an answer as JSON in the present form. */
export const toJson = (told: object): string => JSON.stringify(told, inForm)
export const written = (answer: object): Response => new Response(toJson(answer), { headers: { 'content-type': 'application/json' } })

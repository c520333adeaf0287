import type { ObjectDirective } from 'vue'

/** A mobile number without what else was copied along: "+86 138-0000-0001". */
const numberOf = (text: string): string => text.replace(/[\s\p{Pd}\p{Cf}]/gu, '').replace(/^\+86/, '').slice(0, 11)

/** Lets a field, or the one within, take the 11 digits of a mobile number, however they are written. A `maxlength` would cut them off before. */
export const vMobile: ObjectDirective<HTMLElement> = {
  created: place => place.addEventListener('input', ({ target }) => {
    const field = target as HTMLInputElement
    const number = numberOf(field.value)
    if (field.value === number) return
    field.value = number
    // whoever has read it already reads it again
    field.dispatchEvent(new Event('input', { bubbles: true }))
  }),
}

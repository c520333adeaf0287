import type { ObjectDirective } from 'vue'

/** The 11 digits of a mobile number, without the rest of "+86 138-0000-0001". */
const numberOf = (text: string): string => text.replace(/[\s\p{Pd}\p{Cf}]/gu, '').replace(/^\+86/, '').slice(0, 11)

/** Lets a text field accept a mobile number in any form. A `maxlength` would cut off digits of pasted numbers. */
export const vMobile: ObjectDirective<HTMLElement> = {
  created: place => place.addEventListener('input', ({ target }) => {
    const field = target as HTMLInputElement
    const number = numberOf(field.value)
    if (field.value === number) return
    field.value = number
    // an event of its own, for those who have read the old value already
    field.dispatchEvent(new Event('input', { bubbles: true }))
  }),
}

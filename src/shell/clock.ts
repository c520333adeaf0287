import { shallowRef, triggerRef } from 'vue'

/** ms by which the back end's clock is ahead of the phone's */
const ahead = shallowRef(0)

/**
 * The back end's time, which decides what can be bought and until when; the phone's own clock may be wrong.
 * The whole app asks here for the time, so that tests can set it.
 */
export const now = (): number => Date.now() + ahead.value

/** Works out anew all that screens show and that depends on the time, such as the price after the end of a discount. */
export const heedTime = (): void => triggerRef(ahead)

/** Sets the clock by the `Date` header of an answer; `asked` and `answered`: ms of the phone's clock around the request. */
export function heedDate(date: string | null, asked: number, answered = Date.now()): void {
  // in whole ms, since numbers of gifts and carts are made of the time
  const seems = Math.round(Date.parse(date ?? '') + 500 - (asked + answered) / 2)
  // the header has whole seconds and the answer took its time: a smaller difference says nothing
  const doubt = 1000 + (answered - asked) / 2
  if (Math.abs(seems - ahead.value) > doubt) ahead.value = Math.abs(seems) > doubt ? seems : 0
}

/** For tests: sets the clock to a moment, or back to the phone's own time. */
export function setClock(moment?: number): void {
  ahead.value = moment === undefined ? 0 : moment - Date.now()
}

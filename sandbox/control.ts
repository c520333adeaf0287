import { signIn } from './accounts'
import { clock } from './clock'
import { planEnding } from './endings'
import { resetState } from './state'

/** For tests and for whoever holds the simulated phone: what a real back end would not let them do. */
export const control = {
  reset(): void {
    clock.reset()
    resetState()
  },
  /** Signs a member in, a new one if need be, and gives the tokens as the phone stores them. */
  login: (mobile: string): { token: string, java_token: string } => signIn(mobile),
  /** Lets the next calls of a path end otherwise; a path may end in "*". */
  next: planEnding,
  clock,
}

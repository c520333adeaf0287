import type { PushNotification } from './phone'
import { phone } from './phone'

let listener: ((notification: PushNotification) => void) | undefined
const arrived: PushNotification[] = []

/** Nothing is lost: what has started the app waits until somebody listens. */
function handOver(): void {
  if (listener) arrived.splice(0).forEach(listener)
}

export const push = {
  /** Resolves with the id under which the push service knows this phone. */
  start: (): Promise<string> => phone.startPush(notification => { arrived.push(notification); handOver() }),
  listen(hear: (notification: PushNotification) => void): void { listener = hear; handOver() },
}

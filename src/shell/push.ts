import type { PushNotification } from './phone'
import { phone } from './phone'

let listener: ((notification: PushNotification) => void) | undefined
const arrived: PushNotification[] = []

/** Notifications wait until there is a listener, so that the one that started the app isn't lost. */
function handOver(): void {
  if (listener) arrived.splice(0).forEach(listener)
}

export const push = {
  /** Resolves with the phone's push id. */
  start: (): Promise<string> => phone.startPush(notification => { arrived.push(notification); handOver() }),
  listen(hear: (notification: PushNotification) => void): void { listener = hear; handOver() },
}

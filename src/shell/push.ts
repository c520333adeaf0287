import { running } from './device'

/** A notification as the push client delivers it. */
export interface PushNotification {
  notificationEventType: 'notificationArrived' | 'notificationOpened'
  extras?: { url_intentIos?: string, url_intentAndroid?: string }
}

let started = false
let listener: ((notification: PushNotification) => void) | undefined
const arrived: PushNotification[] = []

/** Nothing is lost: what has started the app waits until somebody listens. */
function handOver(): void {
  if (started && listener) arrived.splice(0).forEach(listener)
}

export const push = {
  start(): void { started = true; handOver() },
  registrationId(): Promise<string> { return Promise.resolve('sandbox-registration') },
  listen(hear: (notification: PushNotification) => void): void { listener = hear; handOver() },
  /** The number on the app's icon. */
  setBadge(count: number): void {
    void (count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => {})
  },
  /** What the push service would do. A notification that somebody taps brings the app to the front. */
  deliver(notification: PushNotification): void {
    if (notification.notificationEventType === 'notificationOpened') running.front = true
    arrived.push(notification)
    handOver()
  },
}

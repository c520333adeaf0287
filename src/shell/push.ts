/** A notification as the push client delivers it. */
export interface PushNotification {
  notificationEventType: 'notificationArrived' | 'notificationOpened'
  extras?: { url_intentIos?: string, url_intentAndroid?: string }
}

let started = false
let listener: ((notification: PushNotification) => void) | undefined

export const push = {
  start(): void { started = true },
  registrationId(): Promise<string> { return Promise.resolve('sandbox-registration') },
  listen(hear: (notification: PushNotification) => void): void { listener = hear },
  /** The number on the app's icon. */
  setBadge(count: number): void {
    void (count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.())?.catch(() => {})
  },
  /** What the push service would do; a client that was never started hears nothing. */
  deliver(notification: PushNotification): void { if (started) listener?.(notification) },
}

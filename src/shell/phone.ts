export type Permission = 'location' | 'phone' | 'camera' | 'album' | 'notification'

/** Degrees in GCJ-02, the system of Chinese maps; GPS gives WGS-84, which lies some 500 m off. */
export interface Position { latitude: number, longitude: number }

export type PaymentProvider = 'wxpay' | 'alipay'

/** What the payment app needs: these fields for WeChat Pay, one signed text for Alipay. */
export type OrderInfo = string | {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

/** A card in a chat that opens a page of the app. */
export interface SharedCard {
  title: string
  /** address of the picture, which can be relative to the app's, and an SVG */
  picture?: string
  /** route and query, with or without a slash before them */
  path: string
}

/** A notification as the push client delivers it. */
export interface PushNotification {
  /** `notificationOpened`: the customer has tapped it */
  notificationEventType: 'notificationArrived' | 'notificationOpened'
  /** the link that a tap opens, for each platform */
  extras?: { url_intentIos?: string, url_intentAndroid?: string }
}

/** The end of a one-click sign-in: the token for the phone's own number, closed, another way wanted, or no number available. */
export type NumberToken = { code: '600000', token: string } | { code: 'closed' | 'other' | 'failed' }

/** The Apple account of the phone's owner: its id for this app, and the signed text that proves it. */
export interface AppleAccount { openId: string, identityToken: string }

/**
 * All that the app needs from the phone. The app reads a value whenever it needs it, so they can be getters.
 * Every promise must settle, also if the customer just leaves, and rejects only where a comment says so.
 *
 * The web view fires `visibilitychange` when another app covers this one, and when the customer is back: the app then loads
 * anew what may have changed, and stops waiting for an app that he has left without an answer.
 */
export interface Phone {
  /** the owner of an iPhone counts as having agreed to the privacy policy: a shell that needs his consent asks before the app loads */
  platform: 'ios' | 'android'
  /** as people call it: "iPhone 13" */
  model: string
  network: 'wifi' | 'mobile'
  /** version of the installed package as people read it: "3.7.4" */
  appVersion: string
  /** number that grows with each version */
  versionCode: number
  /** absent if that can't be found out */
  wechatInstalled?: boolean

  /**
   * `denied`: can only be changed in the system's settings; `granted` also if the system doesn't ask for it. So `phone` is
   * granted where `tel:` only opens the dialler; otherwise each call asks first.
   */
  permissions: Record<Permission, 'ask' | 'granted' | 'denied'>
  /** Lets the system ask the customer; `permissions` then has his answer. */
  askPermission: (permission: Permission) => Promise<void>
  /** Opens the system's settings, of the app or of the location service; resolves when the customer comes back. */
  openSettings: (what: Permission | 'locationService') => Promise<void>

  /** whether the phone's location service is on at all */
  locationService: boolean
  /** Rejects if the position can't be found. If the system only refuses to be asked so often, the last one will do. */
  getPosition: () => Promise<Position>
  /** Shows a place in the phone's map app. */
  openMap: (place: Position & { name: string }) => Promise<void>

  /** Pays with a payment app. Resolves when that app says that it was paid, and rejects otherwise; the back end has the last word. */
  requestPayment: (provider: PaymentProvider, order: OrderInfo) => Promise<void>

  /** Prepares the one-click sign-in with the key of this app; only called after consent to the privacy policy, as is `startPush`. */
  setUpOneClick: (authorisation: string) => void
  /**
   * Opens the one-click sign-in over the app, and closes it before it resolves. It shows the number of the SIM card, the
   * agreements, which the customer has to accept, a way to close it, and "其他方式登录" for another way to sign in.
   */
  getNumberToken: (agreements: { name: string, address: string }[]) => Promise<NumberToken>
  /** Resolves with undefined if the customer cancels. */
  signInWithApple: () => Promise<AppleAccount | undefined>
  /** Resolves with a code that the back end exchanges for the account, or undefined if the customer cancels. */
  signInWithWechat: () => Promise<string | undefined>

  /**
   * Asks for the permission to notify, and starts the push client; `hear` gets each notification, also the one that started
   * the app. Resolves with the phone's push id.
   */
  startPush: (hear: (notification: PushNotification) => void) => Promise<string>
  /** Removes the number that notifications have put on the app's icon. */
  clearBadge: () => void

  /** Lets the customer send a card into a WeChat chat; false if he surely didn't. */
  shareCard: (card: SharedCard) => Promise<boolean>
  /** Opens another app, by an address or, on Android, by its package name; rejects if it isn't installed. */
  openApp: (target: string) => Promise<void>
  /** Opens a WeChat mini-program by its original id; rejects if it can't. */
  openMiniProgram: (id: string, path: string) => Promise<void>

  /** Lets the customer take or choose up to `count` pictures; none if he cancels. HEIC must be converted, to JPEG for example. */
  choosePictures: (count: number, source: 'camera' | 'album' | 'any') => Promise<File[]>
  /** Saves a picture to the album under a file name; rejects if it can't. */
  savePicture: (picture: Blob, name: string) => Promise<void>

  /** Installs a new version of the app; rejects with an `Error` whose message customers can read. Absent where a store or the network brings new versions. */
  install?: (file: Blob) => Promise<void>
  /**
   * Calls `hear` when the server has a newer release, which a reload will show; only the last `hear` is called. The shell can
   * tell by the `etag` of the app's address, which it asks for whenever the customer comes back.
   */
  onUpdateReady?: (hear: () => void) => void
  /** Leaves the app, which may keep running in the background. */
  quit: () => void
}

declare global {
  interface Window {
    /** set by the phone shell before the app starts */
    phone?: Phone
  }
}

/** The phone that the app runs on. */
// eslint-disable-next-line import/no-mutable-exports
export let phone: Phone

/** Sets the phone; to be called before the first page opens. */
export function takePhone(taken: Phone): void { phone = taken }

export type Permission = 'location' | 'phone' | 'camera' | 'album' | 'notification'

/** A point in GCJ-02. */
export interface Position { latitude: number, longitude: number }

export type PaymentProvider = 'wxpay' | 'alipay'

/** The fields under which WeChat Pay takes an order; Alipay takes one signed text. */
export type OrderInfo = string | {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

/** What lies in a chat and opens a page of the app. */
export interface SharedCard {
  title: string
  /** its address */
  picture?: string
  /** route and query */
  path: string
}

/** A notification as the push client delivers it. */
export interface PushNotification {
  notificationEventType: 'notificationArrived' | 'notificationOpened'
  extras?: { url_intentIos?: string, url_intentAndroid?: string }
}

/** How a one-click sign-in ended: with a token for the phone's own number; left; with the wish for another way; or no number could be had. */
export type NumberToken = { code: '600000', token: string } | { code: 'closed' | 'other' | 'failed' }

/** What the phone says of the Apple account that its owner signs in with. */
export interface AppleAccount { openId: string, identityToken: string }

/**
 * All that the app asks of the phone that it runs on. What the phone knows is read whenever it is needed, so getters
 * serve. Every promise comes to an end, also when the person just goes away, and rejects only where that is said.
 */
export interface Phone {
  platform: 'ios' | 'android'
  brand: string
  model: string
  network: 'wifi' | 'mobile'
  /** of the installed package: what people call it, "3.7.4", and the number that grows with each */
  appVersion: string
  versionCode: number
  /** absent where nobody can tell */
  wechatInstalled?: boolean

  /** `denied`: only the system's settings help */
  permissions: Record<Permission, 'ask' | 'granted' | 'denied'>
  /** Lets the system ask the person; his answer then stands in `permissions`. */
  askPermission: (permission: Permission) => Promise<void>
  /** Opens the system's settings, of the app or of the location service, until the person comes back. */
  openSettings: (what: Permission | 'locationService') => Promise<void>

  /** the location service is on, for whichever app */
  locationService: boolean
  /** Rejects when there is no position to be had. */
  getPosition: () => Promise<Position>
  /** Shows a place in the phone's map app. */
  openMap: (place: Position & { name: string }) => Promise<void>

  /** Hands an order to a payment app. Resolves when that says that it is paid; a payment that failed or was left rejects. */
  requestPayment: (provider: PaymentProvider, order: OrderInfo) => Promise<void>

  /** Prepares the one-click sign-in with the authorisation of this app. Like the push client, it waits for consent to the privacy policy. */
  setUpOneClick: (authorisation: string) => void
  /** Shows the one-click sign-in with the number of the SIM card, and the agreements that its owner accepts by it. */
  getNumberToken: (agreements: { name: string, address: string }[]) => Promise<NumberToken>
  /** Resolves with nothing when the person leaves. */
  signInWithApple: () => Promise<AppleAccount | undefined>
  /** The same, with the code that the back end exchanges for the account. */
  signInWithWechat: () => Promise<string | undefined>

  /** Starts the push client, which hands over what arrives, also what has started the app. Resolves with the id of this phone, rejects when there is no client. */
  startPush: (hear: (notification: PushNotification) => void) => Promise<string>
  /** The number on the app's icon; 0 takes it away. */
  setBadge: (count: number) => void

  /** Lets the person send a card of the chain's mini-program into a WeChat chat; true when it was sent. */
  shareCard: (card: SharedCard) => Promise<boolean>
  /** Opens another app, by an address or, on Android, by the name of its package; rejects when there is no such app. */
  openApp: (target: string) => Promise<void>
  /** Opens a mini-program of WeChat, by its original id; rejects when it can't. */
  openMiniProgram: (id: string, path: string) => Promise<void>

  /** Lets the person take or choose up to so many pictures; none when nothing came of it. */
  choosePictures: (count: number, source: 'camera' | 'album' | 'any') => Promise<File[]>
  /** Puts a picture into the album, under a name with its ending; rejects when it can't. */
  savePicture: (picture: Blob, name: string) => Promise<void>

  /** Hands a package of this app to the system's installer; rejects, with what the customer reads, when it doesn't come to that. Absent where a store or the network brings new versions. */
  install?: (file: Blob) => Promise<void>
  /** Says when newer pages of the app have been fetched, which show after a reload; whoever has asked last hears it. */
  onUpdateReady?: (hear: () => void) => void
  /** Leaves the app, which may go on in the back. */
  quit: () => void
}

declare global {
  interface Window {
    /** A phone shell puts it there before the app starts. */
    phone?: Phone
  }
}

/** The phone that the app runs on. */
// eslint-disable-next-line import/no-mutable-exports
export let phone: Phone

/** Before the first page opens. */
export function takePhone(taken: Phone): void { phone = taken }

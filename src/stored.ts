import type { Route } from './pageTable'

interface Key<T> { of: 'phone' | 'member' | 'guest', form: unknown, type?: T }

/** An example value with the fields that its readers need; not needed for texts. */
type Form<T> = string extends T ? [] : [form: Part<T>]

/** About the member or his choices; deleted by a sign-out. */
function ofMember<T>(...[form = '']: Form<T>): Key<T> { return { of: 'member', form } }

/** Like `ofMember`, but a guest can choose it too and keeps it when he signs in (`common/guest.ts`). */
function ofGuest<T>(...[form = '']: Form<T>): Key<T> { return { of: 'guest', form } }

/** Kept by a sign-out. */
function ofPhone<T>(...[form = '']: Form<T>): Key<T> { return { of: 'phone', form } }

/**
 * The keys of the phone's store, each with its form; a value of another form, left by an older version, is ignored.
 * Some values are kept for good, others are passed to another page, which deletes them after reading.
 */
const keys = {
  // --- who is signed in ---
  /** token of the older back end */
  token: ofMember<string>(),
  /** token of the main back end */
  java_token: ofMember<string>(),
  /** the member's mobile number */
  userIDs: ofMember<string>(),
  userInfoData: ofMember<{ vxOpenId?: string, unionId?: string, mobile?: string }>({}),
  /** true: the account has no mobile number yet */
  isAuth: ofMember<boolean | undefined>(false),
  /** YYYY-MM-DD */
  birthday: ofMember<string>(),
  visitorId: ofMember<{ visitorId: string }>({ visitorId: '' }),
  /** the values of all `ofGuest` keys at the moment when the member's sign-in expired */
  former: ofMember<Record<string, unknown>>({}),
  sentBy: ofGuest<SentBy>({}),

  // --- the phone and its owner's consent ---
  deviceId: ofPhone<string>(),
  /** the answer to the privacy policy; absent until the customer was asked */
  privacyConsent: ofPhone<boolean>(false),
  prvCont: ofPhone<'agreePrv'>('agreePrv'),
  privateCont: ofPhone<'Onlysee'>('Onlysee'),
  /** the last day (UTC, YYYY-MM-DD) on which the customer was asked about the privacy policy */
  privatePopDate: ofPhone<string>(),

  // --- where the customer is, in GCJ-02 ---
  latitude: ofPhone<number>(0),
  longitude: ofPhone<number>(0),
  city: ofPhone<string>(),
  address: ofPhone<string>(),
  address_detail: ofPhone<string>(),
  /** 1: the customer has accepted the explanation for the position */
  locationAuth: ofPhone<0 | 1>(0),
  /** the same for camera and album */
  cameraAuth: ofPhone<1>(1),
  albumAuth: ofPhone<1>(1),
  /** 1: the same for phone calls */
  phoneCall: ofPhone<1>(1),

  // --- the store and the way of dining ---
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType: ofMember<string>(),
  /** full code of the chosen store */
  shopSn: ofMember<string>(),
  /** the store that delivers to the stored destination */
  shopId: ofMember<string>(),
  /** id of the store whose printed code the customer has scanned */
  resgisterShopId: ofPhone<number | string>(),
  /** how the menu was opened; 2: from the store picker */
  indexFlag: ofMember<number>(0),
  /** the delivery address */
  addrInfo: ofMember<import('./api/records/address').DeliveryAddress>({}),
  /** "1": it was chosen before the menu opened */
  addrIn: ofGuest<string>(),
  /** name of the place that a delivery goes to, if that isn't an address of the member */
  addressLocationInfo: ofGuest<string>(),
  /** its position in GCJ-02, as "latitude,longitude" */
  addressLocationPoint: ofGuest<string>(),
  /** a place that was searched for a subscription, with the store that delivers there */
  chooseAddrInfoZqgOrder: ofMember<import('./api/records/subscription').ServedPlace>({}),

  // --- for which mall page a store is being chosen, and the chosen store ---
  isMall: ofMember<boolean>(false),
  mallCartFlag: ofMember<boolean>(false),
  checkOrderFlag: ofMember<boolean>(false),
  oldStoreCode: ofMember<string>(),
  chooseStore: ofMember<string>(),
  orderChooseStore: ofMember<string>(),
  storeName: ofMember<string>(),
  storeCode: ofMember<string>(),
  /** m */
  storeDistance: ofMember<number>(0),
  storeHasStock: ofMember<boolean>(false),
  goodsId: ofMember<string>(),

  /** an address chosen for the mall, as JSON */
  deliveryAddress: ofMember<string>(),

  // --- carts, as JSON ---
  /** the cart as passed to the checkout */
  cartData: ofMember<string>(),
  /** the cart that menu, search and scanned codes share */
  cartDataStorage: ofGuest<string>(),

  // --- orders ---
  /** the last ten orders, newest last; a sign-out keeps those of a guest */
  placedOrders: ofMember<PlacedOrder[]>([{ since: 0 }]),
  /** the goods to refund */
  refundGoodsList: ofMember<import('./api/records/mallOrder').RefundHandover>({ goodsList: [{}] }),
  /** the group page has opened the next page, and shows again when that closes */
  clubTogetherClick: ofMember<boolean>(false),

  /** fen; a withdrawal without an answer yet, and what was available before it */
  sentWithdrawal: ofMember<{ amount: number, settledAmount: number }>({ amount: 0, settledAmount: 0 }),

  // --- the coupon that the next checkout of a kind should use: its number ---
  couponBillNoToUse: ofMember<string>(),
  couponBillNoToUseRecharge: ofMember<string>(),
  couponBillNoToUseMall: ofMember<string>(),
  /** the same by its id */
  couponIdToUseRecharge: ofMember<string>(),
  couponIdToUse: ofMember<string>(),
  couponIdToUseMall: ofMember<string>(),
  /** ms; when the customer tapped on a coupon to use it, for each kind of order */
  couponWishes: ofMember<{ store?: number, mall?: number, recharge?: number }>({}),
  /** for a recharge: yuan of the chosen coupons */
  couponPrice: ofMember<string>(),
  /** for a recharge: numbers of the chosen coupons */
  ticke: ofMember<string[]>(['']),

  /** px; height of the tasks on the home tab at the last visit */
  taskRoom: ofMember<number>(0),
  // --- a browse task: the page to look at, and the participation ---
  liulanFlag: ofMember<boolean>(false),
  globalData: ofMember<string>(),
  ajoinId: ofMember<number>(0),
  finishTime: ofMember<number>(0),
  rewardList: ofMember<import('./api/records/reward').RewardNotice[]>([{}]),

  // --- a message for the friend who gets a gift card; `chip`: index of a preset message ---
  blessing: ofMember<{ giftCardNo: string, msg: string, chip: number }>({ giftCardNo: '', msg: '', chip: 0 }),

  // --- the picture of a member's own card: uploaded part, and whole picture ---
  outPath: ofMember<string>(),
  selectedPath: ofMember<string>(),

  // --- text for the page with the rules of levels ---
  equityDescription: ofMember<{ description?: string }>({}),

  // --- what the customer has seen ---
  /** width / height of the last coupon pictures, for each of their layouts: the room that the next ones get until they are loaded */
  couponShapes: ofPhone<Record<string, number>>({}),
  animationShow: ofPhone<boolean>(false),
  /** numbers of the last orders whose prizes were shown */
  prizesSeen: ofMember<string[]>(['']),
  isLevelShowDot: ofPhone<boolean>(false),
  /** the hint that the row of amounts scrolls */
  rechargeShow: ofPhone<boolean>(false),
  noticeSetting: ofMember<{ type: string, name: string, status: boolean }[]>([{ type: '', name: '', status: false }]),
  /** the day on which the picture of the level was shown last */
  showMemberLevelTimes: ofMember<string>(),
  /** ids of the campaigns shown on the home tab, joined by "," */
  NomalPopup: ofMember<string>(),
  /** the day (UTC) on which all of them had been shown */
  nowDateNomalPopup: ofMember<string>(),
  /** the birthday (ISO) for which the pop-up was shown */
  memberBirthdayStorage: ofMember<string>(),
  /** the birthday whose coupons were opened */
  memberBirthdayGiftStorage: ofMember<string>(),
  /** set: the order list keeps its place when it shows next */
  orderListPageMark: ofMember<'orderListPage'>('orderListPage'),
  qrCodeSubmitFlag: ofPhone<boolean>(false),
  /** the day (UTC) on which a campaign of this type was shown last */
  activityType5: ofPhone<string>(),
  activityType6: ofPhone<string>(),
  activityType8: ofPhone<string>(),
  /** the hint to turn on notifications was closed, for each kind of list */
  balanceNoticeFlag: ofMember<boolean>(false),
  couponNoticeFlag: ofMember<boolean>(false),
  orderNoticeFlag: ofMember<boolean>(false),
}

export type Stored = { [K in keyof typeof keys]: typeof keys[K] extends Key<infer T> ? T : never }

export const formOf = (key: keyof Stored): unknown => keys[key].form

const keysOf = (owner: Key<unknown>['of']) => (Object.keys(keys) as (keyof Stored)[]).filter(key => keys[key].of === owner)
export const phoneKeys = keysOf('phone')
export const guestKeys = keysOf('guest')

/** Who sent the customer to the app; each field is deleted once it was used. */
export interface SentBy {
  /** the distributor, until the member is bound to him */
  acceptInviteId?: string
  /** the distributor whom the registration has named */
  registeredBy?: string
  /** the friend who invited the customer to register, until the first sign-in */
  invitation?: { inviteUserId: string, inviteActivityId: string, inviteUserName: string }
  /** the friend who showed his point card, until the customer takes one */
  inviterMobile?: string
  /** the friend who shared the goods; kept until the app ends */
  shareMobile?: string
}

/** An order of any kind, stored from the tap on. */
export interface PlacedOrder {
  /** ms; time of the tap */
  since: number
  /** absent until the back end has answered */
  orderNo?: string
  /** what was sent; absent for a recharge, and for orders that were only paid on this phone */
  sent?: SentOrder
  /** placed by a guest, and still shown in the order tab; no member's order list has it */
  guest?: boolean
  /** for a recharge: the query of its result page; with `orderNo` only if there are gifts */
  result?: import('./shell/route').QueryInput
  /** for a recharge: number of the order that it pays */
  pays?: string
  /** ms; until then a lost order may still appear; absent after an answer */
  until?: number
  /** the payment app that was opened, unless it is known that nothing was paid */
  app?: import('./shell/phone').PaymentProvider
  /** paid by the app's report, or from the balance; the back end may not know it yet. "seen": a page has told the customer */
  paid?: boolean | 'seen'
  /** nothing more to show: the result was seen, the order never appeared, or the customer has dismissed it */
  settled?: boolean
}

/** A record with only some of its fields. */
type Part<T> = { [K in keyof T]?: Part<T[K]> }

export interface SentOrder {
  /** the page that shows the order */
  route: Route
  /** fen */
  amount: number
  /** fen to recharge first */
  recharge?: number
  /** the fields by which the order's record can be recognised: goods, store, address */
  record: Part<import('./api/records/order').OrderDetail> | Part<import('./api/records/mallOrder').MallOrder>
  /** other choices, such as a booked time or a remark; an order that differs in them is a new one */
  wishes?: unknown[]
  /** placed at a checkout where coupons can be used */
  takesCoupons?: boolean
  /** id of the copy of the menu's cart */
  cart?: string
  /** lines that the mall cart must lose once the order is placed */
  mallCart?: { cartsId: string, mallCartsDetailBOList: { skuCode: string }[] }
}

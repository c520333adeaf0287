import type { Route } from './pageTable'

interface Key<T> { of: 'phone' | 'member' | 'guest', form: unknown, type?: T }

/** An example, with the fields on which its readers rely; texts need none. */
type Form<T> = string extends T ? [] : [form: Part<T>]

/** Says something of the member, or of what he has chosen: signing out removes it. */
function ofMember<T>(...[form = '']: Form<T>): Key<T> { return { of: 'member', form } }

/** The same, but a guest may choose it too, who keeps it when he signs in (`common/guest.ts`). */
function ofGuest<T>(...[form = '']: Form<T>): Key<T> { return { of: 'guest', form } }

/** Stays on the phone, whoever is signed in. */
function ofPhone<T>(...[form = '']: Form<T>): Key<T> { return { of: 'phone', form } }

/**
 * What the phone's key-value store holds, by key, each in one form: what an older version has left in another
 * one isn't read. Some of it outlives the app; the rest travels to another page, which removes it when it has read it.
 */
const keys = {
  // --- who is signed in ---
  /** tokens of the older and of the main back end */
  token: ofMember<string>(),
  java_token: ofMember<string>(),
  /** the member's mobile number */
  userIDs: ofMember<string>(),
  userInfoData: ofMember<{ vxOpenId?: string, unionId?: string, mobile?: string }>({}),
  /** true: the account has no mobile number yet */
  isAuth: ofMember<boolean | undefined>(false),
  /** YYYY-MM-DD */
  birthday: ofMember<string>(),
  visitorId: ofMember<{ visitorId: string }>({ visitorId: '' }),
  /** what lay in the keys of guests when his sign-in was found to have expired */
  former: ofMember<Record<string, unknown>>({}),
  sentBy: ofGuest<SentBy>({}),

  // --- the phone and its owner's consent ---
  deviceId: ofPhone<string>(),
  /** his answer to the privacy policy, once he has been asked */
  privacyConsent: ofPhone<boolean>(false),
  prvCont: ofPhone<'agreePrv'>('agreePrv'),
  privateCont: ofPhone<'Onlysee'>('Onlysee'),
  /** the last day (UTC, YYYY-MM-DD) on which the customer was asked about the privacy policy */
  privatePopDate: ofPhone<string>(),
  isAssociation: ofPhone<boolean>(false),

  // --- where the customer is, in GCJ-02 ---
  latitude: ofPhone<number>(0),
  longitude: ofPhone<number>(0),
  city: ofPhone<string>(),
  address: ofPhone<string>(),
  address_detail: ofPhone<string>(),
  /** 1: the explanation of why the app asks for the position was accepted */
  locationAuth: ofPhone<0 | 1>(0),
  /** the same for camera and album */
  cameraAuth: ofPhone<1>(1),
  albumAuth: ofPhone<1>(1),
  /** 1: so was the one for calls */
  phoneCall: ofPhone<1>(1),

  // --- the store and the way of dining ---
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType: ofMember<string>(),
  /** full code of the chosen store */
  shopSn: ofMember<string>(),
  shopId: ofMember<string>(),
  /** id of the store whose printed code brought the customer */
  resgisterShopId: ofPhone<number | string>(),
  /** how the menu was opened; 2 by a choice in the store picker */
  indexFlag: ofMember<number>(0),
  /** 1: the menu shows the nearby stores once */
  openPop: ofMember<1>(1),
  /** delivery address, and "1" when it was chosen before the menu opened */
  addrInfo: ofMember<import('./api/records/address').DeliveryAddress>({}),
  addrIn: ofGuest<string>(),
  /** the place that a delivery goes to instead, as it is called */
  addressLocationInfo: ofGuest<string>(),
  /** a place found for a subscription, with the store that delivers there */
  chooseAddrInfoZqgOrder: ofMember<import('./api/records/subscription').ServedPlace>({}),

  // --- a store picked for the mall ---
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
  /** from the menu to the checkout */
  cartData: ofMember<string>(),
  /** the cart that menu, search and scan fill */
  cartDataStorage: ofGuest<string>(),

  // --- orders ---
  /** the last ten, the newest last */
  placedOrders: ofMember<PlacedOrder[]>([{ since: 0 }]),
  /** what is to be paid back: everything, or the first line alone */
  refundGoodsList: ofMember<import('./api/records/mallOrder').RefundHandover>({ goodsList: [{}] }),
  /** the next page to close was opened by the group page, to which it goes back */
  clubTogetherClick: ofMember<boolean>(false),

  /** fen: a withdrawal that was sent and not answered yet, and what could be withdrawn before it */
  sentWithdrawal: ofMember<{ amount: number, settledAmount: number }>({ amount: 0, settledAmount: 0 }),

  // --- a coupon that the next checkout of a kind is to use, by its bill number ---
  couponBillNoToUse: ofMember<string>(),
  couponBillNoToUseRecharge: ofMember<string>(),
  couponBillNoToUseMall: ofMember<string>(),
  /** by its id */
  couponIdToUseRecharge: ofMember<string>(),
  couponIdToUse: ofMember<string>(),
  couponIdToUseMall: ofMember<string>(),
  /** chosen for a recharge: yuan in all, and their bill numbers */
  couponPrice: ofMember<string>(),
  ticke: ofMember<string[]>(['']),

  // --- a browse task: the page to be looked at, and what it is for ---
  liulanFlag: ofMember<boolean>(false),
  globalData: ofMember<string>(),
  ajoinId: ofMember<number>(0),
  finishTime: ofMember<number>(0),
  rewardList: ofMember<import('./api/records/reward').RewardNotice[]>([{}]),

  // --- words for the friend who is to get a gift card; `chip`: index of the preset ones ---
  blessing: ofMember<{ giftCardNo: string, msg: string, chip: number }>({ giftCardNo: '', msg: '', chip: 0 }),

  // --- the face of a member's own card: what was uploaded, and the whole picture that it was cut from ---
  outPath: ofMember<string>(),
  selectedPath: ofMember<string>(),

  // --- from the level page to its guide ---
  equityDescription: ofMember<{ description?: string }>({}),

  // --- seen already, or still to be shown ---
  animationShow: ofPhone<boolean>(false),
  /** numbers of the orders whose prizes were shown last */
  prizesSeen: ofMember<string[]>(['']),
  isLevelShowDot: ofPhone<boolean>(false),
  /** the hint that there are more amounts to recharge than can be seen */
  rechargeShow: ofPhone<boolean>(false),
  noticeSetting: ofMember<{ type: string, name: string, status: boolean }[]>([{ type: '', name: '', status: false }]),
  /** the day on which the level-up was shown last */
  showMemberLevelTimes: ofMember<string>(),
  /** ids of the campaigns shown on the home tab, joined by ","; the day (UTC) on which none was left */
  NomalPopup: ofMember<string>(),
  nowDateNomalPopup: ofMember<string>(),
  /** the birthday (ISO) that was celebrated, and the one whose coupons were looked at */
  memberBirthdayStorage: ofMember<string>(),
  memberBirthdayGiftStorage: ofMember<string>(),
  /** set while the order list is to stay as it is at its next show */
  orderListPageMark: ofMember<'orderListPage'>('orderListPage'),
  qrCodeSubmitFlag: ofPhone<boolean>(false),
  /** the day (UTC) on which a campaign of this type was offered last */
  activityType5: ofPhone<string>(),
  activityType6: ofPhone<string>(),
  activityType8: ofPhone<string>(),
  /** the invitation to turn notices on, above a list of this kind, was answered */
  balanceNoticeFlag: ofMember<boolean>(false),
  couponNoticeFlag: ofMember<boolean>(false),
  orderNoticeFlag: ofMember<boolean>(false),
}

export type Stored = { [K in keyof typeof keys]: typeof keys[K] extends Key<infer T> ? T : never }

export const formOf = (key: keyof Stored): unknown => keys[key].form

const keysOf = (owner: Key<unknown>['of']) => (Object.keys(keys) as (keyof Stored)[]).filter(key => keys[key].of === owner)
export const phoneKeys = keysOf('phone')
export const guestKeys = keysOf('guest')

/** Who has sent the customer here, each until that has counted for something. */
export interface SentBy {
  /** the distributor, until the back end has answered to the binding; `registeredBy`: the registration has named him */
  acceptInviteId?: string
  registeredBy?: string
  /** the friend whose card invites to register, until the first sign-in */
  invitation?: { inviteUserId: string, inviteActivityId: string, inviteUserName: string }
  /** the friend who has shown his point card, until one is taken */
  inviterMobile?: string
  /** who has shared the goods that are looked at, as long as the app runs */
  shareMobile?: string
}

/** An order of any kind, from the tap on: what was sent, and what is known of it since. */
export interface PlacedOrder {
  /** ms */
  since: number
  /** nothing while the back end has not answered */
  orderNo?: string
  /** nothing for a recharge, nor for what was only paid on this phone */
  sent?: SentOrder
  /** of a recharge: what its result page is opened with; `orderNo` only where there are gifts */
  result?: import('./shell/route').QueryInput
  /** of a recharge: number of the order that it pays */
  pays?: string
  /** ms; without an answer it is waited for until then; nothing once it was refused, though it may have been made all the same */
  until?: number
  /** the payment app that was opened for it, unless it is known to have taken nothing */
  app?: import('./shell/phone').PaymentProvider
  /** that app says so, or the balance has paid with the order; the back end may not have heard of it yet */
  paid?: boolean
  /** its end was shown, it never came, or the customer wants no more of it */
  settled?: boolean
}

/** What is known of a record. */
type Part<T> = { [K in keyof T]?: Part<T[K]> }

export interface SentOrder {
  /** the page that shows it */
  route: Route
  /** fen */
  amount: number
  /** fen that are recharged to pay it */
  recharge?: number
  /** what its own record will say of it: goods, store, address */
  record: Part<import('./api/records/order').OrderDetail> | Part<import('./api/records/mallOrder').MallOrder>
  /** what makes the next one another order besides, such as a booked time or a remark */
  wishes?: unknown[]
  /** id of the copy of the menu's cart that it was made of */
  cart?: string
  /** what is to leave the cart of the mall once there is an order */
  mallCart?: { cartsId: string, mallCartsDetailBOList: unknown[] }
}

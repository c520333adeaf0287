import type { Route } from './pageTable'

/**
 * What the phone's key-value store holds, by key. Some of it outlives the app; the rest travels to
 * another page, which removes it when it has read it.
 */
export interface Stored {
  // --- who is signed in ---
  /** tokens of the older and of the main back end */
  token: string
  java_token: string
  /** the member's mobile number */
  userIDs: string
  userInfoData: { vxOpenId?: string, unionId?: string, mobile?: string, member_level?: number | '' }
  /** true: the account has no mobile number yet */
  isAuth: boolean | undefined
  /** YYYY-MM-DD */
  birthday: string
  birthdayFlag: boolean
  memberLevel: number
  totalList: { balance: number | '-', integralAble: number | '-', couponSum: number | '-' }
  visitorId: { visitorId: string }

  // --- the phone and its owner's consent ---
  deviceId: string
  prvCont: 'agreePrv'
  privateCont: 'Onlysee'
  /** the last day (UTC, YYYY-MM-DD) on which the customer was asked about the privacy policy */
  privatePopDate: string
  isAssociation: boolean

  // --- where the customer is, in GCJ-02 ---
  latitude: number
  longitude: number
  city: string
  address: string
  address_detail: string
  /** 1: the explanation of why the app asks for the position was accepted */
  locationAuth: 0 | 1
  /** the same for camera and album */
  cameraAuth: 1
  albumAuth: 1
  /** 1: so was the one for calls */
  phoneCall: 1

  // --- the store and the way of dining ---
  /** "1" take-away, "2" dine-in, "3" delivery */
  orderType: string
  /** full code of the chosen store */
  shopSn: string
  shopId: string
  /** id of the store whose printed code brought the customer */
  resgisterShopId: number | string
  /** how the menu was opened; 2 by a choice in the store picker */
  indexFlag: number
  /** 1: the menu shows the nearby stores once */
  openPop: 1
  /** delivery address, and "1" when it was chosen before the menu opened */
  addrInfo: import('./api/records/address').DeliveryAddress
  addrIn: string
  /** the place that a delivery goes to instead, as it is called */
  addressLocationInfo: string
  /** a place found for a subscription, with the store that delivers there */
  chooseAddrInfoZqgOrder: import('./api/records/subscription').ServedPlace
  /** 1: the address for a prize has just been saved */
  lottery: 1

  // --- a store picked for the mall ---
  isMall: unknown
  mallCartFlag: unknown
  checkOrderFlag: unknown
  oldStoreCode: string
  chooseStore: string
  orderChooseStore: string
  storeName: string
  storeCode: string
  /** m */
  storeDistance: number
  storeHasStock: boolean
  goodsId: string

  /** an address chosen for the mall, as JSON */
  deliveryAddress: string

  // --- carts, as JSON ---
  /** from the menu to the checkout */
  cartData: string
  /** from the menu to its search and back */
  cartDataInfo: string
  /** the unfinished cart of one store; who orders it removes it */
  cartDataStorage: string

  // --- orders ---
  /** sent last; until its page was opened, the menu and the home tab lead there, and it isn't ordered again */
  placedOrder: PlacedOrder
  /** what is to be paid back: everything, or the first line alone */
  refundGoodsList: import('./api/records/mallOrder').RefundHandover
  /** the next page to close was opened by the group page, to which it goes back */
  clubTogetherClick: boolean

  // --- a coupon that the next checkout of a kind is to use, by its bill number ---
  couponBillNoToUse: string
  couponBillNoToUseRecharge: string
  couponBillNoToUseMall: string
  /** by its id */
  couponIdToUseRecharge: string
  couponIdToUse: string
  couponIdToUseMall: string
  /** chosen for a recharge: yuan in all, and their bill numbers */
  couponPrice: string
  ticke: string[]

  /** recharges until they have failed or their gifts were handed out */
  rechargesWaiting: WaitingRecharge[]

  // --- a browse task: the page to be looked at, and what it is for ---
  liulanFlag: unknown
  globalData: string
  ajoinId: number | string
  finishTime: unknown
  rewardList: unknown[]
  /** the page to be shared for a task, and the task that the page about tasks shows */
  fxUrl: string
  joinId: number | string

  // --- from the level page to its guide ---
  equityDescription: { description?: string }

  // --- seen already, or still to be shown ---
  animationShow: boolean
  /** numbers of the orders whose prizes were shown last */
  prizesSeen: string[]
  isLevelShowDot: boolean
  /** the hint that there are more amounts to recharge than can be seen */
  rechargeShow: boolean
  noticeSetting: { type: string, name: string, status: boolean }[]
  /** the day on which the level-up was shown last */
  showMemberLevelTimes: string
  /** ids of the campaigns shown on the home tab, joined by ","; the day (UTC) on which none was left */
  NomalPopup: string
  nowDateNomalPopup: string
  /** the birthday (ISO) that was celebrated, and the one whose coupons were looked at */
  memberBirthdayStorage: string
  memberBirthdayGiftStorage: string
  /** set while the order list is to stay as it is at its next show */
  orderListPageMark: 'orderListPage'
  qrCodeSubmitFlag: boolean
  inviteUserId: string
  inviteActivityId: string
  [day: `activityType${string}`]: string
  /** the invitation to turn notices on was answered */
  [above: `${string}NoticeFlag`]: boolean
}

export interface WaitingRecharge {
  orderNo: string
  /** what its result page is opened with; `orderNo` only where there are gifts */
  result: import('./shell').QueryInput
}

/** An order of any kind, from the tap on. */
export interface PlacedOrder {
  /** the page that shows it */
  route: Route
  shopName?: string
  /** fen */
  amount: number
  /** tells it from others of the same amount, if there can be any */
  goods?: string
  /** ms */
  since: number
  /** number of the one sent before it */
  before?: string
  /** nothing while the back end has not answered */
  orderNo?: string
  opened?: boolean
}

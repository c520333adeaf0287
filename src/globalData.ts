import type { VersionPolicy } from '@/api/records/app'
import type { AudioPlayer } from '@/shell/audio'
import type { PlacedOrder } from '@/stored'
import { reactive } from 'vue'

/** An absent text or number: nothing has been scanned, taken or said. */
type Maybe<T> = T | '' | undefined

/** What stays, whoever is signed in. */
function ofPhone() {
  return {
    /** clears at the first answer that says "not signed in"; the sign-in page sets it again */
    isJumpLogin: true,

    /** client kind; 3 is the phone app */
    systemType: '' as Maybe<number>,
    isIos: false,
    osName: '',
    isIphoneX: false,
    /** twice the height that the system reports */
    statusBarHeight: undefined as number | undefined,
    version: '1.0.0',
    blackBox: '',

    /** version policy; 2 is a forced update, 1 an optional one */
    needUpdate: undefined as boolean | undefined,
    hotUpdata: {} as VersionPolicy,
    updateType: 2,
    /** a newer version is being fetched, and how far that is, in percent */
    ifDownload: false,
    schedule: 0,

    /** full code and id of the remembered store */
    shopSn: '' as Maybe<string>,
    shopId: '' as Maybe<string>,

    /** what the launch or a scanned code brought */
    promotionChannel: '' as Maybe<string>,
    activityType: '' as Maybe<string>,
    activityId: '' as Maybe<string | number>,
    outChannel: '' as Maybe<string>,
    termQd: '' as Maybe<string>,
    exchangeCode: '' as Maybe<string>,
    lotteryCode: '' as Maybe<string>,
    lotteryId: '' as Maybe<string>,
    qrType: '' as Maybe<string>,
    charitableCode: '' as Maybe<string>,
    diyPageCId: '' as Maybe<string>,
    diyPageCType: '' as Maybe<string>,
    outItemId: '' as Maybe<string>,
    goodsId: '' as Maybe<string>,
    code: '',

    /** a menu shared by a friend, still to be applied while `shareInitFlg` is set */
    shareType: '' as Maybe<string>,
    shareId: '' as Maybe<string>,
    shareIndex: 1 as Maybe<string | number>,
    shareInitFlg: false,
    shareChangeFlg: false,

    /** "1": a friend's invitation has opened the home tab */
    inviteFlag: '' as Maybe<string>,
    /** the referral site */
    distributionLink: '',
    cloudStoreLink: '',

    /** registration: 10 on iOS, 9 on Android; the register gift; the point card that invited */
    registerType: '' as Maybe<number>,
    registerId: '' as Maybe<string>,
    /** a sign-in came to nothing, as far as is known, and may have made a member all the same */
    signInLost: false,
    /** whose gift was shown last */
    registerShown: '' as Maybe<string>,
    cardDetailId: '' as Maybe<string>,
    isPopupAuth: true,
    privatePageShowFlag: false,
    /** the privacy policy that the customer has read or answered since the start */
    readPolicy: '' as Maybe<number>,
    /** prices and levels of the upgraded membership are shown */
    isUpgraded: false,

    /** background music of campaign pages, which ends when the app goes to the back (`common/music.ts`) */
    innerAudioContext: '' as '' | AudioPlayer,
    isPaused: true,
  }
}

/** What says something of the member, or of what he is doing: signing out forgets it. */
function ofMember() {
  return {
    /** sign-in tokens, copied from the phone's store */
    token: '',
    java_token: '',
    /** the main token that the back end no longer takes for a member's */
    refusedToken: '',
    /** what it said then, or of nobody being signed in */
    refusal: '',
    isTripartiteApple: false,
    tripartiteOpenId: '',
    userId: '' as Maybe<string | number>,
    /** the distributor to whom he is being bound */
    binding: '' as Maybe<string>,
    /** a running browse task: when it was taken (ms) and how many seconds it takes */
    startTime: null as number | null,
    finishTime: null as number | null,
    lookUrl: '',
    isReward: false,
    /** an order was created: the checkout skips its reloads when shown again */
    orderSubmitEndFlg: false,
    /** the last orders, as the phone's store keeps them */
    placedOrders: undefined as PlacedOrder[] | undefined,
    /** what was won with the energy bill, for which an address may be chosen */
    prizeType: undefined as number | undefined,
    prizeName: '' as Maybe<string>,
    /** bill numbers of the coupons that he has come to use, by the keys that have named them: until an order has used them, or he chooses otherwise */
    couponsToUse: {} as { couponBillNoToUse?: string, couponBillNoToUseMall?: string },
    /** numbers of the payments in stores whose results were shown */
    shownPayments: [] as string[],
    /** number of the recharge whose result was shown last */
    shownRecharge: '',
    isBuy: false,
    /** the page of an order in a group was left, and has not been shown since */
    collageOrderBack: false,
    /** the change of the mall cart that was sent last, until it is answered */
    mallCartChange: undefined as Promise<unknown> | undefined,
  }
}

const defaults = () => ({ ...ofPhone(), ...ofMember() })

/** The app-wide state. It lives as long as the app runs; what must survive a restart is stored. */
export const globalData = reactive(defaults())

/** Sets several fields at once; a misspelt one doesn't compile, as it would with Object.assign. */
export function setGlobalData(fields: Partial<typeof globalData>): void {
  Object.assign(globalData, fields)
}

/** Forgets the member. */
export function forgetMember(): void {
  Object.assign(globalData, ofMember())
}

export function resetGlobalData(): void {
  Object.assign(globalData, defaults())
}

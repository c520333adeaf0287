import type { VersionPolicy } from '@/api/records/app'
import type { AudioPlayer } from '@/shell/audio'
import type { PlacedOrder } from '@/stored'
import { reactive } from 'vue'

/** A text or number that may be empty. */
type Maybe<T> = T | '' | undefined

/** Fields that a sign-out keeps. */
function ofPhone() {
  return {
    /** false after a refused token, until the sign-in page sets it again */
    isJumpLogin: true,

    /** client kind; 3 is the phone app */
    systemType: '' as Maybe<number>,
    isIos: false,
    /** twice the height that the system reports */
    statusBarHeight: undefined as number | undefined,
    version: '1.0.0',
    blackBox: '',

    /** the version policy; `updateType` 2: forced update, 1: optional */
    needUpdate: undefined as boolean | undefined,
    hotUpdata: {} as VersionPolicy,
    updateType: 2,
    /** a new version is being downloaded */
    ifDownload: false,
    /** progress of the download, in percent */
    schedule: 0,

    /** full code of the last used store */
    shopSn: '' as Maybe<string>,
    /** its id */
    shopId: '' as Maybe<string>,

    /** the channel and campaign from the launch or a scanned code */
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

    /** the part of a menu that a friend has shared; shown while `shareInitFlg` is set */
    shareType: '' as Maybe<string>,
    shareId: '' as Maybe<string>,
    shareIndex: 1 as Maybe<string | number>,
    shareInitFlg: false,
    shareChangeFlg: false,

    /** "1": the home tab was opened by a friend's invitation */
    inviteFlag: '' as Maybe<string>,
    /** addresses of the distributors' site */
    distributionLink: '',
    cloudStoreLink: '',

    /** for a registration: 10 on iOS, 9 on Android */
    registerType: '' as Maybe<number>,
    /** id of the register gift */
    registerId: '' as Maybe<string>,
    /** a sign-in got no answer, so the customer may have been registered */
    signInLost: false,
    /** id of the register gift shown last */
    registerShown: '' as Maybe<string>,
    /** the point card that the customer was invited to, taken after his sign-in */
    cardDetailId: '' as Maybe<string>,
    privatePageShowFlag: false,
    /** id of the privacy policy that the customer has read or answered since the start */
    readPolicy: '' as Maybe<number>,
    /** shows prices and levels of the new membership */
    isUpgraded: false,

    /** background music of campaign pages, see `common/music.ts` */
    innerAudioContext: '' as '' | AudioPlayer,
    isPaused: true,
  }
}

/** Fields about the member, which a sign-out resets. */
function ofMember() {
  return {
    /** tokens, copied from the phone's store */
    token: '',
    java_token: '',
    /** mobile number of the member whose tokens these are */
    mobile: '',
    /** the main token, if the back end has refused it */
    refusedToken: '',
    /** the message of that refusal */
    refusal: '',
    isTripartiteApple: false,
    tripartiteOpenId: '',
    userId: '' as Maybe<string | number>,
    /** id of the distributor to whom the member is being bound */
    binding: '' as Maybe<string>,
    /** a running browse task: start in ms */
    startTime: null as number | null,
    /** seconds that the browse task takes */
    finishTime: null as number | null,
    isReward: false,
    /** an order was placed, so the checkout doesn't load again when it shows */
    orderSubmitEndFlg: false,
    /** the last orders, a copy of those in the phone's store */
    placedOrders: undefined as PlacedOrder[] | undefined,
    /** the prize of the energy bill, whose address may be chosen */
    prizeType: undefined as number | undefined,
    prizeName: '' as Maybe<string>,
    /** numbers of coupons that the member came to use, by the keys of the phone's store; kept until his next order or another choice */
    couponsToUse: {} as Partial<Record<'couponBillNoToUse' | 'couponBillNoToUseMall' | 'couponBillNoToUseRecharge', string>>,
    /** numbers of the store payments whose result was shown */
    shownPayments: [] as string[],
    /** numbers of the recharges whose result was shown */
    shownRecharges: [] as string[],
    /** the page of a group's order was closed, and wasn't opened since */
    collageOrderBack: false,
    /** resolves when the last change of the mall cart is saved */
    mallCartChange: undefined as Promise<unknown> | undefined,
  }
}

const defaults = () => ({ ...ofPhone(), ...ofMember() })

/** The app-wide state, lost when the app ends. What must survive is in the phone's store. */
export const globalData = reactive(defaults())

/** Sets several fields; unlike `Object.assign`, doesn't compile with a misspelt one. */
export function setGlobalData(fields: Partial<typeof globalData>): void {
  Object.assign(globalData, fields)
}

/** Resets all fields about the member. */
export function forgetMember(): void {
  Object.assign(globalData, ofMember())
}

export function resetGlobalData(): void {
  Object.assign(globalData, defaults())
}

import type { InviteGiftActivity, InviteRecordList } from './records/invitation'
import type { PageResult } from './types'
import type { Area, CurrentCity, DeliveryAddress } from '@/api/records/address'
import type { VersionPolicy } from '@/api/records/app'
import type { DecoratedPopup, DecorationPage } from '@/api/records/decoration'
import type { EquityCouponPool, GrowthRecord, LevelEquityConfig, MemberInfo } from '@/api/records/level'
import type { CachedUser, CollectRecord, HomeUserBar, MemberActivity, PrivacyPolicyState, ServiceMember, UserProfile, UserSummary } from '@/api/records/member'
import type { OrderDetail, PayParams } from '@/api/records/order'
import type { RepayRequest, UnpaidRequest } from '@/api/records/ordering'
import type { RefundApplication } from '@/api/records/pack'
import type { BalanceOrderDetail, BalanceTransaction, FriendShipCard, FriendShipCardRecord, PointsDetailEntry } from '@/api/records/purse'
import type { PayGiftActivity } from '@/api/records/reward'
import type { StoreInfo } from '@/api/records/store'
import type { GrantedRechargeAward, RechargeGift, RechargeTier } from '@/api/records/wallet'
import { withAhead } from './ahead'
import { get, post, put } from './endpoint'

// --- Sign-in and registration ---

/** Sends the SMS sign-in code to a mobile number. */
export const sendCode = post('/corvel/public/sms/getMobileCaptcha')
/** Picture captcha of the SMS sign-in page (Base64 PNG and its request id). */
export const getImageCaptcha = post<{ captcha: string, requestId: string }>('/corvel/public/sms/getImageCaptcha')
/** Sends an SMS code from the code-entry page. */
export const getMobileCaptchaBySvcWeixin = post('/corvel/public/sms/getMobileCaptchaBySvcWeixin')
/** Checks the SMS code of a mobile number. */
export const checkVerificationNew = post<boolean>('/corvel/public/sms/checkVerificationNew?mobile={mobile}&verification={verification}', {
  fixed: { isJava: true },
})
/** Signs in or registers with an Apple account. */
export const iosRegisterAPI = post('/corvel/user/iosRegister')
/** Signs in or registers with a WeChat account. */
export const wechatRegisterAPI = post('/corvel/user/wechatRegister')
export const register = post('/corvel/user/newRegister')
/** Unbinds the mobile number from the account; callers then remove the stored tokens. */
export const unBind = post('/corvel/user/unbindMobile')
/** Renews a legacy token. */
export const autoLogin = post('/Login/getNewToken', { legacy: true })

// --- User records ---

/** The user's `UserProfile`; the usual sign-in check: a guest has no `mobile`. */
export const getbaseUserInfo = get<Partial<UserProfile>>('/corvel/user/get', { none: {} })
/** The user's `UserSummary`; a guest has an empty one. */
export const getUserInfo = post<UserSummary>('/corvel/user/getUserInfo/V2', { none: { user: {} } })
/** The cached user (`CachedUser`); signed in when it has a `mobile`. */
export const getRedisByUserInfo = post<CachedUser>('/corvel/user/getRedisByUserInfo', { reads: true })
/** The user record for a `mobile`, for the customer-service chat link. */
export const getUserInfoAPI = get<ServiceMember>('/corvel/user/service/getUserInfo')
/** The member bar of the home page. */
export const getUserInfoBar = get<HomeUserBar>('/corvel/user/getHomePageUserData/V2', { reads: true })
/** The profile for the settings page. */
export const getUserInfoSetting = get<{ user: UserProfile, modifyBirthday?: boolean }>('/corvel/user/getUserInfoSetting', { reads: true })
/** Saves profile fields (nickname, full name, gender, birthday, e-mail, residence, picture). */
export const userInfoEdit = post('/corvel/user/update')
/** Questionnaire eligibility; `data` true means not eligible. */
export const isExistMobile = get<boolean>('/corvel/user/isExistMobile')
/** Submits the questionnaire (birthday, sex, name). */
export const userCollect = post('/corvel/user/userCollect')

// --- Balance, points and growth ---

/** The stored balance; callers treat code 402 as a balance of 0 or "-". */
export const getBalance = get<{ balance: number }>('/corvel/user/balance/getBalance', { reads: true })
/** The balance shown on the my page and the pay code. */
export const getUserLogOnBalanceAPI = get<{ balance?: number }>('/corvel/user/getUserLogOnBalance')
/** Stored-value transactions. */
export const getTransactionDetails = get<BalanceTransaction[]>('/corvel/user/balance/getTransactionDetails', { none: [] })
/** One stored-value consumption record (`orderId`, `store`). */
export const getAPPORDERDETAIL = get<BalanceOrderDetail>('/corvel/user/balance/getAPPORDERDETAIL', { none: {} })
/** The result of a member pay-code payment. */
export const querResult = get('/corvel/user/balance/payResult')
/** The recharge tiers. */
export const postRechargeList = post<{ list?: RechargeTier[] }>('/corvel/user/RechargeList')
/** The value of the member pay code. */
export const getPayBarCode = get<string>('/qrcode/balance/refreshQRCode', { sets: { isShowModel: false } })
/** The user's usable points. */
export const getIntegral = get<{ integralAble?: number }>('/corvel/user/integral/getIntegral', { reads: true })
/** The user's points. */
export const getUserIntegralByMobile = get<number>('/corvel/user/integral/getUserIntegralByMobile', { number: true, reads: true })
/** The points log, page by page. */
export const getPosIntegralLogs = post<{ total?: number, data?: PointsDetailEntry[] }>('/corvel/user/integral/getPosIntegralDetailLog', {
  sets: { isShowModel: false },
  none: { data: [] },
})
/** Growth-value summary of a period (`mobile`, `startTime`, `endTime`). */
export const getGrowthValueByUser = post<{ growthValue?: number, keepLevel?: boolean, reduceLevel?: number }>('/corvel/user/getGrowthValueByUser', {
  sets: { isShowModel: false },
  reads: true,
})
/** Growth-value records, page by page. */
export const getGrowthValueListByUser = post<{ list?: { list?: GrowthRecord[], total?: number } }>('/corvel/user/getGrowthValueListByUser', {
  sets: { isShowModel: false },
  none: {},
})

// --- Delivery addresses of store orders ---

export const createAddress = post('/corvel/user/address/create')
export const updateAddress = post('/corvel/user/address/update')
/** Deletes delivery addresses: callers pass an array of address ids (the body is that array) or an object whose `id` holds the array. */
export const addressDel = post('/corvel/user/address/deleteBatch')
/** One delivery address by `id`. */
export const getAddressInfo = get<DeliveryAddress>('/corvel/user/address/get', { reads: true })
/** The user's delivery addresses; with a store's full code (`shopSn`), whether it delivers to each. */
export const getAddressList = get<DeliveryAddress[]>('/corvel/user/address/getPersonalAddressList', { none: [] })
/** The user's delivery addresses: those that some store delivers to, then the others. */
export const getPersonalNearAddressList = post<DeliveryAddress[][]>('/corvel/user/address/getPersonalNearlyAddressList', { none: [[], []] })
/** The default delivery address (`data` null: none). */
export const getDefaultAddress = get<DeliveryAddress | null>('/corvel/user/address/getDefaultAddress')

// --- Privacy ---

/** The current privacy policy with the user's reading state. */
export const getCurrent = get<PrivacyPolicyState>('/corvel/privacyPolicy/getCurrent', { reads: true })
/** Marks a policy version (`id`) as seen by the user. */
export const updateUserPrivacyRecord = post('/corvel/privacyPolicy/updateUserPrivacyRecord')
/** The user's consent record. */
export const getUserPrivacyRecord = get('/corvel/privacyPolicy/getUserPrivacyRecord')
/** The personal-data collection ledger, page by page. */
export const queryUserInfoCollectRecord = post<Partial<PageResult<CollectRecord>>>('/corvel/privacyPolicy/queryUserInfoCollectRecord', { none: { list: [] } })
/** Adds a ledger entry: `content` with `infoType` 10 (the device model) or 99 (the push registration id). */
export const createUserInfo = post('/corvel/privacyPolicy/createUserInfoCollectRecord', { sets: { isShowModel: true, isQuiet: true } })

// --- Member levels and benefits ---

/** The member record (`memberInfo`). */
export const getMemberInfo = get<MemberInfo>('/corvel/member/memberInfo', { reads: true })
/** The member level number for member prices (`phone`). */
export const queryVipRank = get<{ level: number }>('/corvel/member/queryVipRank')
/** Whether member upgrade pricing applies, optionally for a store (`shopCode`, the store code's last four characters). */
export const getShowMember = get<number>('/corvel/member/showMember', { number: true, reads: true })
/** Member level benefits. */
export const showMemberLevelBenefits = get('/corvel/member/showMemberLevelBenefits')
/** Member level notice; the catalogue's only PUT. */
export const noticeMemberLevel = put('/corvel/member/noticeMemberLevel')
/** Whether the birthday benefit can be claimed. */
export const getShowReceiveBirthdayBenefits = get<boolean>('/corvel/member/showReceiveBirthdayBenefits', { reads: true })
/** Claims the birthday benefit. */
export const getReceiveBirthdayBenefits = post('/corvel/member/receiveBirthdayBenefits')
/** The member task activities. */
export const getActivityInfoList = get('/corvel/member/activity/activityInfoList')
/** One member task activity (`activityId`). */
export const getActivityInfo = get<MemberActivity>('/corvel/member/activity/activityInfo', { reads: true })
/** Joins a member task activity. */
export const postJoinActivity = post('/corvel/member/activity/joinActivity')
/** The member benefit guide; callers test the answer's `success`. */
export const getAppEquity = get<{ equityDescription?: { description?: string }[] }>('/corvel/equity/getAppEquity', { bySuccess: true })
/** The description of one benefit for a level (`id`, `level`). */
export const getuserEquityDescription = get<{ description?: string, equityPool?: { description?: string } }>('/corvel/equity/getById', { none: {} })
/** Claims the level benefits waiting to be claimed. */
export const receiveWaitReceiveLevelBenefits = post('/corvel/lumeth/receiveWaitReceiveLevelBenefits', { fixed: { isJava: true, isShowModel: false } })

// --- Release, regions and distribution binding ---

/** The version policy asked for at launch. */
export const compressAppVersionSettingInfo = post<Omit<VersionPolicy, 'fileInfo'> & { fileInfo?: VersionPolicy['fileInfo'] | string }>(
  '/corvel/app/version/setting/info/compressAppVersionSettingInfo',
)
/** The province, city and district tree of the region picker. */
export const getAllAreaInfoCache = get<{ areas?: Area[] }>('/corvel/system/area/getAllAreaInfoCache', { fixed: { isJava: true, isShowModel: false } })
/** Grey-release check, all kinds. */
export const getGrayscaleResultAll = get('/corvel/grayscaleCheck/getGrayscaleResultAll')
/** Grey-release check by client address (`grayscaleType` "MALL"). */
export const getGrayscaleResultByIP = get('/corvel/grayscaleCheck/getGrayscaleResultByIP')
/** Grey-release check by store. */
export const getGrayscaleResultByShopCode = get('/corvel/grayscaleCheck/getGrayscaleResultByShopCode')
/** Grey-release check by user. */
export const getGrayscaleResultByUser = get('/corvel/grayscaleCheck/getGrayscaleResultByUser')
/** The user's distributor record (`roleType` 1); present means the user is a distributor. */
export const distUserInfo = post<{ shopAdminFlag?: boolean } | null>('/corvel/api/dist/user/distUserInfo')
/** Binds the user to a distributor's invitation (`invitationId`, `userId`, `isOnlyUser` 1). */
export const userBindingInvitation = post('/corvel/api/invitation/userBindingInvitation')

// --- Store orders ---

/** Which pay type the store checkout preselects (`data` 1: payment through a payment provider, 2: the balance). */
export const amountCalculation = post<number>('/corvel/order/amountCalculation', { number: true, reads: true })
/** One order by `orderNo`: store orders and also gift-card, coupon-pack, recharge and group-buying orders. */
export const getOrderDetail = get<OrderDetail>('/corvel/order/get', { reads: true })
/** The current status and evaluation of a store order by `orderNo` (store order detail). */
export const refreshOrderStatus = get('/corvel/order/getOrderByNo', { legacy: true })
/** Store order list. */
export const getOrderList = post('/corvel/order/queryInfo')
/** The user's unfinished store orders. */
export const getUnfinished = post('/corvel/order/getUnfinished')
/** Pays an unpaid order again (`orderNo`, `payType`); the answer holds the pay parameters. */
export const getRePay = post<PayParams, RepayRequest>('/corvel/order/rePay')
/** Cancels an unpaid order (`orderNo`). */
export const cancelPay = post<unknown, UnpaidRequest>('/corvel/order/cancelPay')
/** The customer confirms the pick-up of a store order (`orderNo`, `status`). */
export const confirmOrder = get('/corvel/order/confirmOrder')
/** The customer confirms the receipt of a delivered store order (`orderNo`, `status`). */
export const confirmReceive = get('/corvel/order/confirmReceive')
/** Evaluation of a store order; the evaluation page sends mall orders to `orderCreateComment` instead. */
export const setComment = post('/corvel/order/createComment')
/** Refund application of a coupon-pack order. */
export const userCreateOrderReturnApply = post<unknown, RefundApplication>('/corvel/order/orderReturnApply/userCreateOrderReturnApply', {
  sets: { isShowModel: false },
})
/** Confirms a pick-up by the older path. */
export const confirmGetOrder = post('/Order/confirmGetOrder', { legacy: true })

// --- Partner cards (the friendship card) ---

/** Binds a partner card by its number and card password. */
export const bingingCard = post<FriendShipCard>('/corvel/public/friendShipCard/bingingCard', { sets: { isShowModel: false } })
/** The user's partner cards, page by page. */
export const selectCardInfoByMobile = post<Partial<PageResult<FriendShipCard>>>('/corvel/public/friendShipCard/selectCardInfoByMobile', { none: { list: [] } })
/** One partner card. */
export const selectCardInfoByCardNo = post<FriendShipCard>('/corvel/public/friendShipCard/selectCardInfoByCardNo', {
  sets: { isShowModel: false },
  reads: true,
})
/** The spending records of a partner card, page by page. */
export const selectCardPeyInfoByCardNo = post<Partial<PageResult<FriendShipCardRecord>>>('/corvel/public/friendShipCard/selectCardPeyInfoByCardNo', {
  sets: { isShowModel: false },
  none: { list: [] },
})
/** The payment code of a partner card. */
export const selectCardQrByCardNo = post<string>('/corvel/public/friendShipCard/selectCardQrByCardNo', { sets: { isShowModel: false } })

// --- Recharge gifts and invitations ---

/** The recharge-gift activity of the recharge page. */
export const getRechargeGift = post<RechargeGift>('/corvel/market/marketRechargeGift/getRechargeGift')
/** The recharge-gift welfare not yet claimed. */
export const getUnclaimed = post('/corvel/market/marketRechargeGift/getUnclaimed')
/** A recharge-gift award. */
export const getAwardgetAward = post('/corvel/market/marketRechargeGift/getAward')
/** The next recharge tier of a recharge-gift activity; the answer is a tier id. */
export const nextAvailablePriceRank = post<number>('/corvel/market/rechargeGift/marketRechargeGift/nextAvailablePriceRank', { number: true })
/** Claims recharge-gift welfare. */
export const receiveWelfare = post('/corvel/market/rechargeGift/receiveWelfare')
/** Claims recharge-gift welfare, grey-release variant A. */
export const receiveWelfareGrayA = post('/corvel/market/rechargeGift/receiveWelfareGrayA')
/** Claims recharge-gift welfare, grey-release variant B (`activityId`, `activityRankId`, `activityWelfareIds`). */
export const receiveWelfareGrayB = post<GrantedRechargeAward[]>('/corvel//market/rechargeGift/receiveWelfareGrayB')
/** How many friends (`giftGrantType` 1) or gifts (2) an invite-gift activity has brought the user. */
export const getInviteRecordInfo = get<{ inviteCount?: number }>('/corvel/market/getInviteRecordInfo', { reads: true })

// --- Campaign activities ---

/** An invite-gift activity (`id`). */
export const inviteActivity = post<InviteGiftActivity>('/corvel/activity/marketInviteGift/get', { zeros: ['limitGiftCount', 'limitInviteCount'] })
/** The invitation records of an activity, page by page. */
export const inviteGift = post<InviteRecordList>('/corvel/activity/marketInviteRecord/query', { none: {} })
/** The QR picture of an invitation poster; `api/collage` has another function of this name and path. */
export const QRCodeImage = get<{ path: string }[]>('/corvel/activity/getQRCodeImage')
/** Joins a register-gift activity (`shopId`, `registerId`). */
export const getRegisterCoupon = post<unknown>('/corvel/activity/joinRegisterActivity')
/** The picture of a register-gift activity (`id`); its caller passes `isJava` 1 itself. */
export const getQueryImg = post<string>('/corvel/activity/marketRegisterActivity/queryImg', { legacy: true })
/** The pay-gift campaign of a paid order (`orderNo`). */
export const getPayActivityByOrderNo = get<PayGiftActivity>('/corvel/activity/getPayActivityByOrderNo')
/** Adds a vote chance after an order (`activityId`). */
export const addVoteNumber = post('/corvel/activity/addVoteNumber')
/** An activity show page. */
export const getShowPage = get('/corvel/activity/showPage', { fixed: { isJava: 1 } })

// --- Page decoration ---

/** What the chain has arranged on a page, by `pageType`; maybe nothing. For pages that are only this, `api/mall` has another function of this name and path. */
export const getDecorationByType = withAhead(get<DecorationPage>('/corvel/decoration/diypagePage/getDecorationByTypeNew', { none: {} }))
/** The decorated level-benefit page. */
export const getMyLevelEquity = get<{ data?: LevelEquityConfig[] }[]>('/corvel/decoration/diypagePage/getDecorationByType?pageType=14')
/** The coupons of the level-benefit coupon pool. */
export const getUserCouponsPoolList = get<EquityCouponPool>('/corvel/decoration/diypagePage/getUserCouponsPoolListNew?pageType=14', {
  sets: { isShowModel: true },
})
/** The pop-ups configured for the home page (`type` 0); `api/mall` has another function of this name and path. */
export const selectDecoration = get<DecoratedPopup[]>('/corvel/decoration/diypagePopup/selectDecoration', { none: [] })

// --- Stores, goods and statistics ---

/** The user's favourite stores, page by page; `getOftenGo` uses the same path. */
export const getCollectShop = post<StoreInfo[]>('/corvel/store/collect/query', { none: [] })
/** The province, city and address of a position (`longitude`, `latitude`). */
export const getCurrentCity = post<CurrentCity>('/corvel/store/getCurrentCity', { reads: true })
/** The position of an address. */
export const getLatAndLng = post('/corvel/store/getLatAndLng')
/** One store goods (`id`). */
export const getGoodsDetail = get<{ goodsPictureUrlList?: string[], goodsName: string, status: number }>('/corvel/goods/goodsDetail/get')
/** Records a scan of a store goods code when checkout is opened from a scanned code. */
export const addDataCountQrcode = post('/corvel/dataCount/addDataCountQrcode')
/** Records a subscribe-message request (`activityId`, `activityType`, `messageType`, `userId`). */
export const createTemplateMessage = post('/corvel/templateMessage/create')

import type { AppNotice } from '@/api/records/app'
import type { AnnualBill, AnnualBillPrize } from '@/api/records/bill'
import type { TermBeginsRecord } from '@/api/records/capsule'
import type { CharityCertificate, CharityCodeRecord } from '@/api/records/charity'
import type { CommunityActivity } from '@/api/records/community'
import type { GiftCard, GiftCardGift, GiftCardOrderRequest, GiftCardProduct, GiftCardShop } from '@/api/records/giftCard'
import type { DrawResult, LotteryActivity, LotteryPrizeCell, LotteryWinner, PrizeRecord } from '@/api/records/lottery'
import type { MembershipCard, PolicyVersion, PrivacyPolicyState } from '@/api/records/member'
import type { PayParams } from '@/api/records/order'
import type { CouponOrderRequest, MarketTicketActivity, PackSummary, PickUpPlan, PickUpPlanRequest } from '@/api/records/pack'
import type { PointCardDetail, PointCardSuccess, ResidentPointCard } from '@/api/records/pointCard'
import type { OrderPrize } from '@/api/records/reward'
import type { StoreCommunityInfo } from '@/api/records/store'
import type { VoteActivity, VoteCoupon, VoteOutcome } from '@/api/records/vote'
import type { DiscountCodeEntry } from '@/api/records/wallet'
import type { PageResult } from '@/api/types'
import { get, post } from './endpoint'

// --- Lotteries ---

/** The state and end time of a lottery (`id`: "lottery" followed by the activity id). */
export const getActivityCode = get<LotteryActivity>('/corvel/market/lotteryActivity/getActivityCode')
/** The prizes of a lottery (`activityCode`). */
export const getDrawData = get<LotteryPrizeCell[]>('/corvel/market/getPrizeByCode', { reads: true })
/** The draws left to the user. */
export const getDrawTime = get<number>('/corvel/market/getLotteryNumber', { number: true, reads: true })
export const draw = get<DrawResult>('/corvel/market/getLotteryPrize', { sets: { isShowModel: false } })
/** Draws a prize paid with points. */
export const getIntegralLotteryPrize = get<DrawResult>('/corvel/market/getIntegralLotteryPrize', { sets: { isShowModel: false } })
/** Adds a draw for sharing the lottery; the answer is the number of draws. */
export const addTime = get<number>('/corvel/market/shareActivity', { number: true })
/** The state of a scanned lottery code (`activityId`, `lotteryCode`). */
export const lotteryCodeStatus = get<number>('/corvel/market/lotteryCodeStatus', { number: true })
/** Turns a scanned lottery code into draws. */
export const lotteryCodeExchange = get('/corvel/market/lotteryCodeExchange')
/** The rules text of a lottery. */
export const getRule = get<{ protocolContent?: string }>('/corvel/market/getLotteryProtocol')
/** The winners of a lottery. */
export const getPrizedList = get<LotteryWinner[]>('/corvel/market/getPrizeUsers', { none: [] })
/** The user's prizes in one lottery. */
export const getRecordList = get<PrizeRecord[]>('/corvel/market/getPrizeByLottery', { none: [] })
/** All of the user's lottery prizes, page by page. */
export const getPrizeAll = post<PageResult<PrizeRecord>>('/corvel/market/getPrizeAll', { none: { list: [] } })
/** Claims points won in a lottery (`id`). */
export const receiveMemberIntegral = get('/corvel/market/receiveMemberIntegral')
/** The delivery address of a lottery prize. */
export const saveLotteryAddress = post('/corvel/market/saveAddress')

// --- Point cards ---

/** The user's running point card. */
export const getWelfareResident = get<ResidentPointCard>('/corvel/market/marketPointCardJoin/getResident', { reads: true })
/** Joins a point-card activity (`cardDetailId`, `inviterMobile`); the answer is the join id. */
export const getReceiveBenefits = get<number>('/corvel/market/marketPointCardJoin/create', { number: true })
/** A point-card activity before joining (`id`). */
export const getWelfareDetailByActivityId = post<PointCardDetail>('/corvel/market/getWelfareDetailByActivityId')
/** A joined point card with its progress. */
export const getWelfareInfo = get<PointCardDetail>('/corvel/market/marketPointCardJoin/getWelfareDetail?joinId={joinId}', { reads: true })
/** The content of the point-card success pop-up. */
export const getSuccessWindow = get<PointCardSuccess>('/corvel/market/marketPointCardJoin/getSuccessWindow?joinId={joinId}')
/** Marks a point-card success record as seen. */
export const getUpdateRecord = get('/corvel/market/marketPointCardJoin/updateRecord?recordId={recordId}')
/** Marks a point-card record as handled (home page pop-up). */
export const updateRecordStatus = post('/corvel/market/marketPointCardJoin/updateRecordStatus?recordId={recordId}')
/** Switches the point card's reminder on or off (`isSign`, `joinId`). */
export const getPointSign = post('/corvel/market/marketPointCardJoin/sign')
/** Whether a paid order advanced a point card (`orderNo`). */
export const getByOrderNo = get('/corvel/market/marketPointCardJoinRecord/getByOrderNo')
/** The point-card welfare list. */
export const getPopupWelfare = get('/corvel/market/marketPointCardJoin/getWelfareList')

// --- Gift cards ---

/** The gift-card shop page. */
export const getGiftCardHomePage = post<GiftCardShop>('/corvel/giftCard/giftCard/getGiftCardHomePage')
/** One gift-card product (`id`). */
export const getGiftCardDetail = post<GiftCardProduct>('/corvel/giftCard/giftCard/get')
/** Creates a gift-card purchase order; the answer holds the order number and pay parameters. */
export const createGiftCardOrder = post<PayParams, GiftCardOrderRequest>('/corvel/order/createGiftCardOrder')
/** The gift cards of a purchase order. */
export const getDetailByOrderNo = post<GiftCard[]>('/corvel/giftCard/giftCardBuyRecord/getDetailByOrderNo?orderNo={orderNo}', { reads: true })
/** One bought gift card. */
export const getDetailByGiftCardNo = post<GiftCard>('/corvel/giftCard/giftCardBuyRecord/getDetailByGiftCardNo?giftCardNo={giftCardNo}', { reads: true })
/** Gives a gift card to a friend with a message (`leaveWords`, the giver's free text). */
export const giveCard = post<{ id: number }>(
  '/corvel/giftCard/giftCardGiveRecord/give?giftCardNo={giftCardNo}&leaveWords={leaveWords}&giftCardGiveKey={giftCardGiveKey}',
)
/** A gift by its key: giver, receiver and state. */
export const getGiveRecordByKey = post<GiftCardGift>('/corvel/giftCard/giftCardGiveRecord/getGiveRecordByKey?giftCardGiveKey={giftCardGiveKey}')
/** A gift by id. */
export const getGiveRecord = post('/corvel/giftCard/giftCardGiveRecord/getGiveRecord?id={id}')
/** Receives a gift card given by a friend. */
export const receive = post('/corvel/giftCard/giftCardGiveRecord/receive?giftCardGiveKey={giftCardGiveKey}')

// --- Coupon packs ---

/** A campaign coupon page by its code (`id`); `api/coupon` has another function of this name. */
export const getCouponList = get<PackSummary[]>('/corvel/market/marketPages/getById', { none: [] })
/** A coupon-pack activity (`id`), also when deleted. */
export const getCouponDetail = get<MarketTicketActivity>('/corvel/market/marketTicketActivity/getByIdIgnoreDelete')
/** Creates a coupon-pack purchase order; the answer holds the order number and pay parameters. */
export const couponPay = post<PayParams, CouponOrderRequest>('/corvel/order/createCouponOrder')
/** Saves the pick-up plan of a periodic coupon pack. */
export const cyclePickUpCreate = post<unknown, PickUpPlanRequest>('/corvel/order/cyclePickUpCreate')
/** The pick-up plan of a periodic coupon pack (`orderNo`). */
export const cyclePickUpGetByOrderNo = get<PickUpPlan>('/corvel/order/cyclePickUpGetByOrderNo')
/** Whether a coupon-pack order can be refunded (`orderNo`). */
export const ticketOrderReturnCheck = get('/corvel/order/ticketOrderReturnCheck')
/** Refunds a coupon-pack order (`orderNo`). */
export const ticketOrderReturnCreate = get('/corvel/order/ticketOrderReturnCreate')

// --- Campaign entry, order prizes, notices and vouchers ---

/** The campaign behind a channel (`id`: the app-wide `promotionChannel`). */
export const getActivityPromotion = post<{ activityId: number, activityStatus: number }>('/corvel/activity/getActivityPromotion')
/** Reports a visit of a campaign (`activityId`, `activityType`, `channel`). */
export const marketActivityDataAdd = post('/corvel/activity/marketActivityDataAdd', { sets: { isShowModel: true, isQuiet: true } })
/** The running register-gift activity of a store (`shopCode`). */
export const getActivityOngoing = post<{ img: string, activityId: number } | null>('/corvel/activity/marketRegisterActivity/getActivityOngoing')
/** The prizes of an order (`activityType` 2, `orderNo`). */
export const getOrderPrize = post<OrderPrize>('/corvel/activity/prize')
/** The prizes of a mall order. */
export const getMallOrderPrize = post('/corvel/activity/mallPrize')
/** The targeted notice for this user. */
export const getAppNotice = get<AppNotice | null>('/corvel/market/crowd/operation/getAppNotice', { sets: { isShowModel: true, isQuiet: true } })
/** Marks a targeted notice as shown. */
export const updateAppNotice = post('/corvel/market/crowd/operation/updateAppNotice?id={id}', { sets: { isShowModel: true, isQuiet: true } })
/** What a Douyin voucher code gives, before it is redeemed. */
export const getDiscountInfo = post<DiscountCodeEntry[]>('/corvel/market/douyin/discountCode/getDiscountInfo?discountCodeNo={discountCodeNo}')
/** Redeems a Douyin voucher code. */
export const getDiscountCode = post<DiscountCodeEntry[]>('/corvel/market/douyin/discountCode/exchange?discountCodeNo={discountCodeNo}')
/** An Alipay merchant-voucher campaign. */
export const alipayMerchantVoucher = post('/corvel/alipayMerchantVoucher/getMarket')

// --- Votes, annual bills and the back-to-school message ---

/** A vote with its options (`voteId`). */
export const getVoteById = post<VoteActivity>('/corvel/activity/getByActivityId', { zeros: ['numberTimes'] })
/** Casts a vote (`voteId`, `voteDetailId`). */
export const voteCreate = post<VoteCoupon[] | null>('/corvel/activity/voteRecordsCreate')
/** The result of a vote. */
export const voteResult = post<VoteOutcome>('/corvel/activity/getVoteResult')
/** The user's annual bill. */
export const getAnnualBill = get<AnnualBill>('/corvel/annualInfo/getAnnualBill', { fixed: { isJava: 1 }, reads: true })
/** The prize of the annual bill (`totalCost`). */
export const getAnnualBillPrize = post<AnnualBillPrize>('/corvel/annualInfo/getAnnualBillPrize')
/** The delivery address of an annual-bill prize. */
export const saveAddress = post('/corvel/annualInfo/saveAddress')
/** The user's back-to-school message. */
export const getTermBegins = get<TermBeginsRecord>('/corvel/termBeginsRecord/getTermBegins', { reads: true })
/** Saves a new back-to-school message (`termMessage`, `isNew` 1). */
export const createMsg = post('/corvel/termBeginsRecord/create')
/** Changes the back-to-school message. */
export const updateMsg = post('/corvel/termBeginsRecord/update')
/** The prize of the back-to-school campaign. */
export const getTermBeginsPrize = get('/corvel/termBeginsRecord/getTermBeginsPrize')

// --- Charity certificates, community activities and membership cards ---

/** A charity code (`activityId`, `charitableCode`). */
export const getByIdCode = get<CharityCodeRecord>('/corvel/market/marketCharitableActivityCode/getByIdCode')
/** Binds a charity code to the user. */
export const bindCode = get('/corvel/market/marketCharitableActivityCode/bindCode')
/** The user's charity certificates. */
export const certificateData = post<CharityCertificate[]>('/corvel/market/marketCharitableActivityCode/query', { none: [] })
export const receiveCertificate = get('/corvel/market/marketCharitableActivityCode/receiveCertificate')
/** A community activity by its request code (`requestCode`). */
export const getScrmActivity = get<CommunityActivity>('/corvel/communityActivity/getByRequestCode')
export const joinActivityApplet = get('/corvel/communityActivity/joinActivityApplet')
/** Joins a community activity with uploaded pictures. */
export const joinActivityAppletUpload = post('/corvel/communityActivity/joinActivityAppletUpload')
/** Claims the benefit of a community activity (newcomer page). */
export const receiveScrmActivity = get('/corvel/communityActivity/joinActivity')
/** The community group of a store (`storeShortCode`). */
export const getStoreCommunityInfo = get<StoreCommunityInfo>('/corvel/scrm/getStoreCommunityInfo')
/** The user's custom membership card. */
export const getMembershipCardInfo = get<MembershipCard | null>('/corvel/user/membershipCard/getMembershipCardInfo', { reads: true })
/** Orders a custom membership card with its delivery address and picture. */
export const createMembershipCard = post('/corvel/user/membershipCard/create')

// --- Privacy and user data ---

/** The current privacy policy text; same path as `getCurrent`. */
export const currentPrivacy = get<PrivacyPolicyState>('/corvel/privacyPolicy/getCurrent', { reads: true })
/** Earlier versions of the privacy policy. */
export const historyList = get<PolicyVersion[]>('/corvel/privacyPolicy/getHistoryList', { none: [] })
/** The user's balance and usable points; the argument may be absent. */
export const getHomePageUserData = get<{ birthday?: string, balance?: number, integralAble?: number }>('/corvel/user/getHomePageUserData', { reads: true })
/** The points log. */
export const getIntegralLogsAPI = get('/corvel/user/integral/getIntegralLogs')

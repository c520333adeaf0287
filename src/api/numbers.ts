/**
 * Fields that are numbers in every record, though the back end may send them as texts or booleans. Numbers of telephones,
 * orders and cards stay texts. So does a field that is a text in one record and a number in another: its type says "number | string".
 */
export const NUMBERS = new Set(`
  CZJE PAR_VALUE PAYMENT QUANTITY UNIT_PRICE XFJE ableCouponNum accessRules activeUserType activityCount activityDiscount activityExplainWay
  activityId activityMinPrice activityMoney activityPointCost activityPrice activityStatus activityTimes activityValidity additionalCost addPrice
  addressLatitude addressLongitude addUpType afterIntegral afterPrice age allowShare amount amountConsumed amountDifference amountRef
  availablePoints awardType balance basePageType beenPlanSum beforeIntegral beforeLevel blacklistType borderRadius businessType buyCount
  buyLimitCount buyLimitFlag canUseFlag captainPrice cardBuyerId cardDetailId cardHolderId cardId carrierDriverDistance carrierDriverLatitude
  carrierDriverLongitude cartsDetailDeliveryDisableCount cartsDetailDisableCount cartsId cetegoryFirstId cetegorySecondId changeCount changeTips
  childrenOrderStatus clubTogetherId code comPadding compliance consumeSum consumeType costTimes count couponFee couponId couponLabel couponNum
  couponStatus couponSum couponType cumulativeCount cumulativeMoney cupCount currentCycle currentLevelConsume customizeDays cycle days
  defaultChoosedFlag defaultDeliveryPrice deliverMoney deliverStatus deliveryAmount deliveryNum deliveryServer deliveryTimeMode deliveryType
  deliveryTypeList disableEquityIdList discount discountAmount discountPrice discountsMoneyLimit discountsPriceMax discountsPriceMin distance
  distUserBuyRate e3plusStock equityPoolId exchangeType expensesAmount expiredAutoRefundFlag expireDay expireHour expireMin faceValue fixedRewardId
  forceVersion freeDeliveryAmount freeDeliveryPrice frequency fullMinusActivityType fullMinusAmount fullMinusCount fullMinusDiscount
  fullMinusMoneyLimit fullMinusType gender gift giftCardAmount giftCardType giftGoods giftGrantType giveSourceFlag goodId goodsAsq goodsDetailId
  goodsGroupId goodsHeat goodsId goodsIdList goodsIsDelete goodsOptionalQuantity goodsSailPrice goodsSalePrice goodsSaleType goodsStock goodsType
  goodsTypeCount gpPeoplenum gps granting groupPrice groupSwitch groupType growthValue growthValueUpgrade guideSwitch guideTo handlingFee
  handlingFeeRate hasSpec heatAverage height hotJumpType id imagePadding indexs inLineFreezing integral integralAble integralNumForOneTimes
  integralRuleSwitch integralType inviteCount isBeforeLevelUp isBusiness isCollect isConsumerOneYear isCost isCoupon isDelete isFrequently isGift
  isNew isOldUser isPackage isRead isRefuse isSee isSign issueQty isSupportDelivery isTopTen itemPriceMax itemPriceMin joinActivityId joinId
  jumpPageType jumpType ladderId lastAllowedCount lastCount lat latitude left level limitCnt limitGiftCount limitInviteCount limitMallFlag
  limitPicCount linePrice lng logoutStatus longitude lotteryActivityId lotteryId makingGoodsCount makingOrderCount mallGoodsId marketPrice maxHeight
  memberDayTimes memberDiscountAmount memberId memberLevel memberPoints memberPrice membershipGift memberType merBalance min minClubTogetherPrice
  minGroupPrice minimumDeliveryQuantity minLevel mixedPaymentMoney money needNumber nextLevelConsume noConsumeSum noticeStyle num number numberTimes
  nutrientStandard nutrientType nutritionRecord oldStatus oldUserSum orderCount orderDeliverType orderFlag orderOrRefundOrder orderStatus orderType
  packingMoney pageButtonStatus pages parValue payId payType perValue pickUpMode pointCardActivityType pointCardType pointCost pointsExchangeType
  pointsExclusiveExchange popupType preferenceType previewTime price priceOrg priceShow prizeId prizeStatus prizeStatus2 prizeType purchaseNum
  quantity ranking rankStatus rawPrice realTotalMoney receiveNumber receiverId receiveType receivingStatus rechargeAmount rechargeGift recommend
  recommendDisplayPosition recordId reduceLevel refundStatus refuseMoney refuseResult refuseStatus register2Today registerSum removeTempGoodsFlag
  requirdGoodsPrice residueCount result returnStatus rewardCount rewardType safeInventory salePrice salesStatus saleType scanningFreezing
  scribedPrice searchType serviceAttritude shareFlag shopId shoppingCartFlag showStatus showType simulateGroup size skuId skuTotalPrice states
  status statusShop stock stockStatus stockStatusShop stockWithLock storeLatitude storeLongitude subtractPrice sum surplusNum surplusStock
  suspendPlanNum takeawayOrder taskStatus taxes taxesRate thresholdConsumed ticketAllowRefund ticketSellType timeDifference toExpireCount together
  togetherStatus top total totalAmount totalCost totalCount totalCycle totalDays totalMoney totalPrice type upgradeLevelConsume urlFlag useBalance
  useBalanceType useful useInStore useLevel userBuyCount userId useTimes value verificationNum voteResult width wrapindex writeOffScenario
  yushouType
`.trim().split(/\s+/))

/** A number sent as a text ("0E-8" too); not "007", which is a code, nor more than 15 digits, which would be rounded. */
const EXACT = /^-?(?:0|[1-9]\d{0,14})(?:\.\d+)?(?:E[+-]?\d\d?)?$/

export function numberOf(value: any): any {
  if (typeof value === 'boolean') return Number(value)
  // as a text, "" would turn a sum of amounts into a text
  if (value === '' || value === null) return undefined
  return typeof value === 'string' && EXACT.test(value) ? Number(value) : value
}

/** An id from a link, in the form in which records have it: a number, or a text if it has too many digits. */
export const idOf = (text = ''): number | undefined => /^\d+$/.test(text) ? numberOf(text) : undefined

const saysNothing = (value: any) => value === undefined || (typeof value === 'object' && !Array.isArray(value) && !Object.keys(value).length)

/** Brings data of the back end into one form: no null, no empty records, numbers as numbers. `key` names the field that holds `value`. */
export function tidied(value: any, key = ''): any {
  if (value === null) return undefined
  if (Array.isArray(value)) {
    // places count in a list of lists, so that an empty one stays there as []
    return value.some(Array.isArray) ? value.map(item => tidied(item, key) ?? []) : value.map(item => tidied(item, key)).filter(item => item !== undefined)
  }
  if (typeof value !== 'object') return NUMBERS.has(key) ? numberOf(value) : value
  for (const key of Object.keys(value)) {
    value[key] = tidied(value[key], key)
    if (saysNothing(value[key])) delete value[key]
  }
  return value
}

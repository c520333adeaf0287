/**
 * Fields that are numbers wherever they stand, though the back end may write them as texts or as true and false. Telephone,
 * order and card numbers are texts, whatever their length, and so is what is a text in any record. Where a name may hold either, its type says so.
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

/** A number that came as a text ("0E-8" too), if it holds it exactly: what begins with zeros is a code, and one of too many digits would become another. */
const EXACT = /^-?(?:0|[1-9]\d{0,14})(?:\.\d+)?(?:E[+-]?\d\d?)?$/

export function numberOf(value: any): any {
  if (typeof value === 'boolean') return Number(value)
  // an empty text would join amounts where they are added
  if (value === '' || value === null) return undefined
  return typeof value === 'string' && EXACT.test(value) ? Number(value) : value
}

/** The id that an address names, as its record has it: one of too many digits stays a text. */
export const idOf = (text = ''): number | undefined => /^\d+$/.test(text) ? numberOf(text) : undefined

const saysNothing = (value: any) => value === undefined || (typeof value === 'object' && !Array.isArray(value) && !Object.keys(value).length)

/** One form of whatever the back end writes: what is null isn't there, nor a record that says nothing, and numbers are numbers. What doesn't come by an endpoint is passed through it as well. `key` is the field in which the value stands. */
export function tidied(value: any, key = ''): any {
  if (value === null) return undefined
  if (Array.isArray(value)) {
    // in a list of lists the place says what a list is
    return value.some(Array.isArray) ? value.map(item => tidied(item, key) ?? []) : value.map(item => tidied(item, key)).filter(item => item !== undefined)
  }
  if (typeof value !== 'object') return NUMBERS.has(key) ? numberOf(value) : value
  for (const key of Object.keys(value)) {
    value[key] = tidied(value[key], key)
    if (saysNothing(value[key])) delete value[key]
  }
  return value
}

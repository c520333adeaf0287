/**
 * Fields that are numbers wherever they stand, though the back end may write them as texts or as true and false. Telephone,
 * order and card numbers are texts, whatever their length; so is whatever is one in any record.
 */
export const NUMBERS = new Set(`
  CZJE PAR_VALUE PAYMENT QUANTITY UNIT_PRICE XFJE ableCouponNum accessRules activeUserType activityCount activityDiscount activityExplainWay activityId
  activityMinPrice activityMoney activityPointCost activityStatus activityTimes activityValidity addPrice addUpType additionalCost addressLatitude
  addressLongitude afterIntegral afterPrice age allowShare amountConsumed amountDifference amountRef availablePoints awardType balance basePageType
  beenPlanSum beforeIntegral beforeLevel blacklistType borderRadius businessType buyCount buyLimitCount buyLimitFlag canUseFlag captainPrice cardBuyerId
  cardDetailId cardHolderId cardId carrierDriverDistance carrierDriverLatitude carrierDriverLongitude cartsDetailDeliveryDisableCount
  cartsDetailDisableCount cartsId cetegoryFirstId cetegorySecondId changeCount changeTips childrenOrderStatus clubTogetherId code comPadding compliance
  consumeSum consumeType costTimes count couponId couponLabel couponNum couponStatus couponSum couponType cumulativeCount cumulativeMoney cupCount
  currentCycle currentLevelConsume customizeDays cycle days defaultChoosedFlag defaultDeliveryPrice deliverMoney deliverStatus deliveryAmount
  deliveryNum deliveryServer deliveryTimeMode deliveryType discount discountPrice discountsMoneyLimit discountsPriceMax discountsPriceMin
  distUserBuyRate distance e3plusStock equityPoolId exchangeType expireDay expireHour expireMin expiredAutoRefundFlag faceValue fixedRewardId
  freeDeliveryAmount freeDeliveryPrice frequency fullMinusActivityType fullMinusAmount fullMinusCount fullMinusDiscount fullMinusMoneyLimit
  fullMinusType gender gift giftCardAmount giftCardId giftCardType giftGoods giftGrantType giveSourceFlag goodId goodsAsq goodsDetailId goodsGroupId
  goodsHeat goodsId goodsIsDelete goodsOptionalQuantity goodsSailPrice goodsSalePrice goodsSaleType goodsStock goodsType goodsTypeCount gpPeoplenum gps
  granting groupPrice groupSwitch groupType growthValue growthValueUpgrade guideSwitch guideTo handlingFee handlingFeeRate hasSpec heatAverage height
  hotJumpType id imagePadding inLineFreezing indexs integral integralAble integralNumForOneTimes integralRuleSwitch integralType inviteCount
  isBeforeLevelUp isBusiness isCollect isConsumerOneYear isCost isCoupon isDelete isFrequently isGift isNew isOldUser isPackage isRead isRefuse isSee
  isShowBirthdayPopup isSign isSupportDelivery isTopTen issueQty itemPriceMax itemPriceMin joinActivityId joinId jumpPageType jumpType ladderId
  lastAllowedCount lastCount lat latitude left level limitCnt limitGiftCount limitInviteCount limitMallFlag limitPicCount linePrice lng logoutStatus
  longitude lotteryActivityId lotteryId makingGoodsCount makingOrderCount mallGoodsId marketPrice maxHeight memberDayTimes memberDiscountAmount memberId
  memberLevel memberPoints memberPrice memberType membershipGift merBalance min minClubTogetherPrice minGroupPrice minLevel minimumDeliveryQuantity
  mixedPaymentMoney money needNumber nextLevelConsume noConsumeSum num number numberTimes nutrientStandard nutrientType nutritionRecord oldStatus
  oldUserSum orderCount orderDeliverType orderFlag orderOrRefundOrder orderStatus orderType packingMoney pageButtonStatus pages parValue payId payType perValue
  pickUpMode pointCardActivityType pointCardType pointCost pointsExchangeType pointsExclusiveExchange popupType preferenceType previewTime priceOrg
  priceShow prizeId prizeStatus prizeStatus2 prizeType purchaseNum quantity rankStatus ranking rawPrice receiveNumber receiveType receiverId
  receivingStatus rechargeAmount rechargeGift recommend recommendDisplayPosition recordId reduceLevel refundStatus refuseOriginator refuseReasonType
  refuseResult refuseStatus register2Today registerSum removeTempGoodsFlag requirdGoodsPrice residueCount result returnStatus returnType rewardCount
  rewardType safeInventory salePrice saleType salesStatus scanningFreezing scribedPrice searchType serviceAttritude shareFlag shopId shoppingCartFlag
  showStatus showType simulateGroup size skuId skuTotalPrice states status statusShop stock stockStatus stockStatusShop stockWithLock storeLatitude
  storeLongitude subtractPrice sum surplusNum surplusStock suspendPlanNum takeawayOrder taskStatus taxes taxesRate thresholdConsumed ticketAllowRefund
  ticketSellType timeDifference toExpireCount together togetherStatus top total totalAmount totalCost totalCount totalCycle totalDays totalMoney
  totalPrice type upgradeLevelConsume urlFlag useBalance useBalanceType useInStore useTimes useful userBuyCount userId value verificationNum voteResult
  width wrapindex writeOffScenario yushouType
`.trim().split(/\s+/))

import type * as giftCardApi from '../../src/api/giftCard'
import type { Member } from '../accounts'
import type { Coupon } from './coupons'
import type { GiftCard } from './giftCards'
import { yuanText } from '../../src/common/money'
import { post, refuse } from '../backEnd'
import { clock } from '../clock'
import { demand } from '../demand'
import { goods as menu } from '../menu/catalogue'
import { cardBalance } from './cards'
import { couponRecord } from './couponLists'
import { isGoodNow, usableCoupons } from './coupons'
import { giftCardFor, giftCardsOf, goodUntil } from './giftCards'

/** The data of an order that coupons and gift cards depend on, for all checkouts. Money in fen. */
export interface Basket {
  /** `scenario` of a coupon for it: 0 in a store, 1 delivered by a store, 3 mall */
  scenario: 0 | 1 | 3
  /** for the mall: 1 by express, 2 collected */
  deliveryType?: number
  /** price of the goods after promotions */
  goods: number
  pieces: { name: string, price: number }[]
  freight: number
}

// --- coupons ---

const isDiscount = ({ couponType }: Coupon) => couponType === 2 || couponType === 5
const names = (coupon: Coupon, goods: string) => coupon.name.includes(goods.split(' ')[0]!)

/** The value of an exchange coupon: the price of one piece, of the goods that it names or of any. */
function exchanged(coupon: Coupon, { goods, pieces }: Basket): number {
  const isNamed = menu.some(({ name }) => names(coupon, name))
  return Math.min(goods, Math.max(0, ...pieces.filter(({ name }) => !isNamed || names(coupon, name)).map(({ price }) => price)))
}

function worth(coupon: Coupon, basket: Basket): number {
  if (isDiscount(coupon)) return basket.goods - Math.round(basket.goods * coupon.faceValue / 100)
  if (coupon.couponType === 3) return basket.freight
  return coupon.couponType === 6 ? exchanged(coupon, basket) : Math.min(coupon.faceValue, basket.goods)
}

const places: Record<number, string> = { 0: '仅限到店自取或堂食使用', 1: '仅限外卖订单使用', 2: '仅限充值时使用', 3: '仅限会员商城使用' }

/** Why a coupon can't be used for an order. */
function reasonAgainst(coupon: Coupon, basket: Basket): string | undefined {
  const scenario = coupon.scenario === 4 ? 0 : coupon.scenario ?? 0
  if (scenario !== basket.scenario) return places[scenario]
  if (coupon.deliveryType && coupon.deliveryType !== basket.deliveryType) return coupon.deliveryType === 1 ? '仅限快递到家商品使用' : '仅限到店自提商品使用'
  if (coupon.validFrom && coupon.validFrom > clock.text()) return `${coupon.validFrom.slice(0, 16)}起可用`
  if (!isGoodNow(coupon)) return `仅限${coupon.hours}使用`
  if (coupon.from > basket.goods) return `实付满${yuanText(coupon.from)}元可用，还差${yuanText(coupon.from - basket.goods)}元`
  return worth(coupon, basket) ? undefined : '订单中没有可使用此券的商品'
}

/** The value of the chosen coupon for an order. */
export function couponFee(member: Member | undefined, billNos: string[] = [], basket: Basket): number {
  if (!billNos.length) return 0
  if (billNos.length > 1) refuse(500, '每单限用一张优惠券')
  const coupon = member && usableCoupons(member).find(({ billNo }) => billNo === billNos[0])
  if (!coupon) return refuse(500, '优惠券已使用或已过期')
  const reason = reasonAgainst(coupon, basket)
  return reason ? refuse(500, `优惠券不可用：${reason}`) : worth(coupon, basket)
}

/** All coupons of a member, usable ones first, and the one that saves most. */
export function couponOffer(member: Member, basket: Basket) {
  const all = usableCoupons(member).map(coupon => ({ coupon, reason: reasonAgainst(coupon, basket) }))
  const able = all.filter(({ reason }) => !reason).sort((a, b) => worth(b.coupon, basket) - worth(a.coupon, basket))
  const best = able[0] && couponRecord(able[0].coupon)
  return {
    ableCouponList: [...able, ...all.filter(({ reason }) => reason)].map(({ coupon, reason }) => ({
      ...couponRecord(coupon),
      couponBillNo: coupon.billNo,
      canUseFlag: 1,
      unavailableReason: reason,
    })),
    ...(best && { couponBillNo: able[0]!.coupon.billNo, couponType: best.couponType, faceValue: best.faceValue, amount: able[0]!.coupon.from }),
  }
}

// --- gift cards ---

/** Whether a promotion can only be paid from the balance. */
const isBalanceOnly = (activityId: unknown) => menu.some(({ limited = [], fullMinus = [] }) =>
  [...limited, ...fullMinus].some(one => one.consumeType === 1 && String(one.activityId) === String(activityId)))

const canPay = (card: GiftCard) => !!card.boundAt && cardBalance(card) > 0

const cardRecord = (card: GiftCard) => ({
  id: card.id,
  giftCardNo: card.no,
  surfacePic: card.picture,
  balance: cardBalance(card),
  validEndTime: goodUntil(card),
  status: card.boundAt ? 2 : card.offered ? 1 : 0,
  cardHolderId: card.holderId,
})

post<typeof giftCardApi.getGiftCardUsableTypeList>('/corvel/giftCard/giftCardBuyRecord/getGiftCardUsableTypeList', ({ member, body }) => {
  const excluded = (body.listInput ?? []).some(({ id }: { id: unknown }) => isBalanceOnly(id))
  const cards = giftCardsOf(member).filter(({ pack }) => !pack)
  const usable = excluded ? [] : cards.filter(canPay)
  const others = cards.filter(card => !usable.includes(card))
  return [{ count: others.length, giftCardBuyRecordList: others.map(cardRecord) }, { giftCardBuyRecordList: usable.map(cardRecord) }]
})

/** Refuses an order with more than one coupon or card. */
export function refuseSeveral({ couponBillNoList, giftCardId, uniqueId }: any): void {
  if ([couponBillNoList?.length, giftCardId, uniqueId].filter(Boolean).length > 1) refuse(500, '优惠券、礼品卡与联谊卡不能同时使用')
}

/** The part of an amount that a gift card pays. */
export function giftCardShare(member: Member | undefined, sent: any, due: number): number {
  if (!sent.giftCardId) return 0
  const card = member ? giftCardFor(member, sent.giftCardId) : refuse(500, '请先登录')
  demand(sent, { giftCardNo: card.no })
  return canPay(card) ? Math.min(due, cardBalance(card)) : refuse(500, '礼品卡不可用')
}

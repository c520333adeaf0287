/*
 * Exchanges codes for coupons or a gift card, each code once. The preview and the exchange both
 * look a code up with `codeOf`, so an unknown or used one is refused in either, but only the
 * exchange marks it as used. Coupons are described by `entriesOf` in both answers, while an
 * exchanged gift card also returns its number and picture.
 */
import type * as activApi from '../../src/api/activ'
import type { Member } from '../accounts'
import type { CouponKind } from './coupons'
import type { GiftCard } from './giftCards'
import { open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { grantCoupon } from './coupons'
import { addGiftCard } from './giftCards'

/** A code that can be exchanged once, for coupons or a gift card. */
interface ExchangeCode {
  coupons?: (CouponKind & { count: number })[]
  card?: Pick<GiftCard, 'name' | 'picture' | 'value'>
  used?: boolean
}

const YEAR = 365 * DAY
/**
 * 5 yuan off from 20 yuan, in fen.
 */
const milk = { couponType: 1, faceValue: 500, from: 2000, scope: { store: '全部门店', goods: '现制饮品' } }

/** Listed in sandbox/README.md. */
const kept = state(() => ({ codes: new Map<string, ExchangeCode>([
  ['MILK2026', { coupons: [{ ...milk, name: '鲜奶茶立减5元券', count: 2 }, { couponType: 6, faceValue: 0, from: 0, name: '今日鲜牛奶兑换券', count: 1 }] }],
  ['SEND2026', { coupons: [{ ...milk, name: '外送立减5元券', scenario: 1, count: 1 }] }],
  ['GIFT100', { card: { name: '谢谢你礼品卡', picture: '/pictures/card-thanks-osmanthus.svg', value: 10000 } }],
  ['GIFT2026A', { card: { name: '生日快乐礼品卡', picture: '/pictures/card-birthday-strawberry.svg', value: 9950 } }],
]) }))

function codeOf({ discountCodeNo }: { discountCodeNo?: unknown }): ExchangeCode {
  // Spaces around the code and lower case are accepted, so " milk2026 " finds MILK2026. The keys
  // of the map must therefore be in upper case.
  const code = kept.codes.get(String(discountCodeNo).trim().toUpperCase()) ?? refuse(500, '兑换码不存在，请核对后重试')
  return code.used ? refuse(500, '兑换码已被使用') : code
}

/**
 * A card takes precedence over coupons. The face value goes out in yuan: 500 becomes 5.
 */
const entriesOf = ({ coupons = [], card }: ExchangeCode) =>
  card
    ? [{ discountCodeType: 'kvolpk' }]
    : coupons.map(({ name, faceValue, from, count }) => ({
        discountCodeType: 'coupon',
        coupon: { couponsName: name, faceValue: faceValue / 100, amountRef: from },
        count,
      }))

open.post<typeof activApi.getDiscountInfo>('/corvel/market/douyin/discountCode/getDiscountInfo', ({ body }) => entriesOf(codeOf(body)))

post<typeof activApi.getDiscountCode>('/corvel/market/douyin/discountCode/exchange', ({ member, body }) => {
  const code = codeOf(body)
  // Set before anything is granted, so a repeated request is stopped in `codeOf`.
  code.used = true
  return code.card ? [{ discountCodeType: 'kvolpk', ...hold(member, code.card) }] : take(member, code)
})

function hold({ id }: Member, card: NonNullable<ExchangeCode['card']>) {
  const { no, value, picture } = addGiftCard({ ...card, holderId: id, buyerId: id, exchanged: true })
  return { giftCardNo: no, parValue: value, surfacePic: picture }
}

function take(member: Member, code: ExchangeCode) {
  // `count` is split off so that it doesn't end up in the coupon itself.
  for (const { count, ...kind } of code.coupons ?? []) {
    // Each piece is a coupon with its own bill number; MILK2026 gives 2 + 1 = 3.
    for (let n = 0; n < count; n++) grantCoupon(member, { ...kind, validTo: clock.text(YEAR) })
  }
  return entriesOf(code)
}

/*
 * Fills the wallets with coupons and gift cards on a reset. Times are worked out from the clock at
 * that moment, so the data keep their age relative to it. Cards are added first, and some are then
 * bound and drawn on; their ids follow the order in which they are added.
 */
import type { Coupon } from './coupons'
import type { GiftCard } from './giftCards'
import { findMember } from '../accounts'
import { clock, DAY } from '../clock'
import { book } from '../ledger'
import { ordersOf } from '../orders/order'
import { onReset } from '../state'
import { grantCoupon } from './coupons'
import { offerBinding } from './giftCardAnswers'
import { addGiftCard, bindGiftCard } from './giftCards'

const FRESH = '/pictures/card-morning-plain.svg'
const drinks = { store: '全部门店', goods: '现制饮品' }

type Given = Partial<Coupon> & Pick<Coupon, 'name'>

/** A coupon of each kind and in each state. */
const everyKind = (): Given[] => [
  { name: '外送立减6元券', faceValue: 600, from: 2500, scenario: 1 },
  { name: '充值加赠5元券', faceValue: 500, from: 10000, scenario: 2 },
  { name: '充值加赠20元券', faceValue: 2000, from: 30000, scenario: 2 },
  { name: '会员商城满50减12.5元券', faceValue: 1250, from: 5000, scenario: 3 },
  { name: '商城到店自提8.5折券', couponType: 2, faceValue: 85, scenario: 3, deliveryType: 2 },
  {
    name: '早餐时段专享·现烤可颂与鲜牛奶任选一份兑换券',
    couponType: 6,
    hours: '06:30-10:00',
    picture: '/pictures/food-croissant-almond.svg',
    scope: { store: '杭州市全部门店（机场、医院、高铁店除外）', goods: '现烤烘焙、鲜牛奶' },
  },
  { name: '周末立减3元券', faceValue: 300, validFrom: clock.text(2 * DAY), validTo: clock.text(20 * DAY) },
  { name: '团购·鲜奶茶代金券', couponType: 7, faceValue: 990, fromGroupBuying: true, validTo: clock.text(3 * DAY) },
  { name: '夏日冰饮7.8折券', couponType: 2, faceValue: 78, validTo: clock.text(-5 * DAY) },
  { name: '草莓季立减4元券', faceValue: 400, usedBy: 'earlier' },
]

/**
 * `more` comes last, so it can replace the usual 10000 fen. The card has a holder, but stays
 * unbound until bindGiftCard runs.
 */
const card = (holderId: number, name: string, more: Partial<GiftCard>): GiftCard => addGiftCard({ name, picture: FRESH, value: 10000, holderId, ...more })

function give(mobile: string, coupons: Given[]) {
  const member = findMember(mobile)!
  for (const { usedBy, ...coupon } of coupons) {
    grantCoupon(member, { couponType: 1, faceValue: 0, from: 0, scope: drinks, validTo: clock.dayEnd(365 * DAY), receivedAt: clock.text(-20 * DAY), ...coupon })
    // Set afterwards on the last coupon of the list, which relies on grantCoupon adding at the
    // end.
    Object.assign(member.coupons.at(-1)!, { usedBy })
  }
}

onReset(() => {
  give('13800000001', everyKind())
  // Face values run from 100 to 900 fen and start again with the tenth coupon; scenarios 0 to 3
  // get 15 coupons each.
  give('13800000004', Array.from({ length: 60 }, (_, index) => ({ name: `会员日第${index + 1}张立减券`, faceValue: 100 * (index % 9 + 1), scenario: index % 4 })))

  const member = findMember('13800000001')!
  const boughtAt = clock.text(-31 * DAY)
  const used = card(1, '鲜奶礼品卡', { boughtAt, buyerId: 2, nickName: '阿树', words: '好好喝奶，天天开心！' })
  const pack = card(1, '早餐礼品卡', {
    boughtAt,
    value: 0,
    picture: '/pictures/card-family-mango.svg',
    fromCompany: true,
    pack: [{ name: '今日鲜牛奶兑换券', couponType: 6, faceValue: 0, from: 0, count: 2, picture: '/pictures/drink-plain-milk.svg', scope: drinks }],
  })
  // Both cards were bought 31 days ago, so binding them 30 days ago keeps the purchase before the
  // binding.
  clock.at(clock.now() - 30 * DAY, () => { for (const one of [used, pack]) bindGiftCard(member, one) })
  book(member, `card:${used.no}`, -3650, 'order')
  const empty = card(1, '鲜奶礼品卡', {
    value: 2000,
    buyerId: 3,
    picture: '/pictures/card-thanks-osmanthus.svg',
    nickName: '一位名字特别特别长的老朋友',
    words: '祝你生日快乐，新的一岁也要记得每天早上喝一杯热热的鲜牛奶，照顾好自己！',
  })
  bindGiftCard(member, empty)
  // Takes the full 2000 fen, so that one bound card has nothing left.
  book(member, `card:${empty.no}`, -2000, 'order')
  // Stays unbound. As the fourth card added here it is the 1004 of the binding test; a card put
  // before it would shift that id.
  card(1, '生日快乐礼品卡', {
    buyerId: 1,
    picture: '/pictures/card-birthday-strawberry.svg',
    orderNo: ordersOf(member).find(({ orderType }) => orderType === 6)?.orderNo,
  })

  // Without a holder, these cards are accepted by giftCardFor for each member. The fixed key keeps
  // their link the same after a reset.
  offerBinding([12800, 5000].map(value => addGiftCard({ name: `${value / 100}元员工福利卡`, picture: FRESH, value, fromCompany: true })), 'company2026')
})

/*
 * Runs cards that fill with paid orders or money spent and bring one coupon when full. An
 * orderPaid event goes to collect, which adds to the member's first unseen card; the routes start
 * cards, report progress and show the win. Marking a card as seen retires it, and only then can a
 * later one collect.
 */
import type * as activApi from '../../src/api/activ'
import type { Order } from '../orders/order'
import { memberById } from '../accounts'
import { get, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { isPurchaseOfValue } from '../orders/order'
import { onReset, state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** A card that collects money (kind 0, fen) or orders (kind 1); a full one brings a coupon. */
interface PointCard { joinId: number, memberId: number, kind: 0 | 1, target: number, collected: number, orders: string[], full?: boolean, seen?: boolean }

const kept = state(() => ({ cards: [] as PointCard[] }))

const PRIZE = '任意饮品兑换券'

function join(memberId: number, kind: PointCard['kind'], target: number, collected = 0): PointCard {
  // Counts the member's earlier cards: member 5 gets 505 first, then 605.
  const card = { joinId: 500 + memberId + 100 * kept.cards.filter(one => one.memberId === memberId).length, memberId, kind, target, collected, orders: [] }
  kept.cards.push(card)
  return card
}

/** sandbox/README.md tells of them. */
onReset(() => {
  join(5, 1, 5, 3)
  join(4, 0, 15000, 7500)
  // join doesn't work out whether a card is full, so this is set by hand, and no coupon is granted
  // for it here.
  join(3, 1, 3, 3).full = true
})

/**
 * A full card is still returned until it is seen, so that the win can be shown.
 */
const cardOf = ({ id }: { id: number }) => kept.cards.find(({ memberId, seen }) => memberId === id && !seen)
const cardBy = (member: { id: number }, joinId: unknown) => kept.cards.find(one => one.memberId === member.id && String(one.joinId) === String(joinId)) ?? refuse(500, '集点卡不存在')

function collect(order: Order) {
  const member = memberById(order.memberId)
  const card = member && cardOf(member)
  // A full card waiting to be seen stops the count, so its coupon is granted once and later
  // payments count for no card.
  if (!card || card.full || order.mall || isPurchaseOfValue(order)) return
  // Member 5 at 3 of 5 needs two more orders. Member 4 at 7500 of 15000 is full after an order of
  // 8000 fen, and the extra 500 isn't carried over.
  card.collected += card.kind ? 1 : order.realTotalMoney
  card.orders.push(order.orderNo)
  card.full = card.collected >= card.target
  if (card.full) grantCoupon(member, { name: PRIZE, couponType: 6, faceValue: 0, from: 0, validTo: clock.text(30 * DAY) })
}
on('orderPaid', collect)

const path = '/corvel/market/marketPointCardJoin'

/** Payments at a till are asked for without the "pos" of their number. */
get<typeof activApi.getByOrderNo>('/corvel/market/marketPointCardJoinRecord/getByOrderNo', ({ member, body }) => {
  const card = cardOf(member)
  return card?.orders.some(number => number.replace('pos', '') === String(body.orderNo)) ? { joinId: card.joinId } : null
})
get(`${path}/getResident`, ({ member }) => {
  const card = cardOf(member)
  if (!card) return null
  const { joinId, kind, full, target, collected } = card
  return {
    joinId,
    status: full ? 8 : 1,
    isSee: 0,
    receivingStatus: full ? 1 : 0,
    pointCardActivityType: kind,
    pointCardType: kind,
    amountDifference: target - collected,
    timeDifference: 3 * DAY / 1000,
  }
})
get(`${path}/create`, ({ member, body }) => {
  if (!body.cardDetailId) refuse(500, '集点卡活动不存在')
  return join(member.id, 1, 5).joinId
})
get(`${path}/getWelfareDetail`, ({ member, body }) => {
  const { joinId, kind, target, collected } = cardBy(member, body.joinId)
  // The spread picks one pair of fields: counts for kind 1, money in fen for kind 0.
  return { joinId, pointCardActivityType: kind, ...kind ? { activityCount: target, cumulativeCount: collected } : { activityMoney: target, cumulativeMoney: collected } }
})
get(`${path}/getSuccessWindow`, ({ member, body }) => {
  const { joinId, full } = cardBy(member, body.joinId)
  return full ? { imageUrl: '/pictures/drink-tea-pearl.svg', couponsName: PRIZE, recordId: joinId } : null
})
get(`${path}/updateRecord`, ({ member, body }) => { cardBy(member, body.recordId).seen = true })

/*
 * Gives members what their orders earn, partly on events and partly on request. Completing an
 * order books a recharge, or growth and points, while paying a large one grants a vote. The other
 * prizes of a large order are granted when the app first asks for them, and `earned` remembers
 * that, so asking again shows them without granting them twice. The remaining requests show
 * notices, the points of an order and the offers after a payment.
 */
import type * as api from '../../src/api'
import type * as activApi from '../../src/api/activ'
import type { RewardNotice } from '../../src/api/records/reward'
import type * as taskApi from '../../src/api/task'
import type { Member } from '../accounts'
import { isBirthdayWeek } from '../../src/features/member/member'
import { memberById } from '../accounts'
import { grantPrize } from '../activities/prizes'
import { grantVote, paidVote } from '../activities/votes'
import { get, open } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { book, entriesOf } from '../ledger'
import { grantChance } from '../lotteries/chances'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import { isClosed, isPurchaseOfValue, isRecharge, orderOf } from './order'
import { PayType } from './payTypes'

/** fen; larger orders win a prize */
const WINS_FROM = 10000
const LOTTERY = { id: 8, name: '会员日幸运转盘' }
/**
 * Amounts are in fen: 500 off from 3000, which is the 5 off 30 yuan of the name.
 */
const COUPON = { name: '满30减5券', couponType: 1, faceValue: 500, from: 3000 }
const POINTS = 10

const earned = state(() => ({
  /** numbers of orders whose prizes were given */
  won: new Set<string>(),
  /** notices that a member gets once */
  notices: new Map<number, RewardNotice[]>([
    [
      3,
      [
        {
          popupType: 1,
          prizeList: [
            { id: 1, type: 1, couponsName: '鲜奶茶立减5元券' },
            { id: 2, type: 2, lotteryName: LOTTERY.name, lotteryId: LOTTERY.id },
            { id: 3, type: 3, integral: 20 },
          ],
        },
      ],
    ],
  ]),
}))

/** Members of the two upper levels get more points in the week of their birthday. */
const birthdayRate = ({ birthday, level }: Member) => isBirthdayWeek(birthday, clock.now()) ? { 3: 1.5, 4: 2 }[level] ?? 1 : 1

/** Goods paid from the balance count for growth, and give a point for every 10 yuan. */
on('orderCompleted', order => {
  const member = memberById(order.memberId)
  if (!member) return
  // This comes before the check of the pay type, because a recharge is paid with an app and would
  // otherwise never reach the balance.
  if (isRecharge(order)) return book(member, 'balance', order.realTotalMoney, 'recharge', order)
  if (order.payType !== PayType.balance || isPurchaseOfValue(order)) return
  book(member, 'growth', order.realTotalMoney, 'order', order)
  // Whole tens of yuan are counted first, then the rate is applied and rounded down: 3900 fen at
  // rate 1.5 give floor(3 * 1.5) = 4 points, not 5.
  const points = Math.floor(Math.floor(order.realTotalMoney / 1000) * birthdayRate(member))
  if (points) book(member, 'points', points, 'order', order)
})

open.get<typeof taskApi.rewardListNoView>('/corvel/miniapp/collect/point/card/view/rewardListNoView', ({ member }) => {
  const notices = member && earned.notices.get(member.id)
  if (!member || !notices) return []
  // Reading the notices uses them up: the prizes are granted here, and the next request gets an
  // empty list.
  earned.notices.delete(member.id)
  for (const prize of notices.flatMap(({ prizeList = [] }) => prizeList)) grantPrize(member, prize)
  return notices
})

get<typeof taskApi.getActivityReward>('/corvel/miniapp/collect/point/card/view/received/reward/:orderNo', ({ member, path }) => {
  // An order can also have points of kind 'activity' from the prize request below; the kind keeps
  // those out.
  const points = entriesOf(member, 'points').find(({ orderNo, kind }) => orderNo === path.orderNo && kind === 'order')
  return points ? [{ prizeList: [{ id: 1, type: 3, integral: points.amount }] }] : []
})

/** The prizes of larger orders, available two seconds after the payment. */
open.post<typeof activApi.getOrderPrize>('/corvel/activity/prize', ({ member, body }) => {
  const order = orderOf(member, body.orderNo)
  // Both times are texts from the same clock and are compared as text. A payment exactly two
  // seconds old still counts as too early.
  if (isClosed(order) || order.realTotalMoney < WINS_FROM || !order.payTime || order.payTime >= clock.text(-2000)) return null
  if (member && !earned.won.has(order.orderNo)) {
    earned.won.add(order.orderNo)
    grantCoupon(member, { ...COUPON, validTo: clock.text(30 * DAY) })
    grantChance(member, LOTTERY.id)
    book(member, 'points', POINTS, 'activity', order)
  }
  return { couponList: [{ name: COUPON.name, num: 1 }], lotteryList: [{ ...LOTTERY, num: 1 }], integralList: [{ num: POINTS }] }
})

on('orderPaid', order => { if (order.realTotalMoney >= WINS_FROM) grantVote(order.memberId) })
open.get<typeof api.getPayActivityByOrderNo>('/corvel/activity/getPayActivityByOrderNo', ({ member, body }) => {
  const order = orderOf(member, body.orderNo)
  if (order.orderStatus < 1 || order.realTotalMoney < WINS_FROM) return null
  // `faceValue` depends on the type: 500 is fen for type 1, while 85 is the percentage left to pay
  // for type 2.
  return {
    couponReturnList: [{ couponType: 1, faceValue: 500, name: '鲜奶茶立减券', couponSum: 1 }, { couponType: 2, faceValue: 85, name: '早餐8.5折券', couponSum: 2 }],
    marketPayPolitelyVoteDTO: paidVote(),
  }
})

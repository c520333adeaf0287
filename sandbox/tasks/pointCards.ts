/*
 * Gives members point cards that fill up with what they buy, and grants a coupon when a card
 * reaches the target of its activity. `join` makes a card; the 'spent' listener passes payments
 * and refunds to `collect`, which adds them and settles the card once it is full. Status and
 * progress are not stored but worked out from the card, the clock and the prizes left. The
 * handlers find a card either as the member's present one or by its join id, and a rewarded card
 * stays present until `updateRecord` marks it as seen.
 */
import type * as activApi from '../../src/api/activ'
import type { PointCardDetail } from '../../src/api/records/pointCard'
import type { Member, Order } from '../records'
import { memberById } from '../accounts'
import { get, open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { isPurchaseOfValue } from '../orders/order'
import { onReset, state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** An activity for point cards, which count money (kind 0, fen) or store orders (kind 1); a full card brings a coupon while there are any. */
interface Activity {
  id: number
  /**
   * What `create` looks an activity up by, instead of its id: 9 leads to activity 51.
   */
  cardDetailId: number
  name: string
  kind: 0 | 1
  target: number
  /**
   * Lifetime of a card, counted from the moment of joining.
   */
  days: number
  stock: number
  /**
   * Only the starting number; prizes granted later are counted in `kept.given`.
   */
  given: number
  prize: string
  picture: string
}

const activities: Activity[] = [
  {
    id: 51,
    cardDetailId: 9,
    name: '集5单 换一杯',
    kind: 1,
    target: 5,
    days: 14,
    stock: 3000,
    given: 1286,
    prize: '任意饮品兑换券',
    picture: 'drink-tea-pearl',
  },
  {
    id: 52,
    cardDetailId: 10,
    name: '满150元 送芝士礼盒',
    kind: 0,
    target: 15000,
    days: 14,
    stock: 500,
    given: 212,
    prize: '芝士早餐礼盒兑换券',
    picture: 'gift-hamper-osmanthus',
  },
  {
    id: 53,
    cardDetailId: 11,
    name: '三天早餐打卡',
    kind: 1,
    target: 3,
    days: 7,
    stock: 20000,
    given: 12680,
    prize: '任意饮品兑换券',
    picture: 'drink-tea-pearl',
  },
  {
    id: 54,
    cardDetailId: 12,
    name: '25单 鲜奶大满贯',
    kind: 1,
    target: 25,
    days: 60,
    stock: 200,
    given: 31,
    prize: '整箱鲜牛奶兑换券',
    picture: 'gift-carton',
  },
  {
    id: 55,
    cardDetailId: 13,
    name: '限量公仔集点',
    kind: 0,
    target: 6000,
    days: 7,
    stock: 50,
    given: 50,
    prize: '小牛公仔兑换券',
    picture: 'gift-plush-strawberry',
  },
]

/** `isAccumulation` false: listed, but doesn't count */
interface Bought { orderNo?: string, orders: number, money: number, shopName: string, payTime: string, isAccumulation: boolean }

interface PointCard {
  joinId: number
  memberId: number
  activityId: number
  /**
   * In ms; from this moment on payments no longer count.
   */
  ends: number
  bought: Bought[]
  isSign: number
  /** when it was full, and whether there still was a prize */ full?: { rewarded: boolean }
  /**
   * Set once the member has seen the reward; it frees him to take another card.
   */
  seen?: boolean
}

/**
 * `given` is copied into a map by activity id, so granting a prize leaves `activities` unchanged.
 */
const kept = state(() => ({ cards: [] as PointCard[], given: new Map(activities.map(({ id, given }) => [id, given])) }))

const activityOf = ({ activityId }: PointCard) => activities.find(({ id }) => id === activityId)!
/**
 * Activity 55 starts with 50 of 50 given, so nobody can join it. The map needs an entry for each
 * activity id, or the result is NaN.
 */
const leftOf = ({ id, stock }: Activity) => stock - kept.given.get(id)!
/**
 * Progress in the unit of the target: orders for kind 1, fen for kind 0. Purchases of 4200 and
 * 3300 fen make 7500 on a money card, but 2 on one that counts orders.
 */
const collected = (card: PointCard) =>
  card.bought.filter(({ isAccumulation }) => isAccumulation).reduce((sum, one) => sum + (activityOf(card).kind ? one.orders : one.money), 0)

/**
 * 8 full, 10 no prizes left, 9 time is over, 1 running. The order matters: a full card stays 8
 * after the last prize has gone or its time has ended, and a failed card shows 10 rather than 9
 * when the prizes are gone too.
 */
function statusOf(card: PointCard): number {
  if (card.full) return 8
  if (!leftOf(activityOf(card))) return 10
  return clock.now() >= card.ends ? 9 : 1
}

/** The present card of a member: kept until he has seen its reward, or for a day after it has failed. */
const cardOf = ({ id }: Pick<Member, 'id'>) =>
  kept.cards.find(card => card.memberId === id && !card.seen && (card.full?.rewarded || clock.now() < card.ends + DAY))
/**
 * Also finds cards that `cardOf` has dropped, but only the member's own. Both ids are compared as
 * text, so a number and its string match.
 */
const cardBy = (member: Member, joinId: unknown) =>
  kept.cards.find(one => one.memberId === member.id && String(one.joinId) === String(joinId)) ?? refuse(500, '集点卡不存在')

function join(memberId: number, activity: Activity): PointCard {
  // The number of earlier cards goes into the join id, which keeps a member's ids apart: 505 and
  // then 605 for member 5. Cards must therefore stay in the list.
  const card = {
    joinId: 500 + memberId + 100 * kept.cards.filter(one => one.memberId === memberId).length,
    memberId,
    activityId: activity.id,
    ends: clock.now() + activity.days * DAY,
    bought: [],
    isSign: 0,
  }
  kept.cards.push(card)
  return card
}

/**
 * Doesn't check whether the card is full already, so callers must; another purchase on a full card
 * would grant a second coupon.
 */
function collect(card: PointCard, bought: Bought): void {
  card.bought.push(bought)
  const activity = activityOf(card)
  if (collected(card) < activity.target) return
  // Read before the number of given prizes is raised, so the last prize still goes out: with 1
  // left the card is rewarded, and then 0 are left.
  card.full = { rewarded: leftOf(activity) > 0 }
  if (!card.full.rewarded) return
  kept.given.set(activity.id, kept.given.get(activity.id)! + 1)
  grantCoupon(memberById(card.memberId)!, { name: activity.prize, couponType: 6, faceValue: 0, from: 0, validTo: clock.text(30 * DAY) })
}

/** All payments and refunds count until the card is full. */
on('spent', ({ order, orders, money }) => {
  const card = order.memberId === undefined ? undefined : cardOf({ id: order.memberId })
  if (!card || isPurchaseOfValue(order)) return
  // A payment needs a running card. A refund needs only an entry of the same order on a card that
  // isn't full, so it is still deducted when the time is over or the prizes are gone.
  const counts = orders === 1 ? statusOf(card) === 1 : !card.full && card.bought.some(({ orderNo }) => orderNo === order.orderNo)
  if (counts) {
    // A mall order is listed but doesn't count on a card for orders; on a money card it does. Its
    // refund gets the same flag, so both count or neither does.
    collect(card, {
      orderNo: order.orderNo,
      orders,
      money,
      shopName: order.shopName ?? '',
      payTime: clock.text(),
      isAccumulation: !order.mall || !activityOf(card).kind,
    })
  }
})

/** Described in sandbox/README.md. */
onReset(() => {
  // The clock is set back while the card is made, so `ends` follows from the earlier day. The
  // purchases are dated one day apart from there on.
  const begin = (memberId: number, id: number, days: number, money: number[]) => clock.at(clock.now() - days * DAY, () => {
    const card = join(memberId, activities.find(one => one.id === id)!)
    for (const [index, fen] of money.entries())
      collect(card, { orders: 1, money: fen, shopName: ['曙光路店', '黄龙店'][index % 2]!, payTime: clock.text(index * DAY), isAccumulation: true })
  })
  // Three of five orders, with 3 of the 14 days left.
  begin(5, 51, 11, [1900, 2600, 1600])
  // 7500 of 15000 fen.
  begin(4, 52, 11, [4200, 3300])
  // The third order reaches the target of 3, so this card is full and its coupon is granted during
  // the reset.
  begin(3, 53, 4, [1800, 2200, 1500])
})

const path = '/corvel/market/marketPointCardJoin'

/** Payments at a till are named without the "pos" of their number. */
get<typeof activApi.getByOrderNo>('/corvel/market/marketPointCardJoinRecord/getByOrderNo', ({ member, body }: { member: Member, body: Partial<Order> }) => {
  const card = cardOf(member)
  // Seeded purchases have no order number and match nothing.
  return card?.bought.some(({ orderNo }) => orderNo?.replace('pos', '') === String(body.orderNo)) ? { joinId: card.joinId } : null
})

/**
 * Rounded up, so that 0 appears only when `ends` is reached, the same moment at which a running
 * card fails.
 */
const secondsLeft = ({ ends }: PointCard) => Math.max(0, Math.ceil((ends - clock.now()) / 1000))

get<typeof activApi.getWelfareResident>(`${path}/getResident`, ({ member }) => {
  const card = cardOf(member)
  if (!card) return null
  const { kind, target } = activityOf(card)
  // `amountDifference` is in fen or orders, depending on the kind, and is 0 or less once the card
  // is full.
  return {
    joinId: card.joinId,
    joinActivityId: card.activityId,
    status: statusOf(card),
    isSee: 0,
    receivingStatus: card.full?.rewarded ? 1 : 0,
    pointCardActivityType: kind,
    pointCardType: kind,
    amountDifference: target - collected(card),
    timeDifference: secondsLeft(card),
  }
})

const RULES = `<p>1. 领取任务后开始累计，到期未达标任务失败。</p><p>2. 门店自提、外送和到店付款都计入；充值、礼品卡和券包不计入。</p><p>3. 退款的金额和订单会从进度中扣除。</p><p>4. 达标后奖励自动放入优惠券，先到先得，领完为止。</p>`

function detailOf(activity: Activity, card?: PointCard): PointCardDetail {
  const { name, kind, target, days, stock, prize, picture, cardDetailId } = activity
  // Without a card the activity is shown with no progress, and the fields for status, time and
  // records are left out.
  const reached = card ? collected(card) : 0
  // The records are listed newest first. `map` makes a new array, so `reverse` doesn't touch the
  // order in `card.bought`. Refunds show a positive amount and are told apart by `orderType` 2.
  return {
    pointCardActivityType: kind,
    ...(kind ? { activityCount: target, cumulativeCount: reached } : { activityMoney: target, cumulativeMoney: reached }),
    activityName: name,
    activityPic: '/pictures/banner-pointcard.svg',
    activityValidity: days,
    isShare: true,
    shareTitle: `${name}，一起来集点`,
    sharePic: '/pictures/banner-pointcard.svg',
    marketWelfareCouponDTO: {
      number: stock,
      receiveNumber: stock - leftOf(activity),
      imageUrl: `/pictures/${picture}.svg`,
      couponsName: prize,
      cardDetailId,
      receivingStatus: card?.full?.rewarded ? 1 : 0,
    },
    marketProtocolDTO: { protocolName: '集点卡活动规则', protocolContent: RULES },
    ...(card && {
      status: statusOf(card),
      timeDifference: secondsLeft(card),
      isSign: card.isSign,
      recordDTOList: card.bought
        .map(({ money, shopName, payTime, isAccumulation }) => ({ money: Math.abs(money), shopName, payTime, isAccumulation, orderType: money < 0 ? 2 : 1 }))
        .reverse(),
    }),
  }
}

open.post<typeof activApi.getWelfareDetailByActivityId>('/corvel/market/getWelfareDetailByActivityId', ({ body }) =>
  detailOf(activities.find(({ id }) => id === Number(body.id)) ?? refuse(500, '集点卡活动不存在')))
get<typeof activApi.getWelfareInfo>(`${path}/getWelfareDetail`, ({ member, body }) => {
  const card = cardBy(member, body.joinId)
  return detailOf(activityOf(card), card)
})

/** null: the member has a card already. */
get<typeof activApi.getReceiveBenefits>(`${path}/create`, ({ member, body }) => {
  const activity = activities.find(({ cardDetailId }) => cardDetailId === Number(body.cardDetailId)) ?? refuse(500, '集点卡活动不存在')
  // Checked before the prizes, so a member with a card gets null even if none are left. A rewarded
  // card that he hasn't seen yet counts as well.
  if (cardOf(member)) return null
  return leftOf(activity) ? join(member.id, activity).joinId : refuse(500, '奖品已被抢光')
})
post<typeof activApi.getPointSign>(`${path}/sign`, ({ member, body }) => { cardBy(member, body.joinId).isSign = Number(body.isSign) })

get<typeof activApi.getSuccessWindow>(`${path}/getSuccessWindow`, ({ member, body }) => {
  const card = cardBy(member, body.joinId)
  const { prize, picture } = activityOf(card)
  // This `recordId` is the join id, which `updateRecord` takes back to mark the card as seen.
  return card.full?.rewarded ? { imageUrl: `/pictures/${picture}.svg`, couponsName: prize, recordId: card.joinId } : null
})
get<typeof activApi.getUpdateRecord>(`${path}/updateRecord`, ({ member, body }) => { cardBy(member, body.recordId).seen = true })

/*
 * Runs the mall's group buying. Paid orders take a place in a group or open a new one, closed
 * orders give their place back, and a timer fails a group that is still incomplete after a day.
 * Apart from that failure, a group's state is not stored but worked out from its size and the
 * places not refunded, so changing places is enough to change it. On reset the book is filled with
 * sample groups, and the requests at the end show one group or list those that can still be
 * joined.
 */
import type * as clubTogetherApi from '../../src/api/clubTogether'
import type { ClubOrder, ClubTogetherPageInfo, OpenClub } from '../../src/api/records/clubTogether'
import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import type { Goods } from './catalogue'
import { memberById } from '../accounts'
import { open, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { picture } from '../decoration/modules'
import { on } from '../events'
import { addOrder, enter, findOrder, newOrder } from '../orders/order'
import { PayType } from '../orders/payTypes'
import { onReset, state } from '../state'
import { stores } from '../stores/data'
import { catalogue, variantsOf } from './catalogue'
import { goodsFor } from './goods'
import { priceOrder } from './pricing'

/** A place in a group; a refunded one is free again. */
interface Place { orderNo: string, name: string, avatar: string, refunded?: boolean }

/** A group of the mall; it fails if places are still free after a day. */
interface Group { id: string, goods: Goods, ladderId: number, size: number, endTime: string, failed: boolean, places: Place[], activityOver?: boolean }

/**
 * count only numbers groups opened without an id of their own, as g1, g2 and so on; samples with a
 * fixed id leave it unchanged.
 */
const book = state(() => ({ groups: [] as Group[], count: 0 }))

const goodsOf = (activity: unknown) => catalogue.find(({ group }) => group?.id === Number(activity))
const findGroup = (id: unknown) => book.groups.find(group => group.id === id)
/**
 * Refunded places stay in the list, because the group's page still shows them, but they must not
 * count towards the size.
 */
const taken = ({ places }: Group) => places.filter(({ refunded }) => !refunded)
const freeIn = (group: Group) => group.size - taken(group).length
/** 1 forming, 2 complete, 3 failed */
const stateOf = (group: Group) => group.failed ? 3 : freeIn(group) ? 1 : 2
/**
 * A group whose places are all refunded still has state 1, but nobody can join it and the timer
 * doesn't fail it. That is why the second condition is needed.
 */
const isForming = (group: Group) => stateOf(group) === 1 && taken(group).length > 0
/**
 * Places invented with person have no order behind them, so the lookup gives nothing for them and
 * they are skipped.
 */
const orderIn = (places: Place[], member?: Member) => places.map(({ orderNo }) => findOrder(orderNo)).find(order => order && order.memberId === member?.id)

function openGroup(goods: Goods, ladderId: number, places: Place[], id = `g${++book.count}`): Group {
  // Reverses the ladder ids of the goods record: for group 55, 551 - 550 = 1 is the second size.
  // The id must belong to this goods, or there is no size to read.
  const size = goods.group!.sizes[ladderId - goods.group!.id * 10]!.number
  const group: Group = { id, goods, ladderId, size, endTime: clock.text(DAY), failed: false, places }
  book.groups.push(group)
  // The state is checked when the time is up, since by then the group may be complete or empty.
  // failed is set before the orders enter status 6, so whatever reacts to that change already
  // finds the group no longer forming.
  clock.after(DAY, () => {
    if (!isForming(group)) return
    group.failed = true
    for (const { orderNo } of group.places) {
      const order = findOrder(orderNo)
      if (order) enter(Object.assign(order, { textTip: '人数不足，拼团失败，款项已原路退回' }), { orderStatus: 6 })
    }
  })
  return group
}

/** A payment takes the chosen place; if that is gone, a place in another group, or else in a new one. */
on('orderPaid', order => {
  // Other orders are paid too; those without a group activity, or whose goods or member isn't
  // found, are left alone.
  const { clubTogetherId, clubGroupId, ladderId } = order.mall ?? {}
  const goods = clubTogetherId ? goodsOf(clubTogetherId) : undefined
  const member = memberById(order.memberId)
  if (!goods || !member) return
  // Only groups of the same ladder count, and none in which the member already has a place, so
  // that nobody fills a group alone.
  const free = book.groups.filter(group => group.ladderId === Number(ladderId) && isForming(group) && !orderIn(taken(group), member))
  const chosen = free.find(({ id }) => id === clubGroupId)
  const place = { orderNo: order.orderNo, name: member.nickName, avatar: member.headPortrait }
  // Moving to another group is only for customers who asked to join one. Without clubGroupId they
  // start their own group, even if others are free.
  const group = chosen ?? (clubGroupId ? free[0] : undefined)
  if (group) group.places.push(place)
  const joined = group ?? openGroup(goods, Number(ladderId), [place])
  // The group really joined replaces the one asked for, because groupOf finds the group through
  // this id. togetherStatus tells of a change: 1 after a move to another existing group, 2 if a
  // new one was opened instead, and undefined if the customer got what was asked for.
  order.mall = { ...order.mall, clubGroupId: joined.id, togetherStatus: !clubGroupId || chosen ? undefined : group ? 1 : 2 }
})

// Gives the place back only while the group is forming; in a complete or failed group it stays
// taken. An earlier refund mark is never cleared.
on('orderClosed', ({ orderNo }) => {
  for (const group of book.groups.filter(isForming)) {
    for (const place of group.places) place.refunded ||= place.orderNo === orderNo
  }
})

const person = (name: string, face?: number): Place => ({ orderNo: `others-${name}`, name, avatar: face === undefined ? '' : picture(`avatar-${face}`) })

/** Buys a carton for the member 常来来, in an existing or a new group. */
function buyFor(orderNo: string, ladderId: number, clubGroupId?: string) {
  const goods = goodsOf(55)!
  // Takes the first variant that the activity offers, so the catalogue must keep an only list for
  // group 55 with at least one matching variant.
  const [variant] = variantsOf(goods).filter(({ items }) => goods.group!.only!.includes(items))
  const [store] = stores as [typeof stores[0]]
  const mall = { clubTogetherId: 55, ladderId, clubGroupId }
  // The price is calculated like that of other orders, so the sample follows the catalogue. As one
  // piece is bought, the total also serves as the activityPrice of the line.
  const { realTotalMoney } = priceOrder(undefined, { ...mall, preGoodsBOList: [{ goodsId: goods.id, skuCode: variant!.code, quantity: 1 }] })
  const order = addOrder(
    newOrder(memberById(5), store, {
      orderNo,
      orderType: 1,
      payType: PayType.wechat,
      realTotalMoney,
      kvoOrderGoodsList: [
        {
          goodsName: goods.goodsName,
          goodsImgUrl: picture(variant!.picture),
          price: variant!.price,
          activityPrice: realTotalMoney,
          quantity: 1,
          specGroupItemName: variant!.names.join('|'),
          skuCode: variant!.code,
          goodsType: 1,
        },
      ],
      mall,
    }),
  )
  // No place is added here; that is the work of the orderPaid handler, which reads clubGroupId
  // from the order's mall.
  enter(order, { orderStatus: 1 })
}

/** A group in each state; listed in sandbox/README.md. */
onReset(() => {
  const goods = goodsOf(55)!
  const others = [person('周末', 4), person('小牛同学', 6), person('阿May', 3)]
  // Acts with the clock set back, so that end times count from then: a group opened 2 days ago
  // ended 1 day ago.
  const ago = (days: number, act: () => void) => clock.at(clock.now() - days * DAY, act)
  openGroup(goods, 550, others.slice(0, 2))
  openGroup(goods, 551, [person('每天早上都要喝一杯热牛奶才肯出门的小王同学')])
  // The list is copied because a group keeps the array it is given and later payments push into
  // it.
  ago(0.5, () => openGroup(goods, 550, others.slice(), 'full'))
  ago(2, () => openGroup(goods, 551, others.slice(0, 2), 'failed'))
  // The place itself is copied before it is marked, as the other samples share the same objects.
  openGroup(goods, 550, [{ ...others[0]!, refunded: true }], 'void')
  // activityOver changes only what the page says about the activity, not the state of the group.
  ago(2, () => Object.assign(openGroup(goods, 550, others.slice(0, 1), 'past'), { activityOver: true }))

  ago(0.1, () => buyFor('sc88830051', 551))
  // The group must exist before the first purchase names it. The second purchase names none and so
  // opens its own.
  ago(2, () => {
    openGroup(goods, 550, others.slice(0, 2), 'own')
    buyFor('sc88830052', 550, 'own')
    buyFor('sc88830053', 551)
  })
})

function ordersIn(group: Group): ClubOrder[] {
  // A refunded place has status 4 whatever became of the group; the remaining ones share the
  // group's state.
  return group.places.map(({ orderNo, name, avatar, refunded }, index) => ({
    id: index + 1,
    orderId: orderNo,
    clubGroupId: group.id,
    clubTogetherId: group.goods.group!.id,
    ladderId: group.ladderId,
    needNumber: group.size,
    number: taken(group).length,
    status: refunded ? 4 : stateOf(group),
    userAvatar: avatar,
    userNickname: name,
    endTime: group.endTime,
  }))
}

/** A group as this customer sees it. */
function pageOf(group: Group, member?: Member): ClubTogetherPageInfo {
  const { clubTogetherMallDetail: activity, goodsPictureUrlList } = goodsFor(group.goods, member)
  const places = taken(group)
  // Once all places are refunded, the refunded ones are searched as well, so that customers still
  // find their own order on the page.
  const own = orderIn(places.length ? places : group.places, member)
  // One row per variant matches the size, and the first of them supplies the prices: 9900 alone
  // and 7900 in the group give a discountPrice of 2000.
  const [entry] = activity!.goodSkuList!.filter(({ number }) => number === group.size)
  return {
    clubOrderList: ordersIn(group),
    allCancel: !places.length,
    onlyOneOrderButRefund: group.places.length === 1 && !places.length,
    clubEndTime: group.endTime,
    lastAllowedCount: freeIn(group),
    buyCount: 128 + places.length,
    buyerAvatar: [1, 2, 3].map(index => picture(`avatar-${index}`)),
    commanderNickName: places[0]?.name,
    selfOrder: own && { orderNo: own.orderNo, orderId: own.orderNo, togetherStatus: own.mall?.togetherStatus as number | undefined },
    goodsName: group.goods.goodsName,
    goodsPicture: goodsPictureUrlList![0],
    minGroupPrice: entry!.groupPrice,
    discountPrice: entry!.price - entry!.groupPrice,
    rawPrice: entry!.price,
    clubTogetherDetail: { ...activity!, simulateGroup: 2, ...group.activityOver && { status: 3, endTime: group.endTime } },
  }
}

/** The group of an order, for the order's record. */
export function groupOf({ mall, memberId }: Order) {
  // Orders without a group, or whose group isn't in the book, give undefined.
  const group = findGroup(mall?.clubGroupId)
  return group && pageOf(group, memberById(memberId))
}

open.post<typeof clubTogetherApi.showClubTogetherPageInfo>('/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo', ({ member, body }) => {
  const group = findGroup(body.clubGroupId) ?? refuse(500, '该团不存在')
  // Only a customer about to join is turned away; without checkSeat a full or failed group can
  // still be viewed.
  if (body.checkSeat && !isForming(group)) refuse(500, '来晚啦，该团已满或已结束')
  return pageOf(group, member)
})

// With sortByLastNumAndEndTime the groups lacking the fewest people come first, and equal ones are
// ordered by their end. Without it only the end counts, soonest first.
open.post<typeof clubTogetherApi.listOrderByGoodsIdAndExtraCond>('/corvel//app/mallClubTogetherOrder/listOrderByGoodsIdAndExtraCond', ({ body }): OpenClub[] =>
  book.groups
    .filter(group => group.goods.id === Number(body.goodsId) && isForming(group))
    .map(group => ({ orderList: ordersIn(group), lastCount: freeIn(group), endTime: group.endTime }))
    .sort((a, b) => (body.sortByLastNumAndEndTime ? a.lastCount - b.lastCount : 0) || a.endTime.localeCompare(b.endTime)))

import type { Member } from '../accounts'
import type { Order } from '../orders/order'
import type { Goods } from './catalogue'
import { memberById } from '../accounts'
import { open, refuse } from '../backEnd'
import { clock } from '../clock'
import { picture } from '../decoration/modules'
import { on } from '../events'
import { enter, findOrder } from '../orders/order'
import { onReset, state } from '../state'
import { catalogue } from './catalogue'
import { goodsFor } from './goods'

const DAY = 86400000

/** People who buy together: complete when all places are taken, else over after a day. */
interface Group { id: string, goods: Goods, ladderId: number, size: number, endTime: string, failed: boolean, orders: { orderNo: string, name: string, avatar: string }[] }

const book = state(() => ({ groups: [] as Group[] }))

const goodsOf = (activity: unknown) => catalogue.find(({ group }) => group?.id === Number(activity))
const isFull = ({ orders, size }: Group) => orders.length >= size
/** 1 forming, 2 complete, 3 failed */
const stateOf = (group: Group) => group.failed ? 3 : isFull(group) ? 2 : 1

function openGroup(goods: Goods, ladderId: number, orders: Group['orders']): Group {
  const size = goods.group!.sizes[ladderId - goods.group!.id * 10]!.number
  const group: Group = { id: `g${book.groups.length + 1}`, goods, ladderId, size, endTime: clock.text(DAY), failed: false, orders }
  book.groups.push(group)
  clock.after(DAY, () => {
    if (isFull(group)) return
    group.failed = true
    for (const { orderNo } of group.orders) {
      const order = findOrder(orderNo)
      if (order) enter(Object.assign(order, { textTip: '人数不足，拼团失败，款项已原路退回' }), { orderStatus: 6 })
    }
  })
  return group
}

/** What others have begun. */
onReset(() => {
  const goods = goodsOf(55)!
  const others = [['周末', 4], ['常来来', 5]].map(([name, id]) => ({ orderNo: `others-${id}`, name: String(name), avatar: picture(`avatar-${id}`) }))
  openGroup(goods, 550, others)
  openGroup(goods, 551, others.slice(0, 1))
})

/** Who has paid takes the place that he chose; when it is gone, one in another group, else in a new one. */
on('orderPaid', order => {
  const { clubTogetherId, clubGroupId, ladderId } = order.mall ?? {}
  const goods = clubTogetherId ? goodsOf(clubTogetherId) : undefined
  const member = memberById(order.memberId)
  if (!goods || !member) return
  const free = book.groups.filter(group => group.ladderId === Number(ladderId) && stateOf(group) === 1)
  const chosen = free.find(({ id }) => id === clubGroupId)
  const entry = { orderNo: order.orderNo, name: member.nickName, avatar: member.headPortrait }
  const group = chosen ?? (clubGroupId ? free[0] : undefined)
  if (group) group.orders.push(entry)
  const joined = group ?? openGroup(goods, Number(ladderId), [entry])
  order.mall = { ...order.mall, clubGroupId: joined.id, togetherStatus: !clubGroupId || chosen ? undefined : group ? 1 : 2 }
})

on('orderClosed', ({ orderNo }) => {
  for (const group of book.groups.filter(group => stateOf(group) === 1)) group.orders = group.orders.filter(order => order.orderNo !== orderNo)
})

function entriesOf(group: Group) {
  return group.orders.map(({ orderNo, name, avatar }, index) => ({
    id: index + 1,
    orderId: orderNo,
    clubGroupId: group.id,
    clubTogetherId: group.goods.group!.id,
    ladderId: group.ladderId,
    needNumber: group.size,
    number: group.orders.length,
    status: stateOf(group),
    userAvatar: avatar,
    userNickname: name,
    endTime: group.endTime,
  }))
}

/** A group as one viewer sees it. */
function pageOf(group: Group, member?: Member) {
  const { clubTogetherMallDetail: activity, goodsPictureUrlList } = goodsFor(group.goods, member)
  const own = group.orders.map(({ orderNo }) => findOrder(orderNo)).find(order => order && order.memberId === member?.id)
  const [entry] = activity!.goodSkuList!.filter(({ number }) => number === group.size)
  return {
    clubOrderList: entriesOf(group),
    allCancel: !group.orders.length,
    onlyOneOrderButRefund: false,
    clubEndTime: group.endTime,
    lastAllowedCount: group.size - group.orders.length,
    needNumber: group.size,
    currentJoinNumber: group.orders.length,
    buyCount: 128 + group.orders.length,
    buyerAvatar: [1, 2, 3].map(index => picture(`avatar-${index}`)),
    commanderNickName: group.orders[0]?.name,
    selfOrder: own && { orderNo: own.orderNo, orderId: own.orderNo, togetherStatus: own.mall?.togetherStatus },
    goodsName: group.goods.goodsName,
    goodsPicture: goodsPictureUrlList![0],
    minGroupPrice: entry!.groupPrice,
    discountPrice: entry!.price - entry!.groupPrice,
    rawPrice: entry!.price,
    clubTogetherDetail: activity,
  }
}

/** For the record of an order that was placed in a group. */
export function groupOf({ mall, memberId }: Order) {
  const group = book.groups.find(({ id }) => id === mall?.clubGroupId)
  return group && pageOf(group, memberById(memberId))
}

open.post('/corvel/app/mallClubTogetherOrder/showClubTogetherPageInfo', ({ member, body }) => {
  const group = book.groups.find(({ id }) => id === body.clubGroupId) ?? refuse(500, '该团不存在')
  if (body.checkSeat && stateOf(group) !== 1) refuse(500, '来晚啦，该团已满或已结束')
  return pageOf(group, member)
})

open.post('/corvel//app/mallClubTogetherOrder/listOrderByGoodsIdAndExtraCond', ({ body }) => book.groups
  .filter(group => group.goods.id === Number(body.goodsId) && stateOf(group) === 1)
  .map(group => ({ orderList: entriesOf(group), lastCount: group.size - group.orders.length, endTime: group.endTime })))

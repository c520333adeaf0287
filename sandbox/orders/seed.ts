/*
 * Fills the order book whenever the sandbox is reset. Member 1 gets a history with one order per
 * day, and member 5 gets orders with fixed numbers that show the different states. Both come from
 * rows, which `seed` turns into orders and moves by `enter`, so that payment, rewards and closing
 * have their usual effects. The clock is set back for each order, and the oldest are added first
 * because `addOrder` puts new ones at the front.
 */
import type { Order, State } from './order'
import { memberById } from '../accounts'
import { clock, DAY } from '../clock'
import { boughtIn } from '../collage/seed'
import { book } from '../ledger'
import { findGoods } from '../menu'
import { findPack } from '../packs/catalogue'
import { decidePackRefund, packed } from '../packs/orders'
import { onReset } from '../state'
import { stores } from '../stores/data'
import { subscribed } from '../subscriptions/seed'
import { addOrder, awaitPayment, enter, newNumber, newOrder, rechargeLines } from './order'
import { PayType } from './payTypes'
// so that these orders earn points and growth, too
import './rewards'

const MINUTE = 60000

/**
 * `goods` are ids from the menu, which become lines of one piece each. Fields in `more` replace
 * whatever `seed` works out, including the lines and the total.
 */
type Row = [orderType: number, state: number | State, goods: number[], more?: Partial<Order>]

const home = { address: { longitude: 120.1334, latitude: 30.2571 }, addressEstate: '黄龙时代广场', addressAddress: 'A座301' }
/**
 * With orderType 3, orderDeliverType 1 makes `byRider` true, so `enter` also sets a deliverStatus;
 * the courier's 2 leaves that out.
 */
const rider = { orderDeliverType: 1, ...home }
const courier = { orderDeliverType: 2, ...home }
/**
 * `price` is for one piece in fen, so two bags at 3900 make a total of 7800.
 */
const bought = (goodsId: number, goodsName: string, picture: string, price: number, quantity = 1) =>
  ({ kvoOrderGoodsList: [{ goodsName, goodsImgUrl: `/pictures/${picture}.svg`, price, quantity, skuCode: `M${goodsId}00` }], realTotalMoney: price * quantity })
const card = (goodsName: string, picture: string, price: number) =>
  ({ realTotalMoney: price, detailGroupDTOList: [{ goodsName, surfacePic: `/pictures/${picture}.svg`, price, quantity: 1 }] })
const pack = (id: number, more: Partial<Order> = {}) => ({ ...packed(findPack(id)!), ...more })
const askedBack = { refundStatus: 0, refuseStatus: 0 }
/**
 * The pay type is fixed here because the one chosen by day would otherwise apply, which is the
 * balance for a row on day 12.
 */
const recharge = (fen: number) => ({ payType: PayType.wechat, kvoOrderGoodsList: rechargeLines(fen), realTotalMoney: fen })

const payTypes = [PayType.balance, PayType.wechat, PayType.alipay]

/** Orders of the last weeks, one for each day. */
const past: Row[] = [
  [1, 4, [201, 401], { couponBillNoList: ['C1004'], couponFee: 500, realTotalMoney: 2200 }],
  [3, 4, [204, 402, 403], rider],
  [2, 4, [301]],
  [1, -1, [101]],
  [3, 4, [201, 201, 404], courier],
  [1, 5, [502], { textTip: '商品售罄，已为您原路退款' }],
  [4, 4, [], pack(4)],
  [6, 4, [], card('生日快乐礼品卡', 'card-birthday-strawberry', 10000)],
  [5, 4, [], boughtIn('G62')],
  [3, 3, [], { mall: {}, ...bought(7001, '陶瓷牛奶杯', 'gift-mug-strawberry', 4900) }],
  [1, 3, [], { mall: {}, ...bought(7002, '帆布包', 'gift-tote', 3900, 2) }],
  [1, 4, [], recharge(20000)],
  ...Array.from({ length: 14 }, (_, index): Row => [index % 2 + 1, 4, [[203, 205, 302, 503, 601][index % 5]!]]),
]

/**
 * A function, as is `parcel`, so that the times are worked out at each reset and not once when the
 * module loads.
 */
const toStore = () => ({
  status: 2,
  statusName: '运输中',
  shortDesc: '商品已从仓库发出，正送往门店',
  detailList: [
    { id: 2, status: 2, statusName: '运输中', changeTime: clock.text(-60 * MINUTE), desc: '商品已从仓库发出，正送往门店' },
    { id: 1, status: 1, statusName: '已出库', changeTime: clock.text(-180 * MINUTE), desc: '仓库已完成拣货' },
  ],
})
const parcel = () => ({
  id: 1,
  logisticsName: '城际速递',
  logisticsNo: 'CJ20260088',
  detailList: [
    { status: '运输中', time: clock.text(-60 * MINUTE), remark: '包裹已到达杭州转运中心' },
    { status: '已揽收', time: clock.text(-DAY), remark: '快递员已取件' },
  ],
  mallOrderExpressDeliveryDetailDTOList: [{ id: 1, goodsImgUrl: '/pictures/gift-tote.svg', quantity: 2 }],
})

/** An order in each state; listed in sandbox/README.md. */
const everyState = (): Record<string, Row> => ({
  mm88830001: [1, 0, [201, 401]],
  mm88830002: [1, 1, [204]],
  mm88830003: [2, { orderStatus: 2, orderCount: 2, cupCount: 3 }, [202, 402]],
  mm88830004: [1, 3, [203]],
  mm88830005: [1, 4, [301, 403], { payType: PayType.balance }],
  mm88830006: [1, 5, [502], { payType: PayType.balance }],
  mm88830007: [1, -1, [101]],
  mm88830008: [1, -2, [302], { textTip: '退款遇到问题，客服将尽快与您联系' }],
  mm88830011: [3, 2, [201, 404], rider],
  mm88830012: [3, { orderStatus: 2, deliverStatus: 3 }, [203], rider],
  mm88830013: [3, { orderStatus: 2, deliverStatus: 4 }, [205, 401], rider],
  mm88830014: [3, 6, [204, 403], rider],
  mm88830015: [3, 7, [303], rider],
  mm88830021: [3, 2, [201, 401], courier],
  mm88830022: [3, 6, [202, 402], courier],
  mm88830023: [3, 7, [301], courier],
  mm88830031: [4, 0, [], pack(11)],
  mm88830032: [4, 4, [], pack(11)],
  mm88830033: [4, 4, [], pack(12)],
  mm88830034: [4, 4, [], pack(11, askedBack)],
  mm88830035: [4, 4, [], pack(11, askedBack)],
  mm88830036: [4, 4, [], pack(11, askedBack)],
  mm88830041: [5, 2, [], boughtIn('G61')],
  sc88830030: [1, 1, [], { ...bought(7002, '帆布包', 'gift-tote', 3900, 2), mall: { mallOrderSapSplitList: [{ status: 1 }, { status: 3 }] } }],
  sc88830031: [1, 2, [], { ...bought(7001, '陶瓷牛奶杯', 'gift-mug-strawberry', 4900), mall: { mallOrderSapDeliveryRecordInfo: toStore() } }],
  sc88830032: [3, 3, [], { ...home, ...bought(7002, '帆布包', 'gift-tote', 3900, 2), mall: { mallOrderExpressDeliveryDTOList: [parcel()] } }],
  sc88830033: [3, 20, [], subscribed(1, 3, 8, 2)],
  sc88830034: [1, 20, [], subscribed(0, 1, 10, 1)],
})

function seed(memberId: number, orderNo: string, [orderType, wanted, ids, more]: Row, store = stores[0]!) {
  const state = typeof wanted === 'number' ? { orderStatus: wanted } : wanted
  // Takes the first item of every spec group as the chosen one, joined by '|'. These lines don't
  // fill `takes`, so they take nothing from the stock.
  const lines = ids.map(id => findGoods(id)!).map(({ id, name, picture, price, specs }) => ({
    goodsName: name,
    goodsImgUrl: `/pictures/${picture}.svg`,
    price,
    quantity: 1,
    specGroupItemName: specs.map(group => group.specGroupItemList[0]!.itemValue).join('|'),
    skuCode: String(id),
    groupType: 0,
  }))
  const member = memberById(memberId)!
  // `more` is spread last so that it wins: the first row of `past` has a total of 2200 after its
  // coupon, not the sum of its lines.
  const order = addOrder(newOrder(member, store, {
    orderNo,
    orderType,
    payType: PayType.wechat,
    deliveryTime: clock.text(20 * MINUTE),
    ...(more?.address && { addressName: member.nickName, addressMobile: member.mobile }),
    realTotalMoney: lines.reduce((sum, { price }) => sum + price, 0),
    kvoOrderGoodsList: lines,
    ...more,
  }))
  // Only an unpaid order gets a course. The others are moved by `enter` alone, without `follow`,
  // and so stay in their state.
  if (state.orderStatus === 0) return awaitPayment(order)
  // An order for -1 was never paid, so it goes there straight from 0 and gets the text for unpaid
  // orders. Any other passes through 1 first, which sets `payTime` and raises 'orderPaid'; one
  // that ends in 5 is therefore closed as refunded.
  if (state.orderStatus !== -1) {
    if (order.payType === PayType.balance) book({ id: memberId }, 'balance', -order.realTotalMoney, 'order', order)
    enter(order, { orderStatus: 1 })
  }
  enter(order, state)
}

onReset(() => {
  for (const [index, row] of [...past.entries()].reverse()) {
    // Index 2 is three days ago: payTypes[0], the balance, and stores[3]. The index is paired with
    // its row before the list is reversed, so the first row stays yesterday's.
    const days = index + 1
    const [orderType, state, goods, more] = row
    // The number is made inside the callback, so it carries the date of the past day.
    clock.at(clock.now() - days * DAY, () => seed(1, newNumber(), [orderType, state, goods, { payType: payTypes[days % 3], ...more }], stores[days % 4]))
  }
  for (const [orderNo, row] of Object.entries(everyState()).reverse()) {
    clock.at(clock.now() - 5 * MINUTE, () => seed(5, orderNo, row))
  }
  // The orders must exist by now. mm88830034 asks for a refund as well but is left undecided.
  decidePackRefund('mm88830035')
  decidePackRefund('mm88830036', '券包活动期内不支持退款，如有疑问请联系客服')
})

/*
 * Answers the app's requests for a member's balance and points history by turning ledger entries
 * into the field names and units of each list. The handlers read entries through `entriesOf` and
 * look up the order behind an entry where a place, a product list or a split of points depends on
 * it. The balance list shows the number from `numberOf`, and the detail request finds the entry
 * again by the same number, so both must keep using that function. Money goes out in yuan, points
 * go out unchanged, and nothing here writes to the ledger.
 */
import type * as api from '../../src/api'
import type * as storeApi from '../../src/api/store'
import type { Member } from '../accounts'
import type { Entry } from '../ledger'
import type { Order } from '../orders/order'
import { toYuan } from '../../src/common/money'
import { get, pageOf, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { entriesOf } from '../ledger'
import { findOrder, isRecharge } from '../orders/order'
import { methodOf } from '../orders/payTypes'
import { findStore } from '../stores/data'

// The ledger in the form of the app's lists, which have different names and numbers.

/** The order number of an entry; entries without an order get a number from their time. */
const numberOf = ({ orderNo, time }: Entry) => orderNo ?? `tz${time.replace(/\D/g, '')}`

// --- the balance ---

function placeOf({ kind, orderNo, storeCode }: Entry): string {
  // The kind is tested before any lookup, so a recharge or refund keeps its fixed label even if it
  // has an order or a store.
  if (kind === 'recharge') return '支付宝小程序'
  if (kind === 'refund') return '卡券中心'
  // The mall wins over a store code. The last fallback belongs to the store branch and applies
  // when no store is found.
  return findOrder(orderNo)?.mall ? '微盟电商' : findStore(storeCode)?.storeName ?? '客服中心'
}

get<typeof api.getTransactionDetails>('/corvel/user/balance/getTransactionDetails', ({ member }) => entriesOf(member, 'balance').map(entry => {
  // Purchases are booked as negative amounts: a till payment of 1500 fen is -1500, and the minus
  // sign below shows it as 15 yuan spent. An undone order stays in the same column with the
  // opposite sign, while the other kinds fill CZJE.
  const isSpending = entry.kind === 'order' || entry.kind === 'undone'
  return {
    ORDERID: numberOf(entry),
    STORE: entry.storeCode ?? '',
    // purchases at the till are shown without a number
    DJMS: entry.orderNo?.startsWith('pos') ? '会员消费信息' : `单据号:${numberOf(entry)}`,
    XFJE: isSpending ? -toYuan(entry.amount) : 0,
    CZJE: isSpending ? 0 : toYuan(entry.amount),
    BMMC: placeOf(entry),
    CONSUMEDATE: entry.time,
  }
}))

function saleOf(order: Order) {
  const product = (PRODUCT_NAME: string, fen: number, QUANTITY = 1) => ({ PRODUCT_NAME, UNIT_PRICE: toYuan(fen), QUANTITY })
  // Missing fees become 0, and the checks below then leave out their rows.
  const { kvoOrderGoodsList, detailGroupDTOList, packingMoney = 0, deliverMoney = 0, couponFee = 0, discountAmount = 0 } = order
  // Returns a list of one row or none, so that the caller can spread it. An order paid wholly by
  // coupon therefore lists no row for its `payType`.
  const payment = (PAYMENT_METHOD: string, fen: number) => fen ? [{ PAYMENT_METHOD, PAYMENT: toYuan(fen) }] : []
  return {
    PRODUCTLIST: [
      ...kvoOrderGoodsList.map(({ goodsName, price, quantity }) => product(goodsName, price, quantity)),
      ...detailGroupDTOList.map(({ goodsName, price, quantity }) => product(goodsName, price, quantity)),
      ...(packingMoney ? [product('外卖保温袋', packingMoney)] : []),
      ...(deliverMoney ? [product('配送费', deliverMoney)] : []),
    ],
    COUPONSLIST: couponFee ? [{ PAR_VALUE: toYuan(couponFee) }] : [],
    PAYMENTLIST: [...payment(methodOf(order.payType), order.realTotalMoney), ...payment('代金券', couponFee), ...payment('销售折扣', discountAmount)],
    STORE_NAME: isRecharge(order) ? 'BrenvoLarkmoor总店' : order.shopName,
    SALES_DATE: order.payTime ?? order.createTime,
  }
}

get<typeof api.getAPPORDERDETAIL>('/corvel/user/balance/getAPPORDERDETAIL', ({ member, body }) => {
  // Numbers are calculated again for each entry, because an entry without an order has none
  // stored.
  const entry = entriesOf(member, 'balance').find(one => numberOf(one) === body.orderId) ?? refuse(500, '未查询到该笔消费')
  const order = findOrder(entry.orderNo)
  // An entry without an order is still a valid one, so it gets an empty answer and no refusal.
  return order ? saleOf(order) : {}
})

// --- points ---

get<typeof api.getUserIntegralByMobile>('/corvel/user/integral/getUserIntegralByMobile', ({ member }) => member.points)

/** The points of an order in two parts: normal ones, and extra ones of a birthday week. */
function earned({ amount, orderNo }: Entry) {
  // One point for each full 10 yuan: 4500 fen give 4. If the entry has 8 points, the other 4 equal
  // the plain ones and count as double; if it has 6, the other 2 are listed as the 1.5 times part.
  const plain = Math.floor((findOrder(orderNo)?.realTotalMoney ?? 0) / 1000)
  const more = amount - plain
  return [
    { integralType: 1, integralTypeName: '余额积分特权', changeCount: plain },
    ...(more > 0
      ? [
          more === plain
            ? { integralType: 2, integralTypeName: '黑金生日周2倍', changeCount: more }
            : { integralType: 3, integralTypeName: '金卡生日周1.5倍', changeCount: more },
        ]
      : []),
  ]
}

/** By the kind of an entry: its type and name in the list, and the type of its only part. */
const pointTypes: Partial<Record<Entry['kind'], [type: number, name: string, part?: number]>> = {
  order: [1, '消费获得积分'],
  undone: [2, '退单扣除积分', 6],
  exchange: [5, '积分商城兑换', 7],
  activity: [16, '活动赠送积分', 4],
  draw: [9, '积分抽奖'],
  expiry: [17, '积分过期'],
}

/**
 * Any other filter value finds no function here, and the handler then keeps all entries.
 */
const byFilter: Record<number, (entry: Entry) => boolean> = { 1: ({ amount }) => amount > 0, 2: ({ amount }) => amount < 0 }

post<typeof api.getPosIntegralLogs>('/corvel/user/integral/getPosIntegralDetailLog', ({ member, body }) => {
  // Times are compared as text, which works only while both sides have the same fixed-width format
  // with the year first.
  const recent = entriesOf(member, 'points').filter(({ time }) => time > clock.text(-30 * DAY))
  // Filtering comes before paging, so `total` counts the matching entries and not the whole log.
  const { list, total } = pageOf(recent.filter(byFilter[Number(body.filterType)] ?? (() => true)), body)
  return { total, data: list.map(entry => {
    const [integralType, integralTypeName, part] = pointTypes[entry.kind] ?? [9, '积分校正']
    return {
      integralType,
      integralTypeName,
      changeCount: entry.amount,
      changeTime: entry.time,
      posOrderNo: entry.orderNo ?? '',
      orderOrRefundOrder: entry.kind === 'undone' ? 1 : 0,
      detailList: entry.kind === 'order' ? earned(entry) : part ? [{ integralType: part, integralTypeName, changeCount: entry.amount }] : [],
    }
  }) }
})

/**
 * These numbers differ from those in `pointTypes`, so the two tables can't be merged. Kinds
 * without a number here, such as `draw`, become '8' below.
 */
const businessTypes: Partial<Record<Entry['kind'], string>> = { order: '1', undone: '2', activity: '3', expiry: '5', exchange: '6' }

/** The older points log, which also accepts the older token. */
post<typeof storeApi.getIntegerList>('/User/getIntegralPageLogs', ({ member, body }: { member: Member, body: any }) => ({ integralData: {
  list: pageOf(entriesOf(member, 'points'), body).list.map(entry => ({
    businessType: businessTypes[entry.kind] ?? '8',
    beforeIntegral: entry.result - entry.amount,
    afterIntegral: entry.result,
    businessId: entry.orderNo ?? '',
    integral: entry.amount,
    changeTime: entry.time,
  })),
} }))

import type * as api from '../../src/api'
import type { Order } from '../orders/order'
import { yuanText } from '../../src/common/money'
import { memberById } from '../accounts'
import { get, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { book } from '../ledger'
import { addOrder, enter, newNumber, newOrder, rechargeLines } from '../orders/order'
import { refuseTooMuch } from '../orders/payment'
import { PayType } from '../orders/payTypes'
import { state } from '../state'
import { findStore } from '../stores/data'
import { cardBalance, payFromCard } from '../wallet/cards'
import { friendshipCardOf } from '../wallet/friendshipCards'
import { push } from './sockets'

/** What a pay code charges: the balance or a card. `codeFor` makes codes for it. */
interface Purse {
  memberId: number
  /** `payType` of the orders that it pays */
  payType: number
  /** fen; the money in it */
  holds: () => number
  /** why it can't pay in a store */
  refusal?: () => string | undefined
  take: (order: Order) => void
}

/** ms; the old code stays valid while the phone loads the next one */
const CODE_LIVES = 120000

const codes = state(() => ({ known: new Map<string, { purse: Purse, until: number }>(), count: 0 }))

/** Makes a new pay code. Older ones stay valid until they expire; each can pay once. */
export function codeFor(purse: Purse): string {
  const code = `28${String(++codes.count * 7919 % 1000000).padStart(6, '0')}${String(clock.now()).slice(-10)}`
  codes.known.set(code, { purse, until: clock.now() + CODE_LIVES })
  return code
}

get<typeof api.getPayBarCode>('/qrcode/balance/refreshQRCode', ({ member }) => codeFor({
  memberId: member.id,
  payType: PayType.balance,
  holds: () => member.balance ?? 0,
  take: order => book(member, 'balance', -order.realTotalMoney, 'order', order),
}))

post<typeof api.selectCardQrByCardNo>('/corvel/public/friendShipCard/selectCardQrByCardNo', ({ member, body }) => {
  const card = friendshipCardOf(member, body.friendShipCardNo)
  if (card.frozen === 'store') refuse(500, '该卡已冻结，暂不能到店使用')
  return codeFor({
    memberId: member.id,
    payType: PayType.friendshipCard,
    holds: () => cardBalance(card),
    refusal: () => card.frozen === 'store' ? '该卡已冻结' : undefined,
    take: order => payFromCard(card, order),
  })
})

export interface Scan {
  /** the scanned code */
  code: string
  /** fen */
  amount: number
  /** code of the store */
  store?: string
  /** the customer pays cash, which is added to his balance */
  recharge?: boolean
}

/** A store scans a code, which is charged or recharged; the member's phones get a message about a payment. */
export function scan({ code, amount, store: storeCode = '310038883', recharge }: Scan): Order {
  const { purse, until } = codes.known.get(code) ?? refuse(500, '付款码无效，请顾客刷新后重试')
  const store = findStore(storeCode) ?? refuse(500, '门店不存在')
  const member = memberById(purse.memberId)!
  if (until < clock.now()) refuse(500, '付款码已过期，请顾客刷新后重试')
  if (!Number.isSafeInteger(amount) || amount <= 0) refuse(500, '金额不正确')
  if (recharge && purse.payType !== PayType.balance) refuse(500, '该卡不支持充值')
  if (recharge) refuseTooMuch(member, amount)
  const refusal = recharge ? undefined : purse.refusal?.() ?? (purse.holds() < amount ? '余额不足' : undefined)
  if (refusal) refuse(500, refusal)

  codes.known.delete(code)
  const order = addOrder(newOrder(member, store, {
    orderNo: newNumber('pos'),
    orderType: 2,
    payType: purse.payType,
    realTotalMoney: amount,
    kvoOrderGoodsList: recharge ? rechargeLines(amount) : [{ goodsName: '门店消费', goodsImgUrl: '/pictures/entry-pickup.svg', price: amount, quantity: 1 }],
  }))
  if (!recharge) purse.take(order)
  enter(order, { orderStatus: 4 })
  // this message has the number without "pos" at its beginning
  if (!recharge) {
    const flag = String(purse.payType === PayType.balance)
    push(member, { code: 200, data: { orderNo: order.orderNo.slice(3), amount: yuanText(amount), shopName: store.storeName, flag, marketPayCouponVOS: [] } })
  }
  return order
}

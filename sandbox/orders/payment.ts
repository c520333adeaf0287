import type { PayParams } from '../../src/api/records/order'
import type { Member } from '../accounts'
import type { Order } from './order'
import { yuanText } from '../../src/common/money'
import { memberById } from '../accounts'
import { app, refuse } from '../backEnd'
import { clock } from '../clock'
import { endCall } from '../endings'
import { HIGHEST_BALANCE } from '../ledger'
import { state } from '../state'
import { isRecharge, pay } from './order'

// The payment service, which the payment apps of the simulated phone use.
const service = state(() => ({ payments: new Map<string, Order>(), count: 0 }))

/** Refuses a recharge that would raise the balance above the limit. */
export function refuseTooMuch(member: Member | undefined, amount: number): void {
  if ((member?.balance ?? 0) + amount > HIGHEST_BALANCE) refuse(500, '一个用户的账户余额不可超过900元')
}

/** Starts a payment; returns the parameters for the payment app. */
export function payParams(order: Order): PayParams {
  // the balance may have grown since the order was placed
  if (isRecharge(order)) refuseTooMuch(memberById(order.memberId), order.realTotalMoney)
  const payment = `pay-${++service.count}-${order.orderNo}`
  service.payments.set(payment, order)
  return {
    orderSn: order.orderNo,
    appId: 'sandbox',
    nonceStr: 'sandbox',
    packageStr: 'Sign=Sandbox',
    partnerId: 'sandbox',
    prepayId: payment,
    timeStamp: String(Math.floor(clock.now() / 1000)),
    paySign: 'sandbox',
    tradeNo: payment,
  }
}

app.get('/sandbox/payment', c => {
  const order = service.payments.get(c.req.query('payment') ?? '')
  return order ? c.json({ payee: 'BrenvoLarkmoor', amount: yuanText(order.byApp ?? order.realTotalMoney) }) : c.json({}, 404)
})

/** The payment app reports its result here. Without an answer it shows the payment as failed. */
app.post('/sandbox/payment', c => endCall(c.req, async () => {
  clock.runDue()
  const { payment, end } = await c.req.json<{ payment: string, end: string }>()
  const order = service.payments.get(payment)
  if (!order || order.payTime) return c.json({ message: '订单已支付' }, 409)
  if (end === 'paid') pay(order)
  return c.json({})
}))

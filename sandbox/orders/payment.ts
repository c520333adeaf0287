import type { PayParams } from '../../src/api/records/order'
import type { Order } from './order'
import { yuanText } from '../../src/common/money'
import { app } from '../backEnd'
import { clock } from '../clock'
import { endCall } from '../endings'
import { state } from '../state'
import { pay } from './order'

// The payment service: what the payment apps of the simulated phone talk to.
const service = state(() => ({ payments: new Map<string, Order>(), count: 0 }))

/** Lets an order be paid by WeChat Pay or Alipay, and answers what the phone hands to them. */
export function payParams(order: Order): PayParams {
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

/** An app that is told of no answer calls the payment failed. */
app.post('/sandbox/payment', c => endCall(c.req, async () => {
  clock.runDue()
  const { payment, end } = await c.req.json<{ payment: string, end: string }>()
  const order = service.payments.get(payment)
  if (!order || order.orderStatus !== 0) return c.json({ message: '订单已关闭或已支付' }, 409)
  if (end === 'paid') pay(order)
  return c.json({})
}))

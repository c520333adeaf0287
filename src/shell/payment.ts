import { ask } from './messages'
import { request } from './network'
import { phone } from './phone'

export type PaymentProvider = 'wxpay' | 'alipay'

/** The fields under which WeChat Pay takes an order; Alipay takes one signed text. */
type OrderInfo = string | {
  appid: string
  noncestr: string
  package: string
  partnerid: string
  prepayid: string
  timestamp: string
  sign: string
}

const names = { wxpay: '微信支付', alipay: '支付宝' }

/**
 * Hands an order to a payment app and resolves when that app says that it is paid; a payment that
 * failed or that the person left rejects. On the simulated phone the payment app is a sheet, which
 * tells its outcome to the sandbox as the payment service would tell the back end.
 */
export async function requestPayment(provider: PaymentProvider, orderInfo: OrderInfo): Promise<void> {
  const installed = provider === 'wxpay' ? phone.wechatInstalled : phone.alipayInstalled
  if (!installed) throw new Error(`${names[provider]}未安装`)
  const payment = typeof orderInfo === 'string' ? orderInfo : orderInfo.prepayid
  const { data } = await request({ url: '/sandbox/payment', data: { payment } })
  const { payee, amount } = data as { payee?: string, amount?: string }
  if (!amount) throw new Error('unknown payment')
  const end = await ask<'paid' | 'cancelled' | 'failed'>({
    title: names[provider],
    rows: [['收款方', payee ?? ''], ['金额', `¥${amount}`]],
    choices: [
      { text: '确认付款', value: 'paid', kind: 'primary' },
      { text: '付款失败', value: 'failed' },
      { text: '取消付款', value: 'cancelled' },
    ],
  })
  const told = await request({ url: '/sandbox/payment', method: 'POST', data: { payment, end } })
  if (end !== 'paid' || told.status !== 200) throw new Error(end)
}

/*
 * Signs in, reads the member code from the label of its picture and has the sandbox scan it, after
 * which the phone must open the result by itself.
 */
import { it } from 'vitest'
import { sandbox, walk } from './customer.mjs'

it('pays at a till with the code that the phone shows, and sees it at once', () => walk('pages/my/vipCode/vipCode', async customer => {
  await customer.taps('未登录,请先登录')
  await customer.taps('本机号码一键登录')
  const code = await customer.page.locator('.phone svg[role="img"]').last().getAttribute('aria-label')
  await sandbox('scan', { code, amount: 1250 })
  await customer.comesTo('packageOrder/pages/orderResult/orderResult')
}, { simNumber: '13800000001' }))

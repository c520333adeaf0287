/*
 * Pays out a distributor's earnings from the ledger. The app asks for the cost of an amount and
 * for an SMS code, then sends all of it back; the cost is calculated again and compared before
 * anything is booked.
 */
import type { WithdrawCost } from '../../src/api/records/invitation'
import { provenBy, send } from '../accounts/sms'
import { post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { amountOf, book } from '../ledger'
import { onReset } from '../state'

/** percent */
const RATES = { handlingFeeRate: 0.6, taxesRate: 3 }
/** fen */
const HIGHEST = 2000000

onReset(() => {
  const now = clock.now()
  // Days ago and fen, booked at a shifted clock so that the entries have past dates. They add up
  // to 68480.
  for (const [days, amount] of [[40, 128000], [33, -100000], [21, 9650], [12, 23880], [5, 5670], [1, 1280]] as const) {
    clock.at(now - days * DAY, () => book({ id: 4 }, 'earnings', amount, amount < 0 ? 'withdrawal' : 'order'))
  }
})

const costOf = (amount: number): WithdrawCost => ({
  ...RATES,
  handlingFee: Math.round((amount * RATES.handlingFeeRate) / 100),
  taxes: Math.round((amount * RATES.taxesRate) / 100),
})

function amountIn({ amount }: { amount?: unknown }): number {
  // Strings and fractions are refused too, not rounded; the highest amount itself is allowed.
  return Number.isInteger(amount) && Number(amount) > 0 && Number(amount) <= HIGHEST ? Number(amount) : refuse(500, '提现金额不正确')
}

post('/corvel/api/distConfig/queryDistBasisConfig', () => ({
  value: JSON.stringify({ remark: '1. 提现金额将转入您绑定的微信零钱，预计1-3个工作日到账。\n2. 每笔提现按比例收取手续费，并代扣代缴个人所得税。\n3. 单笔最高可提现20000元。' }),
}))
post('/corvel/api/withdrawCheck/computeTaxAndHandlingFee', ({ body }) => costOf(amountIn(body)))
post('/corvel/api/withdrawCheck/sendWithdrawVerifyCode', ({ member }) => send(member.mobile, 4))

/** Pays out the earnings. Each code can be used once, so a repeated request pays nothing. */
post('/corvel/api/withdrawCheck/checkWithdrawVerifyCode', ({ member, body }) => {
  const amount = amountIn(body)
  const { handlingFee, taxes } = costOf(amount)
  if (amount > (amountOf(member, 'earnings') ?? 0)) refuse(500, '提现金额不能大于可提现金额')
  if (body.handlingFee !== handlingFee || body.taxes !== taxes) refuse(500, '手续费或税费有变化，请重新确认')
  // Comes after the other checks, so a wrong amount or cost doesn't use up the code, and before
  // the booking, so a wrong code pays nothing.
  provenBy(member.mobile, body.captcha)
  book(member, 'earnings', -amount, 'withdrawal')
})

/*
 * Checks which transactions are listed, how channels are renamed and how amounts turn into signed
 * lines. `transaction` fills in a complete record, so a case names just the fields it is about.
 */
import type { BalanceTransaction } from '@/api/records/purse'
import { afterEach, expect, it } from 'vitest'
import { setClock } from '@/common/clock'
import { timeOf } from '@/common/date'
import { balanceChanges, recentTransactions } from './transactions'

const transaction = (more: Partial<BalanceTransaction>): BalanceTransaction =>
  ({ ORDERID: '1', STORE: '', DJMS: '', XFJE: 0, CZJE: 0, BMMC: 'Brenvo鲜奶吧', CONSUMEDATE: '2026-05-31 12:00:00', ...more })

afterEach(() => setClock())

it('keeps what is up to 30 whole days old', () => {
  setClock(timeOf('2026-05-31 12:00:00'))
  // Future dates pass. 30 days and 23 hours count as 30 days, while exactly 31 days are too old.
  const days = ['2026-06-02 00:00:00', '2026-04-30 13:00:00', '2026-04-30 12:00:00']
  expect(recentTransactions(days.map(CONSUMEDATE => transaction({ CONSUMEDATE }))).map(one => one.CONSUMEDATE)).toEqual(days.slice(0, 2))
})

it.each([
  ['支付宝小程序', 'BrenvoLarkmoor总店', undefined],
  ['微盟电商', '会员商城', true],
  ['卡券中心', '退款处理', true],
  ['曙光路店', '曙光路店', undefined],
])('%s is shown as %s', (BMMC, name, canNotClickFlag) => {
  // Equals the default date of `transaction`, so the 30-day filter lets the record through.
  setClock(timeOf('2026-05-31 12:00:00'))
  expect(recentTransactions([transaction({ BMMC })])).toEqual([transaction({ BMMC: name, ...(canNotClickFlag && { canNotClickFlag }) } as object)])
})

// Spending lowers the balance, so a positive `XFJE` reads as minus; with both amounts set,
// spending comes first.
it.each([
  [12.5, 0, ['-12.50 余额消费']],
  [-12.5, 0, ['+12.50 取消订单']],
  [0, 100, ['+100.00 余额充值']],
  [0, -100, ['-100.00 余额退款']],
  [5, 20, ['-5.00 余额消费', '+20.00 余额充值']],
  [0, 0, []],
])('%s spent and %s stored reads %j', (XFJE, CZJE, lines) => {
  expect(balanceChanges(transaction({ XFJE, CZJE })).map(({ amount, kind }) => `${amount} ${kind}`)).toEqual(lines)
})

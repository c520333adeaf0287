/*
 * Follows a customer's taps and the prices of the back end through PayChoice, and compares how the
 * order would be paid, how much is due now and why it is refused. The cases set the fields that
 * load() would fill and call the public methods in the order of the taps. The balance comes from
 * the shared purse, which is read through a faked network.
 */
import { beforeEach, expect, it } from 'vitest'
import { purse } from '@/features/member/purse'
import { setNetwork } from '@/shell/network'
import { PayChoice } from './payChoice'

const card = { cardNo: '668800000001' }
/** an order that the friendship card can't pay alone: 3 yuan are missing */
const short = { realTotalMoney: 1000, mixedPaymentMoney: 300 }

type Taps = (pay: PayChoice) => unknown

/** Loads a balance in yuan. */
function reads(balance: string) {
  setNetwork(() => Response.json({ code: 200, data: { balance } }))
  return purse.account.read()
}

// The purse outlives a test and one case raises it to 50 yuan, so each starts again from 1000 fen.
beforeEach(() => reads('10.00'))

/**
 * Asks with the way to pay that applies at this moment, as a page would.
 */
const price = (pay: PayChoice, order: Parameters<PayChoice['price']>[0]) => pay.price(order, pay.pricedFor)

// The last column is payType, payGroupType, fen due now and refusal. With 2001 fen to pay and 1000
// in the balance, 1001 are missing, which rounds up to a recharge of 2000.
it.each<[string, Partial<PayChoice>, Taps, ReturnType<typeof shown>]>([
  ['nothing, where only the balance may and doesn\'t suffice', { totalMoney: 2001, balanceOnly: true }, () => {}, ['', '', 2001, '请先选择支付类型']],
  ['what was tapped', { totalMoney: 1000 }, pay => pay.payTypeChange('2'), ['2', '', 1000, '']],
  ['what was tapped before there was a price', {}, pay => pay.payTypeChange('2'), ['2', '', undefined, '']],
  ['a recharge in whole tens of yuan', { totalMoney: 2001 }, pay => pay.payGroupTypeChange('11'), ['3', '11', 2000, '']],
  [
    'a recharge by the app that was tapped',
    { totalMoney: 2000 },
    pay => {
      pay.payGroupTypeChange('11')
      // Keeps the recharge and only changes the app that pays for it, since payTypeChange carries
      // payGroupType over for an app.
      pay.payTypeChange('2')
    },
    ['2', '11', 1000, ''],
  ],
  [
    'the balance, once the price has come down to it',
    { totalMoney: 2000 },
    pay => {
      pay.payGroupTypeChange('11')
      pay.payTypeChange('2')
      pay.totalMoney = 1000
    },
    ['1', '', 1000, ''],
  ],
  [
    'the app that was tapped, where nothing but a recharge helps',
    { totalMoney: 2001, balanceOnly: true, fillsUp: true },
    pay => {
      pay.payTypeChange('2')
      // Ignored, because only the balance may pay and a recharge is already set; otherwise this
      // tap would replace the ticked app with Alipay.
      pay.payGroupTypeChange('')
    },
    ['2', '11', 2000, ''],
  ],
  ['no recharge up to 900 yuan', { totalMoney: 90000 }, pay => pay.payGroupTypeChange('11'), ['3', '11', 89000, '可得的余额不能大于900']],
  ['a friendship card', { totalMoney: 1000 }, pay => pay.payTypeChange('10', card), ['10', '', 1000, '']],
  [
    'the balance again, once the card is tapped a second time',
    { totalMoney: 1000 },
    pay => {
      pay.payTypeChange('10', card)
      pay.tapCard()
    },
    ['1', '', 1000, ''],
  ],
  [
    'the balance, where it turns out that no card may',
    { fillsUp: true },
    pay => {
      pay.payTypeChange('10', card)
      price(pay, { realTotalMoney: 700, consumeType: 1 })
    },
    ['1', '', 700, ''],
  ],
  [
    'nothing, while the card doesn\'t suffice',
    { totalMoney: 1000 },
    pay => {
      pay.payTypeChange('10', card)
      // Leaves 300 fen uncovered by the card, which blocks the order until an app is added.
      price(pay, short)
    },
    ['10', '', 1000, '联谊卡余额不足'],
  ],
  [
    'a friendship card and the app that was added',
    { totalMoney: 1000 },
    pay => {
      pay.payTypeChange('10', card)
      price(pay, short)
      // With a card chosen and money left over, tapping 2 is turned into 11, the code for the card
      // plus this app.
      pay.payTypeChange('2')
    },
    ['11', '', 1000, ''],
  ],
  [
    'the app alone, when it was tapped after another card',
    { totalMoney: 1000 },
    pay => {
      pay.payTypeChange('10', card)
      price(pay, short)
      // Another card resets mixedPaymentMoney to 0, so the next tap on an app no longer counts as
      // an addition to the card.
      pay.payTypeChange('10', { cardNo: '668800000002' })
      pay.payTypeChange('2')
    },
    ['2', '', 1000, ''],
  ],
  [
    'Alipay, that the first price has ticked, though the balance suffices by now',
    {},
    pay => {
      price(pay, { realTotalMoney: 2001 })
      // The first price stored Alipay as ticked, and a ticked app stays even when the balance
      // would do.
      price(pay, { realTotalMoney: 700 })
    },
    ['3', '', 700, ''],
  ],
  [
    'Alipay, though more money has come meanwhile',
    {},
    async pay => {
      price(pay, { realTotalMoney: 2001 })
      await reads('50.00')
    },
    ['3', '', 2001, ''],
  ],
])('pays by %s', async (_, order, taps, end) => {
  const pay = new PayChoice(() => {})
  Object.assign(pay, { isLogin: true }, order)
  await taps(pay)
  expect(shown(pay)).toEqual(end)
})

function shown(pay: PayChoice): [payType: string, payGroupType: string, due: number | undefined, refusal: string] {
  return [pay.payType, pay.payGroupType, pay.due, pay.refusal]
}

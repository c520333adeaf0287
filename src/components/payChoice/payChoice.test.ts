import { expect, it } from 'vitest'
import { PayChoice } from './payChoice'

type Taps = (pay: PayChoice) => void

it.each<[string, Partial<PayChoice>, Taps, ReturnType<typeof shown>]>([
  ['the balance, where it suffices', { totalMoney: 1000 }, () => {}, ['1', '', 1000, '']],
  ['Alipay, where it doesn\'t', { totalMoney: 2001 }, () => {}, ['3', '', 2001, '']],
  ['Alipay for a guest', { totalMoney: 1000, isLogin: false }, () => {}, ['3', '', 1000, '']],
  ['nothing, where only the balance may and doesn\'t suffice', { totalMoney: 2001, balanceOnly: true }, () => {}, ['', '', 2001, '请先选择支付类型']],
  ['what was tapped', { totalMoney: 1000 }, pay => pay.payTypeChange('2'), ['2', '', 1000, '']],
  ['a recharge in whole tens of yuan', { totalMoney: 2001 }, pay => pay.payGroupTypeChange('11'), ['3', '11', 2000, '']],
  ['a recharge by the app that was tapped', { totalMoney: 2000 }, pay => { pay.payGroupTypeChange('11'); pay.payTypeChange('2') }, ['2', '11', 1000, '']],
  ['the balance, once the price has come down to it', { totalMoney: 2000 }, pay => { pay.payGroupTypeChange('11'); pay.payTypeChange('2'); pay.totalMoney = 1000 }, ['1', '', 1000, '']],
  ['no recharge up to 900 yuan', { totalMoney: 90000 }, pay => pay.payGroupTypeChange('11'), ['3', '11', 89000, '可得的余额不能大于900']],
])('pays by %s', (_, order, taps, end) => {
  const pay = new PayChoice(() => {})
  Object.assign(pay, { isLogin: true, balance: 1000 }, order)
  taps(pay)
  expect(shown(pay)).toEqual(end)
})

function shown(pay: PayChoice): [payType: string, payGroupType: string, due: number | undefined, refusal: string] {
  return [pay.payType, pay.payGroupType, pay.due, pay.refusal]
}

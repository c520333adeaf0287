/*
 * Pins down how payWay weighs the ticked choice against what the order and the customer's means
 * allow. Each row gives only its differences from a member whose balance exactly equals the price.
 * The helpers way and text translate between Way objects and a short notation, so choice and
 * result can be read side by side.
 */
import type { Way } from './payWay'
import { expect, it } from 'vitest'
import { payWay } from './payWay'

/** A member with 10 yuan, and an order of 10 yuan that allows every way to pay. */
const even = {
  totalMoney: 1000,
  balanceOnly: false,
  fillsUp: false,
  mixedPaymentMoney: 0,
  paymentList: undefined,
  isLogin: true,
  balance: 1000,
  untold: false,
  giftFlag: false,
}
/**
 * One fen more than the balance, the smallest price that it can't pay.
 */
const dearer = { totalMoney: 1001 }
/**
 * The back end has answered but named no balance; an undefined balance with untold false means
 * that it isn't known yet.
 */
const untold = { balance: undefined, untold: true }
/** only the balance may pay, and is recharged if it is too low */
const filled = { balanceOnly: true, fillsUp: true }

// At 1001 fen a ticked 1 gives way to 3, while 2+11 stays because a fen is missing; at 1000 fen
// 2+11 falls back to 1. Mind the two meanings of 11: alone it is a friendship card with WeChat
// Pay, after the plus sign it is the recharge.
it.each<[string, Partial<Parameters<typeof payWay>[0]>, string, string]>([
  // test name, changes to `even`, the customer's choice, the way to pay
  ['the balance, where it suffices', {}, '', '1'],
  ['Alipay, where it doesn\'t', dearer, '', '3'],
  ['Alipay for a guest', { isLogin: false, balance: 0 }, '', '3'],
  ['nothing before there is a price', { totalMoney: undefined }, '', ''],
  ['what is ticked, while nobody knows the balance', { ...dearer, balance: undefined }, '1', '1'],
  ['Alipay for a guest even then', { totalMoney: undefined, isLogin: false }, '', '3'],
  ['what is ticked, even then', { totalMoney: undefined }, '2', '2'],
  ['the app that is ticked, though the balance suffices', {}, '2', '2'],
  ['Alipay, once the balance that is ticked doesn\'t suffice', dearer, '1', '3'],
  ['a recharge by the app that is ticked with it', dearer, '2+11', '2+11'],
  ['the balance, where there is nothing to recharge', {}, '2+11', '1'],

  ['Alipay, where the back end doesn\'t say what is in the balance', untold, '1', '3'],
  ['the app alone, where nobody can say what is to be recharged', untold, '2+11', '2'],
  ['nothing, where only such a balance may', { ...untold, ...filled }, '1', ''],

  ['the balance, where no app may', { balanceOnly: true }, '3', '1'],
  ['nothing, where only a balance may that doesn\'t suffice', { ...dearer, balanceOnly: true }, '1', ''],
  ['a friendship card, where only cards may', { ...dearer, balanceOnly: true }, '10', '10'],
  ['a recharge, where nothing else helps', { ...dearer, ...filled }, '2', '2+11'],
  ['an app for a guest, whatever he had ticked as a member', { isLogin: false, mixedPaymentMoney: 300 }, '11', '2'],
  ['the app alone for a guest who had ticked a recharge as a member', { ...dearer, isLogin: false, balance: 0 }, '2+11', '2'],
  ['the balance, where friendship cards may not', filled, '10', '1'],

  ['the card alone, while no app is added', { mixedPaymentMoney: 300 }, '10', '10'],
  ['the card and an app', { mixedPaymentMoney: 300, paymentList: ['10', '11'] }, '11', '11'],
  ['the card alone, where that app may not be added', { mixedPaymentMoney: 300, paymentList: ['10', '12'] }, '11', '10'],
  ['the card alone, once it suffices', {}, '12', '10'],

  ['an app beside a gift card', { giftFlag: true }, '1', '3'],
  ['the app that is ticked beside a gift card', { ...dearer, giftFlag: true }, '2+11', '2'],
  ['nothing beside a gift card, where no app may', { giftFlag: true, balanceOnly: true }, '1', ''],
])('pays by %s', (_, means, ticked, pays) => {
  // The changes are spread last, so they win over the defaults, even where they set a field to
  // undefined.
  expect(text(payWay({ ...even, ...means }, way(ticked)))).toBe(pays)
})

/** "2+11" is a recharge by WeChat Pay */
function way(text: string): Way {
  // Splitting an empty text gives one empty part, so nothing ticked becomes two empty fields.
  const [payType = '', payGroupType = ''] = text.split('+')
  return { payType, payGroupType: payGroupType as Way['payGroupType'] }
}

function text({ payType, payGroupType }: Way): string {
  // Empty parts are left out, so an app alone reads 2 rather than 2+, and no way to pay is an
  // empty text.
  return [payType, payGroupType].filter(Boolean).join('+')
}

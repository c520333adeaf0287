/*
 * Checks the order number, the total and the receipt built from a balance change. The cases vary
 * one sale and its refund, which differ only in the sign of xfje.
 */
import { describe, expect, it } from 'vitest'
import { orderNumber, receiptOf, totalText } from './receipt'

const sale = { orderId: 'A1', storeId: '310038883', djms: '', xfje: '12.5', czje: '0' }
const refund = { ...sale, xfje: '-12.5' }

// The store number is cut to its first four characters, and only the text between the first two
// colons counts.
it.each([
  ['会员消费信息', '3100-A1'],
  ['订单号:y', 'y'],
  ['x:y:z', 'y'],
  ['A2', 'A2'],
  ['', ''],
])('finds the number of %s', (djms, number) => expect(orderNumber({ ...sale, djms })).toBe(number))

// A recharge that isn't 0 wins over the spent amount and keeps its sign, while the spent amount
// loses it: -12.5 becomes 12.50.
it.each([
  [refund, '12.50'],
  [{ ...sale, czje: '100' }, '100.00'],
  [{ ...sale, xfje: '0', czje: '-100' }, '-100.00'],
])('adds %o up to %s', (consumption, total) => expect(totalText(consumption)).toBe(total))

describe('a receipt', () => {
  const PAYMENTLIST = [
    { PAYMENT_METHOD: '会员储值', PAYMENT: -10 },
    { PAYMENT_METHOD: '线上-微信支付', PAYMENT: -2.5 },
    { PAYMENT_METHOD: '联谊卡', PAYMENT: -1 },
    { PAYMENT_METHOD: '代金券', PAYMENT: -3 },
    { PAYMENT_METHOD: '销售折扣', PAYMENT: -4 },
  ]

  it('tells how a sale was paid, and where a refund went', () => {
    // 联谊卡 has no app name, so its refund reads 退回原支付渠道. 销售折扣 is no way of payment but still a
    // settlement; 代金券 is neither.
    expect(receiptOf({ PAYMENTLIST }, refund)).toMatchObject({
      payText: '余额、微信、退回原支付渠道',
      settlements: [
        { name: '联谊卡', amount: 100 },
        { name: '销售折扣', amount: 400 },
      ],
    })
    const { payText, payList } = receiptOf({ PAYMENTLIST }, sale)!
    expect(payText).toBe('余额支付、线上-微信支付、联谊卡')
    expect(payList).toEqual([{ name: '余额支付', amount: 1000 }, { name: '线上-微信支付', amount: 250 }, { name: '联谊卡', amount: 100 }])
  })

  it('takes packing and delivery out of the goods, and adds the coupons up', () => {
    const product = (PRODUCT_NAME: string, UNIT_PRICE: number, QUANTITY = 1) => ({ PRODUCT_NAME, UNIT_PRICE, QUANTITY })
    // Quantity -2 becomes 2, and the coupons of 3 and 2.5 yuan add up to 550 fen.
    expect(
      receiptOf(
        { PRODUCTLIST: [product('鲜牛奶', 8.8, -2), product('外卖保温袋', 1), product('配送费', 3)], COUPONSLIST: [{ PAR_VALUE: 3 }, { PAR_VALUE: 2.5 }] },
        refund,
      ),
    ).toMatchObject({ goods: [{ name: '鲜牛奶', price: 880, quantity: 2 }], packing: 100, delivery: 300, coupons: 550 })
  })

  it('is not there when nothing is known', () => expect(receiptOf({}, sale)).toBeUndefined())
})

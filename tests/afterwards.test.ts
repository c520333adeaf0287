import { control } from '@sandbox/control'
import { findOrder } from '@sandbox/orders/order'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const PAY_CODE = 'pages/my/vipCode/vipCode'
const RESULT = 'packageOrder/pages/orderResult/orderResult'
const DETAIL = 'packageOrder/pages/orderDetail/orderDetail'
const EVALUATE = 'packageOrder/pages/orderEvaluate/orderEvaluate'
const WEB_LIST = 'pages/order/orderList/orderList'
const RICH = '13800000004'
/** has an order in every state */
const MEMBER = '13800000005'
const FINISHED = 'mm88830005'

startAtNoon()

/** A store scans the pay code on the phone. */
async function payInStore(as: string, amount: number) {
  const customer = await openApp(PAY_CODE, { as })
  const code = () => document.querySelector('.phone svg[role="img"]')?.getAttribute('aria-label')
  control.scan({ code: await vi.waitFor(() => code() || Promise.reject(new Error('no code'))), amount })
  await customer.comesTo(RESULT)
  return customer
}

describe('the result of a payment in a store', () => {
  it('says how far it has brought the point card, then what it has won', async () => {
    const customer = await payInStore(RICH, 12800)
    await customer.sees('￥128.00')
    await customer.sees('支付方式： 会员储值')
    await wait(500)
    await customer.sees('已经成功获得兑换券')
    await wait(2500)
    await customer.taps('关闭')
    await customer.sees('满30减5券')
  })

  it('shows the card that still collects', async () => {
    const customer = await payInStore(MEMBER, 1250)
    control.next('/corvel/market/marketPointCardJoinRecord/getByOrderNo', 'busy')
    await wait(600)
    // no message about a failed request that the app made by itself
    expect(customer.text()).not.toContain('系统繁忙')
    await customer.sees('消费成功累计：4单')
    await customer.taps('继续消费')
    await customer.comesTo(PAY_CODE)
  })

  it('shows the group that an order belongs to, also from a link that is broken', async () => {
    const customer = await openApp(RESULT, { as: MEMBER, query: { orderNo: 'mm88830041', orderType: 5, orderInfo: '%7B"acti' } })
    await customer.sees('还差1人成团')
    await customer.sees('还剩19:59')
    await customer.taps('邀请好友拼团')
    await customer.sees('邀请好友一起拼')
  })
})

describe('an evaluation', () => {
  async function evaluate(query: object = { orderNo: FINISHED }) {
    const customer = await openApp(DETAIL, { as: MEMBER, query: { orderNo: FINISHED } })
    await shell.open(EVALUATE, { ...query })
    return customer
  }

  it('is sent once, and the order knows it', async () => {
    const customer = await evaluate()
    await customer.taps('提交')
    await customer.sees('请填写评价内容')
    await customer.types('宝贝满足您的期待吗？说说他们的优点和美中不足的地方吧！', '奶香很浓')
    await customer.taps('3星')
    control.next('/corvel/order/createComment', 'none')
    await customer.taps('提交')
    await customer.sees('请求失败')
    await customer.taps('提交')
    await customer.taps('提交')
    await customer.sees('提交成功')
    await wait(1000)
    await customer.comesTo(DETAIL)
    await customer.seesNo('去评价')
    expect(findOrder(FINISHED)!.commentDTO).toMatchObject({ orderComment: '奶香很浓', compliance: 5, serviceAttritude: 3, picUrlList: '' })
  })

  it.each(['text', 'busy'] as const)('whose answer was lost counts as sent: %s', async end => {
    const customer = await evaluate()
    await customer.types('宝贝满足您的期待吗？说说他们的优点和美中不足的地方吧！', '奶香很浓')
    control.next('/corvel/order/createComment', { done: end })
    control.next('/corvel/order/get', 'none')
    await customer.taps('提交')
    await customer.sees(end === 'busy' ? '系统繁忙' : '请求失败')
    await customer.taps('提交')
    await customer.sees('提交成功')
  })

  it('isn\'t lost unasked', async () => {
    const customer = await evaluate()
    await customer.types('宝贝满足您的期待吗？说说他们的优点和美中不足的地方吧！', '奶')
    await customer.taps('返回')
    await customer.sees('确定放弃编辑')
    await customer.taps('取消')
    expect(customer.at()).toBe(EVALUATE)
    await customer.types('宝贝满足您的期待吗？说说他们的优点和美中不足的地方吧！', '')
    await customer.taps('返回')
    await customer.comesTo(DETAIL)
  })

  let chosen: File[] = []
  const picture = (size = 1) => new File([new Uint8Array(size)], 'milk.png', { type: 'image/png' })
  beforeEach(() => {
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      Object.defineProperty(this, 'files', { value: chosen })
      this.dispatchEvent(new Event('change'))
    })
  })

  it('is sent with the picture that was still on its way', async () => {
    const customer = await evaluate()
    await customer.types('宝贝满足您的期待吗？说说他们的优点和美中不足的地方吧！', '奶香很浓')
    chosen = [picture()]
    control.next('/scrm/*', { delay: 3000 })
    await customer.taps('上传图片')
    await customer.sees('正在上传')
    await customer.taps('提交')
    await wait(5000)
    expect(findOrder(FINISHED)!.commentDTO!.picUrlList).toMatch(/\S/)
  })

  it('shows up to nine pictures, none of them too large', async () => {
    const customer = await evaluate()
    chosen = [picture(), picture(10485761)]
    await customer.taps('上传图片')
    await customer.sees('第2张图片大小不能超过10M')
    await wait(1000)
    chosen = Array.from({ length: 12 }, () => picture())
    await customer.taps('上传图片')
    await vi.waitFor(() => expect(document.querySelectorAll('.phone [aria-label^="删除图片"]')).toHaveLength(9))
    await wait(1000)
    await customer.taps('上传图片')
    await customer.sees('最多上传9张图片')
  })
})

it('the order list of a link offers what belongs to the mall, and keeps its tab', async () => {
  const customer = await openApp(WEB_LIST, { as: MEMBER })
  await customer.taps('会员商城')
  await customer.sees('第1次/共10次')
  await customer.taps('核销码')
  await customer.comesTo('packageActivity/pages/cycleBuy/verification')
  expect(shell.pages().at(-1)!.query).toEqual({ zqg: 'sc88830034', code: expect.stringMatching(/^\d{8}$/) })
  await shell.back()
  await customer.sees('商品送往门店中')
  expect(customer.text()).not.toContain('等待门店接单')
  await customer.taps('退款')
  await customer.comesTo('packageMall/pages/refund/refund')
  expect(shell.storage.get('refundGoodsList')).toMatchObject({ refundAll: true, realTotalMoney: '78.00' })
})

/*
 * Drives the member pages of the app from the outside and checks what they show against the
 * records of the simulated back end. A test opens a page with openApp, acts through the customer
 * it gets back, and then compares the visible text with findMember, the card balance or the
 * shell's state. The control object plays the till that scans a code, and also decides how coming
 * requests are answered. Such an answer has to be arranged before the step that sends the request.
 * Amounts are whole cents in the records and yuan on the pages, so 26850 there is 268.50 here.
 */
import type { Route } from '@/pageTable'
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { book } from '@sandbox/ledger'
import { cardBalance } from '@sandbox/wallet/cards'
import { friendshipCardOf } from '@sandbox/wallet/friendshipCards'
import { describe, expect, it, vi } from 'vitest'
import { chainTime, getDate, timeOf } from '@/common/date'
import { purse } from '@/features/member/purse'
import * as shell from '@/shell'
import { messages } from '@/shell/messages'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const MY = 'pages/my/my-index/my-index'
const PAY_CODE = 'pages/my/vipCode/vipCode'
const RESULT = 'packageOrder/pages/orderResult/orderResult'
const LEVELS = 'packageMy/pages/my-level/my-level'
/**
 * The expectations below rest on this member's starting figures: balance 26850, points 1280,
 * growth 32000, and 11200 on the friendship card.
 */
const GOLD = '13800000001'
const CARD = '668800000001'

/** The content of the code on the phone. */
const shownCode = () => document.querySelector('.phone svg[role="img"]')?.getAttribute('aria-label') ?? ''
/**
 * Retries until both checks pass, since a failed expect throws and waitFor then tries again. The
 * blank check is needed even when an old code is given, because a page between two codes shows
 * none, and that also differs from the old one.
 */
const newCode = (old = '') => vi.waitFor(() => {
  expect(shownCode()).not.toBe('')
  expect(shownCode()).not.toBe(old)
  return shownCode()
})

describe('the my tab', () => {
  it('shows what a member has, and leads there', async () => {
    const customer = await openApp(MY, { as: GOLD })
    await customer.sees('林小满')
    await customer.sees('268.50账户余额 1280我的积分 13可用优惠券')
    await customer.sees('金卡会员')
    await customer.taps('收藏门店')
    await customer.comesTo('packageMy/pages/my-collect/my-collect')
  })

  it('keeps a guest\'s place until he signs in', async () => {
    const customer = await openApp(MY)
    await customer.sees('***账户余额')
    await customer.taps('收货地址')
    await customer.sees('收货地址跟帐号绑定,请登录后查看')
    await customer.taps('我的奖品')
    await customer.sees('请先登录')
    // Both taps are refused in words, and neither may lead the guest to another page.
    expect(customer.at()).toBe(MY)
  })

  it('gives the birthday gift once', async () => {
    // The brackets keep 1994 as literal text, while month and day are today's without padding: on
    // 3 January this gives 1994-1-3.
    const birthday = chainTime().format('[1994]-M-D')
    const customer = await openApp(MY, { as: GOLD })
    findMember(GOLD)!.birthday = birthday
    await shell.relaunch(MY)
    await customer.taps('祝您生日快乐！')
    await customer.sees('领取成功')
    await customer.seesNo('祝您生日快乐！')
    expect(findMember(GOLD)!.coupons.at(-1)!.name).toContain('生日快乐')
  })

  it('gives it to whoever tells the birthday first', async () => {
    // Confirming the picker untouched gives 1 January, which is two days before this date, so the
    // gift must still be open shortly after the birthday. The clock is set before the app opens,
    // so that the page starts with this day.
    vi.setSystemTime(timeOf(`${chainTime().year() + 1}-01-03 12:00:00`))
    const customer = await openApp(MY, { as: '13800000002' })
    await customer.taps('祝您生日快乐！')
    // the picker starts at 1 January
    await customer.taps('请选择生日')
    await customer.taps('确认')
    await customer.taps('是的')
    await customer.sees('领取成功')
    expect(findMember('13800000002')!.coupons.at(-1)!.name).toContain('生日快乐')
  })
})

describe('the pay code', () => {
  it('pays at the till, and the phone knows at once', async () => {
    const customer = await openApp(PAY_CODE, { as: GOLD })
    const code = await newCode()
    control.scan({ code, amount: 1250 })
    await customer.comesTo(RESULT)
    expect(shell.pages().at(-1)!.query).toMatchObject({ amount: '12.50', flag: 'true', shopName: 'Brenvo鲜奶吧(曙光路店)' })
    // The 1250 cents count in full as growth, but bring just one point.
    expect(findMember(GOLD)).toMatchObject({ balance: 26850 - 1250, points: 1280 + 1, growth: 32000 + 1250 })

    // back on the page a new code is loaded, and the old one is invalid
    control.next('/qrcode/balance/refreshQRCode', 'none')
    // The refresh sent on return stays unanswered, so the page has to show the failure and no code
    // at all, not the one already spent.
    await shell.back()
    await customer.sees('请求失败')
    expect(shownCode()).toBe('')
    // Nothing is tapped here: the page has to fetch the next code by itself within this time.
    await wait(10000)
    await newCode(code)
    // 268.50 less the 12.50 paid.
    await customer.sees('256.00')
    expect(() => control.scan({ code, amount: 1250 })).toThrow('付款码无效')
  })

  it('is renewed every minute, and for three taps only once', async () => {
    await openApp(PAY_CODE, { as: GOLD })
    const first = await newCode()
    // Together the two waits make 60 seconds: at 57 the first code must still stand, and after the
    // last 3 another one must come.
    await wait(57000)
    expect(shownCode()).toBe(first)
    await wait(3000)
    await newCode(first)
  })

  it('pays with the card on show, however late the other code comes', async () => {
    const customer = await openApp(PAY_CODE, { as: GOLD })
    await newCode()
    control.next('/qrcode/balance/refreshQRCode', { delay: 3000 })
    await wait(59500)
    await customer.taps('切换')
    await customer.taps(CARD)
    const code = await newCode()
    // Outlasts the 3000 ms by which the other answer was held back. Had that answer been let in,
    // it would have replaced the card's code by now, and the scan below would charge the balance
    // instead of the card.
    await wait(4000)
    expect(shownCode()).toBe(code)
    control.scan({ code, amount: 1000 })
    await customer.comesTo(RESULT)
    expect(cardBalance(friendshipCardOf(findMember(GOLD)!, CARD))).toBe(11200 - 1000)
    expect(findMember(GOLD)!.balance).toBe(26850)
    await shell.back()
    await customer.sees('余额：¥102')
  })

  it('is never covered by a renewal, which brings the balance, too', async () => {
    const customer = await openApp(PAY_CODE, { as: GOLD })
    const first = await newCode()
    await customer.sees('268.50')
    // a payment without a message to this phone
    book(findMember(GOLD)!, 'balance', -850, 'order')
    control.next('/qrcode/balance/refreshQRCode', { delay: 5000 })
    // At the end of this wait the renewal is under way, but its answer is held back for 5 seconds.
    // Until then the first code has to stay on show, without a loading text over it.
    await wait(60000)
    expect(shownCode()).toBe(first)
    expect(customer.text()).not.toContain('加载中')
    // 268.50 less the 8.50 booked above; the page can learn of this only from the renewal's
    // answer.
    await customer.sees('260.00')
  })

  it('outlives a short sleep without a network, and says why there is no other one', async () => {
    const customer = await openApp(PAY_CODE, { as: GOLD })
    const code = await newCode()
    shell.running.front = false
    await wait(5000)
    // Set while the app is in the background, so that the requests sent on waking fail, up to 20
    // of them on whatever path.
    control.next('*', 'none', 20)
    shell.running.front = true
    await customer.sees('请求失败')
    // The failure is told on the page itself, not in a passing toast.
    expect(messages.toast).toBeUndefined()
    expect(shownCode()).toBe(code)
    // This is a check too, since scan throws if the code is no longer valid.
    control.scan({ code, amount: 1250 })
  })

  it('pays with the card that was chosen last, also after the phone has slept, and after another page', async () => {
    // The page is opened with a card in its query, and the later switch to the balance must win
    // over it. If the query were applied again on waking or on return, the card would pay and the
    // balance would stay at 26850.
    const customer = await openApp(PAY_CODE, { as: GOLD, query: { cradItem: JSON.stringify({ cardId: 1, cardNo: CARD }) } })
    await customer.sees(`卡号：${CARD}`)
    await customer.taps('切换')
    await customer.taps('会员储蓄卡')
    await customer.sees('使用该卡消费累计积分')
    shell.running.front = false
    await wait(5000)
    shell.running.front = true
    await wait(1000)
    control.scan({ code: await newCode(), amount: 1250 })
    await customer.comesTo(RESULT)
    expect(findMember(GOLD)!.balance).toBe(26850 - 1250)
    await shell.back()
    await customer.sees('使用该卡消费累计积分')
  })

  it('in its plainer form grows old, and is fetched by a tap', async () => {
    const customer = await openApp('packageMy/pages/vipCode/vipCode', { as: GOLD })
    const first = await newCode()
    await wait(119000)
    expect(shownCode()).toBe(first)
    // Now 121 seconds have passed. This page drops its code after about two minutes and, unlike
    // the other one, waits for a tap before it loads the next.
    await wait(2000)
    expect(shownCode()).toBe('')
    await customer.taps('刷新')
    await newCode(first)
  })

  it('tells a refusal, and offers to try again', async () => {
    const customer = await openApp(PAY_CODE, { as: GOLD })
    await newCode()
    await customer.taps('切换')
    await customer.taps('668800000002')
    await customer.sees('该卡已冻结')
    await customer.sees('刷新')
    // The balance's code has to go as well, or a scan would charge something other than the chosen
    // card.
    expect(shownCode()).toBe('')
  })
})

describe('a friendship card', () => {
  const BIND = 'packageIndex/pages/equityCard/equityCard'

  // All three cases run the same steps and must end alike: however the answer to the binding turns
  // out, the customer is told of success and can pay with the card.
  it.each([
    ['', undefined],
    [', also when the answer gets lost', { done: 'none' }],
    [', also when the answer lacks the card', { done: { code: 200 } }],
  ] as const)('is bound once, and then shown to the scanner%s', async (_, end) => {
    const customer = await openApp(BIND, { as: '13800000002' })
    if (end) control.next('/corvel/public/friendShipCard/bingingCard', end)
    await customer.taps('确认绑定')
    await customer.sees('请输入卡号')
    await customer.types('请输入卡号', '668800000101')
    await customer.types('请输入密钥', '800101')
    await customer.taps('确认绑定')
    await customer.sees('请阅读并勾选协议')
    await customer.taps('同意协议')
    await customer.taps('确认绑定')
    await customer.taps('确认并绑定', 2)
    await customer.sees('绑定成功')
    await wait(2000)
    await customer.comesTo(PAY_CODE)
    await customer.sees('余额：¥100')
    control.scan({ code: await newCode(), amount: 500 })
    await customer.comesTo(RESULT)
    await shell.back()
    // The 500 cents came off the new card: 100 less 5 yuan.
    await customer.sees('余额：¥95')
  })

  it('belongs to nobody else', async () => {
    const customer = await openApp('packageIndex/pages/equityCardInfo/equityCardInfo', { as: '13800000002', query: { friendShipCardNo: CARD } })
    await customer.sees('未查询到该联谊卡')
  })
})

describe('the member levels', () => {
  it('say what is missing, and give a level\'s coupons to its members', async () => {
    const customer = await openApp(LEVELS, { as: GOLD })
    // Growth stands at 32000 cents, so 18000 more makes 50000 for the next level. The 20000 booked
    // in the next test therefore carries the member past it.
    await customer.sees('升级黑金还需余额消费180元')
    const before = findMember(GOLD)!.coupons.length
    await customer.taps('领取 (2/2)')
    await customer.sees('领取 (1/2)')
    expect(findMember(GOLD)!.coupons).toHaveLength(before + 1)
    await customer.taps('下一等级')
    await customer.sees('黑金专享')
  })

  it('rise at once, and tell month by month why', async () => {
    const customer = await openApp('packageIndex/pages/myLevelGrowth/myLevelGrowth', { as: GOLD })
    await customer.sees('升级还需滚动 365 天内余额消费 180 元')
    // if the spent amount is unknown, the page must not say that nothing is missing
    purse.standing.forget()
    // The remembered standing is dropped first, as the page could otherwise show the old figure
    // without needing this answer.
    control.next('/corvel/member/memberInfo', 'none')
    await shell.relaunch('packageIndex/pages/myLevelGrowth/myLevelGrowth')
    await customer.sees('请求失败 重新加载')
    // No tap comes between: the page recovers from the failure by itself.
    await customer.sees('升级还需滚动 365 天内余额消费 180 元')
    book(findMember(GOLD)!, 'growth', 20000, 'order')
    await shell.relaunch(LEVELS)
    await customer.sees('黑金会员')
    expect(findMember(GOLD)!.level).toBe(4)
  })

  it.each(['/corvel/decoration/diypagePage/getDecorationByType', '/corvel/member/memberInfo'])('can be asked for again after a failure of %s', async path => {
    // Not awaited yet, so that the failure is arranged while the app is still opening. Once the
    // promise has resolved, the page may already have its data.
    const opening = openApp(LEVELS, { as: GOLD })
    control.next(path, 'none')
    const customer = await opening
    await customer.taps('重新加载')
    await customer.sees('升级黑金还需余额消费180元')
  })

  it('name a benefit of which there is no more to say', async () => {
    const customer = await openApp(LEVELS, { as: GOLD })
    await customer.sees('领取 (2/2)')
    control.next('/corvel/equity/getById', { code: 200, data: null })
    await customer.taps('新品试饮')
    // The sheet has to open even though the answer holds no data.
    await expect.poll(shell.sheetOpen).toBe(true)
    expect(customer.text()).not.toContain('请求失败')
  })

  it('open at the member\'s own level also where that comes later by itself', async () => {
    const opening = openApp(LEVELS, { as: GOLD })
    control.next('/corvel/member/memberInfo', 'none')
    const customer = await opening
    await customer.sees('重新加载')
    await customer.sees('升级黑金还需余额消费180元')
    await customer.sees('领取 (2/2)')
  })
})

it.each<[Route, string]>([[MY, '我的积分'], [PAY_CODE, '会员储值卡']])('%s lacks nothing if the chain has arranged nothing for it', async (route, text) => {
  // Starts on another page and waits for the member's name, so that the empty arrangement is left
  // for the page under test.
  const customer = await openApp('packageMy/pages/my-set/my-set', { as: GOLD })
  await customer.sees('林小满')
  control.next('/corvel/decoration/diypagePage/getDecorationByTypeNew', { code: 200, data: null })
  await shell.relaunch(route)
  await customer.sees(text)
  // Gives a late error time to appear; without the wait the check for its absence could pass too
  // early.
  await wait(500)
  expect(customer.text()).not.toContain('请求失败')
})

describe('records', () => {
  it('lead from points to the order that earned them', async () => {
    const customer = await openApp('packageIndex/pages/integralList/integralList', { as: GOLD })
    await customer.taps('已获得')
    await customer.sees('余额积分特权')
    await customer.taps('展开')
    await customer.taps('查看订单')
    await customer.comesTo('packageIndex/pages/consumeDetail/consumeDetail')
    await customer.sees('余额支付')
  })

  it('tell a payment from a recharge, also where the back end has no more to say of it', async () => {
    const customer = await openApp('pages/index/index/index', { as: GOLD })
    const payment = { ORDERID: 'A1', STORE: '3100', DJMS: '单据号:A1', XFJE: 12.5, CZJE: null, BMMC: '曙光路店', CONSUMEDATE: getDate('time') }
    // The same payment answers up to three requests, whatever kind of record is asked for. The
    // page itself must tell by the amounts that it is no recharge: XFJE is 12.5 and CZJE is null.
    control.next('/corvel/user/balance/getTransactionDetails', { code: 200, data: [payment] }, 3)
    control.next('/corvel/user/balance/getAPPORDERDETAIL', { code: 200, data: {} })
    await shell.open('packageMy/pages/my-rechargeRecord/my-rechargeRecord')
    await customer.taps('全部')
    await customer.taps('充值记录')
    await customer.sees('近30天没有充值记录')
    // The filter now bears the name of the chosen kind, so this tap opens the choice again.
    await customer.taps('充值记录')
    await customer.taps('消费记录')
    await customer.taps('曙光路店')
    await customer.sees('该笔交易暂无更多明细')
    // With empty details, the order number can still be taken from the row in the list.
    await customer.sees('A1')
  })

  it.each<[Route, string]>([
    ['packageMy/pages/my-collect/my-collect', '/corvel/store/collect/query'],
    ['packageIndex/pages/integralList/integralList', '/corvel/user/integral/getPosIntegralDetailLog'],
  ])('of %s come after a failure, too', async (route, path) => {
    // Opens elsewhere first, so that the failure meets the request of the page under test. It is
    // arranged for one request, and the retry gets a normal answer.
    const customer = await openApp('pages/index/index/index', { as: GOLD })
    control.next(path, { code: 500, message: '系统繁忙' })
    await shell.open(route)
    await customer.sees('系统繁忙')
    await customer.taps('重新加载')
    await customer.seesNo('重新加载')
  })
})

it('the switches of notices hold', async () => {
  const customer = await openApp('packageIndex/pages/newNoticeSetting/newNoticeSetting')
  await customer.taps('服务通知（取餐提醒等）')
  // An array must match in length too, so exactly one notice is stored, and the main switch below
  // turns that same entry off.
  expect(shell.storage.get('noticeSetting')).toMatchObject([{ type: 'serviceNotice', status: true }])
  await customer.taps('新消息通知')
  expect(shell.storage.get('noticeSetting')).toMatchObject([{ status: false }])
})

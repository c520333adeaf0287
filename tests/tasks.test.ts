/*
 * Drives the app through its task centre, challenges, point cards and member activities as a
 * customer would, by tapping and reading the texts on screen, against a simulated back end.
 * openApp puts a member or a guest on a page; payInStore then makes an order outside the page, and
 * comeBack gives the open page the occasion to notice it. control.next queues an answer for a
 * path, so it has to stand before the tap or the opening that sends the request. Checks that a
 * text is absent follow one that waits for a text, since on a page still loading they would prove
 * nothing.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { findOrder } from '@sandbox/orders/order'
import { findTask } from '@sandbox/tasks/catalogue'
import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { getPayBarCode } from '@/api'
import { isSignedIn } from '@/common/session'
import { watchBrowseTasks } from '@/features/task/residenceTime'
import * as shell from '@/shell'
import { simulated } from '@/simulated/phone'
import { at, openApp, startAtNoon, wait } from './app'

watchBrowseTasks()
startAtNoon()

const CENTRE = 'packageDist/pages/taskCenter/taskCenter'
const RECORDS = 'packageDist/pages/taskLogging/taskLogging'
const DETAIL = 'packageDist/pages/taskDetail/taskDetail'
const CHALLENGE = 'packageDist/pages/eventDetail/eventDetail'
const CARD = 'packageActivity/pages/pointCard/pointCard'

/** Pays an amount in a store; returns the order number. */
async function payInStore(fen: number): Promise<string> {
  // The code is asked for through the app's own API, so a member has to be signed in by now. The
  // amount is in fen: 1600 shows up on the page as ￥16.00.
  const { data: code } = await getPayBarCode({})
  return control.scan({ code: String(code), amount: fen }).orderNo
}

/** Leaves the app and comes back. */
async function comeBack() {
  // The pause between the two changes gives whatever reacts to the flag time to run while it is
  // false.
  shell.running.front = false
  await wait(10)
  shell.running.front = true
}

/** Taps the button of a task. */
async function actOn(name: string) {
  // Looks the button up anew at each call, because the list may be drawn late or drawn again. A
  // card without a button gives undefined, just like a missing card, so the poll below waits for
  // both.
  const button = () =>
    [...document.querySelectorAll('.phone .task')].find(({ textContent }) => textContent!.includes(name))?.querySelector<HTMLElement>('.act button')
  await expect.poll(button).toBeTruthy()
  button()!.click()
}

/**
 * Keeps the order and the duplicates of the member's coupons, so that a slice from an earlier
 * length holds exactly what came since.
 */
const couponNames = (mobile: string) => findMember(mobile)!.coupons.map(({ name }) => name)

describe('a task', () => {
  it('is taken, done by an order and rewarded; a refund before that takes it back', async () => {
    const customer = await openApp(CENTRE, { as: '13800000003' })
    // an earlier reward is shown first
    await customer.sees('已获得奖励')
    await customer.taps('关闭')
    await actOn('今天的早餐')
    await customer.sees('任务领取成功')
    await customer.taps('任务记录')
    await customer.taps('今天的早餐')
    await customer.comesTo(DETAIL)
    await customer.sees('还没有记录，快去下单吧')
    await customer.taps('去下单')
    await customer.sees('请选择下单方式')
    await customer.taps('取消')

    // The first order fulfils the task, but its reward is left unclaimed, so that the refund below
    // can still undo it.
    const order = await payInStore(1600)
    await comeBack()
    await customer.sees('奖励待领取')
    // The refund happens at the back end alone; the page learns of it by coming back, and then
    // lists the refund before the payment it belongs to.
    control.order(order, { orderStatus: 5 })
    await comeBack()
    await customer.sees('任务进行中')
    expect(customer.text()).toMatch(/退款￥16\.00.*消费￥16\.00/)

    await payInStore(1200)
    await comeBack()
    await customer.sees('奖励待领取')
    // Counted just before the claim, so that the comparison below sees only what the reward added:
    // one coupon, and not two for the two orders.
    const before = couponNames('13800000003').length
    await customer.taps('领取奖励')
    await customer.sees('已获得奖励')
    await customer.taps('关闭')
    await customer.sees('任务成功')
    expect(couponNames('13800000003').slice(before)).toEqual(['鲜奶茶立减券'])
    // The detail was opened from the records, so this leads back to them, and they have to show
    // the new state too.
    await shell.back()
    await customer.sees('奖励已发放')
  })

  it('to share a page sends a card, and is rewarded once it is sent', async () => {
    const customer = await openApp(CENTRE, { as: '13800000002' })
    await customer.taps('去分享')
    // Cancelling and going back must bring no reward and leave the task open, so the same button
    // can be tapped again.
    await customer.taps('取消')
    await shell.back()
    await customer.taps('去分享')
    // The 30 ms keep the answer under way until the page has been left. The reward must then be
    // told on the page beneath.
    control.next('/corvel/miniapp/collect/point/card/complete/activity/*', { delay: 30 })
    await customer.taps('发送给好友')
    expect(simulated.cards[0]).toMatchObject({ title: '把早餐计划分享给朋友', path: '/packageMall/pages/diyPage/diyPage?p=301' })
    // he leaves before the slow answer comes
    await shell.back()
    await customer.sees('积分+20')
    await customer.sees('今日已完成')
  })

  it('to look at a page may leave its reward to be fetched', async () => {
    const customer = await openApp(CENTRE, { as: '13800000002' })
    await actOn('翻翻早餐计划')
    await customer.comesTo('packageMall/pages/diyPage/diyPage')
    // The time spent on the page is what fulfils this task; coming back only makes the reward
    // ready, and a tap still has to fetch it.
    await wait(7000)
    await shell.back()
    await customer.taps('领取奖励')
    await customer.sees('积分+10')
  })

  it('is rewarded once, and shows it, though the answer to the choice got lost', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { joinId: 8 } })
    await customer.taps('领取奖励')
    // With done the back end carries out the request and only its answer is lost. The page
    // therefore has to read the task again to learn that the reward was given, and must not offer
    // the choice a second time.
    control.next('/corvel/miniapp/collect/point/card/take/reward/', { done: 'none' })
    await customer.taps('选择奖励')
    await customer.sees('已领取奖励')
    await customer.seesNo('任务奖励(3选1)')
  })

  it('counts its reward at once where the member sees what he has', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000001' })
    await customer.sees('13张优惠券')
    await actOn('今天的早餐')
    // One more than the 13 before, on the same page and without opening it again.
    await customer.sees('14张优惠券')
  })

  it('offers a reward that nobody has yet', async () => {
    const customer = await openApp(DETAIL, { as: '13800000005', query: { joinId: 8 } })
    // A receiveNumber of null has to count as nobody: of 20 rewards 20 are left. Only this one
    // reading is replaced; the choice below goes to the simulated back end.
    control.next('/corvel/miniapp/collect/point/card/view/reward/*', {
      code: 200,
      message: '',
      data: [{ id: 31, rewardName: '任意饮品8折券', rewardCount: 20, receiveNumber: null }],
    })
    await customer.taps('领取奖励')
    await customer.sees('剩余：20份')
    await customer.taps('选择奖励')
    await customer.sees('已领取奖励')
  })

  it('can be asked for again where the centre couldn\'t read any', async () => {
    const customer = await openApp(RECORDS, { as: '13800000002' })
    // The last argument makes two answers in a row fail, after which the list can be read
    // normally.
    control.next('/corvel/miniapp/collect/point/card/list', { code: 500, message: '系统繁忙' }, 2)
    // Not awaited: the test goes on by what appears on the screen.
    void shell.open(CENTRE)
    await customer.sees('系统繁忙')
    await customer.taps('重新加载')
    await customer.sees('尝遍15件新品')
  })

  it('that was not read is told, and no state is claimed', async () => {
    // This member has no task under joinId 4, which is something else than a task that failed.
    const customer = await openApp(DETAIL, { as: '13800000001', query: { joinId: 4 } })
    await customer.sees('任务不存在')
    expect(customer.text()).not.toContain('任务失败')
  })

  it('stands in the records with what has become of it', async () => {
    const customer = await openApp(RECORDS, { as: '13800000005' })
    await customer.sees('上拉加载更多')
    // Calls the hook of the top page directly in place of scrolling. Only when no more records are
    // announced is the list complete enough to look for the six states.
    shell.pages().at(-1)!.page!.onReachBottom!()
    await customer.sees('没有更多记录')
    for (const state of ['奖励待领取', '任务进行中', '奖励已发放', '奖品被领光', '超时未完成', '奖励领取超时']) expect(customer.text()).toContain(state)
  })
})

describe('a challenge', () => {
  // Without a mobile number the challenge is opened by a guest.
  const open = (activityId: number, as?: string) => openApp(CHALLENGE, { as, query: { activityId, isIndex: false } })

  it('is followed to the prize that the member chooses', async () => {
    const customer = await open(603, '13800000001')
    await customer.sees('还需消费14.00元即可领取奖励')
    // Exactly the 14.00 yuan still missing, in fen, so the limit itself must be enough.
    await payInStore(1400)
    await comeBack()
    await customer.sees('任务成功！请选择奖励')
    await customer.taps('选择奖励')
    await customer.sees('已获得奖励')
    await customer.taps('关闭')
    await customer.sees('恭喜你，获得奖励')
    await customer.taps('查看我的奖励')
    await customer.sees('已获得奖励')
  })

  it('offers a sign-in to whoever claims its reward with an expired one', async () => {
    const customer = await open(603, '13800000005')
    // The first tap gets the 401 and tells it; only the second one opens the sign-in, as the app
    // no longer counts the customer as signed in.
    control.next('/corvel/miniapp/collect/point/card/take/reward/', { code: 401, message: '登录已过期，请重新登录' })
    await customer.taps('选择奖励')
    await customer.sees('登录已过期')
    await customer.taps('选择奖励')
    await customer.sees('本机号码一键登录')
  })

  it('is read anew when its time is up', async () => {
    const customer = await open(603, '13800000001')
    await customer.sees('活动截止仅剩')
    // Four seconds before midnight; the wait of six ends at 00:00:02 of the next day. The
    // countdown thus runs out with the page open, and nothing but the page itself can cause the
    // new reading.
    vi.setSystemTime(at('23:59:56', 3))
    await wait(6000)
    await customer.sees('挑战失败，任务未完成')
    await customer.seesNo('立即下单')
  })

  it('counts down until it has ended', async () => {
    const task = findTask(603)!
    // The task belongs to the shared catalogue. Removing the field here, even when an expectation
    // fails, keeps later tests from finding the activity ended.
    onTestFinished(() => { delete task.activityStatus })
    const customer = await open(603, '13800000001')
    await customer.sees('活动截止仅剩')
    task.activityStatus = 4
    await comeBack()
    await customer.sees('活动已结束')
    expect(customer.text()).not.toContain('活动截止仅剩')
  })

  it('asks a guest to sign in when he wants to take it, not before', async () => {
    const customer = await open(621)
    await customer.taps('领取任务')
    await customer.taps('本机号码一键登录')
    await expect.poll(isSignedIn).toBe(true)
    // Signing in doesn't take the task by itself; the guest taps again.
    await customer.taps('领取任务')
    await customer.sees('还需购买5单即可领取奖励')
  })
})

describe('a point card', () => {
  it('is taken, brought on by orders, and full', async () => {
    const customer = await openApp(CARD, { as: '13800000001', query: { popupPointCard: 51 } })
    await customer.taps('领取任务')
    await customer.sees('购买含指定商品订单5单')
    // Four of the five orders, one after another. The coupon must still be missing then, and come
    // with the fifth without being claimed.
    for (let n = 0; n < 4; n++) await payInStore(1000)
    await comeBack()
    await customer.sees('再下1单')
    expect(couponNames('13800000001')).not.toContain('任意饮品兑换券')
    await payInStore(1000)
    await comeBack()
    await customer.sees('恭喜您,获得奖励')
    expect(couponNames('13800000001')).toContain('任意饮品兑换券')
    await customer.taps('邀请好友参加')
    await customer.taps('发送给好友')
    // The card carries the number of the member who invites.
    expect(simulated.cards[0]!.path).toBe('/pages/index/index/index?mobile=13800000001')
  })

  it('isn\'t offered to who may have one, and is found when it was taken without an answer', async () => {
    const customer = await openApp(RECORDS, { as: '13800000001' })
    // As long as it isn't known whether the member has a card, the page may offer a reload but not
    // the taking of one.
    control.next('/corvel/market/marketPointCardJoin/getResident', 'none')
    void shell.open(CARD, { popupPointCard: 51 })
    await customer.sees('重新加载')
    await customer.seesNo('领取任务')
    await customer.taps('重新加载')
    // The card is created though no answer comes, so the page has to find it by asking again.
    control.next('/corvel/market/marketPointCardJoin/create', { done: 'none' })
    await customer.taps('领取任务')
    await customer.sees('立即下单')
  })

  it('loses what was refunded, until it is full', async () => {
    const customer = await openApp(CARD, { as: '13800000004', query: { popupPointCard: 52 } })
    await customer.sees('还需消费75元')
    // 5050 fen are 50.50 yuan: 75 less 50.5 leaves 24.5. The refund brings it back to 75.
    const order = await payInStore(5050)
    await comeBack()
    await customer.sees('还需消费24.5元')
    control.order(order, { orderStatus: 5 })
    await comeBack()
    await customer.sees('还需消费75元')
    expect(customer.text()).toContain('退款金额不计入活动')
    // Fills the card in one go and is refunded before the page looks again. A card that was full
    // once stays so.
    const last = await payInStore(7500)
    control.order(last, { orderStatus: 5 })
    // Makes sure that the refund took place; otherwise the last expectation would hold without
    // proving anything.
    expect(findOrder(last)!.orderStatus).toBe(5)
    await comeBack()
    await customer.sees('金额达标,已获得兑换券')
  })

  it('is one at a time', async () => {
    const customer = await openApp(CARD, { as: '13800000005', query: { popupPointCard: 52 } })
    await customer.sees('您已领取其他集点任务，无法参与当前活动')
    await customer.taps('确定')
    await customer.comesTo('pages/index/index/index')
  })

  it('keeps its reminder as it was when the back end refuses', async () => {
    const customer = await openApp(CARD, { as: '13800000005', query: { popupPointCard: 51 } })
    const on = () => document.querySelector('[role="switch"]')?.getAttribute('aria-checked')
    control.next('/corvel/market/marketPointCardJoin/sign', { code: 500, message: '暂时无法设置' })
    await customer.taps('签到提醒')
    await customer.sees('暂时无法设置')
    // The switch may not stay on after a refusal, though it was tapped.
    expect(on()).toBe('false')
    await customer.taps('签到提醒')
    await wait(100)
    expect(on()).toBe('true')
  })
})

describe('a member activity', () => {
  it('is joined once, and says why somebody can\'t', async () => {
    const customer = await openApp('packageMy/pages/my-task/my-task', { as: '13800000002' })
    await customer.taps('公益早餐计划')
    await customer.taps('立即参与活动')
    await customer.sees('本活动仅限近一年消费满500元的会员参与')
    // Leads back to the list, from which the second activity is opened.
    await shell.back()
    await customer.taps('会员日 好喝加倍')
    await customer.taps('立即参与活动')
    await customer.sees('您已参与活动')
  })
})

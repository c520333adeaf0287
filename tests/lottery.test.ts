/*
 * Plays a customer who draws in a lottery, looks after his prizes and has them sent by post, in a
 * rendered app whose requests a sandbox back end answers. A story opens a page through openApp,
 * taps and reads texts through the customer it gets, and then compares what the sandbox holds with
 * what the customer was told. Lost, late or refused answers are arranged through control.next,
 * which has to come before the step that sends the request. Changes made directly in the sandbox,
 * such as a chance taken away, stand for what happens elsewhere while the page is open.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { book } from '@sandbox/ledger'
import { chancesOf, grantChance } from '@sandbox/lotteries/chances'
import { lotteryById } from '@sandbox/lotteries/lotteries'
import { prizesOf, win } from '@sandbox/lotteries/prizes'
import { describe, expect, it, vi } from 'vitest'
import { chainTime } from '@/common/date'
import { recordText } from '@/common/query'
import * as shell from '@/shell'
import { systemBack } from '@/shell/address'
import { simulated } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const LOTTERY = 'packageActivity/pages/lottery/lottery/lottery'
const MINE = 'packageMy/pages/my-lottery/my-lottery'
const VIEW = 'packageMy/pages/my-lottery-address/my-lottery-address'
/**
 * The stories lean on how these members start: RICH with one free draw, 1280 points and no prizes,
 * NEW without any saved address, BUSY with prizes in several states, among them points that
 * haven't arrived and a parcel without an address.
 */
const [RICH, NEW, BUSY] = ['13800000001', '13800000002', '13800000005']
const activityId = 8

/** free draws, points and prizes of a member in the sandbox */
const holds = (mobile: string) => {
  const member = findMember(mobile)!
  // The newest prize comes first: an umbrella won before ten points gives ['10积分', '晴雨两用伞'].
  // Before his first draw RICH has [1, 1280, []].
  return [chancesOf(member, activityId), member.points, prizesOf(member).map(({ prizeName }) => prizeName)]
}
/**
 * Without a number the page is opened by a guest. The default query applies only when the argument
 * is left out, so an explicit {} really opens the page with nothing.
 */
const open = (as?: string, query: object = { activityId }) => openApp(LOTTERY, { as, query: { ...query } })

describe('a draw', () => {
  // The points run 1280, 1280 after the free draw, 1270 after the paid one, 1280 once the ten
  // points won are claimed, and 1270 after a last draw that wins nothing.
  it('is free at first, then costs the points that the board names', async () => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
    expect(holds(RICH)).toEqual([0, 1280, ['晴雨两用伞']])
    await customer.taps('10积分再抽一次')
    // Both results begin with the same words. Unless the first is gone before the next line looks,
    // that line would be content with the old one.
    await customer.seesNo('恭喜您，抽中了')
    await customer.sees('恭喜您，抽中了')
    // The ten points are among the prizes but not yet on the account: 1280 - 10 = 1270. The failed
    // payment is claimed below.
    expect(holds(RICH)).toEqual([0, 1270, ['10积分', '晴雨两用伞']])
    await customer.taps('查看我的奖品')
    await customer.taps('发放失败')
    await customer.sees('领取成功')
    await customer.seesNo('发放失败')
    expect(holds(RICH)[1]).toBe(1280)
    await customer.taps('关闭')
    await customer.sees('剩余积分1280')
    await customer.taps('点击抽奖')
    await customer.sees('这次没有抽中')
    await customer.taps('我知道了')
    expect(holds(RICH)[1]).toBe(1270)
  })

  it('takes no points for a free chance that was used elsewhere', async () => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    // The chance goes away in the sandbox alone, so the page still offers a free draw that no
    // longer exists. The tap must then explain itself and show the price, not quietly charge ten
    // points.
    grantChance(findMember(RICH)!, activityId, -1)
    await customer.taps('点击抽奖')
    await customer.sees('用户已没有抽奖次数')
    await customer.sees('10积分/次')
    expect(holds(RICH)).toEqual([0, 1280, []])
  })

  it('for points that costs more than the last result has said takes another tap', async () => {
    const customer = await open(RICH)
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
    // The price changes after the result has named ten points. The button still says ten, so the
    // first tap may only announce the fifty, and the second one pays them: 1280 - 50 = 1230.
    lotteryById(activityId)!.integralRuleContent!.integralNumForOneTimes = 50
    await customer.taps('10积分再抽一次')
    await customer.sees('现在抽奖需要50积分/次')
    expect(holds(RICH)[1]).toBe(1280)
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
    expect(holds(RICH)[1]).toBe(1230)
  })

  it('that is refused says why, whatever has become of the points elsewhere', async () => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    grantChance(findMember(RICH)!, activityId, -1)
    await customer.taps('点击抽奖')
    await customer.sees('10积分/次')
    // This leaves 1280 - 1275 = 5 points, too few for a draw at ten, while the page has last heard
    // of 1280.
    book(findMember(RICH)!, 'points', -1275, 'exchange')
    await customer.taps('点击抽奖')
    await customer.sees('积分不足')
  })

  it.each([
    ['nothing comes back', 'none'],
    ['a gateway answers', 'text'],
    ['the back end claims to be busy', 'busy'],
    ['the answer is empty', { code: 200, message: '', data: null }],
  ] as const)('whose answer is lost is told, and its prize shown: %s', async (_, end) => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    // With done the request is carried out and just its answer is replaced. The draw has therefore
    // happened, and the page has to find the prize in another way than by drawing again.
    control.next('/corvel/market/getLotteryPrize', { done: end })
    await customer.taps('点击抽奖')
    await customer.sees('没有收到抽奖结果')
    await customer.sees('领取奖品')
    // Long enough for a repeated draw to show up in the sandbox. One umbrella and untouched points
    // prove that there was none.
    await wait(9000)
    expect(holds(RICH)).toEqual([0, 1280, ['晴雨两用伞']])
    await customer.taps('关闭')
    await customer.sees('10积分/次')
  })

  it('for points that wins points is no failure either when its answer is lost', async () => {
    const customer = await open(RICH)
    const lottery = lotteryById(activityId)!
    // only the very first claim of points fails
    win(findMember(NEW)!, lottery, lottery.cells[1]!)
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
    control.next('/corvel/market/getIntegralLotteryPrize', { done: 'busy' })
    await customer.taps('10积分再抽一次')
    await customer.sees('没有收到抽奖结果')
    // This time the points won have been paid at once, because the one failing claim was used up
    // by NEW: 1280 - 10 + 10 = 1280. An unchanged balance must not be read as a draw that didn't
    // take place.
    expect(holds(RICH)).toEqual([0, 1280, ['10积分', '晴雨两用伞']])
    await customer.sees('晴雨两用伞')
  })

  it('is not made for somebody who has left', async () => {
    const customer = await openApp(MINE, { as: RICH })
    await shell.open(LOTTERY, { activityId })
    await customer.sees('还剩1次')
    // The delay holds up a request that comes before the draw itself. The customer leaves after
    // 500 ms, and when the answer arrives nothing may be drawn: his free chance is still there.
    control.next('/corvel/market/lotteryActivity/getActivityCode', { delay: 2000 })
    await customer.taps('点击抽奖')
    await wait(500)
    await shell.back()
    await wait(3000)
    expect(holds(RICH)).toEqual([1, 1280, []])
  })

  it('is not made for somebody who closes the last result before it', async () => {
    const customer = await open(RICH)
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
    // Here the second draw is held up by the reading of the member. Closing the result in the
    // meantime calls the draw off, so the ten points stay where they are.
    control.next('/corvel/user/get', { delay: 2000 })
    await customer.taps('10积分再抽一次')
    await wait(500)
    await systemBack()
    await wait(9000)
    expect(holds(RICH)).toEqual([0, 1280, ['晴雨两用伞']])
  })

  it('shows its result to whoever goes back while the light runs', async () => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    await customer.taps('点击抽奖')
    // Waits until the sandbox has booked the draw. From then on the result is known, and the page
    // still keeps it back for the light, as the check a second later shows.
    await vi.waitFor(() => expect(holds(RICH)[0]).toBe(0))
    await wait(1000)
    expect(customer.text()).not.toContain('恭喜您')
    // Going back has three meanings in turn: the first cuts the light short and shows the result,
    // the second closes it, and the third leaves the page.
    await systemBack()
    await customer.sees('恭喜您，抽中了 晴雨两用伞')
    await systemBack()
    await wait(9000)
    // The light that was cut short must not bring up the result a second time when its own time is
    // over.
    expect([customer.at(), customer.text().includes('恭喜您')]).toEqual([LOTTERY, false])
    await systemBack()
    await customer.comesTo('pages/index/index/index')
  })

  it('shows its result at once to whoever goes back before it is known, unless that takes him too long', async () => {
    const customer = await open(RICH)
    await customer.sees('还剩1次')
    control.next('/corvel/market/getLotteryPrize', { delay: 2000 })
    await customer.taps('点击抽奖')
    await wait(1000)
    await systemBack()
    await customer.sees('抽奖结果马上揭晓')
    await wait(1500)
    // Looked up directly instead of waited for: 2500 ms after the tap, with an answer that took
    // 2000, the result has to be there already.
    expect(customer.text()).toContain('恭喜您，抽中了 晴雨两用伞')
    await systemBack()
    control.next('/corvel/market/getIntegralLotteryPrize', { delay: 20000 })
    await customer.taps('点击抽奖')
    await wait(1000)
    await systemBack()
    // The answer would take 20 seconds. Going back once asks for the result, and going back again
    // while it is still unknown leaves the page.
    await systemBack()
    await customer.comesTo('pages/index/index/index')
  })

  it('is not for the chain\'s own people, where the lottery says so', async () => {
    const customer = await open('13800000003', { activityId: 9 })
    await customer.taps('点击抽奖')
    await customer.sees('内部员工暂不支持参与本次活动')
    // The refusal must not use up the free draw.
    expect(chancesOf(findMember('13800000003')!, 9)).toBe(1)
  })

  it('that a notice has promised is there', async () => {
    const customer = await openApp('pages/my/my-index/my-index', { as: '13800000003' })
    await customer.taps('去抽奖')
    await customer.sees('还剩2次')
  })

  it('can be earned once by sharing', async () => {
    const customer = await open(RICH)
    // One free draw and one for the first share make two. The second share must leave it at that.
    for (const _ of [1, 2]) {
      await customer.taps('分享给好友')
      await customer.taps('发送给好友')
      await customer.sees('还剩2次')
    }
    expect(simulated.cards[0]).toMatchObject({ title: '来试试手气，把鲜牛奶带回家', path: `${LOTTERY}?activityId=8` })
  })

  it('is earned by a guest who shares once he has signed in', async () => {
    const customer = await open()
    // For a guest this tap leads to the sign-in and earns nothing yet, so he first sees his one
    // free draw and has to share again.
    await customer.taps('分享给好友')
    await customer.taps('本机号码一键登录')
    await customer.sees('还剩1次')
    await customer.taps('分享给好友')
    await customer.taps('发送给好友')
    await customer.sees('还剩2次')
  })
})

describe('a lottery', () => {
  // A printed code's link arrives encoded twice: a question mark becomes %3F and then %253F, so
  // decoding once still leaves an encoded link.
  const twice = (text: string) => encodeURIComponent(encodeURIComponent(text))
  it.each<[string, object, string]>([
    ['its id', { activityId: 8 }, '点击抽奖'],
    ['its code, which tells nothing of its state', { code: 'CJ8' }, '已暂停'],
    ['a channel', { qd: 'lottery', aType: 3 }, '点击抽奖'],
    ['a scene', { scene: encodeURIComponent('qd=lottery&aType=3') }, '点击抽奖'],
    ['a printed code', { q: twice('https://code.example/x?qd=lottery&aType=3') }, '点击抽奖'],
    ['the id of one that is over', { activityId: 12 }, '活动已结束'],
    ['the id of one that has not begun', { activityId: 10 }, '活动未开始'],
    ['nothing', {}, '没有找到抽奖活动'],
  ])('is opened by %s', async (_, query, text) => {
    const customer = await open(RICH, query)
    await customer.sees(text)
  })

  it('that only its code names can be read again, and drawn in once a prize tells which it is', async () => {
    const customer = await openApp(MINE, { as: BUSY })
    // The first reading by code gets no answer, which the page has to tell apart from a lottery
    // that doesn't exist: it offers to load again.
    control.next('/corvel/market/getPrizeByCode', 'none')
    await shell.relaunch(LOTTERY, { code: 'CJ8' })
    await customer.taps('重新加载')
    await customer.sees('已暂停')
    await customer.taps('我的奖品')
    await customer.taps('领取奖品')
    await customer.sees('黄龙时代广场A座301')
    await shell.back()
    await customer.taps('关闭')
    await customer.taps('点击抽奖')
    await customer.sees('恭喜您，抽中了')
  })

  it.each([undefined, { code: 500, message: '当前访问人数过多，请稍后再试' }])('gives a guest with a printed code his draw once he has signed in, also if its state is %o', async state => {
    const customer = await openApp('pages/index/index/index')
    // Without a state the sandbox answers by itself. A refused status must not keep the guest from
    // redeeming his code.
    if (state) control.next('/corvel/market/lotteryCodeStatus', state)
    await shell.relaunch(LOTTERY, { lotteryId: '8', lotteryCode: 'MILK8A' })
    await customer.taps('立即领取')
    await customer.taps('本机号码一键登录')
    await customer.taps('立即抽奖')
    await customer.sees('恭喜您，抽中了')
    // The free draw and the one from the code make two, and one of them has been used. The guest's
    // number is taken from the storage, as the story doesn't choose it.
    expect(holds(shell.storage.get('userIDs')!)[0]).toBe(1)
    await shell.relaunch(LOTTERY, { lotteryId: '8', lotteryCode: 'MILK8A' })
    await customer.sees('该抽奖码已使用')
    await customer.sees('还剩1次')
  })

  it('lets a printed code be tried again when nobody says what has become of it', async () => {
    const customer = await openApp(MINE, { as: RICH })
    // The code is exchanged although its answer gets lost, so it turns out to be used. Two draws
    // left, the free one and the one from the code, show that the customer did get it.
    control.next('/corvel/market/lotteryCodeExchange', { done: 'none' })
    await shell.relaunch(LOTTERY, { lotteryId: '8', lotteryCode: 'MILK8A' })
    await customer.taps('立即领取')
    await customer.sees('该抽奖码已使用')
    await customer.seesNo('立即领取')
    await customer.sees('还剩2次')
  })
})

// The two pages read different lists, and these number the prizes differently: 7xx in one, 97xx in
// the other. A claim must carry the number from its own list. The closing \b keeps a longer number
// from passing. The count says how many readings of the list have to fail.
it.each([
  ['the lottery', LOTTERY, 'getPrizeByLottery', 2, /id=7\d\d\b/],
  ['the page with all prizes', MINE, 'getPrizeAll', 1, /id=97\d\d\b/],
] as const)('%s offers points again that haven\'t arrived, but not while nobody knows that', async (_, route, list, times, id) => {
  const customer = await openApp(route, { as: BUSY, query: { activityId } })
  if (route === LOTTERY) await customer.taps('我的奖品')
  await customer.sees('发放失败')
  // The spy passes the requests on and just keeps their addresses for the last check.
  const asked = vi.spyOn(backEnd, 'request')
  control.next('/corvel/market/receiveMemberIntegral', { done: 'none' })
  // Neither the claim nor the list says whether the points have arrived. The page must then offer
  // to load again, not a second claim.
  control.next(`/corvel/market/${list}`, 'none', times)
  await customer.taps('发放失败')
  await customer.taps('重新加载')
  await customer.sees('查看快递')
  expect(customer.text()).not.toContain('发放失败')
  expect(asked.mock.calls.map(([url]) => String(url)).find(url => url.includes('receiveMemberIntegral'))).toMatch(id)
})

describe('a prize by post', () => {
  /** whether the umbrella still has no address */
  const waiting = () =>
    prizesOf(findMember(BUSY)!).some(({ receiveType, addressName, activityStatus }) => receiveType === 2 && !addressName && activityStatus === 2)

  it.each([
    ['saves', undefined],
    ['saves without a word', 'none'],
    ['saves and calls itself busy', 'busy'],
  ] as const)('goes to an address that the back end %s', async (_, end) => {
    const customer = await open(BUSY)
    await customer.taps('我的奖品')
    await customer.taps('领取奖品')
    await customer.taps('黄龙时代广场A座301')
    // The address is saved in all three cases, and what changes is the answer. Each time the
    // customer has to get back to the lottery.
    if (end) control.next('/corvel/market/saveAddress', { done: end })
    await customer.taps('确认')
    await customer.comesTo(LOTTERY)
    await wait(500)
    // the list is still open and shows the change
    expect([waiting(), customer.text().match(/查看地址/g)?.length]).toEqual([false, 2])
  })

  it('goes nowhere else once its address is on the way', async () => {
    const customer = await open(BUSY)
    await customer.taps('我的奖品')
    await customer.taps('领取奖品')
    await customer.taps('黄龙时代广场A座301')
    control.next('/corvel/market/saveAddress', { delay: 2000 })
    await customer.taps('确认')
    await wait(500)
    const cancel = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '取消')
    // While the address is being saved, the cancel button lies within an inert part of the page
    // and can't be used. Should no such button be found, the value is undefined and the check
    // fails too.
    expect(cancel?.closest('[inert]')).toBeTruthy()
    await customer.comesTo(LOTTERY)
    expect(waiting()).toBe(false)
  })

  it('starts with a new address for whoever has none', async () => {
    const customer = await openApp(MINE, { as: NEW })
    await customer.taps('领取奖品')
    await customer.comesTo('packageMy/pages/addressAdd/addressAdd')
    // The number of the prize goes along to the form for a new address, as text like all values of
    // this query.
    expect(shell.pages().at(-1)!.query.lotteryRecordId).toBe('9700')
  })

  it('can be followed, and not be claimed long after the lottery', async () => {
    const customer = await openApp(MINE, { as: BUSY })
    await customer.taps('查看快递')
    await customer.comesTo(VIEW)
    await customer.sees('城际速递： CJ')
    await shell.back()
    await customer.taps('领取奖品')
    await customer.sees('奖品领取已过期，无法领取')
    expect(customer.at()).toBe(MINE)
  })

  // Date.UTC counts months from 0, so 6 is July. The rows lie one second before the boundary and
  // exactly on it, and the boundary itself belongs to the prizes with a shipping date.
  it.each([['before', -1000, false], ['after', 0, true]])('won %s parcels are followed', async (_, later, told) => {
    const lotteryDate = chainTime(Date.UTC(2025, 6, 7) + later).format('YYYY-MM-DD HH:mm:ss')
    const customer = await openApp(VIEW, { as: BUSY, query: { item: recordText({ addressName: '常来来', lotteryDate, expectShippingDate: '07-15' }) } })
    await customer.sees('常来来')
    expect(customer.text().includes('待发货（预计7月15日前安排发货）')).toBe(told)
  })
})

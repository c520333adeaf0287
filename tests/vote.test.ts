/*
 * Plays a vote from casting to its result page, and then the questionnaire as members and as a
 * guest. What the page says is checked against the coupons that the simulated back end holds,
 * which shows whether a vote was counted once. Answers to be lost or refused are queued with
 * control.next before the request goes out; where the first request of a page is meant, another
 * page is opened first. The end of a vote is reached by moving the clock.
 */
import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { hideTopPage, showTopPage } from '@/shell/stack'
import { openApp, startAtNoon, wait } from './app'

const VOTE = 'packageActivity/pages/vote/vote/vote'
const RESULT = 'packageActivity/pages/vote/result/result'
const HOME = 'pages/index/index/index'
const MEMBER = '13800000001'
/** has one vote */
const ONCE = '13800000003'
const DAY = 86400000

startAtNoon()

/**
 * Picks the coupons of a vote by how their names begin; a vote that counts brings two.
 */
const brought = (mobile: string) => findMember(mobile)!.coupons.filter(({ name }) => name.startsWith('厨神推荐'))

describe('a vote', () => {
  it('is cast for the side that is shown, brings coupons, and ends with a winner', async () => {
    const customer = await openApp(VOTE, { as: ONCE })
    await customer.sees('您有1次投票机会')
    await customer.taps('为TA投票')
    await customer.sees('赠送您一份投票奖励')
    await customer.sees('￥5')
    await customer.sees('8.5折')
    expect(brought(ONCE)).toHaveLength(2)
    await customer.taps('好的')
    await customer.sees('您有0次投票机会')
    await wait(2000)
    await customer.taps('为TA投票')
    await customer.sees('您暂无投票机会哦～')
    await customer.taps('关闭')

    // Eight days on, the vote is over, but the page still shows the button. The tap is what finds
    // out and leads to the result.
    vi.setSystemTime(Date.now() + 8 * DAY)
    await customer.taps('为TA投票')
    await customer.comesTo(RESULT)
    await customer.sees('鲜奶摩卡队 以1305票获胜')
    await customer.sees('本次PK赛已结束,感谢您的参与！')
  })

  it('whose answer is lost is told, read anew, and never cast again by itself', async () => {
    const customer = await openApp(VOTE, { as: ONCE })
    await customer.sees('您有1次投票机会')
    // The vote is counted and only its answer lost. Sending it again could cast a second one, so
    // the page reads the chances anew: 0 left and two coupons prove that the first arrived.
    control.next('/corvel/activity/voteRecordsCreate', { done: 'none' })
    await customer.taps('为TA投票')
    await customer.sees('没有收到投票结果')
    await customer.sees('您有0次投票机会')
    expect(brought(ONCE)).toHaveLength(2)
    await customer.taps('确定')
    await wait(2000)
    await customer.taps('为TA投票')
    await customer.sees('您暂无投票机会哦～')
  })

  it('that can\'t be had can be tried again', async () => {
    const customer = await openApp(HOME, { as: MEMBER })
    // Queued while the home page is open, so that it hits the first reading of the vote page.
    control.next('/corvel/activity/getByActivityId', 'none')
    await shell.open(VOTE)
    await customer.taps('重新加载')
    await customer.sees('为TA投票')
  })

  it('that is refused says why and stays while it runs', async () => {
    const customer = await openApp(VOTE, { as: MEMBER })
    await customer.sees('现烤吐司队')
    control.next('/corvel/activity/voteRecordsCreate', { code: 500, message: '投票太频繁' })
    await customer.taps('为TA投票')
    await customer.sees('投票太频繁')
    await customer.taps('确定')
    await wait(500)
    // Closing the message of a refused vote stays on the page, whereas the message of a vote that
    // has not begun leads home.
    expect(customer.at()).toBe(VOTE)
  })

  // Each row gives the vote, the member, the page where he ends up and the texts there. Vote 3 is
  // seen by a winner and by somebody else; in vote 4 both sides have 3000 votes, so both are named
  // as winners.
  it.each([
    [3, MEMBER, RESULT, '现烤吐司队 以5210票获胜', '获得本次PK赛的胜利！'],
    [3, ONCE, RESULT, '现烤吐司队 以5210票获胜', '感谢您的参与！'],
    [4, ONCE, RESULT, '现烤吐司队 以3000票获胜', '鲜奶摩卡队 以3000票获胜'],
    [5, MEMBER, VOTE, '活动还未开启', '提示'],
    [99, MEMBER, VOTE, '未查询到活动信息', '提示'],
  ])('%i shows %s what there is of it', async (voteId, as, route, ...said) => {
    const customer = await openApp(VOTE, { as, query: { voteId } })
    await customer.comesTo(route)
    for (const text of said) await customer.sees(text)
  })

  it('that has not begun says so once, also to whoever has looked at another app', async () => {
    const customer = await openApp(VOTE, { as: MEMBER, query: { voteId: 5 } })
    await customer.sees('活动还未开启')
    // Hides and shows the page while its message is open. If showing it told the message again,
    // one tap on 确定 wouldn't be enough to get rid of it.
    hideTopPage()
    showTopPage()
    await wait(500)
    await customer.taps('确定')
    await customer.comesTo(HOME)
    await wait(500)
    expect(customer.text()).not.toContain('活动还未开启')
  })

  it('has no result before its end, and leads its winners to a lottery', async () => {
    const customer = await openApp(RESULT, { as: MEMBER, query: { voteId: 2 } })
    await customer.sees('该活动正在进行中')
    await customer.taps('确定')
    await customer.comesTo(HOME)
    // A prize with a name and nothing to lead to: tapping it has to leave the customer where he
    // is.
    const prize = { awardName: '神秘奖品' }
    control.next('/corvel/activity/getVoteResult', { code: 200, message: '', data: { voteResult: 1, marketPayPolitelyVotePrizeDTO: prize } })
    await shell.open(RESULT, { voteId: 3 })
    await customer.taps('神秘奖品')
    await wait(500)
    expect(customer.at()).toBe(RESULT)
    // The queued answer is used up, so the page now gets the simulated back end's own prize, which
    // does lead to a lottery.
    await shell.relaunch(RESULT, { voteId: 3 })
    await customer.taps('会员日幸运转盘抽奖')
    await customer.comesTo('packageActivity/pages/lottery/lottery/lottery')
    // The query arrives as text, hence '8' and not 8.
    expect(shell.pages().at(-1)!.query).toEqual({ activityId: '8' })
  })
})

describe('the questionnaire', () => {
  const PAGE = 'packageActivity/pages/questionnairePage/index'

  it('tells a member that it is over, and leads away who may not take part', async () => {
    const customer = await openApp(PAGE, { as: '13800000002' })
    await customer.sees('活动已结束')
    // Leaves time for a redirect that must not come: who is told that it is over stays, and only
    // who has no right to take part is led away.
    await wait(500)
    expect(customer.at()).toBe(PAGE)
    await openApp(PAGE, { as: MEMBER })
    await customer.sees('您暂无资格参与本次活动')
    await customer.comesTo('packageMall/pages/diyPage/diyPage')
  })

  it('invites a guest to sign in', async () => {
    const customer = await openApp(PAGE)
    await customer.sees('本机号码一键登录')
    // Declining must not bring the sign-in up again; the page explains itself instead.
    await customer.taps('暂不登录')
    await customer.sees('请登录后参加本次活动')
    await customer.seesNo('本机号码一键登录')
  })

  it('asks no member to sign in because the back end is busy', async () => {
    const customer = await openApp(HOME, { as: '13800000002' })
    // Failing to read the member is no sign of a guest. Opening the home page first makes the busy
    // answer fall on the reading that the questionnaire causes.
    control.next('/corvel/user/get', 'busy')
    await shell.open(PAGE)
    await customer.sees('系统繁忙')
    expect(customer.text()).not.toContain('本机号码一键登录')
  })
})

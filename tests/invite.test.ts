import { endSignIns, findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { expect, it, vi } from 'vitest'
import { sentBy } from '@/common/invitation'
import { signOut } from '@/common/session'
import { afterSignIn } from '@/common/signIn'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { openCard } from '@/simulated/people'
import { simulated } from '@/simulated/phone'
import { ended, openApp, startAtNoon, wait } from './app'

const HOME = 'pages/index/index/index'
const INVITE = 'packageMy/pages/my-invite/my-invite'
const [MEMBER, NEWCOMER] = ['13800000001', '13900000001']

startAtNoon()

/** Signs in with another SIM card. */
async function signIn(mobile: string, customer: Awaited<ReturnType<typeof openApp>>) {
  simulated.simNumber = mobile
  await customer.taps('登录')
  await customer.taps('本机号码一键登录')
}

it('a friend who registers by a card is seen by the member, and rewarded once for himself', async () => {
  const customer = await openApp(INVITE, { as: MEMBER })
  findMember(MEMBER)!.nickName = '林&userId=9 100%'
  await shell.relaunch(INVITE)
  await customer.sees('未消费(0)')
  await customer.taps('立即邀请好友')
  await customer.taps('微信好友')
  await customer.taps('发送给好友')
  const [card] = simulated.cards
  expect(card!.title).toBe('Brenvo纯新会员注册立享10元充值券')

  shell.storage.clear()
  Object.assign(globalData, { java_token: '', token: '' })
  await ended(openCard(card!))
  expect(sentBy().invitation).toEqual({ inviteUserId: '1', inviteActivityId: '1058', inviteUserName: '林&userId=9 100%' })
  // a remembered campaign must not replace the invitation
  globalData.activityId = '71'
  await shell.relaunch(INVITE)
  await signIn(NEWCOMER, customer)
  await customer.sees('立即邀请好友')
  expect(findMember(NEWCOMER)!.coupons).toMatchObject([{ name: '新会员充值立减券' }])
  expect(sentBy().invitation).toBeUndefined()

  const again = control.login(MEMBER)
  shell.storage.setAll(again)
  Object.assign(globalData, again)
  await shell.relaunch(INVITE)
  await customer.sees('未消费(1)')
  await customer.sees('会员0001')
})

it('the code of a member leads to the same invitation', async () => {
  await openApp(INVITE, { as: MEMBER })
  const { qrCode } = shell.pages()[0]!.page as unknown as { qrCode: { data?: string } }
  await vi.waitFor(() => expect(qrCode.data).toBeTruthy())
  const [, about] = decodeURIComponent(qrCode.data!).match(/code-(.*)\.svg$/)!
  await openApp(HOME, { query: { q: encodeURIComponent(encodeURIComponent(`https://app.example/${about}`)) } })
  expect(globalData.inviteFlag).toBe('1')
  expect(sentBy().invitation).toEqual({ inviteUserId: '1', inviteActivityId: '1058', inviteUserName: '林小满' })
})

it('the web page for signing in is told who has invited the customer, and for which activity', async () => {
  await openApp(HOME, { query: { userId: 7, activityId: 1058, inviteFlag: 1 } })
  globalData.activityId = '71'
  await shell.open('packageIndex/pages/loginWebWiew/loginWebWiew')
  const { link } = shell.pages().at(-1)!.page as unknown as { link: string }
  expect(JSON.parse(new URLSearchParams(link.split('?')[1]).get('initData')!)).toMatchObject({ inviteUserId: '7', activityId: '1058' })
})

it('a campaign of invitations that the app holds is the one that the page shows', async () => {
  const customer = await openApp(HOME, { as: MEMBER })
  Object.assign(globalData, { promotionChannel: 'friends', activityType: '6' })
  control.next('/corvel/activity/getActivityPromotion', 'none')
  await shell.relaunch(INVITE)
  await customer.sees('没有找到邀请活动')
  await customer.taps('重新加载')
  // the gift is for registrations, so purchases don't matter
  await customer.sees('已完成(0) 老用户(0)')
  expect(customer.text()).not.toContain('未消费')
})

it('a campaign of invitations leads there from the home tab, and not again at each return', async () => {
  const customer = await openApp(HOME, { as: MEMBER, query: { qd: 'friends', aType: '6' } })
  await customer.comesTo(INVITE)
  await shell.back()
  await wait(2000)
  expect(customer.at()).toBe(HOME)
})

it('who has had every gift is told before he invites more', async () => {
  const customer = await openApp(INVITE, { as: MEMBER })
  control.next('/corvel/market/getInviteRecordInfo', { code: 200, message: '', data: { inviteCount: 20 } })
  await customer.taps('立即邀请好友')
  await customer.sees('已到达本次活动最大领取次数')
  await customer.taps('下次再来')
  await customer.seesNo('已到达')
  expect(customer.text()).not.toContain('快分享给好友吧')
  await customer.taps('立即邀请好友')
  await customer.sees('快分享给好友吧')
})

it.each([
  ['that is null is reached by the first friend', { limitGiftCount: null }, '已到达本次活动最大领取次数'],
  ['that is missing never is', {}, '快分享给好友吧'],
])('a limit %s', async (_, limits, told) => {
  const customer = await openApp(HOME, { as: MEMBER })
  control.next('/corvel/activity/marketInviteGift/get', { code: 200, data: { status: 2, ...limits } })
  control.next('/corvel/market/getInviteRecordInfo', { code: 200, data: { inviteCount: 1 } }, 2)
  await shell.relaunch(INVITE)
  await customer.taps('立即邀请好友')
  await customer.sees(told)
})

it('whoever keeps the album closed still has his poster', async () => {
  const customer = await openApp(INVITE, { as: MEMBER })
  await customer.sees('立即邀请好友')
  // there is no canvas in tests
  Object.assign(shell.pages()[0]!.page!, { canvasImg: 'data:image/png;base64,AAAA', shown: 'poster' })
  await customer.taps('保存图片')
  await customer.taps('暂不开启')
  await customer.seesNo('开启相册权限')
  expect(customer.text()).toContain('保存图片')
})

it('staff, guests and whoever comes too late are told so', async () => {
  const staff = await openApp(INVITE, { as: '13800000003' })
  await staff.taps('立即邀请好友')
  await staff.sees('内部员工暂不支持参与本次活动')
  const late = await openApp(INVITE, { as: MEMBER, query: { activityId: 1060 } })
  await late.sees('当前活动未开始或已结束')
  await late.taps('确认')
  await late.comesTo(HOME)
  const guest = await openApp(INVITE)
  await guest.sees('登录后即可邀请好友')
  await signIn(MEMBER, guest)
  await guest.sees('立即邀请好友')
})

it('a distributor\'s own card is made once he has signed in', async () => {
  const customer = await openApp('packageDist/pages/invite/index')
  await customer.sees('请先登录')
  await ended(afterSignIn({ mobile: '13800000004', token: control.login('13800000004').java_token, isRegister: true }))
  // there is no canvas in tests
  await customer.sees('图片加载失败')
})

it('a distributor sends a goods to a customer, who then is his', async () => {
  const customer = await openApp(HOME, { as: '13800000004' })
  await customer.sees('会员权益')
  control.next('/corvel/user/getUserInfo/V2', 'none')
  await shell.relaunch('packageDist/pages/share/index', { itemId: 7010 })
  // there is no canvas in tests
  await customer.sees('图片加载失败')
  await customer.taps('微信')
  await customer.taps('发送给好友')
  expect(simulated.cards).toMatchObject([{ title: '黄油曲奇礼盒', picture: '/pictures/gift-hamper-cocoa.svg' }])
  await ended(openCard(simulated.cards[0]!))
  await customer.sees('黄油曲奇礼盒')
  // a distributor can't be bound to himself
  await wait(5000)
  expect(customer.text()).not.toContain('绑定')
  await ended(signOut())
  await ended(openCard(simulated.cards[0]!))
  await ended(afterSignIn({ mobile: MEMBER, token: control.login(MEMBER).java_token, isRegister: true }))
  await customer.sees('绑定成功')
  expect([findMember(MEMBER)!.distributor, sentBy().acceptInviteId]).toEqual([4, undefined])
})

it('a distributor whose sign-in has expired is led to a new one by his tap, not by the page', async () => {
  const customer = await openApp(HOME, { as: '13800000004' })
  await customer.sees('会员权益')
  endSignIns()
  for (const _ of [1, 2]) {
    await shell.relaunch('packageDist/pages/share/index', { itemId: 7010 })
    await customer.sees('登录已过期')
    await wait(3000)
    expect(customer.text()).not.toContain('一键登录')
  }
  await customer.taps('去登录')
  await customer.sees('本机号码一键登录')
})

/*
 * Checks the pop-ups that the home tab opens by itself: updates, consent, campaigns, new levels,
 * birthdays, full point cards and register gifts. Most tests sign in as an account prepared for
 * one greeting, let it appear, then relaunch the home tab to see whether it comes again. What has
 * been told is remembered in the app's storage, so a relaunch keeps it, and some tests remove such
 * a record to hear the greeting once more. Answers set with control.next must be in place before
 * the request they are meant for.
 */
import type { Index } from '@/pages/index/index/index'
import { control } from '@sandbox/control'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { setClock } from '@/common/clock'
import { getDate } from '@/common/date'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()
// The campaign test sets the app's clock a day ahead; this call after each test keeps that time
// from reaching the next one.
afterEach(() => setClock())

const HOME = 'pages/index/index/index'
const [LEVEL, CAMPAIGNS, CARD, BIRTHDAY] = ['13800000007', '13800000004', '13800000003', '13800000006']
const LIST = '/corvel/decoration/diypagePopup/selectDecoration'

/** number of open pop-ups, without those that are just closing */
const open = () =>
  [...document.querySelectorAll<HTMLElement>('.phone .van-popup')].filter(
    ({ style, classList }) => style.display !== 'none' && !classList.value.includes('leave-active'),
  ).length
/**
 * Gives a pop-up time to open. A check that nothing opens has no text to wait for, so without this
 * pause it would pass too early.
 */
const settled = (ms = 80) => wait(ms)

// first, since the apps of other tests would get the new version as well
it('a newer version is offered as soon as the app hears of it, once, and installed at a tap', async () => {
  const customer = await openApp(HOME, { phone: { network: 'mobile' } })
  // The version is released only after the app has opened, so the app has to hear of it while it
  // is running.
  control.release({ version: '3.8.0' })
  await customer.sees('早餐点单更快')
  await customer.taps('后台免流更新')
  await customer.taps('继续更新')
  await customer.sees('更新到 3.8.0')
  await customer.taps('取消')
  await customer.sees('您取消了安装')
  await shell.relaunch(HOME)
  await settled()
  // Both values are compared at once: no pop-up of whatever kind is open, and the offer isn't in
  // the text either.
  expect([open(), customer.text().includes('更新到 3.8.0')]).toEqual([0, false])
})

describe('what the home tab says by itself', () => {
  it('comes one after the other, never two at once', async () => {
    const customer = await openApp(HOME, { as: CAMPAIGNS, stored: { privacyConsent: false, privateCont: 'Onlysee' } })
    // The third argument is the number of requests that get this answer. Nine leaves room for
    // repeated requests while the other pop-ups are still being answered.
    control.next(
      '/corvel/miniapp/collect/point/card/view/rewardListNoView',
      { code: 200, message: '', data: [{ popupType: 1, prizeList: [{ id: 1, type: 1, couponsName: '早餐券' }] }] },
      9,
    )
    await customer.sees('Brenvo隐私政策提示')
    await settled()
    // The reward and the campaign are still to come at this point, so a second pop-up would
    // already show here.
    expect(open()).toBe(1)
    await customer.taps('同意并继续')
    // after consent he is asked for his position
    await customer.sees('开启位置权限')
    await settled()
    expect(open()).toBe(1)
    await customer.taps('暂不开启')
    await vi.waitFor(() => expect(document.querySelector('[aria-label="活动"]')).toBeTruthy())
    expect(open()).toBe(1)
    await customer.taps('关闭')
    await customer.sees('已获得奖励')
    expect(open()).toBe(1)
  })

  it('tells one more campaign each time, then rests until the next day', async () => {
    const customer = await openApp(HOME, { as: CAMPAIGNS })
    // Gives the picture of the open campaign, or undefined when none is open, so a quiet visit
    // also leaves an entry in the list.
    const seen = async () => {
      await settled()
      return document.querySelector<HTMLImageElement>('[aria-label="活动"] img')?.getAttribute('src')
    }
    // The opening of the app is the first visit and the loop adds three, which makes four entries:
    // two campaigns, then two visits without one.
    const visits = [await seen()]
    for (let visit = 0; visit < 3; visit++) {
      await shell.relaunch(HOME)
      visits.push(await seen())
    }
    expect(visits).toEqual(['/pictures/poster-autumn.svg', '/pictures/poster-lottery.svg', undefined, undefined])
    // 86400000 ms is one day. The sandbox and the app have separate clocks, so the new time is
    // handed on to the app as well.
    control.clock.advance(86400000)
    setClock(control.clock.now())
    await shell.relaunch(HOME)
    expect(await seen()).toBe(visits[0])
    await customer.taps('活动')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
  })

  // The first link is valid JSON whose name contains escaped quotes, so stripping every backslash
  // would break it. The second has a backslash before each quote and can't be parsed until they
  // are removed. One way of reading has to cope with both.
  it.each([
    ['as it came', '{"jumpUrl":"/packageMy/pages/my-about/my-about","name":"\\"鲜\\""}'],
    ['with escaped quotes', '{\\"jumpUrl\\":\\"/packageMy/pages/my-about/my-about\\"}'],
  ])('follows a link that is written %s', async (_, jumpUrl) => {
    const customer = await openApp(HOME, { as: CAMPAIGNS })
    // Lets the requests of the first start finish, so that the answer set next goes to the
    // relaunch.
    await settled()
    control.next(LIST, { code: 200, message: '', data: [{ id: 1, picUrl: '', jumpUrl }] })
    shell.storage.remove('NomalPopup')
    await shell.relaunch(HOME)
    await settled()
    await customer.taps('活动')
    await customer.comesTo('packageMy/pages/my-about/my-about')
  })

  it('opens nothing over the page to which the customer has gone on', async () => {
    await openApp(HOME, { as: CAMPAIGNS })
    control.next(LIST, { delay: 600 })
    await settled()
    await shell.open('packageMy/pages/my-about/my-about')
    // 80 ms and 800 ms together outlast the delay of 600 ms, so the list has arrived by now, while
    // another page lies on top.
    await settled(800)
    expect(open()).toBe(0)
  })
})

it('nothing opens over a customer who is on the way to a store', async () => {
  const customer = await openApp(HOME, { as: CAMPAIGNS, stored: { longitude: 120.13, latitude: 30.26 } })
  control.next(LIST, { delay: 600 })
  // After 800 ms the campaigns (600 ms) are there but the store (3000 ms) is not, so the customer
  // is still on his way when a pop-up could open.
  control.next('/corvel/store/*', { delay: 3000 })
  await customer.taps('到店自取')
  await settled(800)
  // The empty record shows that the campaign wasn't counted as told, so it is still due on a later
  // visit.
  expect([open(), shell.storage.get('NomalPopup')]).toEqual([0, ''])
})

it('waits for a customer who is choosing a goods; a banner still leads to the campaign afterwards', async () => {
  const campaign = { code: 200, message: '', data: [{ id: 1, picUrl: '', jumpUrl: '' }] }
  const customer = await openApp(HOME)
  await customer.sees('早餐麦片')
  await settled()
  // The answer holds for two requests, so it can serve both the return to the page and the tap on
  // the banner.
  control.next(LIST, campaign, 2)
  await customer.taps('选购早餐麦片')
  await customer.sees('购买数量')
  // Without today's record the campaign is due again, so only the open sheet can be what holds it
  // back.
  shell.storage.remove('nowDateNomalPopup')
  const home = shell.pages()[0]!.page as Index
  home.onShow()
  await settled()
  // The one open pop-up is the sheet for the quantity; the campaign has not been laid over it.
  expect(open()).toBe(1)
  await customer.taps('关闭')
  home.clickBannerSwiper('popupPointCard')
  await vi.waitFor(() => expect(document.querySelector('[aria-label="活动"]')).toBeTruthy())
})

describe('a new level', () => {
  it('brings its coupons', async () => {
    const customer = await openApp(HOME, { as: LEVEL })
    await customer.sees('恭喜您成为金卡会员')
    // Tells where the keyboard focus is, by the class of the nearest dialog or page around the
    // focused element. It must move into the pop-up and return to the page when that closes.
    const keyboardAt = () => document.activeElement?.closest('[role="dialog"], .stack-page')?.className
    expect(keyboardAt()).toContain('popup')
    await customer.taps('一键领取')
    await vi.waitFor(() => expect(keyboardAt()).toBe('stack-page'))
    await customer.sees('发放中，请稍后前往优惠券列表查看')
    await customer.sees('2张优惠券')
    await shell.relaunch(HOME)
    await settled()
    expect(customer.text()).not.toContain('一键领取')
  })

  // A level of 3 after 3 is no change and 1 after 2 is a step down. Neither is congratulated, but
  // the waiting coupons are offered in both cases under the name of the present level.
  it.each([
    [3, 3, '金卡会员'],
    [1, 2, 'Ossel粉会员'],
  ])('is no news to whoever has had it before, but its coupons are (%i after %i)', async (level, beforeLevel, name) => {
    const customer = await openApp(HOME)
    control.next(
      '/corvel/member/memberInfo',
      {
        code: 200,
        message: '',
        data: {
          level,
          userLevelInfoResponse: { level, beforeLevel },
          waitReceiveLevelBenefitsResponse: { isShowBirthdayPopup: 1, levelBenefitsCouponList: [{ couponType: 1, faceValue: 500, couponName: '月度礼券' }] },
        },
      },
      9,
    )
    // Signs in by writing the session to storage, after the answer has been set, so the first look
    // at the member already gets the prepared level.
    shell.storage.setAll(control.login(LEVEL))
    await shell.relaunch(HOME)
    await customer.sees('月度礼券')
    expect(customer.text()).toContain(`${name}专属礼遇`)
    expect(customer.text()).not.toContain('恭喜您成为')
  })

  it('claims nothing that the back end has refused, and asks again next time', async () => {
    const customer = await openApp(HOME, { as: LEVEL })
    // Refuses just one request. The offer must close with the message, yet stay unclaimed, so that
    // the relaunch brings it back.
    control.next('/corvel/lumeth/*', { code: 500, message: '系统繁忙' })
    await customer.taps('一键领取')
    await customer.sees('系统繁忙')
    await customer.seesNo('一键领取')
    await shell.relaunch(HOME)
    await customer.sees('一键领取')
  })
})

describe('a birthday', () => {
  it('is celebrated once, with coupons and a card', async () => {
    const customer = await openApp(HOME, { as: BIRTHDAY })
    await customer.taps('点击拆礼物')
    await customer.sees('生日礼·全场8.5折券')
    await customer.taps('领取预言签')
    await customer.sees('再抽一次')
    await customer.taps('保存预言签分享朋友圈')
    // there is no canvas in tests
    await customer.sees('图片保存失败')
    await customer.taps('关闭')
    await shell.relaunch(HOME)
    // This text shows that the birthday has been recognised again; only then does the missing gift
    // prove that it was told before.
    await customer.sees('生日周')
    await settled()
    expect(customer.text()).not.toContain('点击拆礼物')
  })

  it('goes on when the member comes back from another app and cannot be looked up', async () => {
    const customer = await openApp(HOME, { as: BIRTHDAY })
    await customer.sees('点击拆礼物')
    control.next('/corvel/user/getHomePageUserData/V2', { code: 500, message: '系统繁忙' })
    // Calls the hook that runs when the page is shown again, as on a return from another app,
    // without loading the page anew.
    shell.pages()[0]!.page!.onShow!()
    // The default picture proves that the failed lookup has been taken in before the gift is
    // tapped.
    await vi.waitFor(() => expect(document.querySelector('.face img')?.getAttribute('src')).toBe('/pictures/avatar.svg'))
    await customer.taps('点击拆礼物')
    await customer.sees('生日礼·全场8.5折券')
  })

  it('stays silent where nobody knows since when he is a member', async () => {
    const customer = await openApp(HOME, { as: BIRTHDAY })
    await customer.sees('点击拆礼物')
    shell.storage.remove('memberBirthdayStorage')
    // The answer has a birthday but no date of joining. slice(5) drops the year, so a day such as
    // 2030-05-17 gives 1995-05-17 and the birthday falls on today.
    control.next('/corvel/user/getHomePageUserData/V2', { code: 200, message: '', data: { nickName: '寿星', birthday: `1995-${getDate().slice(5)}` } })
    await shell.relaunch(HOME)
    await customer.sees('生日周')
    await settled()
    expect(open()).toBe(0)
  })
})

it('a point card that is full says so once', async () => {
  const customer = await openApp(HOME, { as: CARD })
  await customer.sees('消费达标')
  await customer.sees('活动达标 已获得兑换券')
  await customer.taps('关闭')
  await shell.relaunch(HOME)
  await settled()
  expect(customer.text()).not.toContain('消费达标')
})

it('a banner leads to the point card, whatever was told before it', async () => {
  const customer = await openApp(HOME, { as: BIRTHDAY })
  await customer.sees('点击拆礼物')
  // Tells the app of a point card that has been joined, which is what the banner needs to lead to
  // its page.
  control.next('/corvel/market/marketPointCardJoin/getResident', { code: 200, message: '', data: { joinId: 7, status: 1 } })
  const home = shell.pages()[0]!.page as Index
  home.clickBannerSwiper('popupPointCard')
  await customer.comesTo('packageActivity/pages/pointCard/pointCard')
})

it('a link to a register gift shows it, and leads a guest to the sign-in', async () => {
  const customer = await openApp(HOME, { query: { registerId: 88 } })
  await customer.taps('注册有礼')
  await customer.taps('暂不登录')
  // The relaunch has no registerId in its query, so the gift belongs to the link and doesn't come
  // back by itself.
  await shell.relaunch(HOME)
  await settled()
  expect(document.querySelector('[aria-label="注册有礼"]')).toBeNull()
  const member = await openApp(HOME, { as: CARD, query: { qd: 'autumn', aType: 5 } })
  await member.taps('注册有礼')
  await member.sees('你已经是老会员了')
})

/*
 * Runs the app's pages against the sandbox back end in one process: `fetch` is replaced by
 * `backEnd.request`, so a tap on a rendered page ends in the sandbox's data, which the tests read
 * back with `findMember`. `openApp` starts the app on a page, `shell.open` puts another on top,
 * and `customer` then types, taps and waits for visible text. Results are checked in the page, in
 * `shell.storage` and in the member, since these can disagree. `control.next` prepares the back
 * end's answer to a coming request, so it has to be called before the step that sends that
 * request.
 */
import type { Ending } from '@sandbox/endings'
import type { Stored } from '@/stored'
import { signOut as endSessions, findMember, memberById } from '@sandbox/accounts'
import { digitsOf, lastPlace } from '@sandbox/accounts/captcha'
import { app as backEnd } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { start } from '@/app'
import { noteSender } from '@/common/invitation'
import { isSignedIn } from '@/common/session'
import LoginDrawer from '@/components/login-drawer/login-drawer.vue'
import * as shell from '@/shell'
import LocalSignIn from '../hybrid/html/NoFeelCode.vue'
import { customer, openApp, startAtNoon, wait } from './app'
import '@sandbox/accounts/captcha.client'

const HOME = 'pages/index/index/index'
const ABOUT = 'packageMy/pages/my-about/my-about'
const KINDS = 'packageMy/pages/privacy-userInfo/privacy-userInfo'
const PROFILE = 'packageMy/pages/my-set/my-set'
const CONSENT = 'pages/my/privatePage/privatePage'
const WEB = 'packageIndex/pages/web-view/web-view'

startAtNoon()
beforeEach(() => {
  // the captcha widget uses `fetch` itself
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => backEnd.request(url, init))
})

/**
 * Reads the text message from the sandbox, not from the page. While `code` is still empty the
 * `expect` throws, and `vi.waitFor` takes a throw as a reason to ask again. So this may be called
 * right after the tap that has the message sent.
 */
async function codeSentTo(mobile: string): Promise<string> {
  return vi.waitFor(async () => {
    const { code } = await (await backEnd.request(`/sandbox/sms?mobile=${mobile}`)).json()
    expect(code).not.toBe('')
    return code
  })
}

/** Moves the missing piece to its place. */
async function solvePuzzle() {
  // Until a puzzle has been made there is no place to read; `expect.fail` turns that into a throw,
  // so `vi.waitFor` tries again. With `??` a place of 0 still counts as an answer, which `||`
  // would take for none.
  const place = await vi.waitFor(() => lastPlace() ?? expect.fail('no puzzle yet'))
  await customer.sees('拖动滑块完成拼图')
  // also lets the widget receive the answer
  await wait(50)
  const slider = document.querySelector<HTMLInputElement>('[aria-label="拖动滑块"]')!
  // Setting `value` from a script fires no event, so the `change` that follows a drag by hand has
  // to be dispatched as well, or the widget would not hear of the new position.
  slider.value = String(place)
  slider.dispatchEvent(new Event('change'))
}

describe('a sign-in by picture and text message', () => {
  const PAGE = 'packageIndex/pages/loginPhone/loginPhone'

  // Puts the sign-in above KINDS, the page it has to come back to. The picture must be there
  // before a test goes on, because its digits are looked up by the `requestId` of the page, which
  // is why the page on top of the stack is returned.
  async function open() {
    await openApp(KINDS)
    await shell.open(PAGE)
    await vi.waitFor(() => expect(document.querySelector('[alt="图形验证码"]')).toBeTruthy())
    return shell.pages().at(-1)!.page as unknown as { requestId: string }
  }

  // The rows follow the order of the checks: no number, a malformed number, no picture code, a
  // wrong one. Of the malformed numbers, 12011112222 has the right eleven digits but a wrong
  // beginning, and 1391111222 has a right beginning but ten digits, so neither length nor
  // beginning alone is enough.
  it.each([
    ['', '', '请先输入手机号'],
    ['12011112222', '', '请输入正确的手机号'],
    ['1391111222', '', '请输入正确的手机号'],
    ['13911112222', '', '请先输入图形验证码'],
    ['13911112222', '0000', '图形验证码错误'],
  ])('with number “%s” and picture “%s” says “%s”', async (mobile, picture, message) => {
    await open()
    await customer.types('请输入手机号', mobile)
    await customer.types('输入图形验证码', picture)
    await customer.taps('获取验证码')
    await customer.sees(message)
  })

  // Meets the obstacles one after another: no code, no consent, a refusal by the back end. What
  // has been typed has to survive each of them, as the test fills in every field just once and
  // then merely taps 登录 again.
  it('makes a new member, who is back on the page that asked', async () => {
    const page = await open()
    await customer.types('请输入手机号', '13911112222')
    await customer.types('输入图形验证码', digitsOf(page.requestId)!)
    await customer.taps('获取验证码')
    await customer.sees('60s')
    const code = await codeSentTo('13911112222')

    await customer.taps('登录')
    await customer.sees('请输入短信验证码')
    await customer.types('输入验证码', code)
    await customer.taps('登录')
    await customer.sees('请先同意Brenvo会员协议和隐私政策')
    await customer.taps('同意协议')

    // Prepared for one request: the next tap on 登录 gets this refusal, and the tap after it reaches
    // the sandbox's own answer and signs in.
    control.next('/corvel/user/registerAutoLogin', { code: 407, message: '该手机号已绑定其他帐号' })
    await customer.taps('登录')
    await customer.sees('该手机号已绑定其他帐号')
    await customer.taps('知道了')
    await customer.taps('登录')
    await customer.comesTo(KINDS)
    expect(shell.storage.get('userIDs')).toBe('13911112222')
    // One page on the stack means that the sign-in was closed. Had it opened KINDS anew on top of
    // itself, the route would be the same but the stack longer.
    expect(shell.pages()).toHaveLength(1)
  })

  it('lets another code be sent after a minute, for another picture', async () => {
    const page = await open()
    await customer.types('请输入手机号', '13911112222')
    // The second round shows that a finished countdown leaves the page as usable as at first.
    // `requestId` is read again in each round because the picture is another one by then, with
    // other digits.
    for (const _ of ['first', 'second']) {
      await customer.types('输入图形验证码', digitsOf(page.requestId)!)
      await customer.taps('获取验证码')
      await customer.sees('60s')
      // The countdown starts at 60s; 59.5 seconds later it shows 1s, and 2 seconds more, 61.5 in
      // all, take it past its end. The button then works again, and its complaint about an empty
      // picture field shows that the old digits have been cleared.
      await wait(59500)
      await customer.sees('1s')
      await wait(2000)
      await customer.taps('获取验证码')
      await customer.sees('请先输入图形验证码')
    }
  })
})

describe('a sign-in by a code of six digits', () => {
  // Enters all digits at once with a single `input` event. No button is tapped afterwards: the
  // tests count on the page sending the code by itself as soon as it is complete.
  function typeCode(code: string) {
    const field = document.querySelector<HTMLInputElement>('[aria-label="验证码"]')!
    field.value = code
    field.dispatchEvent(new Event('input'))
  }

  it('asks for consent, a solved puzzle and the right code', async () => {
    await openApp(KINDS)
    await shell.open('packageIndex/pages/wxLogin/wxLogin')
    await customer.types('请输入手机号', '13800000001')
    await customer.taps('获取验证码')
    // The tap before this one doesn't send a message yet; it brings up the question of consent.
    // Agreeing leads on to the puzzle, and the message is sent once that is solved.
    await customer.taps('同意并登录')
    await solvePuzzle()
    await customer.sees('接收手机号 +86 138****0001')
    const code = await codeSentTo('13800000001')

    // Six digits, so the page treats the code as complete and has it checked, instead of waiting
    // for more input. The field must then accept a second try.
    typeCode('000000')
    await customer.sees('验证码输入错误')
    await wait(400)
    typeCode(code)
    await customer.comesTo(KINDS)
    expect(shell.storage.get('userIDs')).toBe('13800000001')
  })

  it('tells a new member so who came from a tab, also without a gift', async () => {
    await openApp('pages/my/my-index/my-index')
    await shell.open('packageIndex/pages/wxLogin/wxLogin', { parentPageName: 'my-index' })
    await customer.types('请输入手机号', '13911112222')
    await customer.taps('获取验证码')
    await customer.taps('同意并登录')
    await solvePuzzle()
    typeCode(await codeSentTo('13911112222'))
    await customer.sees('恭喜您注册成功')
    // Two seconds after the welcome one second is left, so the countdown begins at about three.
    // Two seconds more take it past zero, and the page returns by itself to the tab it was opened
    // from.
    await wait(2000)
    await customer.sees('1秒后返回上一页')
    await wait(2000)
    await customer.comesTo('pages/my/my-index/my-index')
  })

  it('starts anew when its link can\'t be read', async () => {
    // `%7B` is an encoded `{`: it can be decoded, but it is no complete JSON, so parsing `data`
    // fails. The page then leads to the start of the sign-in, where a number can be entered, and
    // doesn't stay without one.
    await openApp('packageIndex/pages/wxloginCode/wxloginCode', { query: { data: '%7B' } })
    await customer.comesTo('packageIndex/pages/wxLogin/wxLogin')
  })
})

// The same button is tapped three times with different results: without consent it only asks for
// it, with consent it shows the masked number, and the last tap confirms that number and signs in.
it('offers the number of the phone on a page of its own, too', async () => {
  await openApp(KINDS)
  await shell.open('packageIndex/pages/login/login')
  await customer.taps('本机号码一键登录')
  await customer.sees('请先同意Brenvo会员协议和隐私政策')
  await customer.taps('同意协议')
  await customer.taps('本机号码一键登录')
  await customer.sees('138****0001')
  await customer.taps('本机号码一键登录')
  await customer.comesTo(KINDS)
  expect(shell.storage.get('userIDs')).toBe('13800000001')
})

describe('the packaged sign-in page', () => {
  // Mounts the packaged page as a second Vue app inside `.phone`, so `openApp` must have run
  // before. Its messages reach this window, where `told` keeps them in the order of their arrival.
  // Call `close` at the end, or the mounted app and the listener on the window would live on into
  // later tests.
  function open() {
    const told: any[] = []
    const hear = ({ data }: MessageEvent) => told.push(data)
    addEventListener('message', hear)
    const page = createApp(LocalSignIn)
    const element = document.querySelector('.phone')!.appendChild(document.createElement('div'))
    page.mount(element)
    return { told, close: () => { page.unmount(); removeEventListener('message', hear) } }
  }

  it('registers a friend in the name of whoever has invited him, hands the sign-in to the app, and goes back', async () => {
    await openApp(KINDS)
    // Noted before the page is opened, so that the inviter is known by the time the friend
    // registers.
    noteSender({ invitation: { inviteUserId: '1', inviteActivityId: '1058', inviteUserName: '' } })
    await shell.open(WEB, { link: '/hybrid/html/noFeelCode.html' })
    const { told, close } = open()
    await customer.types('请输入手机号', '13911113333')
    await customer.taps('获取验证码')
    await customer.sees('请同意Brenvo会员协议和隐私协议')
    await customer.taps('同意协议')
    // the seamless check fails, so the puzzle comes
    control.next('/captcha/check', { code: 500, message: '' })
    // The first tap on this button stopped at the consent, so this is the one that sends the check
    // prepared above, whose refusal brings the puzzle.
    await customer.taps('获取验证码')
    await solvePuzzle()
    const code = await codeSentTo('13911113333')
    await customer.types('请输入验证码', '0000')
    await customer.taps('登录')
    await customer.sees('验证码校验失败,请重新输入')
    await customer.types('请输入验证码', code)
    await customer.taps('登录')
    // The sign-in has to arrive alone: a length of exactly 1 shows that the request to go back
    // isn't sent along with it. That one follows a little later as `told[1]`.
    await vi.waitFor(() => expect(told).toHaveLength(1))
    expect(told[0].data).toMatchObject({ isAuth: true, info: { mobile: '13911113333' } })
    expect(findMember('13911113333')!.coupons).toMatchObject([{ name: '新会员充值立减券' }])
    await wait(600)
    await vi.waitFor(() => expect(told[1]).toEqual({ back: true }))
    close()
  })
})

it('signs in from the drawer once its agreement is ticked', async () => {
  await openApp(KINDS)
  const told: unknown[] = []
  // Both events are written to one list, so their order can be checked too: first the new user,
  // then the closing, whose value is `false` after a successful sign-in.
  const drawer = createApp(() => h(LoginDrawer, { onUpdateUser: () => told.push('user'), onCloseLoginDrawer: other => told.push(other) }))
  const element = document.createElement('div')
  document.querySelector('.phone')!.prepend(element)
  drawer.mount(element)
  await customer.taps('本机号码一键登录')
  // Gives a number that was fetched in spite of the missing tick more than a second to appear.
  // Without the wait `seesNo` could pass simply because the answer was still on its way.
  await wait(1100)
  await customer.seesNo('138****0001')
  await customer.taps('同意协议')
  await customer.taps('本机号码一键登录')
  await customer.sees('138****0001')
  await customer.taps('本机号码一键登录')
  await vi.waitFor(() => expect(told).toEqual(['user', false]))
  drawer.unmount()
})

describe('a major change of the privacy policy', () => {
  // The order matters: the app starts under the old policy, `control.policy(2)` then changes it,
  // and the relaunch of the home page makes the app look at the policy again and ask.
  const open = async (start: Parameters<typeof openApp>[1] = {}) => {
    await openApp(KINDS, start)
    control.policy(2)
    await shell.relaunch(HOME)
  }

  it('is agreed to once', async () => {
    await open({ as: '13800000001' })
    await customer.sees('Brenvo隐私政策更新提示')
    await customer.taps('同意并继续')
    await customer.comesTo(HOME)
    // With this entry gone, whatever keeps the question away at the next relaunch must be the
    // agreement itself. The 300 ms after the relaunch give a wrongly repeated question time to
    // open.
    shell.storage.remove('privatePopDate')
    await shell.relaunch(HOME)
    await wait(300)
    expect(customer.at()).toBe(HOME)
    expect(shell.storage.get('java_token')).not.toBe('')
  })

  it.each(['同意并继续', '不同意仅浏览'])('is answered once also by somebody who is faster than the back end (%s)', async answer => {
    await openApp(KINDS, { as: '13800000001', phone: { platform: 'ios' } })
    control.policy(2)
    // Two requests for the policy are on their way at once, answered after 10 and after 5000 ms.
    // The customer answers the question that the first one raises; the second arrives during the
    // wait of 6000 ms, still carrying the change, and must not raise the question again.
    control.next('/corvel/privacyPolicy/getCurrent', { delay: 10 })
    control.next('/corvel/privacyPolicy/getCurrent', { delay: 5000 })
    await shell.relaunch(HOME)
    await customer.taps(answer)
    await customer.comesTo(HOME)
    await wait(6000)
    expect(customer.at()).toBe(HOME)
  })

  it('is refused for the day by a member who goes on as a guest', async () => {
    await open({ as: '13800000001' })
    await customer.taps('不同意仅浏览')
    await customer.comesTo(HOME)
    // The offer to sign in shows that refusing has made a guest of the member. The relaunch on the
    // same day then stays on the home page.
    await customer.sees('立即登录')
    await shell.relaunch(HOME)
    await wait(300)
    expect(customer.at()).toBe(HOME)
  })

  it('is first asked about with other words, and whoever refuses is asked again the next day', async () => {
    await open({ as: '13800000001', phone: { platform: 'ios' } })
    await customer.sees('一直以来的信任')
    await customer.taps('不同意仅浏览')
    await customer.comesTo(HOME)
    // Refusing leaves two traces: `privateCont` marks somebody who just looks around, and the
    // empty token means that he is signed out. Agreeing the next day clears the mark and sets
    // `prvCont`.
    expect([shell.storage.get('privateCont'), shell.storage.get('java_token')]).toEqual(['Onlysee', ''])
    // Moves the clock on by 86400000 ms, which is 24 hours, without firing the timers in between.
    // The refusal then belongs to the day before and no longer keeps the question away.
    vi.setSystemTime(Date.now() + 86400000)
    await shell.relaunch(HOME)
    await customer.sees('如不同意,抱歉我们无法为您提供该服务。')
    await customer.taps('同意并继续')
    await customer.seesNo('如不同意')
    expect([shell.storage.get('privateCont'), shell.storage.get('prvCont')]).toEqual(['', 'agreePrv'])
  })

  it('is refused by a guest, whose cart waits on', async () => {
    await openApp(CONSENT, { stored: { cartDataStorage: '{}' } })
    await customer.taps('不同意仅浏览')
    await customer.comesTo(HOME)
    // A cart that is cleared late, after the change of page, would still be noticed here.
    await wait(100)
    expect(shell.storage.get('cartDataStorage')).toBe('{}')
  })

  it('is not asked about while the phone itself has refused', async () => {
    // The policy has changed here as well, and yet no question comes: a stored `privacyConsent` of
    // `false` takes precedence.
    await open({ stored: { privacyConsent: false } })
    await wait(300)
    expect(customer.at()).toBe(HOME)
  })

  it('is left open by the back key', async () => {
    await open({ as: '13800000001' })
    await customer.sees('Brenvo隐私政策更新提示')
    await (await import('@/shell/address')).systemBack()
    await customer.comesTo(HOME)
    // Going back is neither an agreement nor a refusal: the member stays signed in, and the page
    // with the question must be off the stack, so that a later step back can't lead to it.
    expect(shell.storage.get('java_token')).not.toBe('')
    expect(shell.pages().some(({ route }) => route === CONSENT)).toBe(false)
  })
})

describe('the privacy centre', () => {
  it('marks a minor change until somebody has read it', async () => {
    await openApp('packageMy/pages/privacy-setting/privacy-setting')
    await vi.waitFor(() => expect(document.querySelector('[aria-label="有更新"]')).toBeTruthy())
    await customer.taps('隐私政策')
    await customer.comesTo(WEB)
    await shell.back()
    // Polled, because the mark goes away only after the return to the page, once that has taken
    // note of the reading.
    await vi.waitFor(() => expect(document.querySelector('[aria-label="有更新"]')).toBeNull())
  })

  it('shows members what has been collected of them, over the time they choose', async () => {
    await openApp(KINDS)
    // For a guest this tap leads to the sign-in, not to the data. It has to be repeated once the
    // token is there.
    await customer.taps('硬件型号')
    await customer.taps('本机号码一键登录')
    await vi.waitFor(() => expect(shell.storage.get('java_token')).not.toBe(''))
    await customer.taps('硬件型号')
    await customer.sees('Pixel 9')
    // Counts the entries by the dates in the page's text. Without any date `match` gives null,
    // which makes `toHaveLength` fail; inside `vi.waitFor` that just means another try.
    const days = () => customer.text().match(/\d{4}-\d\d-\d\d/g)!
    expect(days()).toHaveLength(20)
    await customer.taps('查询时间')
    await customer.taps('最近7天')
    await vi.waitFor(() => expect(days()).toHaveLength(3))
  })

  it('shows what the policy said before', async () => {
    await openApp('packageMy/pages/privacy-view/privacy-view')
    await customer.sees('设备信息')
    await customer.taps('查阅历史版本')
    await customer.taps('2022年11月01日')
    // These words stand in the present text and not in that of 2022, so their disappearance shows
    // that the text was really exchanged.
    await customer.seesNo('设备信息')
  })

  it.each(['getCurrent', 'getHistoryList'])('shows that also after a failure of %s', async path => {
    await openApp(KINDS)
    control.next(`/corvel/privacyPolicy/${path}`, 'none')
    await shell.open('packageMy/pages/privacy-view/privacy-view')
    await customer.taps('查阅历史版本')
    await customer.taps('2022年11月01日')
    await customer.seesNo('设备信息')
    await customer.seesNo('重新加载')
    // The two checks before this one would also pass on an empty page. This one shows that the old
    // text is there.
    await customer.sees('手机号')
  })

  it('shows the former policy where there is no text, and closes with it', async () => {
    await openApp(KINDS)
    control.next('/corvel/privacyPolicy/getCurrent', { code: 200, message: '', data: { id: 7, content: '' } })
    await shell.open('packageMy/pages/privacy-view/privacy-view')
    await customer.comesTo(WEB)
    // A single step back from the web page ends on KINDS, so the page that led to it has closed
    // too. Otherwise the customer would come back to it and be sent on again.
    await shell.back()
    await customer.comesTo(KINDS)
  })
})

describe('an update', () => {
  // Announces the release and prepares the ending of the download before the second start, which
  // is the moment when the app learns of an update. `end` is left out where the download should
  // succeed.
  const open = async (forced: boolean, end?: Ending) => {
    await openApp(HOME)
    control.release({ version: '3.8.0', forced })
    if (end) control.next('/scrm/release/*', end)
    // the app loads its version policy at the start
    await start(ABOUT)
    await customer.sees('去更新')
    await customer.taps('检查更新')
  }

  it('is fetched, checked and installed', async () => {
    // Keeps the test's own document from being reloaded and records the call, which is the sign
    // that the installation has come to its end.
    const restart = vi.spyOn(location, 'reload').mockReturnValue()
    await open(false)
    await customer.sees('请勿退出APP')
    await customer.sees('更新到 3.8.0')
    await customer.taps('更新')
    await vi.waitFor(() => expect(restart).toHaveBeenCalled())
    expect(shell.appInfo().version).toBe('3.8.0')
  })

  // The two ways to fail differ in what arrives: nothing at all, or a regular answer with status
  // 200 that isn't the package. The second shows that a successful status isn't enough.
  it.each([
    ['that breaks off', 'none', '下载失败'],
    ['that isn\'t the announced package', { code: 200, message: '' }, '安装包不完整'],
  ] as const)('%s can be tried again, also when it is forced', async (_, end, message) => {
    await open(true, end)
    await customer.sees(message)
    // The prepared ending is used up, so this download succeeds and gets as far as the installer.
    // The customer cancels there, and the offer to download must still be open to him.
    await customer.taps('重新下载')
    await customer.taps('取消')
    await customer.sees('您取消了安装')
    await customer.sees('重新下载')
  })
})

describe('the profile', () => {
  it('saves each change, and takes back what was refused', async () => {
    await openApp(PROFILE, { as: '13800000001' })
    await customer.taps('邮箱')
    // Nothing follows the `@`, so the page itself objects and leaves the field open for a
    // correction.
    await customer.types('请填写邮箱', 'xiaoman@')
    await customer.taps('确定')
    await customer.sees('请输入正确的邮箱格式')
    await customer.types('请填写邮箱', 'xiaoman@example.com')
    await customer.taps('确定')
    await customer.sees('修改成功')
    expect(findMember('13800000001')).toMatchObject({ mailbox: 'xiaoman@example.com', birthday: '1994-05-20', gender: 2 })

    control.next('/corvel/user/update', { code: 500, message: '昵称含有敏感词' })
    await customer.taps('昵称')
    await customer.types('请填写新昵称', '坏名字')
    await customer.taps('确定')
    await customer.sees('昵称含有敏感词')
    await customer.taps('取消')
    await customer.taps('性别')
    await customer.taps('男')
    // The gender is saved with the old nickname still in place: a refused name must not travel
    // along with the next change.
    await vi.waitFor(() => expect(findMember('13800000001')).toMatchObject({ nickName: '林小满', gender: 1 }))
  })

  // Both rows look the same to the customer, who sees a failed request, but differ in the sandbox.
  // In the first the reading before the saving fails, so nothing is written and the old name
  // stays. In the second the change is carried out and just its answer is lost, so the new name
  // must outlast the next change.
  it.each<[string, string, Ending, string]>([
    ['saves nothing while it can\'t be read', '/corvel/user/getUserInfoSetting', 'none', '林小满'],
    ['keeps a change that got no answer', '/corvel/user/update', { done: 'none' }, '满满'],
  ])('%s, whatever is changed next', async (_, path, end, nickName) => {
    await openApp(PROFILE, { as: '13800000001' })
    await customer.taps('昵称')
    await customer.types('请填写新昵称', '满满')
    // Set after the page has loaded, so that it meets the request sent by 确定 and not the one that
    // filled the page.
    control.next(path, end)
    await customer.taps('确定')
    await customer.sees('请求失败')
    await customer.taps('取消')
    await customer.taps('性别')
    await customer.taps('男')
    await vi.waitFor(() => expect(findMember('13800000001')).toMatchObject({ nickName, gender: 1 }))
  })

  it('changes one thing, and leaves what was changed on another phone', async () => {
    await openApp(PROFILE, { as: '13800000001' })
    await customer.sees('林小满')
    // Changes the member behind the page's back, which has already shown the old name. If saving
    // the gender sent the page's old values along, they would overwrite these two.
    Object.assign(findMember('13800000001')!, { nickName: '满满', mailbox: 'new@example.com' })
    await customer.taps('性别')
    await customer.taps('男')
    await customer.sees('修改成功')
    expect(findMember('13800000001')).toMatchObject({ nickName: '满满', mailbox: 'new@example.com', gender: 1 })
    await customer.taps('昵称')
    await customer.types('请填写新昵称', '   ')
    await customer.taps('确定')
    await customer.sees('请输入昵称')
  })

  it('keeps both changes, though the first is still on its way when he has left and come back', async () => {
    await openApp(ABOUT, { as: '13800000001' })
    await shell.open(PROFILE)
    // Holds up the first change for 9 seconds. The page is left after half a second and opened
    // again, and the name is changed while the gender is still under way. The final wait of 12
    // seconds covers the delay, so whichever answer comes last has had its chance to undo the
    // other.
    control.next('/corvel/user/update', { delay: 9000 })
    await customer.taps('性别')
    await customer.taps('男')
    await wait(500)
    await shell.back()
    await shell.open(PROFILE)
    await customer.taps('昵称')
    await customer.types('请填写新昵称', '满满')
    await customer.taps('确定')
    await wait(12000)
    expect(findMember('13800000001')).toMatchObject({ nickName: '满满', gender: 1 })
  })

  it('asks whether a first birthday is the right one', async () => {
    await openApp(PROFILE, { as: '13800000002' })
    // 再看看 leads back to the open picker, so the second round confirms from there and doesn't open
    // it again. The check at the head of each round shows that neither opening the question nor
    // declining it saves a birthday.
    for (const answer of ['再看看', '是的']) {
      expect(findMember('13800000002')!.birthday).toBeFalsy()
      if (answer === '再看看') await customer.taps('请选择生日')
      await customer.taps('确认')
      await customer.sees('您的生日是1995年01月01日吗？')
      await customer.taps(answer)
    }
    await customer.sees('修改成功')
    expect(findMember('13800000002')!.birthday).toBe('1995-01-01')
  })

  it('can\'t be changed before it is there', async () => {
    // Starts on another page, so that the prepared failure meets the very first reading of the
    // profile.
    await openApp(HOME, { as: '13800000001' })
    control.next('/corvel/user/getUserInfoSetting', 'none')
    await shell.open(PROFILE)
    await customer.sees('请求失败')
    expect(customer.text()).not.toContain('昵称')
    await customer.taps('重新加载')
    await customer.sees('林小满')
  })

  const choosesPicture = async () => {
    // No file dialog can be used here, so a click on an input supplies a tiny file and reports a
    // `change`. `files` has no usable setter for a plain array, hence the property defined on the
    // element itself. A `function` is needed, as an arrow function would not receive the clicked
    // input as `this`.
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      Object.defineProperty(this, 'files', { value: [new File(['x'], 'me.png', { type: 'image/png' })] })
      this.dispatchEvent(new Event('change'))
    })
    await customer.taps('头像')
    await customer.taps('从手机相册选择')
  }
  // The app's own note `albumAuth` and the phone's permission belong together. With both in place
  // choosing a picture raises no questions, which leaves a test free to look at something else.
  const album = {
    stored: { albumAuth: 1 },
    phone: { permissions: { location: 'ask', phone: 'ask', camera: 'ask', album: 'granted', notification: 'ask' } },
  } as const

  it('takes a picture of the member', async () => {
    await openApp(PROFILE, { as: '13800000001' })
    await choosesPicture()
    // after refusing the album he can still take a photo
    await customer.taps('暂不开启')
    await customer.seesNo('开启相册权限')
    // This time he goes along: the app's explanation comes first, with 下一步, and then the phone's
    // own question, with 允许.
    await customer.taps('从手机相册选择')
    await customer.taps('下一步')
    await customer.taps('允许')
    await customer.sees('修改成功')
    expect(findMember('13800000001')!.headPortrait).toMatch(/\/scrm\/file\/pictures\/1$/)
  })

  it('leads an iPhone\'s owner who has refused camera and album to the settings for the camera only', async () => {
    const permissions = { location: 'ask', phone: 'ask', camera: 'denied', album: 'denied', notification: 'ask' } as const
    await openApp(PROFILE, { as: '13800000001', phone: { platform: 'ios', permissions } })
    await customer.taps('头像')
    await customer.taps('拍照')
    await customer.sees('拍摄照片和录制视频')
    await customer.taps('返回')
    await customer.taps('取消')
    // The album is denied as well, and still the choice goes through without a question or a
    // detour to the settings.
    await choosesPicture()
    await customer.sees('修改成功')
  })

  it('starts a sign-in where a picture was refused because the last one has expired', async () => {
    await openApp(PROFILE, { as: '13800000001', ...album })
    await customer.sees('林小满')
    // Ends the sessions in the sandbox alone; the phone still holds its token and takes itself for
    // signed in. It learns better when the picture is refused.
    endSessions(findMember('13800000001')!)
    await choosesPicture()
    await customer.sees('登录已过期')
    await customer.seesNo('登录已过期')
    // The first choice just told him that the sign-in had expired. This one opens the sign-in, and
    // the picture has to be chosen once more afterwards.
    await choosesPicture()
    await customer.taps('本机号码一键登录')
    await expect.poll(isSignedIn).toBe(true)
    await choosesPicture()
    await customer.sees('修改成功')
  })

  // With `{ done: 'none' }` the account is given up but the answer is lost. Both runs must end
  // alike, on the same page and with the same data gone from the phone.
  it.each<Ending | undefined>([undefined, { done: 'none' }])('gives up the number, and with it the account (%j)', async end => {
    const place = { latitude: 30.25961, longitude: 120.13026, address_detail: '曙光路122号' }
    await openApp(PROFILE, { as: '13800000001', stored: place })
    await customer.sees('林小满')
    if (end) control.next('/corvel/user/unbindMobile', end)
    await customer.taps('注销账号')
    await customer.sees('余额￥268.50。')
    await customer.sees('余额、礼品卡、积分、优惠券和会员等级都将清空，未完成的订单和周期购也会一并失效')
    await customer.taps('再想想')
    await customer.seesNo('再想想')
    expect(findMember('13800000001')).toBeTruthy()
    // a refusal and a silence leave out the balance
    control.next('/corvel/user/balance/getBalance', end ? { delay: 60000 } : 'none', 2)
    await customer.taps('注销账号')
    await customer.sees('优惠券和会员等级都将清空')
    expect(customer.text()).not.toContain('268.50')
    // who was still tapping when the question came is asked again
    await customer.taps('确定注销')
    await wait(1000)
    // The first tap came too soon after the question had opened and changed nothing; the one after
    // a second counts.
    expect(findMember('13800000001')).toBeTruthy()
    await customer.taps('确定注销')
    await customer.comesTo('pages/my/my-index/my-index')
    expect(['java_token', 'latitude', 'longitude', 'address_detail'].map(key => shell.storage.get(key as keyof Stored))).toEqual(['', '', '', ''])
    // The number no longer leads to a member, while the record itself can still be found by its
    // id, with its number emptied.
    expect([findMember('13800000001'), memberById(1)!.mobile]).toEqual([undefined, ''])
  })
})

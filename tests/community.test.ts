/*
 * Plays the customer who claims the benefits of a community, sends photos for one, or looks for
 * the group of a store. A page is opened with a code or a channel, the taps follow, and the result
 * is read from the visible text, from the coupons of the member or from the requests that listen
 * records. Several tests are about timing: control.next delays or loses an answer, or the page is
 * left while work is under way, and then a late result must not claim anything or replace what the
 * customer has chosen since.
 */
import { endSignIns, findMember } from '@sandbox/accounts'
import { benefitOf, claim } from '@sandbox/communities/benefits'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { setDrawing } from '@/shell/canvas'
import { setNetwork } from '@/shell/network'
import { hideTopPage, showTopPage } from '@/shell/stack'
import { openApp, startAtNoon, wait } from './app'

const CLAIM = 'packageIndex/pages/communityCeremony/communityCeremony'
const CLAIMED = 'packageIndex/pages/communityCeremony/ceremonyResult'
const PHOTOS = 'packageIndex/pages/collectPraise/collectPraise'
const NEWCOMER = 'packageActivity/pages/newComer/newComerReceive/newComerReceive'
const GROUP = 'packageActivity/pages/newComer/poster/poster'
const SEARCH = 'packageActivity/pages/newComer/newComerSearch/newComerSearch'
const WALLET = 'packageMy/pages/my-coupon/my-coupon'
const HOME = 'pages/index/index/index'
/** member of a group for long, since today, and not at all */
const [OLD, NEW, NOBODY] = ['13800000001', '13800000003', '13800000002']

startAtNoon()

/**
 * Counts by the beginning of the name that the community coupons share, so the other coupons of a
 * member don't disturb the numbers.
 */
const own = (mobile: string) => findMember(mobile)!.coupons.filter(({ name }) => name.startsWith('社群专享'))

/** Collects all requests from now on. */
function listen(): string[] {
  // The array is returned at once and goes on filling up, so a test can look at it after later
  // taps. Requests made before the call are missing.
  const asked: string[] = []
  // Each entry is the address, a space and the body, and the request still goes to the back end. A
  // body that isn't text, such as an uploaded file, is left out.
  setNetwork((url, init) => { asked.push(`${url} ${typeof init?.body === 'string' ? init.body : ''}`); return backEnd.request(url, init) })
  return asked
}

describe('the benefit of a community', () => {
  it('is claimed by one tap, and its coupons are used where they belong', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ01' } })
    await customer.sees('￥5.5到店可用 社群专享·鲜奶茶立减券')
    await customer.sees('8.5折')
    await customer.taps('活动说明')
    await customer.sees('每人限领一次。 二、使用说明')
    await customer.taps('关闭')
    await customer.taps('一键领取')
    await customer.sees('优惠券已经放入账户中,赶紧去使用吧。')
    expect(own(OLD)).toHaveLength(3)
    await customer.taps('去使用')
    await customer.taps('店内就餐')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    // The choice of 店内就餐 is handed to the store page through storage, where the order type is kept
    // as the text '2'.
    expect([shell.storage.get('orderType'), shell.storage.get('couponBillNoToUse')]).toEqual(['2', ''])
  })

  it('leads to its coupons one by one when they are used in different places', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ02' } })
    await customer.sees('社群专享·')
    await customer.taps('一键领取')
    await customer.sees('领取成功')
    await customer.comesTo(CLAIMED)
    await customer.sees('社群专享·牛奶杯兑换券')
    // Pages below the top one stay in the document and are marked inert, so the selector has to
    // skip them. Index 3 is then the fourth button on the visible page.
    const buttons = [...document.querySelectorAll<HTMLElement>('.stack-page:not([inert]) .coupon button')]
    buttons[3]!.click()
    await customer.comesTo('packageMall/pages/goodsDetail/goodsDetail')
  })

  // The columns are the page, the code, the member, the button, the answer, the button in that
  // answer and the page it leads to. 我知道了 names the same page again, as it just closes the
  // message.
  it.each([
    [CLAIM, 'SQ01', NOBODY, '一键领取', '请入群后再领取奖励', '立即入群', GROUP],
    [CLAIM, 'SQ03', OLD, '一键领取', '哎呀,活动结束了！', '去首页逛逛', HOME],
    [NEWCOMER, 'XR01', NOBODY, '立即领取', '当前你还未加入社群,请进群后再领取奖励。', '加入福利群', GROUP],
    [NEWCOMER, 'XR01', OLD, '立即领取', '你已经是社群老用户,暂时无法参加本次活动。', '我知道了', NEWCOMER],
    [NEWCOMER, 'XR01', NEW, '立即领取', '优惠券已经放入账户中,赶紧去使用吧。', '查看卡包', WALLET],
  ] as const)('%s tells %s to %s: %s, %s', async (page, code, as, button, said, way, next) => {
    const customer = await openApp(page, { as, query: { code } })
    // the only coupon is claimed by another member
    if (code === 'SQ03') claim(findMember(NEW)!, benefitOf(code))
    // Waits until the benefit is loaded: on the claim page its coupons show this, on the newcomer
    // page the button itself.
    await customer.sees(page === CLAIM ? '社群专享·' : button)
    await customer.taps(button)
    await customer.sees(said)
    await customer.taps(way)
    await customer.comesTo(next)
    // The message must be gone after its button was tapped, also where the page stays the same.
    await customer.seesNo(said)
  })

  it('is given once, also when the first answer was lost', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ01' } })
    // The claim is booked, but its answer gets lost. The second tap therefore hears that the
    // benefit was already received, and the member has 3 coupons, not 6.
    control.next('/corvel/communityActivity/joinActivityApplet', { done: 'none' })
    await customer.sees('社群专享·')
    await customer.taps('一键领取')
    await customer.sees('请求失败')
    await wait(2500)
    await customer.taps('一键领取')
    await customer.sees('您已经领取过了, 不能重复领取！')
    expect(own(OLD)).toHaveLength(3)
    await customer.taps('查看优惠券')
    await customer.comesTo(WALLET)
  })

  it('can be claimed though it could not be read again', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ01' } })
    await customer.sees('社群专享·')
    // Hiding and showing the page makes it read the benefit again, and that read fails. What was
    // loaded before must stay, so that it can still be claimed.
    control.next('/corvel/communityActivity/getByRequestCode', 'none')
    hideTopPage()
    showTopPage()
    await customer.sees('请求失败')
    await customer.taps('一键领取')
    await customer.sees('领取成功')
  })

  it.each([
    ['SQ04', OLD, '活动暂停中，请稍后再来～', '一键领取'],
    ['SQ06', OLD, '当前活动未开始或已结束', '一键领取'],
    ['SQ05', OLD, '社群专享·外送立减6元券', '仅限指定会员等级参与'],
    ['SQ05', undefined, '社群专享·外送立减6元券', '立即登录'],
    ['', OLD, '活动不存在', '一键领取'],
  ])('can\'t be claimed: %s by %s', async (code, as, said, button) => {
    const customer = await openApp(CLAIM, { as, query: { code } })
    await customer.sees(said)
    await customer.sees(button)
    const foot = [...document.querySelectorAll('button')].find(one => one.textContent === button)!
    // A signed-in member finds the button disabled. Without a member, !!as is false: the button
    // has to stay usable, because it leads to the sign-in.
    expect(foot.disabled).toBe(!!as)
  })

  it('isn\'t called received when it was refused, whatever the words', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ01' } })
    // The message says success while the code is 500. The page has to judge by the code and may
    // show the message only as text.
    control.next('/corvel/communityActivity/joinActivityApplet', { code: 500, message: 'success' })
    await customer.sees('社群专享·')
    await customer.taps('一键领取')
    await customer.sees('success')
    await customer.seesNo('领取成功')
  })

  it('offers a new sign-in once the last one has expired', async () => {
    const customer = await openApp(CLAIM, { as: OLD, query: { code: 'SQ01' } })
    await customer.sees('社群专享·')
    endSignIns()
    await customer.taps('一键领取')
    await customer.sees('登录已过期')
    await customer.taps('立即登录')
    await customer.sees('本机号码')
  })

  it('is asked for again when its channel could not be had', async () => {
    const customer = await openApp(HOME, { as: OLD })
    // The app is already running at this point, so the lost answer hits the newcomer page, which
    // needs the channel to find its benefit.
    control.next('/corvel/activity/getActivityPromotion', 'none')
    await shell.open(NEWCOMER, { qd: 'community', aType: '95' })
    await customer.taps('重新加载')
    await customer.sees('立即领取')
  })

  it('is found by the channel of a printed code, and its visit is reported once', async () => {
    const customer = await openApp(HOME, { as: OLD })
    const asked = listen()
    // The address is encoded twice, so one decoding isn't enough to reach qd and aType.
    const q = encodeURIComponent(encodeURIComponent('https://code.example/x?qd=community&aType=98'))
    await shell.open(CLAIM, { q })
    await customer.sees('社群专享·鲜奶茶立减券')
    expect(globalData).toMatchObject({ promotionChannel: 'community', activityType: '98', activityId: 'SQ01' })
    const visits = asked.filter(one => one.includes('marketActivityDataAdd'))
    expect(visits).toHaveLength(1)
    // An entry starts with the address, so the JSON is cut out from the first brace. The report
    // carries the number 801 and type 95 of the benefit, whereas globalData keeps the code SQ01
    // and the 98 of the printed code; the two must not be mixed up.
    expect(JSON.parse(visits[0]!.slice(visits[0]!.indexOf('{')))).toMatchObject({ activityId: 801, activityType: 95, channel: 'community' })
  })
})

describe('a benefit for photos', () => {
  // The replaced click sits on the prototype shared by all inputs and would otherwise reach into
  // the next test.
  afterEach(() => { vi.restoreAllMocks() })

  /** The phone's album returns pictures of these sizes. */
  function chooses(...sizes: number[]) {
    // The size is only declared, so a picture of 10 MB costs one byte of memory.
    const files = sizes.map((size, index) => Object.defineProperty(new File(['x'], `${index}.png`, { type: 'image/png' }), 'size', { value: size }))
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      // A property defined like this can't be redefined with other files. Choosing twice in a test
      // works as long as the page uses a fresh input for each choice.
      Object.defineProperty(this, 'files', { value: files })
      // An empty choice fires cancel, as a browser does when its dialog is closed without a file.
      this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
    })
  }

  // Searches the address and the body alike. kvoImg finds the uploads of pictures,
  // joinActivityAppletUpload the request for the benefit that follows them.
  const sent = (asked: string[], part: string) => asked.filter(one => one.includes(part))

  it('comes once somebody has looked at them', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    chooses(1, 1)
    await customer.taps('上传截图')
    await customer.sees('系统审核成功后,将自动发券至当前账户')
    // The upload alone brings nothing; the two coupons come when the pictures are judged.
    expect(own(OLD)).toHaveLength(0)
    control.judgePictures(OLD)
    expect(own(OLD)).toHaveLength(2)
    await customer.taps('去首页逛逛')
    await customer.comesTo(HOME)
  })

  it.each([
    ['too few', [1], '提交失败,数量不足2张,请重新提交'],
    ['one too large', [10 * 1024 * 1024, 1], '上传失败,单张图片不可超过10M'],
    ['none', [], '上传失败'],
  ])('sends nothing of a choice of %s', async (_, sizes, said) => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    const asked = listen()
    chooses(...sizes)
    await customer.taps('上传截图')
    await customer.sees(said)
    expect(sent(asked, 'kvoImg')).toEqual([])
  })

  it('isn\'t asked for with a file that no picture can be made of, which is never sent', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    const asked = listen()
    let drawn = 0
    setDrawing(async file => {
      // drawn is 0 for the first file, which passes, and 1 for the second, which throws. So one
      // upload goes out, and the benefit isn't asked for.
      if (drawn++) throw new Error('no picture')
      return file
    })
    chooses(1, 1)
    await customer.taps('上传截图')
    await customer.sees('图片无法打开，请重新选择')
    await wait(1000)
    expect(sent(asked, 'kvoImg')).toHaveLength(1)
    expect(sent(asked, 'joinActivityAppletUpload')).toEqual([])
  })

  it('can be asked for again though the phone never said that nothing was chosen', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    // The phone reports neither a choice nor a cancel, so the first tap never gets an end. It must
    // not block the second one.
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {})
    await customer.taps('上传截图')
    await wait(2500)
    chooses(1, 1)
    await customer.taps('上传截图')
    await customer.sees('上传成功')
  })

  it('isn\'t asked for once the customer has left', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    const asked = listen()
    let handOver = () => {}
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
      Object.defineProperty(this, 'files', { value: [new File(['x'], '1.png'), new File(['x'], '2.png')] })
      // Keeps the event back until the test fires it, after the customer has moved to another
      // page. The files then arrive at a page that is no longer shown and must not be uploaded.
      handOver = () => this.dispatchEvent(new Event('change'))
    })
    await customer.taps('上传截图')
    await shell.switchTab(HOME)
    handOver()
    await wait(1000)
    expect(sent(asked, 'kvoImg')).toEqual([])
  })

  it('isn\'t asked for either by who leaves while they are sent', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    const asked = listen()
    chooses(1, 1)
    control.next('/scrm/file/public/kvoImg/uploadImgByQiniu', { delay: 3000 })
    await customer.taps('上传截图')
    await customer.sees('正在上传')
    await shell.back()
    await wait(5000)
    // Both uploads are still completed after the customer has left, but the request that would
    // claim the benefit isn't sent.
    expect(sent(asked, 'kvoImg')).toHaveLength(2)
    expect(sent(asked, 'joinActivityAppletUpload')).toEqual([])
  })

  it('is asked for with the pictures of one choice only', async () => {
    const customer = await openApp(PHOTOS, { as: OLD, query: { code: 'JZ01' } })
    await customer.sees('集赞领好券')
    const asked = listen()
    // Three pictures are chosen and one upload fails. The two others would reach the required
    // number, yet a choice counts as a whole, so nothing may be asked for.
    chooses(1, 1, 1)
    control.next('/scrm/file/public/kvoImg/uploadImgByQiniu', 'none')
    await customer.taps('上传截图')
    await customer.sees('上传失败')
    await wait(2500)
    expect(sent(asked, 'joinActivityAppletUpload')).toEqual([])
    chooses(1, 1)
    await customer.taps('上传截图')
    await customer.sees('上传成功')
    const [submission = ''] = sent(asked, 'joinActivityAppletUpload')
    // Exactly the two pictures of the second choice are handed in. Uploads kept from the first
    // choice would make the list longer.
    expect(JSON.parse(submission.slice(submission.indexOf('{'))).uploadPicList).toHaveLength(2)
  })
})

describe('the group of a store', () => {
  const located = {
    phone: { permissions: { location: 'granted', phone: 'ask', camera: 'ask', album: 'ask', notification: 'ask' } },
    stored: { locationAuth: 1 },
  } as const
  // Gives an empty text while no code is shown, so it can be compared at any moment.
  const code = () => document.querySelector<HTMLImageElement>('[alt=福利群二维码]')?.src ?? ''

  it('is the nearest one, or that of a store that was looked for', async () => {
    const customer = await openApp(GROUP, located)
    await customer.sees('Brenvo鲜奶吧(曙光路店)')
    await vi.waitFor(() => expect(code()).toContain('code-group.svg'))
    await customer.taps('切换')
    await customer.comesTo(SEARCH)
    await customer.sees('黄龙时代店')
    await customer.types('请输入关键词', '银泰')
    // Sends the form as the enter key would, including its submit event.
    document.querySelector('form')!.requestSubmit()
    await customer.seesNo('黄龙时代店')
    await customer.taps('武林银泰店')
    await customer.comesTo(GROUP)
    await customer.sees('武林银泰')
    await customer.sees('点击预览二维码并长按保存')
    await customer.taps('预览二维码')
    await wait(500)
    const picture = document.querySelector('.van-image-preview img')!
    // A plain event with a touches list stands for the finger: one entry while it is down, none
    // when it is lifted.
    const touch = (type: string) => picture.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches: type === 'touchstart' ? [{}] : [] }))
    touch('touchstart')
    // Holding for 800 ms makes it a long press, which saves the picture. The album permission
    // still stands at ask, so the page has to request it first.
    await wait(800)
    touch('touchend')
    await customer.sees('开启相册权限')
    expect(code()).not.toContain('code-group.svg')
  })

  it('never stands under the name of another store', async () => {
    const customer = await openApp(GROUP, located)
    await customer.sees('点击预览二维码并长按保存')
    // Calls the method of the page directly, because two changes of store have to overlap more
    // closely than taps would allow.
    const { page } = shell.pages().at(-1)! as unknown as { page: { changeStore: (store: object) => Promise<void> } }
    control.next('/corvel/scrm/getStoreCommunityInfo', { delay: 500 })
    // The two answers are used in turn: 一号店 gets its code after 500 ms, 二号店 is refused at once.
    // The late code belongs to a store no longer shown, so the page must keep the name 二号店 and
    // stay without a code.
    control.next('/corvel/scrm/getStoreCommunityInfo', { code: 500, message: '系统繁忙' })
    void page.changeStore({ address: '一', storeName: '一号店', storeShortCode: '3111' })
    void page.changeStore({ address: '二', storeName: '二号店', storeShortCode: '3112' })
    await customer.sees('系统繁忙')
    await wait(1000)
    expect(customer.text()).toContain('二号店')
    expect(code()).toBe('')
  })

  it('is shown though nobody knows the name of the place', async () => {
    const customer = await openApp(HOME, located)
    // Only the name of the city is missing; the position is known, so the nearest store can still
    // be found.
    control.next('/corvel/store/getCurrentCity', { code: 500, message: '系统繁忙' })
    await shell.open(GROUP)
    await customer.sees('曙光路店')
    expect(customer.text()).not.toContain('当前城市无门店')
  })

  it('is none where no store around has one', async () => {
    const customer = await openApp(HOME, located)
    control.next('/corvel/store/queryNearlyStoreWithCommunity', { code: 200, message: '', data: null })
    await shell.open(GROUP)
    await customer.sees('当前城市无门店')
  })

  it('can be looked for without a position, ten at a time', async () => {
    const customer = await openApp(GROUP)
    await customer.taps('暂不开启')
    await customer.sees('暂未开启定位权限')
    await customer.taps('搜索')
    await customer.comesTo(SEARCH)
    // The refusal on the page before doesn't spare the customer this question, so it has to be
    // answered again here.
    await customer.taps('暂不开启')
    await customer.sees('赶紧搜索门店吧')
    // The first tap on 杭州市 opens the choice of places; the last one picks the city within 浙江省.
    await customer.taps('杭州市')
    await customer.taps('浙江省')
    await customer.taps('杭州市')
    await customer.sees('曙光路店')
    // The list starts with ten stores, counted on the visible page alone.
    expect(document.querySelectorAll('.stack-page:not([inert]) article')).toHaveLength(10)
  })

  it('that the customer looks for is not replaced by those around him', async () => {
    const customer = await openApp(HOME, located)
    // The stores nearby arrive after 1000 ms, when the search has already ended without a result.
    // Waiting 1500 ms more makes sure that they had the time to replace it wrongly.
    control.next('/corvel/store/queryNearlyStoreWithCommunity', { delay: 1000 })
    await shell.open(SEARCH)
    await wait(300)
    await customer.types('请输入关键词', '没有这家店')
    document.querySelector('form')!.requestSubmit()
    await customer.sees('没有搜索到相应的门店,换个关键词试试吧～')
    await wait(1500)
    expect(customer.text()).toContain('没有搜索到相应的门店')
  })
})

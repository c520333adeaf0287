import { control } from '@sandbox/control'
import { beforeAll, describe, expect, it, vi } from 'vitest'
import { noteSender, sentBy } from '@/common/invitation'
import { globalData } from '@/globalData'
import { screenOf } from '@/screens'
import * as shell from '@/shell'
import { inShanghai, openApp, startAtNoon, wait } from './app'

// loads the menu's code before, as an idle phone does
beforeAll(() => screenOf('packageOrder/pages/goodsList/goodsList'))
startAtNoon()

const HOME = 'pages/index/index/index'
const DIY = 'packageMall/pages/diyPage/diyPage'
const near = { latitude: 30.25961, longitude: 120.13026, city: '杭州市', address_detail: 'A&B座=3#1室 50%' }

describe('the home tab', () => {
  it('greets the member with his figures, and anybody else with the way in', async () => {
    const member = await openApp(HOME, { as: '13800000001' })
    await member.sees('金卡会员')
    await member.sees('268.5')
    const guest = await openApp(HOME)
    await guest.taps('立即登录')
    await guest.comesTo('packageIndex/pages/loginWebWiew/loginWebWiew')
  })

  it.each([
    ['到店自取', 'the nearest store\'s menu', 'packageOrder/pages/goodsList/goodsList', { shopSn: '310038883', indexFlag: '3' }, '1'],
    [
      '外送到家',
      'the menu of a store that delivers',
      'packageOrder/pages/goodsList/goodsList',
      { shopSn: '310038883', addressName: near.address_detail, tipsIndex: '7' },
      '3',
    ],
    ['积分商城', 'the mall', DIY, { pageType: '2' }, ''],
  ])('%s leads to %s', async (entry, _, route, query, orderType) => {
    const customer = await openApp(HOME, { as: '13800000001', stored: near })
    await customer.taps(entry)
    await customer.comesTo(route)
    expect(shell.pages().at(-1)!.query).toMatchObject(query)
    expect(shell.storage.get('orderType')).toBe(orderType)
  })

  it.each([
    ['到店自取', {}],
    ['外送到家', { addressName: '上海市黄浦区人民大道120号' }],
  ])('orders where the customer is, not where he was days ago: %s', async (entry, query) => {
    const stored = { ...near, locationAuth: 1 } as const
    const customer = await openApp(HOME, { as: '13800000001', stored, phone: inShanghai() })
    await customer.taps(entry)
    await customer.comesTo('packageOrder/pages/goodsList/goodsList')
    expect(shell.pages().at(-1)!.query).toMatchObject({ shopSn: '310032110', ...query })
  })

  it('asks for a place or a store when nobody knows where the customer is', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    await customer.taps('到店自取')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
  })

  it.each([
    ['found', '允许', 'packageOrder/pages/goodsList/goodsList', { shopSn: '310038883', tipsIndex: '7' }],
    ['not to be found', '拒绝', 'packageIndex/pages/addressSelect/addressSelect', {}],
  ])('looks for the customer before a delivery; he is %s', async (_, answer, route, query) => {
    const customer = await openApp(HOME, { as: '13800000001' })
    await customer.taps('外送到家')
    await customer.taps('下一步')
    await customer.taps(answer)
    await customer.comesTo(route)
    expect(shell.pages().at(-1)!.query).toMatchObject(query)
  })

  it('says when the back end is silent, claims no empty balance, and tries again', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    control.next('/corvel/decoration/*', 'none')
    control.next('/corvel/user/getHomePageUserData/V2', 'none')
    await shell.relaunch(HOME)
    await customer.sees('-余额')
    await customer.taps('重新加载')
    await customer.seesNo('重新加载')
    await customer.sees('268.5')
  })

  it('draws a banner whose address comes encoded', async () => {
    const customer = await openApp(HOME)
    const picUrl = '/pictures/%E5%A5%B6.svg'
    control.next('/corvel/decoration/*', {
      code: 200,
      message: '',
      data: { diypagePageDetailDTOList: [{ moduleKey: 'top', moduleCode: 'banner_index', showType: 1, data: [{ picUrl, name: '鲜奶' }] }] },
    })
    await shell.relaunch(HOME)
    await customer.sees('到店自取')
    await vi.waitFor(() => expect(document.querySelector('.banner img')?.getAttribute('src')).toBe(picUrl))
  })

  it('opens whatever a printed code says, and takes names as they are written', async () => {
    const code = (text: string) => encodeURIComponent(encodeURIComponent(text))
    await openApp(HOME, { query: { q: code('https://x.example/?userId=7&activityId=8&inviteFlag=1&inviteUserName=%E6%9E%97%E5%B0%8F%E6%BB%A1') } })
    expect(sentBy().invitation).toMatchObject({ inviteUserId: '7', inviteUserName: '林小满' })
    const customer = await openApp(HOME, { query: { q: '%E0%A4%A', scene: '%' } })
    await customer.sees('到店自取')
    await openApp(HOME, { query: { qd: 'summer' } })
    expect(globalData.promotionChannel).toBe('')
    // the campaign of this channel is over
    await openApp(HOME, { query: { scene: encodeURIComponent('qd=summer') } })
    await vi.waitFor(() => expect(globalData.promotionChannel).toBe(''))
  })

  it('leads from a charity code to its certificate, but only once', async () => {
    const customer = await openApp(HOME, { query: { qrType: 'charitable', charitableCode: 'LOVE01' } })
    await customer.comesTo('packageActivity/pages/certificate/certificateIndex/certificateIndex')
    await shell.relaunch(HOME)
    await wait(500)
    expect(customer.at()).toBe(HOME)
  })

  it('binds a member once to the person whose link opened the app, though the back end was busy at first', async () => {
    const { app } = await import('@sandbox/backEnd')
    const requests = vi.spyOn(app, 'request')
    const bound = () => requests.mock.calls.filter(([url]) => String(url).includes('userBindingInvitation')).length
    await openApp(HOME, { as: '13800000001' })
    noteSender({ acceptInviteId: '4' })
    control.next('/corvel/api/invitation/userBindingInvitation', 'busy')
    await shell.relaunch(HOME)
    await shell.relaunch(HOME)
    await vi.waitFor(() => expect(bound()).toBe(2))
    await shell.relaunch(HOME)
    await wait(30)
    expect(bound()).toBe(2)
    // a scene with a user id, but without an inviter
    await openApp(HOME, { as: '13800000001', query: { scene: 'userId%3D42' } })
    await wait(30)
    expect(bound()).toBe(2)
  })

  it.each([
    ['keeps the store whose code was scanned, though the back end is busy', 'busy', '310038883'],
    ['keeps it when the sign-in has expired', { code: 401, message: '登录已过期' }, '310038883'],
    ['forgets it when there is none', { code: 200, message: '' }, ''],
  ] as const)('%s', async (_, end, known) => {
    const { reset } = control
    vi.spyOn(control, 'reset').mockImplementation(() => { reset(); control.next('/corvel/store/queryByStoreCode', end, 9) })
    await openApp(HOME, { query: { qrCode: 'https://x.example/?shopCode=310038883' } })
    await wait(1000)
    expect(globalData.shopSn).toBe(known)
  })
})

describe('a decorated page', () => {
  it('keeps what its own query named while others open above it', async () => {
    await openApp(DIY, { query: { pageCid: 301 } })
    const { page } = shell.pages()[0]!
    await shell.open(DIY, { pType: 2 })
    await shell.back()
    await vi.waitFor(() => expect(page).toMatchObject({ pageCid: '301', pageInfo: { name: '早餐计划' } }))
  })

  it('takes from a scene what it says, and leaves the rest of its link alone', async () => {
    await openApp(DIY, { query: { p: 301, scene: 'shopCode%3D310038883' } })
    expect([shell.pages()[0]!.page, globalData.shopSn]).toMatchObject([{ pageCid: '301', pageType: '' }, '310038883'])
    await openApp(DIY, { query: { scene: 'pType%3D2' } })
    expect(shell.pages()[0]!.page).toMatchObject({ pageCid: '', pageType: '2' })
  })

  it('leads home from an iPhone, which has no back key', async () => {
    const customer = await openApp(DIY, { query: { pageType: 2 }, phone: { platform: 'ios' } })
    await customer.taps('首页')
    await customer.comesTo(HOME)
  })

  it('says why there is nothing, and tries again', async () => {
    const opening = openApp(DIY, { query: { pageCid: 999 } })
    control.next('/corvel/decoration/diypagePage/getDecorationByPageCid', 'none')
    const customer = await opening
    await customer.taps('重新加载')
    await customer.sees('页面不存在或已下线')
    await customer.sees('返回首页')
  })
})

import type { MockInstance } from 'vitest'
import { signOut as endSessions, findMember } from '@sandbox/accounts'
import { app as backEnd } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { getRedisByUserInfo } from '@/api'
import { openServiceChat } from '@/features/service/serviceChat'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

const START = 'packageMall/pages/diyPage/diyPage'
const WEB = 'packageIndex/pages/web-view/web-view'
const PATH = '/corvel/user/service/getUserInfo'
const signedIn = { userInfoData: { mobile: '13800000001' } }

let frame: MockInstance<(address: string) => void>
beforeEach(() => { frame = vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set') })
startAtNoon()

/** The data that the chat page gets. */
function told() {
  const query = new URL(frame.mock.lastCall![0]).searchParams
  return { keys: [...query.keys()], tel: query.get('tel'), visitorId: query.get('visitorId'), fields: JSON.parse(query.get('customerFields') ?? 'null') }
}

describe('the service chat', () => {
  it('knows nothing of somebody who was never here', async () => {
    await openApp(START)
    shell.storage.remove('visitorId')
    await openServiceChat('service')
    expect(told().keys).toEqual(['accessId', 'language', 'enableFileAuth'])
  })

  it('knows a guest by his visitor number', async () => {
    await openApp(START)
    shell.storage.set('visitorId', { visitorId: 'v1' })
    await openServiceChat('service')
    expect(told()).toMatchObject({ tel: '-', visitorId: 'v1' })
    expect(Object.values(told().fields)).toEqual(Array.from({ length: 7 }).fill('-'))
  })

  it('is looked for without a word on the customer', async () => {
    const asked = vi.spyOn(backEnd, 'request')
    await openApp(START, { as: '13800000001', stored: signedIn })
    await openServiceChat('service')
    const looks = asked.mock.calls.filter(([, init]) => init?.method === 'HEAD')
    expect(looks.map(([url]) => url)).toEqual([`${location.origin}/chat/`])
  })

  const member = {
    memberId: 9,
    userNickName: '小满 & 100%',
    availablePoints: 0,
    balance: 12.5,
    memberLevel: 5,
    memberFrozenStatus: false,
    recentlyConsumeDate: null,
  }
  it.each([
    ['-', { code: 200, message: '', data: member }, [9, '小满 & 100%', '-', 12.5, '-', '冻结', '-']],
    ['0', { code: 200, message: '', data: member }, [9, '小满 & 100%', '0', 12.5, '-', '冻结', '-']],
    ['-', { code: 200, message: '', data: { ...member, memberLevel: 3, memberFrozenStatus: true } }, [9, '小满 & 100%', '-', 12.5, '金卡会员', '未冻结', '-']],
    ['-', { code: 500, message: '没有这个会员', data: member }, ['-', '-', '-', '-', '-', '-', '-']],
    ['-', { code: 500, message: '系统繁忙' }, ['-', '-', '-', '-', '-', '-', '-']],
  ] as const)('tells a 0 as "%s", and of %o: %j', async (zero, end, values) => {
    await openApp(START, { as: '13800000001', stored: signedIn })
    control.next(PATH, end)
    await openServiceChat('order', zero)
    expect(told()).toMatchObject({ tel: '13800000001', visitorId: '13800000001' })
    expect(Object.entries(told().fields)).toEqual(['会员卡id', '客户名称', '积分', '余额', '会员等级', '会员卡冻结状态', '最近消费时间'].map((key, index) => [key, values[index]]))
  })

  it.each(['already', 'by its own question'])('takes whoever holds the phone for a guest once the sign-in has expired, which is known %s', async when => {
    await openApp(START, { as: '13800000001', stored: { ...signedIn, visitorId: { visitorId: 'v1' } } })
    await wait(500)
    endSessions(findMember('13800000001')!)
    if (when === 'already') await getRedisByUserInfo({ isJump: false, isShowModel: true })
    await openServiceChat('service')
    expect(told()).toMatchObject({ tel: '-', visitorId: 'v1' })
  })

  it('stays closed when nobody answers, and says so', async () => {
    const customer = await openApp(START, { as: '13800000001', stored: signedIn })
    control.next(PATH, 'none')
    await openServiceChat('service')
    await customer.sees('请求失败')
    expect(customer.at()).toBe(START)
  })

  it('opens once from its launcher, which a guest sees empty', async () => {
    const LAUNCHER = 'packageIndex/pages/kvoInternalWebWiew/kvoInternalWebWiew'
    const customer = await openApp(START, { as: '13800000001' })
    await shell.open(LAUNCHER)
    await customer.comesTo(WEB)
    expect(told().keys).toEqual(['accessId', 'language', 'tel'])
    await shell.back()
    await customer.comesTo(START)
    await openApp(LAUNCHER)
    await wait(40)
    expect(customer.at()).toBe(LAUNCHER)
  })
})

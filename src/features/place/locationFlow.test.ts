import type { PhoneState } from '@/simulated/phone'
import type { Stored } from '@/stored'
import { control } from '@sandbox/control'
import { app as backEnd } from '@sandbox/index'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as shell from '@/shell'
import { clearMessages, messages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'
import { prompt } from '@/shell/privacy'
import { newPhone, simulated } from '@/simulated/phone'
import { currentPosition, LocationFlow } from './locationFlow'

const EARLIER = { latitude: 1, longitude: 2, city: '宁波市', address: '浙江省宁波市', address_detail: '天一广场' }
const FOUND = { latitude: 30.25961, longitude: 120.13026, city: '杭州市', address: '浙江省杭州市西湖区', address_detail: '浙江省杭州市西湖区曙光路122号' }
const CLEARED = { latitude: '', longitude: '', city: '', address: '', address_detail: '' }

const stored = () => Object.fromEntries((Object.keys(EARLIER) as (keyof typeof EARLIER)[]).map(key => [key, shell.storage.get(key)]))

function openPhone(phone: Partial<PhoneState> = {}, kept: Partial<Stored> = {}) {
  const permissions = { ...newPhone().permissions, location: 'granted' as const, ...phone.permissions }
  Object.assign(simulated, newPhone(), phone, { permissions })
  // iOS has no consent prompt
  shell.storage.setAll({ ...EARLIER, privacyConsent: phone.platform !== 'ios' || undefined, ...kept })
}

beforeEach(() => {
  control.reset()
  clearMessages()
  shell.storage.clear()
  setNetwork((url, init) => backEnd.request(url, init))
})

const denied = { ...newPhone().permissions, location: 'denied' as const }

describe('when a page comes to the front', () => {
  it.each<[string, Partial<PhoneState>, 0 | 1, LocationFlow['userLocationFlag'], object]>([
    ['finds the customer', {}, 1, '1', FOUND],
    ['finds an iPhone without an explanation of its own', { platform: 'ios' }, 0, '1', FOUND],
    ['forgets the position when the service is off', { locationService: false }, 1, '0', CLEARED],
    ['forgets it when the permission is refused', { permissions: denied }, 1, '0', CLEARED],
    ['forgets it when an iPhone refuses', { platform: 'ios', permissions: denied }, 0, '0', CLEARED],
    [
      'takes the province of a municipality',
      { position: { latitude: 31.23, longitude: 121.47 } },
      1,
      '1',
      { latitude: 31.23, longitude: 121.47, city: '上海市', address: '上海市黄浦区', address_detail: '上海市黄浦区人民大道120号' },
    ],
    [
      'keeps the earlier city of a place that nobody knows',
      { position: { latitude: 10, longitude: 115 } },
      1,
      '2',
      { ...EARLIER, latitude: 10, longitude: 115 },
    ],
  ])('%s', async (_, phone, locationAuth, flag, kept) => {
    openPhone(phone, { locationAuth })
    const located = vi.fn()
    const flow = new LocationFlow({ located })
    await flow.start()
    await vi.waitFor(() => expect(flow.locating).toBe(false))
    await vi.waitFor(() => expect(stored()).toEqual(kept))
    expect(flow.userLocationFlag).toBe(flag)
    expect(located).toHaveBeenCalledTimes(flag === '1' ? 1 : 0)
  })

  it('explains itself on Android until the customer has agreed once', async () => {
    openPhone()
    const flow = new LocationFlow()
    await flow.start()
    expect(flow.explaining).toBe(true)
    flow.authClose()
    expect([flow.userLocationFlag, stored()]).toEqual(['0', CLEARED])
    await flow.start()
    expect(flow.explaining).toBe(true)
    await flow.authSubmit()
    expect([flow.userLocationFlag, stored()]).toEqual(['1', FOUND])
    await flow.start()
    expect(flow.explaining).toBe(false)
  })

  it('asks for nothing without consent to the privacy policy', async () => {
    openPhone({}, { privacyConsent: undefined, locationAuth: 1 })
    const flow = new LocationFlow()
    const run = flow.start()
    await vi.waitFor(() => expect(prompt.answer).toBeDefined())
    prompt.answer!(false)
    await run
    expect([flow.userLocationFlag, flow.locating, stored()]).toEqual(['1', false, EARLIER])
  })

  it('keeps the stored position when a page that asks at once gets none', async () => {
    openPhone({ locationService: false })
    const flow = new LocationFlow({ direct: true })
    await flow.start()
    expect([flow.userLocationFlag, stored()]).toEqual(['0', EARLIER])
  })

  it.each(['使用 onChange', '使用onChange'])('keeps it when the phone has been asked too often (%s)', async words => {
    openPhone({}, { locationAuth: 1 })
    const flow = new LocationFlow()
    vi.spyOn(simulated.permissions, 'location', 'get').mockImplementationOnce(() => { throw new Error(`getLocation:fail 频繁调用会增加电量损耗,可考虑${words} 监听地理位置变化`) })
    await flow.start()
    vi.restoreAllMocks()
    expect([flow.userLocationFlag, stored()]).toEqual(['1', EARLIER])
  })
})

describe('before the position decides something', () => {
  const CITY = '/corvel/store/getCurrentCity'
  it.each<[string, Partial<PhoneState>, Partial<Stored>, (() => void)?]>([
    ['he has not allowed it', { permissions: newPhone().permissions }, { locationAuth: 1 }],
    ['the app has not explained why', {}, {}],
    ['he has not agreed to the privacy policy', {}, { locationAuth: 1, privacyConsent: undefined }],
    ['the service is off', { locationService: false }, { locationAuth: 1 }],
    ['nobody knows the city', {}, { locationAuth: 1 }, () => control.next(CITY, 'none')],
    ['the answer comes too late', {}, { locationAuth: 1 }, () => control.next(CITY, { delay: 2500 })],
  ])('stays with the stored place, without a question, if %s', async (_, phone, kept, before) => {
    openPhone(phone, kept)
    vi.useFakeTimers()
    before?.()
    const { latitude, longitude } = EARLIER
    const position = currentPosition()
    await vi.advanceTimersByTimeAsync(2000)
    expect(await position).toEqual({ latitude, longitude })
    await vi.advanceTimersByTimeAsync(3000)
    vi.useRealTimers()
    expect([stored(), messages.question]).toEqual([EARLIER, undefined])
  })

  it('finds him anew, with his city and address', async () => {
    openPhone({}, { locationAuth: 1 })
    expect(await currentPosition()).toEqual({ latitude: FOUND.latitude, longitude: FOUND.longitude })
    expect(stored()).toEqual(FOUND)
  })
})

describe('when the customer tries again', () => {
  const [service, permission] = ['位置信息服务', 'BrenvoLarkmoor · 获取此设备的位置信息']
  it.each<[string, Partial<PhoneState>, boolean, string?]>([
    ['Android after any failure', {}, false, service],
    ['Android without the permission', { permissions: denied }, false, permission],
    ['an iPhone that allows it', { platform: 'ios' }, false],
    ['an iPhone that does not', { platform: 'ios', permissions: denied }, false, permission],
    ['an iPhone on a page that asks at once', { platform: 'ios' }, true, service],
  ])('%s', async (_, phone, direct, settings) => {
    openPhone(phone, { locationAuth: 1 })
    const flow = new LocationFlow({ direct })
    flow.userLocationFlag = '0'
    const run = flow.reAuthorize()
    if (settings) {
      await vi.waitFor(() => expect(messages.question?.text).toBe(settings))
      messages.question!.answer(messages.question!.choices[0]!.value)
    }
    await run
    expect([flow.userLocationFlag, stored()]).toEqual(['1', FOUND])
  })
})

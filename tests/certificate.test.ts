/*
 * Plays a charity certificate from the scanned code to the detail page, tapping visible labels as
 * a customer would. Answers of the back end are bent beforehand through control.next, so that call
 * has to come before the tap or page opening whose request it should meet. The tests then look at
 * the open page, its query and its texts to tell whether the certificate was issued.
 */
import { endSignIns } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const INDEX = 'packageActivity/pages/certificate/certificateIndex/certificateIndex'
const DETAIL = 'packageActivity/pages/certificate/certificateDetail/certificateDetail'
const path = '/corvel/market/marketCharitableActivityCode'
const scan = (charitableCode: string, as?: string) => openApp(INDEX, { as, query: { charitableCode } })

describe('a charity certificate', () => {
  it('is issued once, in the member\'s own name', async () => {
    const customer = await scan('LOVE01', '13800000001')
    // the certificate is issued, but the answer gets lost
    control.next(`${path}/receiveCertificate`, { done: 'text' })
    await customer.taps('领取证书')
    await customer.taps('我的捐赠证书')
    await customer.comesTo(DETAIL)
    const { certificateNo, receiveTime, nickName } = shell.pages().at(-1)!.query
    expect([certificateNo, nickName]).toEqual(['GY20260002', '林小满'])
    expect(receiveTime).toMatch(/^\d{4}年\d\d月\d\d日$/)
    // there is no canvas in tests
    await customer.sees('图片保存失败')
    expect(shell.waiting()).toBe(false)
  })

  it.each([
    ['LOVE03', '你来晚了,证书已经被其他人领取了'],
    ['LOVE99', '捐赠码不存在'],
    ['', '捐赠码不能为空'],
  ])('can\'t be had for the code “%s”', async (code, told) => {
    const customer = await scan(code, '13800000001')
    await customer.sees(told)
    await customer.sees('公益早餐计划')
    await customer.seesNo('捐赠证书')
  })

  // With done the back end carries out the binding and just its answer is spoilt; the bare 'text'
  // spoils the answer without binding. So the first two rows can go straight to 领取证书, while the
  // last has to load again first.
  it.each([
    ['was bound though nobody heard of it', { done: 'text' }, '领取证书'],
    ['was bound though the back end calls itself busy', { done: 'busy' }, '领取证书'],
    ['was not bound, and can be tried again', 'text', '重新加载'],
  ] as const)('is there for a code that %s', async (_, end, way) => {
    const customer = await openApp('pages/index/index/index', { as: '13800000001' })
    control.next(`${path}/bindCode`, end)
    await shell.open(INDEX, { charitableCode: 'LOVE01' })
    await customer.taps(way)
    if (way === '重新加载') await customer.taps('领取证书')
    await customer.comesTo(DETAIL)
  })

  it('waits for a guest until he has signed in', async () => {
    const customer = await scan('LOVE01')
    await customer.taps('领取捐赠证书')
    await customer.taps('本机号码一键登录')
    await customer.taps('领取证书')
    await customer.comesTo(DETAIL)
  })

  it('is shown after a new sign-in once the last one has expired', async () => {
    const customer = await scan('LOVE01', '13800000001')
    await customer.taps('领取证书')
    await customer.comesTo(DETAIL)
    await shell.back()
    await customer.sees('我的捐赠证书')
    endSignIns()
    await customer.taps('我的捐赠证书')
    await customer.sees('本机号码')
  })

  it('is not asked for twice by two taps', async () => {
    const customer = await scan('LOVE01', '13800000001')
    control.next(`${path}/receiveCertificate`, { code: 500, message: '系统繁忙' })
    // One failure is prepared for two taps. If the second tap sent its own request, that would
    // succeed and open the detail page, so still being on the index page a second later shows that
    // one request went out.
    await customer.taps('领取证书', 2)
    await customer.sees('系统繁忙')
    await wait(1000)
    expect(customer.at()).toBe(INDEX)
    await wait(1500)
    await customer.taps('领取证书')
    await customer.comesTo(DETAIL)
  })
})

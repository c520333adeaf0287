import { findMember } from '@sandbox/accounts'
import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import { openRoute } from '@/common/links'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const COVER = 'packageActivity/pages/bill/billIndex/billIndex'
const BILL = 'packageActivity/pages/bill/billSwiper/billSwiper'
const ENERGY = 'packageActivity/pages/bill/billEnergy/billEnergy'

describe('the yearly bill', () => {
  it('begins once a member has agreed, and plays on until he leaves it', async () => {
    const customer = await openApp(COVER, { as: '13800000001' })
    await customer.taps('开启我的账单')
    await customer.sees('请先同意授权协议')
    await customer.taps('授权协议')
    await customer.taps('同意')
    const music = globalData.innerAudioContext
    await customer.taps('开启我的账单')
    await customer.comesTo(BILL)
    await customer.sees('我们彼此陪伴了1302天')
    expect(globalData.innerAudioContext).toBe(music)
    await shell.back()
    expect([globalData.innerAudioContext, globalData.isPaused]).toEqual(['', true])
  })

  it('signs a guest in first', async () => {
    const customer = await openApp(COVER)
    await customer.taps('开启我的账单')
    await customer.sees('本机号码一键登录')
    expect(customer.at()).toBe(COVER)
  })

  it('says so when there is no poster, and covers nothing any more', async () => {
    // there is no canvas in tests
    const customer = await openApp(BILL, { as: '13800000003' })
    await customer.taps('看看我是哪一派')
    await customer.sees('未来派')
    await customer.taps('生成我的海报')
    await customer.sees('图片保存失败')
    expect(shell.waiting()).toBe(false)
  })
})

describe('the energy bill', () => {
  const PICKER = 'packageActivity/pages/bill/addressSelect/addressSelect'
  const SAVE = '/corvel/annualInfo/saveAddress'
  const chosen = (addrInfo: string) => shell.open(ENERGY, { from: 'AddressSelect', addrInfo })

  it('sends a prize to the address that was chosen for it, whatever the answers say', async () => {
    const customer = await openApp(ENERGY, { as: '13800000001' })
    await customer.taps('领取小幸运')
    await customer.taps('填写收货地址')
    await customer.comesTo(PICKER)
    control.next(SAVE, 'busy')
    await chosen('浙江省 A&B大厦 50% 林小满 13800000001')
    await customer.sees('系统繁忙')
    await customer.taps('填写收货地址')
    await customer.comesTo(PICKER)
    control.next(SAVE, { done: 'none' })
    await chosen('浙江省 A&B大厦 50% 林小满 13800000001')
    await customer.sees('准备送往： （浙江省 A&B大厦 50% 林小满 13800000001）')
    expect(customer.text()).not.toContain('请求失败')
    // goes back and chooses another address
    await shell.back()
    await chosen('别处')
    await customer.sees('收货地址已提交，无法修改')
    await customer.sees('准备送往： （浙江省 A&B大厦 50%')
  })

  it('sends no prize where a link from elsewhere says', async () => {
    const customer = await openApp(ENERGY, { as: '13800000001' })
    await customer.taps('领取小幸运')
    await customer.sees('小牛公仔')
    await openRoute(`/${ENERGY}?from=AddressSelect&addrInfo=别处`)
    await wait(500)
    await customer.taps('领取小幸运')
    await customer.sees('填写收货地址')
  })

  it('draws nothing before the bill is there, and gives a coupon once', async () => {
    const customer = await openApp(COVER, { as: '13800000005' })
    control.next('/corvel/annualInfo/getAnnualBill', 'busy', 2)
    await shell.open(ENERGY)
    await customer.sees('重新加载')
    await customer.taps('领取小幸运')
    await wait(1000)
    expect(customer.text()).not.toContain('兑换券')
    const held = () => findMember('13800000005')!.coupons.filter(({ name }) => name === '鲜牛奶兑换券').length
    const before = held()
    control.next('/corvel/annualInfo/getAnnualBillPrize', { done: 'none' })
    await customer.taps('领取小幸运')
    await customer.sees('请求失败')
    await customer.taps('领取小幸运')
    await customer.sees('*优惠券已放入您的会员账户')
    expect(held()).toBe(before + 1)
  })
})

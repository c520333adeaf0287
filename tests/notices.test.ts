import { app } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { allOrders } from '@sandbox/orders/order'
import { describe, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import AppAuth from '@/components/app-auth/app-auth.vue'
import * as shell from '@/shell'
import { simulated } from '@/simulated/phone'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const WEB = 'packageIndex/pages/web-view/web-view'
const PATH = '/corvel/market/crowd/operation/getAppNotice'
const pages = (jumpUrl: string) => JSON.stringify({ jumpUrl }).replaceAll('"', '\\"')
const notice = {
  id: 4,
  startTime: '2020-01-01 00:00:00',
  endTime: '2090-01-01 00:00:00',
  noticeStyle: 1 as number | string,
  picture: '/pictures/gift-tote.svg',
  title: '新品上市',
  ejectPageUrl: pages(`/pages/a/a,/${WEB}`),
  jumpPageUrl: pages('/packageIndex/pages/storeSelect/storeSelect'),
}

async function open(more: object) {
  const requests = vi.spyOn(app, 'request')
  const customer = await openApp('packageIndex/pages/myIndexSetting/myIndexSetting', { as: '13800000001' })
  control.next(PATH, { code: 200, message: '', data: { ...notice, ...more } })
  await shell.open(WEB)
  const reports = () => requests.mock.calls.filter(([url]) => String(url).includes('updateAppNotice')).map(([url]) => String(url).split('?')[1])
  return { customer, reports }
}

describe('a notice for some customers', () => {
  it('is followed by a tap, and reported as seen once', async () => {
    const { customer, reports } = await open({ noticeStyle: '1' })
    await customer.taps('新品上市')
    await customer.comesTo('packageIndex/pages/storeSelect/storeSelectApp')
    expect(reports()).toEqual(['id=4'])
    expect(customer.text()).not.toContain('新品上市')
  })

  it('as a picture waits for the customer to close it', async () => {
    const { customer, reports } = await open({ noticeStyle: 2 })
    await customer.taps('关闭')
    await vi.waitFor(() => expect(reports()).toEqual(['id=4']))
    expect(customer.at()).toBe(WEB)
  })

  it.each([
    ['on another page', { ejectPageUrl: pages('/pages/index/index/index') }],
    ['before its time', { startTime: '2089-01-01 00:00:00' }],
    ['after its time', { endTime: '2021-01-01 00:00:00' }],
    ['with pages that can\'t be read', { ejectPageUrl: '{' }],
    ['of an unknown style', { noticeStyle: 3 }],
  ])('does not show %s', async (_, more) => {
    const { customer } = await open(more)
    await wait(60)
    expect(customer.text()).not.toContain('新品上市')
    expect(document.querySelector('[aria-label="活动通知"]')).toBeNull()
  })
})

describe('the word on pick-up notices', () => {
  const setting = [{ type: 'other', name: '活动', status: true }, { type: 'serviceNotice', name: '服务通知（取餐提醒等）', status: false }]

  async function open() {
    const customer = await openApp('pages/my/my-index/my-index', { as: '13800000001', stored: { noticeSetting: setting } })
    const order = allOrders().find(({ memberId, orderType }) => memberId === 1 && orderType === 1)!
    order.orderStatus = 2
    await shell.open('packageOrder/pages/orderDetail/orderDetail', { orderNo: order.orderNo })
    await customer.taps('尚未开启通知')
    await customer.taps('去开启')
    await customer.sees('系统设置')
    return customer
  }

  it('follows what the customer allows in the phone\'s settings, and can be turned off', async () => {
    const customer = await open()
    await customer.taps('开启')
    await customer.sees('已授权通知，如需分类管理推送，请前往设置-通知')
    expect(shell.storage.get('noticeSetting')).toEqual([setting[0], { ...setting[1], status: true }])
    await customer.taps('取餐通知已开启')
    await customer.taps('确认关闭')
    await customer.sees('尚未开启通知')
    expect(shell.storage.get('noticeSetting')).toEqual(setting)
  })

  it('stays as it is when the customer refuses', async () => {
    const customer = await open()
    await customer.taps('关闭')
    await customer.sees('已取消授权')
    await customer.sees('尚未开启通知')
  })
})

describe('permissions', () => {
  it.each([
    ['ios', undefined, ['yes']],
    ['android', '下一步', ['yes']],
    ['android', '暂不开启', ['no']],
  ] as const)('are explained before the system asks, which iOS does itself: %s %s', async (platform, button, expected) => {
    const answers: string[] = []
    const dialog = ref<InstanceType<typeof AppAuth>>()
    const host = createApp(() =>
      h(AppAuth, { ref: dialog, authTitle: '开启相机权限', onAuthSubmit: () => answers.push('yes'), onAuthClose: () => answers.push('no') }),
    )
    const element = document.createElement('div')
    host.mount(element)
    simulated.platform = platform
    dialog.value!.open()
    await nextTick()
    expect(element.textContent.includes('开启相机权限')).toBe(!!button)
    ;[...element.querySelectorAll('button')].find(({ textContent }) => textContent === button)?.click()
    expect(answers).toEqual(expected)
    host.unmount()
  })
})

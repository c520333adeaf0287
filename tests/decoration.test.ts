import type { DecorationModule } from '@/api/records/decoration'
import type { DiyPage } from '@/packageMall/pages/diyPage/diyPage'
import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import { nextTick, watch } from 'vue'
import { chainTime, getDate } from '@/common/date'
import * as shell from '@/shell'
import { ended, openApp, startAtNoon, wait } from './app'

startAtNoon()

const HOME = 'pages/index/index/index'
const DIY = 'packageMall/pages/diyPage/diyPage'
const mall = { showMemberLevelTimes: getDate() }

/** Replaces the next decorated page by these modules. */
function arrange(...modules: object[]) {
  control.next(
    '/corvel/decoration/diypagePage/*',
    { code: 200, message: '', data: { name: '活动', diypagePageDetailDTOList: modules.map((module, index) => ({ moduleKey: `m${index}`, ...module })) } },
    9,
  )
}

// comes first, since the code of the goods stays once it is loaded
it('a page has its goods as soon as it is drawn, so that they push nothing down', async () => {
  await openApp(HOME)
  await shell.open(DIY, { pageType: 2 })
  const page = shell.pages().at(-1)!.page as DiyPage
  const first = new Promise<string>(resolve => watch(() => page.pageInfo, () => resolve(document.querySelector('.decorated')!.textContent!), { flush: 'post' }))
  expect(await ended(first)).toContain('晴雨两用伞')
})

it('a task asks a guest to sign in before anything else', async () => {
  const customer = await openApp(DIY, { query: { pageType: 2 } })
  await customer.taps('领取任务')
  await customer.taps('暂不登录')
  expect(customer.at()).toBe(DIY)
})

it('a task that meets an expired sign-in says so, and stays', async () => {
  const customer = await openApp(HOME, { as: '13800000003' })
  control.next('/corvel/miniapp/collect/point/card/take/*', { code: 401, message: '登录已过期，请重新登录' })
  await customer.taps('关闭')
  await customer.taps('领取任务')
  await customer.sees('登录已过期')
})

describe('goods of a decorated page', () => {
  it('go into the cart, which floats beside them', async () => {
    const customer = await openApp(DIY, { as: '13800000001', query: { pageType: 2 }, stored: mall })
    await customer.sees('购物车2')
    await customer.taps('选购帆布包')
    await customer.taps('加入购物车')
    await customer.sees('加入购物车成功')
    await customer.sees('购物车3')
  })

  it('show what they cost now, and vanish when they are off the shelf', async () => {
    const customer = await openApp(DIY, { query: { p: 7 } })
    arrange({
      moduleCode: 'goods',
      showType: 0,
      data: [
        { goodsId: 7013, goodsName: '老麦片', status: 1, salePrice: 1 },
        { goodsId: 7016, goodsName: '旧款杯垫', status: 1 },
        { goodsId: 1, goodsName: '只在页面上', status: 1, salePrice: 1990 },
      ],
    })
    await shell.relaunch(DIY, { p: 7 })
    await customer.sees('早餐麦片')
    expect(customer.text()).toMatch(/限时特惠.*折后.*36起/)
    expect(customer.text()).toContain('只在页面上')
    expect(customer.text()).not.toContain('旧款杯垫')
  })

  it('open the sheet of a subscription where there is one', async () => {
    const customer = await openApp(DIY, { query: { pageType: 6 } })
    await customer.taps('选购每日鲜牛奶 周期购')
    await customer.sees('选择取货方式')
  })

  it('are asked for again where nobody could say which can be subscribed to', async () => {
    const customer = await openApp(DIY, { query: { pageType: 6 } })
    await customer.sees('每日鲜牛奶 周期购')
    arrange({ moduleCode: 'categoryNav', showType: 0, data: [{ cetegoryFirstId: 13, cetegoryFirstName: '会员好物' }] })
    control.next('/corvel/zqg/activity/info/queryZqgSkuList', { code: 500, message: '系统繁忙' })
    await shell.relaunch(DIY, { pageType: 6 })
    await customer.sees('系统繁忙')
    await customer.taps('重新加载')
    await customer.seesNo('系统繁忙')
  })

  it('stand in categories, of which the last one chosen counts', async () => {
    const customer = await openApp('packageMall/pages/categoryNav/categoryNav', { query: { jumpType: 2, categoryId: 13 } })
    await customer.sees('草莓果酱')
    await customer.sees('会员好物')
    expect(customer.text()).not.toContain('旧款清仓')
    control.next('/corvel/mall/mallGoodsCategory/*', { delay: 40 })
    await customer.taps('礼盒')
    await customer.taps('出行')
    await customer.sees('晴雨两用伞')
    await wait(60)
    expect(customer.text()).not.toContain('桂花冻干粉')
  })

  it('are those of the page as it is arranged now, when it shows again', async () => {
    const customer = await openApp(DIY, { query: { p: 7 } })
    const data = [{ cetegoryFirstId: 1, cetegoryFirstName: '店长推荐' }]
    arrange({ moduleCode: 'categoryNav', showType: 0, data })
    await shell.relaunch(DIY, { p: 7 })
    await customer.sees('店长推荐')
    data[0] = { cetegoryFirstId: 2, cetegoryFirstName: '积分好礼' }
    await shell.open('packageMall/pages/diySearchGoods/diySearchGoods')
    await shell.back()
    await customer.sees('积分好礼')
    expect(customer.text()).not.toContain('店长推荐')
  })

  it('leave nothing behind, though one is listed twice and two lists have one key', async () => {
    const customer = await openApp(DIY, { query: { p: 7 } })
    const list = (moduleKey: string, ...names: string[]) => ({
      moduleCode: 'goods',
      moduleKey,
      data: names.map(goodsName => ({ goodsId: goodsName.charCodeAt(0), goodsName, status: 1 })) as object[],
    })
    const arranged = async (...diypagePageDetailDTOList: DecorationModule[]) => {
      (shell.pages().at(-1)!.page as DiyPage).pageInfo = { diypagePageDetailDTOList }
      await wait(100)
      return customer.text().match(/[甲乙丙丁]/g)
    }
    await customer.sees('页面不存在或已下线')
    await arranged(list('a', '甲'), list('a', '乙', '乙', '丙'), list('b', '丁'))
    await customer.sees('甲')
    expect(await arranged(list('b', '丙', '乙'), list('a', '丁'))).toEqual(['丙', '乙', '丁'])
  })

  it('can be searched; a page of results that fails is asked for again', async () => {
    const customer = await openApp('packageMall/pages/diySearchGoods/diySearchGoods', { query: { type: 2 } })
    await customer.sees('陶瓷牛奶杯')
    control.next('/corvel/mall/mallGoodsDetail/searchList', 'none')
    shell.pages()[0]!.page!.onReachBottom!()
    await customer.taps('重新加载')
    await customer.sees('草莓果酱')
    await customer.types('搜索', '不存在')
    document.querySelector<HTMLInputElement>('[placeholder="搜索"]')!.dispatchEvent(new Event('blur'))
    await nextTick()
    expect(customer.text(), 'a tap that leaves the field still finds its goods').toContain('草莓果酱')
    await customer.sees('搜索为空')
  })
})

describe('a coupon on a page', () => {
  it('is claimed by whoever has signed in there, once', async () => {
    const customer = await openApp(DIY, { query: { pageType: 2 } })
    await customer.taps('满50减10券')
    await customer.taps('一键登录')
    await customer.sees('购物车2')
    await customer.taps('满50减10券')
    await customer.sees('领取成功')
    await customer.sees('已领取')
    await shell.relaunch(DIY, { pageType: 2 })
    await customer.sees('已领取')
  })

  it('is marked also when the answer to its claim got lost', async () => {
    const customer = await openApp(DIY, { as: '13800000001', query: { pageType: 2 }, stored: mall })
    control.next('/corvel/communityActivity/joinActivityApplet', { done: 'none' })
    await customer.taps('满50减10券')
    await customer.sees('已领取')
  })

  it('that is gone stays where it is, and says so', async () => {
    const customer = await openApp(DIY, { as: '13800000001', query: { pageType: 2 }, stored: mall })
    await customer.taps('新品尝鲜券')
    await customer.sees('优惠券已抢光')
    expect(customer.text()).not.toContain('已领取')
  })
})

describe('a task', () => {
  it('is taken, and leads to an order in one of the ways that count', async () => {
    const customer = await openApp(HOME, { as: '13800000003' })
    await customer.taps('关闭')
    await customer.taps('领取任务')
    await customer.sees('任务领取成功')
    // of the group only the last task is shown until the tab shows again
    await shell.relaunch(HOME)
    await customer.taps('关闭')
    await customer.taps('去下单')
    await customer.sees('请选择下单方式')
    await customer.taps('会员商城')
    await customer.comesTo(DIY)
    expect(shell.pages().at(-1)!.query).toMatchObject({ pType: '2', type: 'taskOrder' })
  })

  it('gives its reward once it is done', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    await customer.taps('领取奖励')
    await customer.sees('已获得奖励')
    await customer.sees('鲜奶茶立减券')
    await customer.sees('今日已完成')
  })

  it('lets the member choose a reward that is still there', async () => {
    const customer = await openApp(HOME, { as: '13800000005' })
    await customer.taps('领取奖励')
    await customer.sees('任务奖励(3选1)')
    await customer.sees('小牛公仔兑换券剩余：0份')
    control.next('/corvel/miniapp/collect/point/card/take/reward/', { code: 200, message: '', data: { result: -3, message: '该奖励已被领完，请选择其他奖励' } })
    await customer.taps('选择奖励')
    await customer.sees('请选择其他奖励')
    await customer.taps('选择奖励')
    await customer.sees('已获得奖励')
  })

  it('comes back after its time has run out', async () => {
    const customer = await openApp(HOME, { as: '13800000001' })
    // the code of the modules is loaded now, so the next page is drawn without delay
    await customer.sees('逛逛会员商城')
    const endTime = chainTime(Date.now() + 2500).format('YYYY-MM-DD HH:mm:ss')
    const task = { id: 9, isShow: true, activityName: '限时任务', activityType: 'cumulative', taskStatus: 2, endTime }
    control.next('/corvel/miniapp/collect/point/card/list', { code: 200, message: '', data: [{ taskType: 'single', taskDataList: [task] }] })
    await shell.relaunch(HOME)
    await customer.sees('限时任务')
    await customer.sees('逛逛会员商城')
  })
})

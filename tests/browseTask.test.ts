import { app } from '@sandbox/backEnd'
import { control } from '@sandbox/control'
import { beforeEach, expect, it, vi } from 'vitest'
import { getTaskActivity } from '@/api/task'
import { now, setClock } from '@/common/clock'
import { openTarget } from '@/features/task/deeds'
import { getActivity, watchBrowseTasks } from '@/features/task/residenceTime'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { ended, openApp, startAtNoon, wait } from './app'

watchBrowseTasks()

const TARGET = 'packageIndex/pages/web-view/web-view'
const MENU = 'packageOrder/pages/goodsList/goodsList'
const PATH = '/corvel/miniapp/collect/point/card/complete/activity/*'
const KEYS = ['liulanFlag', 'globalData', 'ajoinId', 'finishTime'] as const
const left = () => KEYS.filter(key => shell.storage.get(key) !== '')

startAtNoon()

let reports = 0
beforeEach(() => {
  reports = 0
  const request = app.request
  vi.spyOn(app, 'request').mockImplementation((url, ...more) => {
    if (String(url).includes('/complete/activity/')) reports++
    return request(url, ...more)
  })
})

/** Takes a browse task with three seconds left. */
async function take(target = TARGET) {
  const { data: joinId } = await getTaskActivity({ activityId: 601 })
  control.clock.advance(7000)
  setClock(control.clock.now())
  Object.assign(globalData, { startTime: now(), finishTime: 3 })
  shell.storage.setAll({ liulanFlag: true, globalData: target, ajoinId: Number(joinId), finishTime: 3 })
  return joinId as number
}

const start = () => openApp('packageMall/pages/diyPage/diyPage', { as: '13800000001' })

it('rewards whoever stays long enough, once', async () => {
  const customer = await start()
  await take()
  await shell.open(TARGET)
  await wait(2000)
  expect(reports).toBe(0)
  await wait(4000)
  expect(reports).toBe(1)
  expect(shell.storage.get('rewardList')).toMatchObject([{ prizeList: [{ integral: 10 }] }])
  expect(left()).toEqual([])
  await shell.back()
  expect(customer.text()).not.toContain('浏览时间不够')
  await expect(getTaskActivity({ activityId: 601 })).resolves.toMatchObject({ data: -1, message: '您已完成该任务' })
})

it.each([
  ['that lacks its first slash', 'packageOrder/pages/nutritionCal/nutritionCal'],
  ['to a web page', 'https://partner.example/'],
  ['to the menu of a store that is still to be chosen', `/${MENU}`],
])('counts a link %s', async (_, shareUrl) => {
  await openApp('packageMall/pages/diyPage/diyPage', { as: '13800000001', stored: { latitude: 30.25, longitude: 120.13 } })
  const { data: joinId } = await getTaskActivity({ activityId: 601 })
  await openTarget(shell.pages().at(-1)!.page!, { activityType: 'browse', shareUrl, previewTime: 10 }, Number(joinId))
  await wait(1000)
  if (shareUrl.includes(MENU)) await shell.open(MENU, { shopSn: '310038883' })
  await wait(10000)
  expect([reports, left()]).toEqual([1, []])
})

it('leaves whoever has gone elsewhere before a decorated page opens where he is', async () => {
  const customer = await start()
  await openTarget(shell.pages().at(-1)!.page!, { activityType: 'browse', shareUrl: '/packageMall/pages/diyPage/diyPage?id=1', previewTime: 1 }, 1)
  await shell.open(MENU, { shopSn: '310038883' })
  await wait(3000)
  expect(customer.at()).toBe(MENU)
})

it('counts the page that the mall tab leads on to', async () => {
  const customer = await start()
  await take('pages/mall/mallList/mallList')
  await shell.switchTab('pages/mall/mallList/mallList')
  await customer.comesTo('packageMall/pages/diyPage/diyPage')
  await wait(4000)
  expect(reports).toBe(1)
  expect(customer.text()).not.toContain('浏览时间不够')
})

it('gives nothing to whoever leaves early', async () => {
  const customer = await start()
  await take()
  await shell.open(TARGET)
  await wait(2000)
  await shell.back()
  await customer.sees('浏览时间不够哦~')
  await wait(3000)
  expect([reports, left()]).toEqual([0, []])
})

it.each(['none', 'busy'] as const)('reports again after a report that got no answer (%s), but never twice at a time', async end => {
  await start()
  await take()
  control.next(PATH, end)
  control.next(PATH, { delay: 25 })
  await shell.open(TARGET)
  await wait(3000)
  expect([reports, left()]).toEqual([1, KEYS])
  await wait(2000)
  expect(reports).toBe(2)
  await vi.waitFor(() => expect(shell.storage.get('rewardList')).toHaveLength(1))
  expect(reports).toBe(2)
})

it('reports again also when the customer has gone on by then', async () => {
  const customer = await start()
  await take()
  control.next(PATH, 'none', 3)
  await shell.open(TARGET)
  await wait(3200)
  await shell.back()
  await customer.sees('积分+10')
  expect(reports).toBe(4)
})

it('reports again what was seen on a decorated page that another one has opened', async () => {
  const customer = await start()
  const { data: joinId } = await getTaskActivity({ activityId: 601 })
  control.next(PATH, 'busy', 3)
  await openTarget(
    shell.pages().at(-1)!.page!,
    { activityType: 'browse', shareUrl: '/packageMall/pages/diyPage/diyPage?id=1', previewTime: 10 },
    Number(joinId),
  )
  await wait(25_000)
  await shell.back()
  await customer.sees('积分+10')
  expect(reports).toBe(4)
})

it('tells the rewards of an answer that comes after the customer has left, and keeps the task taken since', async () => {
  const customer = await start()
  await take()
  control.next(PATH, { delay: 25 })
  await shell.open(TARGET)
  await wait(3000)
  await shell.back()
  shell.storage.set('ajoinId', 77)
  await customer.sees('积分+10')
  expect(shell.storage.get('ajoinId')).toBe(77)
  expect(customer.text()).not.toContain('浏览时间不够')
})

it('forgets a task that was running when the app was closed', async () => {
  await start()
  await take()
  globalData.startTime = null
  await shell.open(TARGET)
  await wait(2000)
  expect([reports, left()]).toEqual([0, []])
})

it('tells why a task does not count', async () => {
  const customer = await start()
  await take()
  control.next(PATH, { code: 500, message: '任务已结束' })
  await shell.open(TARGET)
  await wait(3000)
  await customer.sees('任务已结束')
  expect(left()).toEqual([])
})

it('opens a decorated page from another one without a reproach, and reports it later', async () => {
  const customer = await start()
  const joinId = await take('packageMall/pages/diyPage/diyPage')
  await shell.open(TARGET)
  expect(customer.text()).not.toContain('浏览时间不够')
  await ended(getActivity(joinId, 3))
  expect(globalData.isReward).toBe(true)
  control.next(PATH, { code: 200, message: '', data: { completeResult: false, isAutoReceive: true } })
  await getActivity(joinId)
  await customer.sees('奖励已抢光')
})

it('is refused where the back end has counted less', async () => {
  const customer = await start()
  const { data: joinId } = await getTaskActivity({ activityId: 601 })
  await wait(9000)
  await getActivity(Number(joinId))
  await customer.sees('浏览时间不够哦~')
  expect(shell.storage.get('rewardList')).toBe('')
})

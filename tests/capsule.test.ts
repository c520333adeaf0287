/*
 * Tests the pages of the time capsule, from opening it and writing a wish to the gift and the word
 * on an old wish. The tests open the app as customers for whom the sandbox holds different
 * records, or as a guest. `control.next` prepares the answer to a coming call, late, lost or
 * refused, and so has to be set before the step that makes the call.
 */
import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const FILL = 'packageActivity/pages/termBegins/termFill/termFill'
const WISH = 'packageActivity/pages/termBegins/termMsg/termMsg'
const LAST = 'packageActivity/pages/termBegins/termLast/index'
const WELFARE = 'packageActivity/pages/termBegins/termWelfare/termWelfare'
const READ = '/corvel/termBeginsRecord/getTermBegins'
const FIELD = '念念不忘,必有回响(80字以内)'
const refused = { code: 500, message: '系统繁忙' }

describe('the time capsule', () => {
  it('takes its music with it when its last page closes', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000004' })
    await shell.open(WELFARE)
    await customer.taps('播放音乐')
    expect(globalData.isPaused).toBe(false)
    await shell.back()
    // An empty string stands for no player; merely pausing the music would not pass.
    expect(globalData.innerAudioContext).toBe('')
  })

  it('waits until it is known whether there is one, and until a wish is in it', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000001' })
    control.next(READ, { delay: 3000 })
    await shell.open(FILL)
    await customer.taps('打开时间胶囊')
    // The answer is still three seconds away, so the tap must not lead on yet. Once it is there,
    // the wish page opens without a second tap.
    expect(customer.at()).toBe(FILL)
    await customer.comesTo(WISH)
    await customer.taps('放入时间胶囊')
    await customer.sees('填写字数必须 ≥ 1个字噢')
    await customer.types(FIELD, '好好吃早饭')
    // the capsule was created although the answer got lost, so the next try must not create another one
    control.next('/corvel/termBeginsRecord/create', { done: 'text' })
    await customer.taps('放入时间胶囊')
    await customer.sees('请求失败')
    expect(customer.at()).toBe(WISH)
    await customer.taps('放入时间胶囊')
    await customer.comesTo(WELFARE)
    // nothing stops the music on a page outside
    expect(globalData.innerAudioContext).not.toBe('')
    await customer.taps('领取开学福利')
    await customer.taps('去充值')
    await customer.comesTo('packageMy/pages/my-rechargePage/my-rechargePage')
    expect(globalData.innerAudioContext).toBe('')
  })

  it('is opened by a guest once he has signed in', async () => {
    const customer = await openApp(FILL)
    await customer.taps('打开时间胶囊')
    await customer.taps('本机号码一键登录')
    await customer.comesTo(FILL)
    await wait(1000)
    await customer.taps('打开时间胶囊')
    await customer.comesTo(WISH)
  })

  it('keeps the wish that is being written while the customer is elsewhere', async () => {
    const customer = await openApp(WISH, { as: '13800000004' })
    await customer.types(FIELD, '学会游泳')
    // Sends the app to the background and back; whatever the page does on its return must leave
    // the unsaved text alone.
    shell.running.front = false
    await wait(100)
    shell.running.front = true
    await wait(500)
    expect(document.querySelector('textarea')!.value).toBe('学会游泳')
  })

  it('saves nothing before it is known what is there', async () => {
    const customer = await openApp('pages/index/index/index', { as: '13800000004' })
    // Refuses two readings: the one when the page opens and the one that the first tap on the
    // button sets off. Only the second tap learns what is there and may save.
    control.next(READ, refused, 2)
    await shell.open(WISH)
    await customer.types(FIELD, '学会游泳')
    await customer.taps('放入时间胶囊')
    await wait(500)
    expect(customer.at()).toBe(WISH)
    await customer.taps('放入时间胶囊')
    await customer.comesTo(WELFARE)
  })

  it('rewards a word on the last wish, and shows the reward as it stood before', async () => {
    const customer = await openApp(FILL, { as: '13800000003' })
    await customer.taps('打开时间胶囊')
    await customer.comesTo(LAST)
    await customer.sees('新学期想每天早起十分钟')
    await customer.taps('对那时的自己说句话')
    await customer.types('请输入你的评价(80字以内)', '做到了一半')
    // Refuses the reward once, so that the same button has to work again on the second tap.
    control.next('/corvel/termBeginsRecord/getTermBeginsPrize', refused)
    await customer.taps('提交评价')
    await customer.sees('系统繁忙')
    await customer.taps('提交评价')
    await customer.sees('仅限开学季会员充值活动,充值满20元可用,')
    await customer.taps('写下新学期的心愿')
    await customer.comesTo(WISH)
    await shell.back()
    // The reward was given before the customer went on to the new wish, so submitting again on the
    // old page may only tell him so.
    await customer.taps('提交评价')
    await customer.sees('你已经领取过奖励了')
  })
})

import { control } from '@sandbox/control'
import { describe, expect, it } from 'vitest'
import { openApp, startAtNoon, wait } from './app'

startAtNoon()

const PAGE = 'packageOrder/pages/nutritionCal/nutritionCal'
const GOODS = '/corvel/public/marketNutritionCalculator/queryGoods'
const refused = { code: 500, message: '系统繁忙' }

describe('the nutrition calculator', () => {
  it('adds up what was chosen and holds it against what a meal should hold', async () => {
    const customer = await openApp(PAGE, { as: '13800000001' })
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.sees('热量 173.00kcal')
    // percent of a meal's need, which is 40 % of the daily need of a woman of 30
    expect(document.querySelector('li [role="img"]')!.getAttribute('aria-label')).toBe('25.4')
    await customer.taps('热气早餐')
    await customer.taps('添加鲜奶小馒头')
    // only one of the two goods has data for fibre
    await customer.taps('膳食纤维含量说明')
    await customer.sees('含量以鲜奶小馒头计入。')
    await customer.taps('关闭')
    await customer.taps('移除今日鲜牛奶 260ml')
    await expect.poll(() => document.querySelector('[aria-label="膳食纤维含量说明"]')).toBeNull()
    await customer.seesNo('今日鲜牛奶')
  })

  it('asks whose needs they are, and keeps the sheet open until that is saved', async () => {
    const customer = await openApp(PAGE, { as: '13800000002' })
    await customer.taps('添加今日鲜牛奶 260ml')
    await customer.taps('设置年龄')
    await customer.taps('性别：男')
    control.next('/corvel/userAgeAndGenderInfo/create', refused)
    await customer.taps('保存')
    await customer.sees('系统繁忙')
    await customer.taps('保存')
    await customer.sees('成功保存身份信息')
    await customer.sees('营养百分比基于所选条件与14岁(早餐)')
    await customer.seesNo('您/您孩子的性别')
  })

  it('saves the year to which the wheel still turns, and keeps it when it can\'t be read again', async () => {
    const customer = await openApp(PAGE, { as: '13800000002' })
    await customer.taps('设置年龄')
    await customer.sees('2026年')
    const wheel = document.querySelector('.van-picker-column')!
    const touch = (kind: string, clientY: number) =>
      wheel.dispatchEvent(Object.assign(new Event(kind, { bubbles: true, cancelable: true }), { touches: [{ clientX: 0, clientY }] }))
    touch('touchstart', 0)
    touch('touchmove', 10)
    touch('touchmove', 80)
    await wait(400)
    touch('touchend', 80)
    control.next('/corvel/userAgeAndGenderInfo/getByUserPhone', 'none')
    await customer.taps('保存')
    await customer.sees('成功保存身份信息')
    await customer.sees('营养百分比基于所选条件与2岁(午餐)')
  })

  it('sees what was saved although the answer got lost, and asks again for needs that couldn\'t be had', async () => {
    const customer = await openApp(PAGE, { as: '13800000002' })
    await customer.taps('设置年龄')
    control.next('/corvel/userAgeAndGenderInfo/create', { done: 'none' })
    control.next('/corvel/ageStandardNutrition/getByAgeRange', refused)
    await customer.taps('保存')
    await customer.sees('系统繁忙')
    await customer.taps('关闭')
    await customer.taps('重新加载')
    await customer.sees('营养百分比基于所选条件与14岁(早餐)')
  })

  it('shows the goods of the last category that was tapped, and asks again for what was refused', async () => {
    const customer = await openApp(PAGE, { as: '13800000001' })
    await customer.sees('今日鲜牛奶 260ml')
    control.next(GOODS, { delay: 3000 })
    await customer.taps('鲜奶咖啡')
    control.next(GOODS, refused)
    await customer.taps('鲜奶茶')
    await customer.taps('重新加载')
    await customer.sees('茉莉鲜奶绿')
    await wait(3000)
    expect(customer.text()).not.toContain('焦糖拿铁')
  })

  it('says in the back end\'s words why it refuses', async () => {
    const customer = await openApp(PAGE, { as: '13800000001' })
    control.next('/corvel/public/marketNutritionCalculator/selectSpecification', { code: 500, errorMessage: '说明正在更新' })
    await customer.taps('说明')
    await customer.sees('说明正在更新')
  })
})

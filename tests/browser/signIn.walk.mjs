/*
 * Signs in on web pages that the app shows in a frame, once through WeChat with a number to bind
 * and once on the packaged page. The tests fill in the form inside the frame, then check in the
 * app around it that the sign-in has arrived.
 */
import assert from 'node:assert/strict'
import { it } from 'vitest'
import { walk } from './customer.mjs'

it('binds a WeChat account to a number on the web sign-in page, and gives the register gift', () =>
  walk('pages/index/index/index?registerId=88', async customer => {
    const web = customer.page.frameLocator('iframe').last()
    // Needs the frame to show the form for the number. The code can be read only after it was
    // requested, from the six digits in the page's own notice.
    const bind = async mobile => {
      await web.getByPlaceholder('请输入手机号').fill(mobile)
      await web.getByText('获取验证码').tap()
      const [code] = (await web.getByText('您的验证码是').textContent()).match(/\d{6}/)
      await web.getByPlaceholder('请输入验证码').fill(code)
      await web.getByRole('button', { name: /^登录$/ }).tap()
    }
    await customer.taps('关闭')
    await customer.taps(/^订单$/)
    await customer.taps('登录查看订单')
    await customer.taps('其他方式登录')
    // the frame can't replace the app
    assert.doesNotMatch(await customer.page.locator('iframe').last().getAttribute('sandbox'), /top-navigation/)
    await customer.rests()
    // the app doesn't see the tap in the frame, and would take the next one for a second tap on "其他方式登录"
    await customer.pass(1000)
    await web.getByText('微信登录').tap()
    await customer.taps('继续')
    await web.getByText('绑定手机号').waitFor()
    await bind('13911112222')
    await customer.sees('新人鲜奶茶立减券')
    await customer.taps('关闭')
    await customer.comesTo('pages/order/orderList/orderListApp')
  }))

it('signs in on the packaged page, which closes itself', () => walk('packageMy/pages/privacy-userInfo/privacy-userInfo', async customer => {
  // address changes are only noticed once the app has started
  await customer.page.waitForFunction(() => history.state > 0)
  // Changing only the hash keeps the running app; `link` names the page that goes into the frame.
  await customer.page.evaluate(() => { location.hash = '/packageIndex/pages/web-view/web-view?link=/hybrid/html/noFeelCode.html' })
  const web = customer.page.frameLocator('iframe')
  await customer.rests()
  await web.getByPlaceholder('请输入手机号').fill('13911113333')
  await web.getByLabel('同意协议').tap()
  await web.getByText('获取验证码').tap()
  // The countdown shows that the code has been requested; before that the sandbox might have none
  // to give.
  await web.getByText(/\d\ds/).waitFor()
  const { code } = await customer.page.evaluate(async () => (await fetch('/sandbox/sms?mobile=13911113333')).json())
  await web.getByPlaceholder('请输入验证码').fill(code)
  // Exact, because the same word is also part of longer texts.
  await web.getByText('登录', { exact: true }).tap()
  await customer.comesTo('pages/index/index/index')
  await customer.sees('Ossel粉会员')
}))

/*
 * Walks through orders, payments and lists with the keyboard and checks where the focus goes. Most
 * checks wait for `document.activeElement` to become what is expected, since dialogs and pages
 * move the focus only after they have opened or closed. The steps build on each other: Enter often
 * acts on whatever the step before left in focus.
 */
import assert from 'node:assert/strict'
import { it } from 'vitest'
import { walk } from './customer.mjs'

it('orders a breakfast by keyboard alone', () => walk('packageOrder/pages/goodsList/goodsList?shopSn=310038883', async customer => {
  const { keyboard } = customer.page
  const focused = () => customer.page.evaluate(() => {
    const element = document.activeElement
    return (element.getAttribute('aria-label') ?? element.textContent).trim()
  })
  // Presses Tab before it looks, so an element that already has the focus counts only when the
  // keys come round to it again. With `most` at 12, a rejection shows that the element is out of
  // reach of twelve keys.
  const reaches = async (text, most = 150) => {
    for (let tabs = 0; tabs < most; tabs++) {
      await keyboard.press('Tab')
      if (text.test(await focused())) return
    }
    throw new Error(`no key leads to ${text}, but to ${await focused()}`)
  }
  const comesBackTo = text => customer.page.waitForFunction(text => document.activeElement.textContent.trim() === text, text)
  // The key goes to the element that `reaches` stopped at, so nothing may move the focus in
  // between.
  const enters = async text => { await reaches(text); await keyboard.press('Enter') }

  await customer.sees(/^添加/)
  await enters(/^添加/)
  // the focus has moved to the button for one more, and a screen reader gets the new total
  await customer.page.waitForFunction(() => document.activeElement.ariaLabel?.startsWith('增加'))
  await customer.page.getByRole('status').getByText(/购物车，1件，\d/).waitFor({ state: 'attached' })
  // the cart bar stays in reach while the sheet is open, all else doesn't
  for (let times = 0; times < 2; times++) {
    await enters(/^购物车/)
    await customer.page.waitForFunction(() => document.activeElement.matches('[role="dialog"]'))
    // Escape closes the sheet the first time only. The second time it stays open for the checks
    // that follow.
    if (!times) await keyboard.press('Escape')
  }
  // The search button belongs to the page behind the sheet, so the keys mustn't get there.
  await assert.rejects(reaches(/^搜索商品$/, 12))
  await enters(/^去结算$/)
  await customer.sees('本机号码一键登录')
  // Escape returns the focus to the element that had it before
  await assert.rejects(reaches(/^去结算$/, 12))
  await keyboard.press('Escape')
  await comesBackTo('去结算')
  // a sign-in can only start once a second
  await customer.page.waitForTimeout(1000)
  // No Tab is needed here: the focus is back on 去结算, and Enter opens the sign-in once more.
  await keyboard.press('Enter')
  await customer.sees('本机号码一键登录')
  await enters(/^本机号码一键登录$/)
  await comesBackTo('去结算')
  // The token must be stored before the next Enter, or the checkout would ask for a sign-in again.
  await customer.page.waitForFunction(() => localStorage['app:java_token'])
  await keyboard.press('Enter')
  await customer.comesTo('packageOrder/pages/orderSubmit/orderSubmit')
  await customer.sees('微信支付')
  await enters(/^微信支付/)
  await enters(/^立即下单$/)
  // taps again while the price is being calculated
  while (!await customer.seesWithin(2500, '确认付款')) await keyboard.press('Enter')
  await enters(/^确认付款$/)
  await customer.sees('等待门店接单')
}))

it('has the focus on what is open, also after a payment that was cancelled', () =>
  walk(
    'packageActivity/pages/couponGroup/detail/detail?id=11',
    async customer => {
      // The selector is handed over as an argument because the function runs in the page, where
      // variables of the test don't exist.
      const focusIsOn = selector => customer.page.waitForFunction(selector => document.activeElement.matches(selector), selector)
      await customer.taps('下一步')
      await customer.taps('我同意')
      await customer.insists('立即购买', '选择支付方式')
      await focusIsOn('[role="dialog"].van-popup')
      await customer.taps(/^微信支付/)
      await customer.sees('取消付款')
      await customer.page.keyboard.press('Escape')
      await customer.shown('取消付款').waitFor({ state: 'detached' })
      // With the dialog gone, the focus belongs on the page and not on the document's body.
      await focusIsOn('.stack-page')
    },
    { as: '13800000001' },
  ))

it('keeps the focus in sight and in its place, and says what has changed', () => walk('packageMy/pages/addressList/addressList', async customer => {
  const { page } = customer
  const focusIsOn = text => page.waitForFunction(text => document.activeElement.textContent.includes(text), text)
  // Changing only the hash moves on within the running app, without loading it anew.
  const opens = route => page.evaluate(route => { location.hash = `/${route}` }, route)

  // the next address takes the place of a deleted one
  await page.getByRole('button', { name: '编辑' }).nth(1).press('Enter')
  // The second address is the one being edited. After its deletion the focus should be on the
  // entry with 浙江大学.
  await customer.insists('删除该地址', '确定是否删除')
  await customer.taps(/^确定$/)
  await focusIsOn('浙江大学')

  await opens('packageOrder/pages/goodsList/goodsList?shopSn=310038883')
  await customer.sees(/^添加今日鲜牛奶/)
  // A page that still slides would give wrong positions to the checks below.
  await customer.rests()
  const covered = []
  for (let stops = 0; stops < 40; stops++) {
    await page.keyboard.press('Tab')
    const isSeen = () => {
      const { left, top, width, height } = document.activeElement.getBoundingClientRect()
      // The topmost element at the centre may be a child, such as an icon in a button, so
      // `contains` is used rather than equality.
      return document.activeElement.contains(document.elementFromPoint(left + width / 2, top + height / 2))
    }
    // a busy machine scrolls late
    await page.waitForFunction(isSeen, undefined, { timeout: 2000 }).catch(async () => covered.push(await page.evaluate(() => document.activeElement.outerHTML)))
  }
  // The list holds the HTML of each stop that stayed hidden for two seconds, so a failure names
  // them all at once.
  assert.deepEqual(covered, [])

  await customer.taps('搜索商品')
  // Each word goes with what the status should announce, once with results and once without. Such
  // a text needn't be visible, so being attached is enough.
  for (const [word, told] of [['吐司', '已显示搜索结果'], ['自行车', '尚未搜索到']]) {
    await page.getByRole('searchbox').fill(word)
    await page.keyboard.press('Enter')
    await page.getByRole('status').getByText(told).waitFor({ state: 'attached' })
  }
  // the next key leads on from the field
  assert.equal(await page.evaluate(() => document.activeElement.role), 'search')
}, { as: '13800000001' }))

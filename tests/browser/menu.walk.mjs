/*
 * Tests the layout and scrolling of the menu on a screen of 320 by 568 px. `menu` starts on the
 * home page, so that the size and the changed answer are in place before a story calls `open` to
 * go to the menu. The stories then compare boxes and scroll positions, often after a short pause
 * in which movements can end.
 */
import assert from 'node:assert/strict'
import { describe, inject, it } from 'vitest'
import { walk } from './customer.mjs'

/** Opens the menu on a small phone, with a changed answer of the back end. */
const menu = (change, story) => walk('', async customer => {
  const { page } = customer
  await page.setViewportSize({ width: 320, height: 568 })
  await page.route('**/getGoodsCategoryByShopCode/**', async route => {
    const response = await route.fetch()
    const json = await response.json()
    // `change` edits the list in place; what it returns is ignored.
    change(json.data.goodsCategoryDTOList)
    await route.fulfill({ response, json })
  })
  await story(customer, () => page.evaluate(() => { location.hash = '/packageOrder/pages/goodsList/goodsList?shopSn=310038883' }))
})
/**
 * Gives the position and size in px, counted from the top left of the viewport.
 */
const box = (customer, text) => customer.shown(text).boundingBox()

describe('the menu on a small phone', () => {
  it('has room for prices of four digits', () => menu(([{ goodsDetailList: [milk] }]) => {
    // The price of 128888 is in hundredths and shows as 1288.88, while `defaultPrice` is written
    // out as text.
    Object.assign(milk, { defaultPrice: '1688.88', min: 128888, marketTimeLimitDiscountList: [{ activityId: 1, label: '限时', activityPrice: 128888 }] })
  }, async (customer, open) => {
    await open()
    await customer.taps(/^添加今日鲜牛奶/)
    const plus = await box(customer, /^增加今日鲜牛奶/)
    // The right edge of the button, its x plus its width, must lie within the 320 px of the
    // screen.
    assert.ok(plus.x + plus.width <= 320)
    const price = await box(customer, /^1288.88|￥1288.88$/)
    const pay = await box(customer, '去结算')
    // The total in the cart bar must end before the button to pay begins.
    assert.ok(price.x + price.width <= pay.x)
  }))

  // the oldest Chromium doesn't enlarge letters in this way
  it.skipIf(inject('oldest'))('has room for letters of twice the size', () => menu(() => {}, async (customer, open) => {
    await open()
    await customer.taps(/^添加今日鲜牛奶/)
    await customer.page.addStyleTag({ content: 'html, body { -webkit-text-size-adjust: 200% !important }' })
    await customer.page.waitForTimeout(500)
    // An element whose content is larger than its own box has text that is cut off or spills over.
    const crowded = await customer.page.evaluate(() => [...document.querySelectorAll('.goods article, .bar, .place .line2')]
      .filter(element => element.scrollHeight > element.clientHeight || element.scrollWidth > element.clientWidth)
      .map(element => element.textContent))
    assert.deepEqual(crowded, [])
  }))

  it('lets a short menu be scrolled to its end', () => menu(list => {
    // One category with three goods is left, the last of which is 草莓鲜牛奶.
    list.length = 1
    list[0].goodsDetailList.length = 3
  }, async (customer, open) => {
    await open()
    await customer.sees(/^添加草莓鲜牛奶/)
    // the banner makes the goods pane smaller
    await customer.page.locator('.banner img').first().waitFor()
    // The wheel acts on what lies under the pointer, so it has to be over the goods first.
    await customer.page.mouse.move(200, 400)
    await customer.page.mouse.wheel(0, 2000)
    await customer.page.waitForTimeout(600)
    const plus = await box(customer, /^添加草莓鲜牛奶/)
    const bar = await box(customer, /^购物车/)
    // Once scrolled to the end, the last button must lie wholly above the cart bar.
    assert.ok(plus.y + plus.height <= bar.y)
  }))

  it('scrolls its banner away with the goods, and marks the last category at the first tap', () => menu(() => {}, async (customer, open) => {
    await open()
    const banner = customer.page.locator('.banner img').first()
    await banner.waitFor()
    const name = customer.page.getByRole('heading', { name: '新鲜牛奶' })
    const [before, head] = [await name.boundingBox(), await banner.boundingBox()]
    await customer.page.mouse.move(200, 400)
    await customer.page.mouse.wheel(0, 10)
    await customer.page.waitForTimeout(600)
    // Both must move by the same 10 px: a heading at 300 goes to 290, and the banner rises with
    // it.
    assert.deepEqual([(await name.boundingBox()).y, (await banner.boundingBox()).y], [before.y - 10, head.y - 10])
    const last = customer.page.getByRole('button', { name: '热气早餐' })
    await last.tap()
    await customer.page.waitForTimeout(600)
    // One tap has to be enough, even though the last category may be too short to scroll up to the
    // top.
    assert.match(await last.getAttribute('class'), /active/)
  }))

  it('draws a banner that arrives while another page lies on top', () => menu(() => {}, async (customer, open) => {
    let answer
    // This promise holds the banner's request back until the story calls `answer`.
    const asked = new Promise(resolve => { answer = resolve })
    await customer.page.route('**/getDecorationByTypeNew**', async route => { await asked; await route.continue() })
    await open()
    await customer.taps(/曙光路店/)
    await customer.taps('暂不开启')
    // Released only now, while the page of the store covers the menu.
    answer()
    await customer.page.waitForResponse('**/getDecorationByTypeNew**')
    await customer.taps('返回')
    await customer.sees('新鲜牛奶')
    const { width } = await customer.page.locator('.banner img').first().boundingBox()
    // More than 250 of the 320 px shows that the banner got its width although it was covered when
    // it came.
    assert.ok(width > 250)
  }))

  it('stays in its place while the search comes in with its field in focus', () => menu(() => {}, async (customer, open) => {
    await open()
    await customer.sees('新鲜牛奶')
    // Scroll events of inner elements don't bubble, so this notices only the phone's frame itself
    // being moved.
    await customer.page.evaluate(() => { document.querySelector('.phone').onscroll = () => { window.moved = true } })
    await customer.taps('搜索商品')
    await customer.page.locator('input:focus').waitFor()
    // Gives the incoming page time to finish its slide, since a late jump would count too.
    await customer.page.waitForTimeout(600)
    assert.equal(await customer.page.evaluate(() => window.moved), undefined)
  }))
})

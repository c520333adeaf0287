/*
 * Checks pages of the mall where layout or sign-in data could go wrong: pictures in two columns, a
 * distributor's embedded page and the floating help button. Positions are measured in the page
 * itself.
 */
import assert from 'node:assert/strict'
import { it } from 'vitest'
import { sandbox, walk } from './customer.mjs'

it('takes taps on the place of a picture that is left out of two columns', async () => {
  const picture = (jumpUrl, more) => ({ picUrl: '/pictures/gift-tote.svg', jumpPageType: 1, jumpUrl, ...more })
  const modules = [
    { moduleKey: 'pair', moduleCode: 'image', showType: 2, data: [picture('/packageIndex/pages/storeSelect/storeSelect', { isShow: 1 }), picture('')] },
  ]
  // The answer has to be arranged before `walk` opens the page that asks for it.
  await sandbox('next', { path: '/corvel/decoration/*', end: { code: 200, message: '', data: { diypagePageDetailDTOList: modules } } })
  await walk('packageMall/pages/diyPage/diyPage?p=7', async ({ page }) => {
    // Playwright refuses to wait on several matches, so this also demands that just one of the two
    // pictures is drawn.
    await page.locator('#pair img').waitFor()
    await page.touchscreen.tap(80, 150)
    await page.waitForURL(/storeSelectApp/)
  })
})

it('hands the sign-in of a distributor to his pages, and shows it to nobody', () => walk('packageMall/pages/diyPage/diyPage?pageType=2', async customer => {
  await customer.taps('购物车')
  await customer.taps('一键登录')
  await customer.taps('佣金')
  await customer.comesTo('packageIndex/pages/web-view/web-view')
  // The dot asks for at least one character, as an empty token would be no sign-in.
  assert.match(await customer.page.locator('iframe').getAttribute('src'), /token=./)
  assert.doesNotMatch(customer.page.url(), /token/)
}, { simNumber: '13800000004' }))

it('the help button covers no arrow once a dialog has closed', () => walk('packageMall/pages/goodsDetail/goodsDetail?g=7014', async customer => {
  await customer.taps('暂不开启')
  await customer.sees('获取位置信息')
  await customer.pass(2000)
  const covered = await customer.page.evaluate(() => {
    const help = [...document.querySelectorAll('nav button')].find(({ textContent }) => textContent === '客服').getBoundingClientRect()
    return [...document.querySelectorAll('.detail .card button svg')].filter(icon => {
      const { top, bottom } = icon.getBoundingClientRect()
      // Only heights are compared. With the button from 600 to 640, an icon from 630 to 650 counts
      // as covered, one that starts at 640 doesn't.
      return bottom > help.top && top < help.bottom
    }).length
  })
  assert.equal(covered, 0)
}, { as: '13800000001' }))

import { it } from 'vitest'
import { sandbox, walk } from './customer.mjs'

it('takes taps on the place of a picture that is left out of two columns', async () => {
  const picture = (jumpUrl, more) => ({ picUrl: '/pictures/gift-tote.svg', jumpPageType: 1, jumpUrl, ...more })
  const modules = [{ moduleKey: 'pair', moduleCode: 'image', showType: 2, data: [picture('/packageIndex/pages/storeSelect/storeSelect', { isShow: 1 }), picture('')] }]
  await sandbox('next', { path: '/corvel/decoration/*', end: { code: 200, message: '', data: { diypagePageDetailDTOList: modules } } })
  await walk('packageMall/pages/diyPage/diyPage?p=7', async ({ page }) => {
    await page.locator('#pair img').waitFor()
    await page.touchscreen.tap(80, 150)
    await page.waitForURL(/storeSelectApp/)
  })
})

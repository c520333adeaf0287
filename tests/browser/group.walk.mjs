/*
 * Checks that floating buttons leave the contents of a goods page free, by asking the browser what
 * lies at a point or comparing edges. Both checks repeat until the layout settles or 15 seconds
 * are over.
 */
import { it } from 'vitest'
import { walk } from './customer.mjs'

it('leaves the buttons of a page free of the ones that float over it', () => walk('packageMall/pages/goodsDetail/goodsDetail?g=7008', async customer => {
  await customer.taps('下一步')
  await customer.sees('黄龙时代店')
  await customer.page.waitForFunction(() => {
    const hit = [...document.querySelectorAll('[aria-label^="去凑团"]')].map(button => {
      const { left, top, width, height } = button.getBoundingClientRect()
      // Probes towards the right end: at 80 px in a button 100 px wide.
      return document.elementFromPoint(left + width * 0.8, top + height / 2)
    })
    // Points off the screen give null, so one button in view is enough.
    return hit.some(element => element?.matches('[aria-label^="去凑团"]')) && !hit.some(element => element?.closest('nav'))
  }, undefined, { timeout: 15000 })
}, { permissions: { location: 'granted' } }))

it('leaves the words of a row free of them, too', () => walk('packageMall/pages/goodsDetail/goodsDetail?g=7010', async customer => {
  await customer.taps('暂不开启')
  const row = customer.page.getByText('2条评价')
  await customer.page.waitForFunction(words => {
    const [row, floating] = [words, document.querySelector('nav > div')].map(element => element.getBoundingClientRect())
    return row.right <= floating.left || row.bottom <= floating.top || row.top >= floating.bottom
  }, await row.elementHandle(), { timeout: 15000 })
}))

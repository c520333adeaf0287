/*
 * Checks how the app comes up and is delivered: its place on large screens, its history entries, a
 * start with missing browser functions and broken data, the headers, and a script that fails to
 * arrive. Each test opens the app through `walk`, and where it needs another start it prepares the
 * page first and then loads it again.
 */
import assert from 'node:assert/strict'
import { readFileSync } from 'node:fs'
import { it } from 'vitest'
import { served, walk } from './customer.mjs'

it('stands in its frame on a desktop and on a tablet', () => walk('', async ({ page }) => {
  for (const [width, height] of [[1440, 900], [820, 1180]]) {
    await page.setViewportSize({ width, height })
    await page.waitForFunction(() => document.querySelector('.phone').clientWidth === 390)
    const { x, y } = await page.locator('.phone').boundingBox()
    // The phone of 390 × 844 stands in the middle: at [525, 28] in a window of 1440 × 900, and at
    // [215, 168] in one of 820 × 1180.
    assert.deepEqual([x, y], [(width - 390) / 2, (height - 844) / 2])
  }
}))

it('stays on its page when the back key closes what lies over it, also after a reload', () => walk('pages/order/orderList/orderListApp', async customer => {
  await customer.taps('登录查看订单')
  await customer.sees('本机号码一键登录')
  // iPhones go back past entries that no tap has made
  const entries = await customer.page.evaluate(() => [history.state, history.length])
  assert.equal(entries[0], 2)
  await customer.page.goBack()
  await customer.shown('本机号码一键登录').waitFor({ state: 'detached' })
  await customer.page.waitForLoadState('networkidle')
  await customer.page.reload()
  await customer.sees('登录查看订单')
  // The back key has used up one entry, yet state and length must be as before it: the app has to
  // restore the entry without making the history longer.
  assert.deepEqual(await customer.page.evaluate(() => [history.state, history.length]), entries)
}))

it('starts over plain http from another device, whatever has become of its data', () => walk('', async customer => {
  await customer.sees('到店自取')
  await customer.page.waitForLoadState('networkidle')
  // browsers don't offer these on pages without https
  await customer.page.addInitScript(() => {
    for (const [owner, names] of [[Crypto, ['randomUUID', 'subtle']], [Navigator, ['clipboard', 'clearAppBadge', 'setAppBadge']]]) {
      for (const name of names) delete owner.prototype[name]
    }
    // A lone brace is unfinished JSON, so parsing any of these values throws.
    for (const key of ['app:deviceId', 'app:isLevelShowDot', 'app:userInfoData', 'app:privacyConsent', 'phone']) localStorage.setItem(key, '{')
    sessionStorage.setItem('page', '{')
  })
  // The changed query forces a real load. With a new hash alone the page would stay, and the init
  // script above would not run.
  await customer.page.goto(`${customer.page.url().split('#')[0]}?again#/pages/order/orderList/orderListApp`)
  await customer.taps('同意并继续')
  await customer.sees('登录查看订单')
}))

it('is served as README.md tells whoever serves it', () => walk('', async ({ page }) => {
  const read = path => page.evaluate(async path => Object.fromEntries((await fetch(path)).headers), path)
  const { 'content-security-policy': policy, 'cache-control': caching } = await read('/')
  // The line breaks on both sides demand that the README has the policy as a whole line, character
  // for character.
  assert.ok(readFileSync('README.md', 'utf8').includes(`\ncontent-security-policy: ${policy}\n`), policy)
  assert.equal(caching, 'no-cache')
  const script = await page.evaluate(() => document.querySelector('script[src]').src)
  // The start page is checked anew at each visit, while scripts may be kept for 31536000 seconds,
  // which is 365 days.
  assert.match((await read(script))['cache-control'], /max-age=31536000/)
}))

it('offers to load again when the code of the app has not come, and then opens the page of the link', () => walk('', async ({ page }) => {
  await page.waitForLoadState('networkidle')
  // Answers with an empty script only once, so that the tap on 重新加载 gets the real one.
  await page.route('**/assets/index-*.js', route => route.fulfill({ contentType: 'text/javascript', body: '' }), { times: 1 })
  await page.goto(`${served.address}/?again#/packageActivity/pages/vote/vote/vote?voteId=2`)
  await page.getByRole('button', { name: '重新加载' }).tap()
  await page.getByText('登录').first().waitFor()
  assert.match(page.url(), /vote\?voteId=2$/)
}))

import { spawnSync } from 'node:child_process'
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import process from 'node:process'
import { installPackages, root } from './install.mjs'

// Measures the medians of what customers notice, each with its limit. Run it on a machine that does nothing else.
installPackages()
const { build, createServer, preview } = await import('vite')
const { default: vue } = await import('@vitejs/plugin-vue')
const { openBrowser, openPhone } = await import('./browser.mjs')

const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]
const results = []
function tell(what, value, limit, unit) {
  results.push(value <= limit)
  console.log(`${value <= limit ? 'ok  ' : 'OVER'} ${what}: ${Number(value.toFixed(2))} ${unit} (at most ${limit})`)
}

// --- the cart's calculations, without a browser ---
const loader = await createServer({ server: { middlewareMode: true, ws: false }, appType: 'custom', logLevel: 'error' })
const { cartTimes } = await loader.ssrLoadModule('/scripts/bench/cart.ts')
const { change, growth } = cartTimes()
tell('a change in a cart of 60 lines, with the alternatives of one', change, 4, 'ms')
tell('120 lines in proportion to 60', growth, 2.5, 'times')
await loader.close()

// --- the built app, compared with an empty Vue page ---
// the dev servers have changed it
process.env.NODE_ENV = 'production'
spawnSync(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'error'], { stdio: 'inherit' })
const empty = mkdtempSync(path.join(tmpdir(), 'empty-'))
writeFileSync(path.join(empty, 'index.html'), '<!doctype html><div id="app"></div><script type="module" src="./main.js"></script>')
writeFileSync(path.join(empty, 'main.js'), 'import { createApp, h } from "vue"; createApp({ render: () => h("p", { class: "drawn" }, "x") }).mount("#app")')
await build({
  root: empty,
  configFile: false,
  logLevel: 'error',
  plugins: [vue()],
  resolve: { alias: { vue: path.join(root, 'node_modules/vue/dist/vue.runtime.esm-bundler.js') } },
  define: { __VUE_OPTIONS_API__: 'true', __VUE_PROD_DEVTOOLS__: 'false', __VUE_PROD_HYDRATION_MISMATCH_DETAILS__: 'false' },
})
const servers = [
  await preview({ preview: { port: 4299 }, logLevel: 'error' }),
  await preview({ root: empty, configFile: false, preview: { port: 4298 }, logLevel: 'error' }),
]
const [app, bare] = servers.map(server => server.resolvedUrls.local[0].replace(/\/$/, ''))
const browser = await openBrowser()

/** Opens an address on a new phone; returns the time until its first page was drawn, and the bytes loaded until then. */
async function open(address, drawn, slowdown = 4) {
  const context = await openPhone(browser, { scale: 1 })
  // the page reports the time itself, since asking it from outside would slow it down
  await context.addInitScript(selector => {
    const observer = new MutationObserver(() => {
      if (document.getElementById('launch') || !document.querySelector(selector)) return
      observer.disconnect()
      // right after this frame, before pictures and answers are handled
      requestAnimationFrame(() => scheduler.postTask(() => console.debug('drawn', performance.now()), { priority: 'user-blocking' }))
    })
    observer.observe(document, { childList: true, subtree: true })
  }, drawn)
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Network.enable')
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  let begun
  const loaded = []
  session.on('Network.requestWillBeSent', ({ timestamp }) => { begun ??= timestamp })
  session.on('Network.loadingFinished', ({ timestamp, encodedDataLength }) => loaded.push({ at: 1000 * (timestamp - begun), bytes: encodedDataLength }))
  const told = page.waitForEvent('console', message => message.text().startsWith('drawn '))
  await page.goto(address, { waitUntil: 'commit' })
  const time = Number((await told).text().slice('drawn '.length))
  // only what was loaded before the page was drawn
  const bytes = loaded.filter(({ at }) => at <= time).reduce((sum, one) => sum + one.bytes, 0)
  return { page, context, time, bytes }
}
/** Opens the addresses in turn, so that a busy moment of the machine affects all of them. */
async function times(pages, slowdown = 4, runs = 15) {
  const all = pages.map(() => [])
  for (let run = 0; run < runs; run++) {
    for (const [index, [address, drawn]] of pages.entries()) {
      const { context, time, bytes } = await open(address, drawn, slowdown)
      all[index].push({ time, bytes })
      await context.close()
    }
  }
  return all.map(taken => ({ time: median(taken.map(({ time }) => time)), bytes: median(taken.map(({ bytes }) => bytes)) }))
}

const [home, nothing] = await times([[app, '.order b'], [bare, '.drawn']], 1)
tell('compressed bytes until the first page is drawn', home.bytes / 1000, 95, 'KB')
tell('time to that page in proportion to an empty one', home.time / nothing.time, 2.4, 'times')

// --- the menu, with the CPU slowed down four times ---
const sandbox = (control, body = {}) =>
  fetch(`${app}/sandbox/${control}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
const menu = goods =>
  sandbox('next', { path: '/corvel/goods/getGoodsCategoryByShopCode/V2', times: 99, end: { code: 200, message: '', data: largeMenu(goods) } })
const address = `${app}/#/packageOrder/pages/goodsList/goodsList?shopSn=310038883`

function largeMenu(count) {
  const goodsCategoryDTOList = Array.from({ length: 30 }, (_, id) => ({
    id,
    categoryName: `分类${id}`,
    groupBigPic: '/pictures/icon-milk.svg',
    goodsDetailList: Array.from({ length: count / 30 }, (_, index) => ({
      id: id * 1000 + index + 1,
      goodsName: `商品${id}-${index}`,
      goodsPictureUrlList: ['/pictures/drink-milk.svg'],
      defaultPrice: '8.80',
      hasSpec: 0,
      goodsStock: 99,
      marketFullMinusActivityList:
        index % 3 ? [] : [{ activityId: 1, goodsMark: '2件8折', fullMinusActivityType: 1, fullMinusType: 1, fullMinusCount: 2, fullMinusDiscount: 0.8 }],
    })),
  }))
  return { goodsCategoryDTOList, shopCode: '8883', shopId: 1 }
}

await menu(60)
const [small] = await times([[address, 'article']])
await sandbox('reset')
await menu(1200)
const [large] = await times([[address, 'article']])
tell('a menu of 1,200 goods in proportion to one of 60', large.time / small.time, 2, 'times')

const { page, context } = await open(address, 'article')
const taps = await page.evaluate(async () => {
  const wait = ms => new Promise(resolve => setTimeout(resolve, ms))
  const pane = document.querySelector('.menu-panes')
  // adds goods from top to bottom until the cart has 60 lines
  const added = new Set()
  while (added.size < 60) {
    for (const button of document.querySelectorAll('.add')) {
      if (added.size >= 60 || added.has(button.ariaLabel)) continue
      added.add(button.ariaLabel)
      button.click()
    }
    pane.scrollTop += 400
    await wait(60)
  }
  const painted = []
  for (let tap = 0; tap < 15; tap++) {
    const plus = [...document.querySelectorAll('.goods .plus')].at(0) ?? document.querySelector('.add')
    const start = performance.now()
    plus.click()
    await new Promise(resolve =>
      requestAnimationFrame(() => {
        const channel = new MessageChannel()
        channel.port1.onmessage = resolve
        channel.port2.postMessage(0)
      }),
    )
    painted.push(performance.now() - start)
    await wait(80)
  }
  return painted
})
tell('a tap on "+" with 60 lines in the cart, until it is painted', median(taps), 50, 'ms')

const waits = await page.evaluate(async () => {
  const pane = document.querySelector('.menu-panes')
  const longest = []
  for (let scroll = 0; scroll < 5; scroll++) {
    let worst = 0
    for (pane.scrollTop = 0; pane.scrollTop + pane.clientHeight < pane.scrollHeight - 1; pane.scrollTop += 200) {
      const start = performance.now()
      await new Promise(requestAnimationFrame)
      worst = Math.max(worst, performance.now() - start)
    }
    longest.push(worst)
  }
  return longest
})
tell('the longest wait for a frame while scrolling through the whole menu', median(waits), 75, 'ms')
await context.close()

// --- the menu over a mobile network, with the CPU slowed down four times ---
/** how much later an answer comes (ms), and bytes a second */
const mobile = { offline: false, latency: 165, downloadThroughput: 1_000_000, uploadThroughput: 170_000 }
const [key, cert] = ['key.pem', 'cert.pem'].map(file => path.join(empty, file))
// browsers speak HTTP/2 only to a server with a certificate
spawnSync('openssl', ['req', '-x509', '-newkey', 'rsa:2048', '-nodes', '-subj', '/CN=localhost', '-keyout', key, '-out', cert])
const secure = await preview({ preview: { port: 4297, https: { key: readFileSync(key), cert: readFileSync(cert) } }, logLevel: 'error' })
servers.push(secure)

const over4G = secure.resolvedUrls.local[0]
const anyPhone = await openPhone(browser)
// this server has a back end of its own
const member = await (await anyPhone.request.post(`${over4G}sandbox/login`, { data: { mobile: '13800000001' } })).json()
await anyPhone.close()

/** ms from the tap on the home tab, as soon as it can be read, to the goods of the nearest store */
async function firstOrder() {
  const phone = await openPhone(browser, { scale: 1, stored: { ...member, locationAuth: 1, latitude: 30.25961, longitude: 120.13026 } })
  const page = await phone.newPage()
  const session = await phone.newCDPSession(page)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', mobile)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.goto(over4G)
  await page.waitForSelector('.order b')
  const time = await page.evaluate(() => new Promise(resolve => {
    const start = performance.now()
    const look = () => document.querySelector('.menu-panes .goods article') ? resolve(performance.now() - start) : requestAnimationFrame(look)
    document.querySelector('.order b').click()
    look()
  }))
  await phone.close()
  return time
}
const firstOrders = []
for (let run = 0; run < 5; run++) firstOrders.push(await firstOrder())
tell('from a tap on "到店自取" to the goods, over 4G and HTTP/2', median(firstOrders) / 1000, 4, 's')

// --- all pages, from the tap that opens them to their content ---
/** these draw nothing */
const blank = ['packageMy/pages/my-gift/my-gift', 'packageMy/pages/vitalityPoint/vitalityPoint', 'packageIndex/pages/kvoInternalWebWiew/kvoInternalWebWiew']
const routes = readdirSync('src', { recursive: true })
  .flatMap(file => file.match(/^((?:package\w+\/)?pages\/.*\/[a-z][^/]*)\.vue$/)?.[1] ?? [])
  .filter(route => route !== 'pages/index/index/index' && !blank.includes(route))
await sandbox('reset')
const tokens = await (await sandbox('login', { mobile: '13800000001' })).json()

/** ms until something other than a skeleton is drawn; 0 for a page that only opens another one */
async function wait(route) {
  const phone = await openPhone(browser, { scale: 1, stored: { ...tokens, locationAuth: 1, latitude: 30.25961, longitude: 120.13026 } })
  const page = await phone.newPage()
  await page.goto(app)
  await page.waitForSelector('.order b')
  // by then the code of pages in `leadsTo` has been loaded, as before a real tap
  await page.waitForTimeout(500)
  await (await phone.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const time = await page.evaluate(route => new Promise(resolve => {
    const start = performance.now()
    const look = () => {
      const time = performance.now() - start
      const body = document.querySelector(`[data-route="${route}"] .stack-page__body`)
      if (body?.querySelector(':scope > * *') && !body.querySelector('.skeleton')) resolve(time)
      else if (time > 3000 && document.querySelector('.stack-page:not([inert])').dataset.route !== route) resolve(0)
      else if (time > 15000) resolve(time)
      else requestAnimationFrame(look)
    }
    location.hash = `/${route}?shopSn=310038883&orderNo=1&pageCid=301`
    requestAnimationFrame(look)
  }), route)
  await phone.close()
  return time
}

const once = []
for (const route of routes) once.push({ route, time: await wait(route) })
const slowest = []
for (const { route, time } of once.toSorted((a, b) => b.time - a.time).slice(0, 5))
  slowest.push({ route, time: median([time, await wait(route), await wait(route)]) })
slowest.sort((a, b) => b.time - a.time)
tell(`from a tap to the content of the slowest of ${routes.length} pages`, slowest[0].time, 1000, 'ms')
console.log(slowest.slice(0, 3).map(({ route, time }) => `       ${Math.round(time)} ms ${route}`).join('\n'))

await browser.close()
for (const server of servers) server.httpServer.close()
rmSync(empty, { recursive: true })
process.exit(results.every(Boolean) ? 0 : 1)

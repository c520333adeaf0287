/*
 * Takes screenshots of the named routes at phone size. Once the options are read, it installs
 * packages, starts a dev server unless `--server` names one, and opens a browser that all routes
 * share. For each route it resets the sandbox, signs in if asked to, sets up failures, opens a new
 * phone, taps, scrolls and saves the picture. Errors and warnings of the page go to the console.
 */
import { mkdir } from 'node:fs/promises'
import process from 'node:process'
import { installPackages, readOptions } from './install.mjs'

const { values, positionals } = readOptions({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    phone: { type: 'string' },
    stored: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    fail: { type: 'string', multiple: true, default: [] },
    scroll: { type: 'string' },
    full: { type: 'boolean' },
    wait: { type: 'string', default: '1200' },
    out: { type: 'string' },
    server: { type: 'string' },
    help: { type: 'boolean' },
  },
})

if (values.help || !positionals.length) {
  console.log(`Saves pictures of pages at phone size in the folder pictures/.

  npm run picture -- <route or route?query> … [--as 13800000001] [--tap 文字] …

  --as       the member who is signed in
  --tap      taps what says this, one after the other, before the picture is taken
  --fail     lets a path of the back end fail, "/corvel/store/*" for example; "path=none" gives no answer
  --scroll   px to scroll down
  --full     the whole page, however long it is
  --stored   JSON: keys of the phone's store
  --phone    JSON: what the phone knows of itself, see src/simulated/phone.ts
  --wait     ms before the picture
  --out      name of the picture
  --server   address of an app that runs already`)
  process.exit()
}

installPackages()
/**
 * Imported only now, since `browser.mjs` needs playwright-core, which `installPackages` may just
 * have brought.
 */
const { openBrowser, openPhone, PHONE } = await import('./browser.mjs')
const server = values.server ? undefined : await (await import('vite')).createServer({ server: { port: 5199 }, logLevel: 'error' })
await server?.listen()
/**
 * The dev server's own address ends with a slash, which would double before `/sandbox` and `/#`.
 */
const address = values.server ?? server.resolvedUrls.local[0].replace(/\/$/, '')
const post = (path, body) =>
  fetch(`${address}/sandbox/${path}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body ?? {}) }).then(answer =>
    answer.json(),
  )

await mkdir('pictures', { recursive: true })
const browser = await openBrowser()
for (const route of positionals) {
  // Comes before signing in and the failures, so that both are set up on the fresh state of this
  // route.
  await post('reset')
  const session = values.as ? await post('login', { mobile: values.as }) : {}
  const member = values.as ? { userIDs: values.as, userInfoData: { mobile: values.as }, isAuth: true } : {}
  for (const one of values.fail) {
    const [path, kind] = one.split('=')
    await post('next', { path, end: kind || { code: 500, message: '系统繁忙，请稍后重试' }, times: 99 })
  }
  // Later keys win, so `--stored` can override the session and the member.
  const context = await openPhone(browser, { stored: { ...session, ...member, ...JSON.parse(values.stored ?? '{}') }, phone: JSON.parse(values.phone ?? '{}') })
  const page = await context.newPage()
  page.on('pageerror', error => console.log('error:', error.message))
  page.on('console', message => ['error', 'warning'].includes(message.type()) && console.log(`${message.type()}:`, message.text()))
  await page.goto(`${address}/#/${route}`)
  // the first page takes long, as its code is still being built
  await page.locator('#launch').waitFor({ state: 'detached', timeout: 60_000 })
  await page.waitForTimeout(Number(values.wait))
  for (const text of values.tap) {
    // Taps the last match, by text or label. If that fails within 5 seconds, only the first line
    // of the error is printed, and the picture is still taken.
    await page.getByText(text).or(page.getByLabel(text)).last().click({ timeout: 5000 }).catch(error => console.log(error.message.split('\n')[0]))
    await page.waitForTimeout(900)
  }
  if (values.scroll) {
    await page.locator('[data-page]:visible').last().evaluate((element, top) => element.scrollTo(0, top), Number(values.scroll))
    await page.waitForTimeout(600)
  }
  if (values.full) {
    // The page scrolls inside an element, so the screen itself has to grow: with 2000 px of
    // content in 800 visible ones, `hidden` is 1200 and the new height 844 + 1200 = 2044.
    const hidden = await page.locator('[data-page]:visible').last().evaluate(element => element.scrollHeight - element.clientHeight)
    await page.setViewportSize({ ...PHONE, height: PHONE.height + hidden })
    await page.waitForTimeout(600)
  }
  const name = values.out?.replace(/\.png$/, '') ?? route.split('?')[0].split('/').at(-1)
  await page.screenshot({ path: `pictures/${name}.png` })
  console.log(`pictures/${name}.png`)
  await context.close()
}
await browser.close()
await server?.close()
process.exit()

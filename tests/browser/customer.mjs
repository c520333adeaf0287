import assert from 'node:assert/strict'
import process from 'node:process'
import axe from 'axe-core'
import { preview } from 'vite'
import { afterAll, beforeAll, beforeEach, expect, inject } from 'vitest'
import { openBrowser, openPhone } from '../../scripts/browser.mjs'

/** ms that a customer waits for something, enough for a busy machine */
const PATIENCE = 30000

/** The build to test; a test file can set its own folder. */
export const served = { folder: 'dist', address: '' }
let server, browser

/** The app's files that the server has lost on the way, each once: cut short or refused in turn. Undefined: it loses none. */
export const line = { lost: undefined }
const badLine = {
  name: 'bad-line',
  configurePreviewServer: ({ middlewares }) => void middlewares.use(({ url }, response, next) => {
    const { lost } = line
    if (!lost || !url.startsWith('/assets/') || lost.has(url)) return next()
    lost.add(url)
    response.removeHeader('cache-control')
    if (lost.size % 2) return response.writeHead(503).end()
    response.writeHead(200, { 'content-type': url.endsWith('.css') ? 'text/css' : 'text/javascript', 'content-length': 9999 })
    response.write('/*', () => response.destroy())
  }),
}

beforeAll(async () => {
  // while this is set, the preview has no sandbox
  delete process.env.VITEST
  server = await preview({ build: { outDir: served.folder }, preview: { port: 4399 }, logLevel: 'error', plugins: [badLine] })
  served.address = server.resolvedUrls.local[0].replace(/\/$/, '')
  browser = await openBrowser(inject('oldest'))
})

/** Noon at the stores today, when all of them are open. */
const noon = Date.parse(`${new Date(Date.now() + 8 * 3600000).toISOString().slice(0, 10)}T12:00:00+08:00`)

beforeEach(() => sandbox('reset', { now: noon }))

afterAll(async () => {
  await browser?.close()
  await server?.close()
})

/** A customer, who reads the texts on the phone and taps them. */
class Customer {
  /** requests without an answer yet */
  underway = new Set()

  constructor(page) {
    this.page = page
    page.on('request', request => this.underway.add(request))
    for (const end of ['requestfinished', 'requestfailed']) page.on(end, request => this.underway.delete(request))
  }

  /** Lets time pass for the phone and the back end, once all requests are answered. */
  async pass(ms) {
    while (this.underway.size) await this.page.waitForTimeout(10)
    await Promise.all([this.page.clock.runFor(ms), sandbox('clock', { advance: ms })])
  }

  shown(text) {
    const phone = this.page.locator('.phone')
    return phone.getByText(text).or(phone.getByLabel(text)).filter({ visible: true }).last()
  }

  async sees(text) { if (!await this.seesWithin(10000, text)) await this.shown(text).waitFor({ timeout: PATIENCE }) }

  async taps(text, timeout = PATIENCE) {
    const target = this.shown(text)
    await target.waitFor({ timeout })
    await this.rests()
    await target.tap({ timeout })
  }

  async comesTo(route) { await this.page.waitForURL(url => url.hash.startsWith(`#/${route}`), { timeout: PATIENCE }) }

  /** Waits until no page slides: a tap would otherwise miss its target, or meet the button beside it. */
  async rests() { await this.page.locator('.page-enter-active').first().waitFor({ state: 'detached', timeout: PATIENCE }) }

  /** Whether a text appears within `ms` of the phone's time. */
  async seesWithin(ms, text) {
    for (let waited = 0; waited <= ms; waited += 250) {
      if (await this.shown(text).isVisible()) return true
      await this.pass(250)
    }
    return false
  }

  /** Taps until `next` appears; after a failure, taps the button to try again if there is one. */
  async insists(text, next) {
    for (let tries = 0; tries < 12; tries++) {
      const again = /^重新(?:加载|计算)$/
      await this.taps(await this.shown(again).isVisible() ? again : text, 2000).catch(() => {})
      // buttons ignore a second tap for that long
      if (await this.seesWithin(2500, next)) return
    }
    throw new Error(`“${text}” never led to “${next}”`)
  }

  /** Checks the current screen with axe-core: names, roles and contrast. */
  async isForAll() {
    if (!await this.page.evaluate('"axe" in window')) await this.page.evaluate(axe.source)
    // what fades has too little contrast: nothing may begin to, and what does must have ended
    const still = await this.page.addStyleTag({ content: '* { transition: none !important }' })
    const faults = await this.page.evaluate(async () => {
      await Promise.all(
        document
          .getAnimations()
          .filter(({ effect }) => Number.isFinite(effect.getComputedTiming().endTime))
          .map(({ finished }) => finished.catch(() => {})),
      )
      const { violations } = await window.axe.run('.desk', { resultTypes: ['violations'], rules: { 'heading-order': { enabled: false } } })
      return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
    })
    await still.evaluate(style => style.remove())
    assert.deepEqual(faults, [])
  }

  async picture(name) { await this.page.screenshot({ path: `pictures/${name}.png` }) }
}

/** Calls a control of the sandbox. */
export function sandbox(path, body = {}) {
  return fetch(`${served.address}/sandbox/${path}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
}

/** Sends a request to the back end in the name of a member. */
export async function ask(mobile, path, body) {
  const { java_token: token } = await (await sandbox('login', { mobile })).json()
  const answer = await fetch(`${served.address}${path}`, { method: 'POST', headers: { 'content-type': 'application/json', token }, body: JSON.stringify(body) })
  return (await answer.json()).data
}

/**
 * Opens the built app on a new phone, signed in `as` a member, and runs a story. `shell`: a phone object for the window.
 * Fails on logged errors and failed requests, and then leaves a picture in `pictures`.
 */
export async function walk(route, story, { as, shell, ...phone } = {}) {
  const stored = as ? await (await sandbox('login', { mobile: as })).json() : {}
  const context = await openPhone(browser, { phone, stored })
  if (shell) await context.addInitScript(shell)
  const page = await context.newPage()
  const troubles = []
  const trouble = (what, url) => { if (!line.lost?.has(url.replace(served.address, ''))) troubles.push(`${what} ${url}`) }
  page.on('pageerror', error => troubles.push(error.message))
  page.on('console', message => message.type() === 'error' && trouble(message.text(), message.location().url))
  page.on('requestfailed', request => {
    // requests are aborted when a page closes
    if (request.failure()?.errorText !== 'net::ERR_ABORTED') trouble(request.failure()?.errorText, request.url())
  })
  page.on('response', response => response.status() >= 400 && trouble(response.status(), response.url()))
  const customer = new Customer(page)
  await page.clock.install({ time: noon })
  try {
    await page.goto(`${served.address}/#/${route}`)
    await story(customer)
    assert.deepEqual(troubles, [])
  } catch (error) {
    const words = await page.evaluate('document.body.innerText').catch(() => 'nothing')
    error.message += `\nThe screen says: ${words.replace(/\s+/g, ' ')}`
    await customer.picture(`failed-${expect.getState().currentTestName.replace(/\W+/g, '-')}`)
    throw error
  } finally {
    line.lost = undefined
    await context.close()
  }
}

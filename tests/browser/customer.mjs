import assert from 'node:assert/strict'
import process from 'node:process'
import { preview } from 'vite'
import { afterAll, beforeAll } from 'vitest'
import { openBrowser, openPhone } from '../../scripts/browser.mjs'

let server, address, browser

beforeAll(async () => {
  // the back end is left out while this is set
  delete process.env.VITEST
  server = await preview({ preview: { port: 4399 }, logLevel: 'error' })
  address = server.resolvedUrls.local[0].replace(/\/$/, '')
  browser = await openBrowser()
})

afterAll(async () => {
  await browser?.close()
  await server?.close()
})

/** A customer, who reads what the phone shows and taps on what it says. */
class Customer {
  constructor(page) { this.page = page }

  shown(text) { return this.page.getByText(text).or(this.page.getByLabel(text)).filter({ visible: true }).last() }
  async sees(text) { await this.shown(text).waitFor({ timeout: 15000 }) }
  async taps(text) { await this.shown(text).tap({ timeout: 15000 }) }
  async comesTo(route) { await this.page.waitForURL(url => url.hash.startsWith(`#/${route}`), { timeout: 15000 }) }
  async picture(name) { await this.page.screenshot({ path: `pictures/${name}.png` }) }
}

/** Opens the built app on a new phone and lets a customer live through the story. No error may be logged and no request fail meanwhile. */
export async function walk(route, story) {
  const context = await openPhone(browser)
  const page = await context.newPage()
  const troubles = []
  page.on('pageerror', error => troubles.push(error.message))
  page.on('console', message => message.type() === 'error' && troubles.push(message.text()))
  page.on('requestfailed', request => troubles.push(`${request.url()} ${request.failure()?.errorText}`))
  page.on('response', response => response.status() >= 400 && troubles.push(`${response.url()} ${response.status()}`))
  const customer = new Customer(page)
  try {
    await page.goto(`${address}/#/${route}`)
    await story(customer)
    assert.deepEqual(troubles, [])
  } catch (error) {
    await customer.picture('failed-walk')
    throw error
  } finally {
    await context.close()
  }
}

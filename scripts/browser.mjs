import { chromium } from 'playwright-core'
import { findChromium } from './install.mjs'

/** A phone of 390 by 844 points. */
export const PHONE = { width: 390, height: 844 }

export async function openBrowser() {
  return chromium.launch({ executablePath: await findChromium() })
}

/** A phone with the app's data as given: keys of its store, and what it knows of itself; its owner has agreed to the privacy policy unless that is said. It opens its first page as the app itself would, whichever it is. */
export async function openPhone(browser, { stored = {}, phone: { privacyAgreed = true, ...phone } = {}, scale = 2 } = {}) {
  const context = await browser.newContext({ viewport: PHONE, deviceScaleFactor: scale, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  await context.addInitScript(({ stored, phone }) => {
    if (localStorage.getItem('phone')) return
    localStorage.setItem('phone', JSON.stringify({ termsAccepted: true, permissions: { location: 'granted', phone: 'granted', camera: 'granted', album: 'granted', notification: 'granted' }, ...phone }))
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(`app:${key}`, JSON.stringify(value))
    sessionStorage.setItem('page', JSON.stringify({ address: location.hash }))
  }, { stored: { ...privacyAgreed && { privacyConsent: true }, ...stored }, phone })
  return context
}

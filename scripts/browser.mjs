import { chromium } from 'playwright-core'
import { findChromium, oldestChromium } from './install.mjs'

/** The screen of a phone in CSS pixels. */
export const PHONE = { width: 390, height: 844 }

/** It comes without a library for graphics. */
const FOR_OLDEST = ['--disable-gpu', '--disable-software-rasterizer']

/** `oldest`: the oldest Chromium that the app supports */
export async function openBrowser(oldest = false) {
  return chromium.launch({ executablePath: oldest ? oldestChromium() : await findChromium(), args: oldest ? FOR_OLDEST : [] })
}

/** Opens a phone with this data. `stored`: keys of the phone's store; `phone`: state of the simulated phone, by default with consent to the privacy policy. */
export async function openPhone(browser, { stored = {}, phone: { privacyAgreed = true, ...phone } = {}, scale = 2 } = {}) {
  const context = await browser.newContext({
    viewport: PHONE,
    deviceScaleFactor: scale,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    ignoreHTTPSErrors: true,
  })
  await context.addInitScript(({ stored, phone }) => {
    if (localStorage.getItem('phone')) return
    localStorage.setItem(
      'phone',
      JSON.stringify({
        termsAccepted: true,
        permissions: { location: 'granted', phone: 'granted', camera: 'granted', album: 'granted', notification: 'granted' },
        ...phone,
      }),
    )
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(`app:${key}`, JSON.stringify(value))
    sessionStorage.setItem('page', JSON.stringify({ address: location.hash }))
  }, { stored: { ...privacyAgreed && { privacyConsent: true }, ...stored }, phone })
  return context
}

import type { Form } from '@sandbox/forms'
import type { Route } from '@/pageTable'
import type { QueryInput } from '@/shell/route'
import type { PhoneState } from '@/simulated/phone'
import type { Stored } from '@/stored'
import { control } from '@sandbox/control'
import { contradictions } from '@sandbox/demand'
import { app as backEnd, listen } from '@sandbox/index'
import { afterEach, beforeEach, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { followPhone, start } from '@/app'
import { chainTime, timeOf } from '@/common/date'
import { forgetAttempt } from '@/common/oneClick'
import { installComponents } from '@/components'
import { purse } from '@/features/member/purse'
import { resetGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { setDrawing } from '@/shell/canvas'
import { setClock } from '@/shell/clock'
import { clearMessages } from '@/shell/messages'
import { setNetwork } from '@/shell/network'
import Phone from '@/shell/Phone.vue'
import { toQuery } from '@/shell/route'
import { setSockets } from '@/shell/socket'
import { clearStack } from '@/shell/stack'
import { endPush, newPhone, simulated } from '@/simulated/phone'
import Surroundings from '@/simulated/Surroundings.vue'

interface Start {
  /** mobile number of the member who is signed in; nobody without one */
  as?: string
  query?: QueryInput
  phone?: Partial<PhoneState>
  /** what the phone's store holds already */
  stored?: Partial<Stored>
}

let close: (() => void) | undefined

/** Starts the whole app against the in-process back end, as a customer opens it on this page. */
export async function openApp(route: Route, { as, query, phone, stored = {} }: Start = {}) {
  close?.()
  control.reset()
  control.vary(process.env.FORM as Form)
  setNetwork((url, init) => backEnd.request(url, init))
  // the test's window has no canvas
  setDrawing(async file => file)
  setSockets((url, { opened, message, closed }) => {
    const end = listen(url.split('?')[1]!, message)
    queueMicrotask(() => end ? opened?.() : closed?.())
    return end ?? (() => {})
  })
  Object.assign(simulated, newPhone(), { termsAccepted: true }, phone)
  shell.agreePrivacy()
  if (as) shell.storage.setAll(control.login(as))
  shell.storage.setAll(stored)

  const root = document.createElement('div')
  document.body.append(root)
  const app = createApp(Phone, { around: Surroundings })
  installComponents(app)
  app.mount(root)
  const leavePhone = followPhone()
  close = () => {
    close = undefined
    leavePhone()
    endPush()
    shell.running.front = true
    clearStack()
    clearMessages()
    app.unmount()
    root.remove()
    shell.storage.clear()
    resetGlobalData()
    setClock()
    forgetAttempt()
    for (const holding of [purse.account, purse.sums, purse.standing]) holding.forget()
    // what was still to be sent goes nowhere
    setNetwork(() => new Promise(() => {}))
    const [wrong] = contradictions.splice(0)
    if (wrong) throw new Error(`The app has sent what contradicts itself: ${wrong}`)
  }
  await start(route, toQuery(query))
  return customer
}

/** Ends the app; a test file that used it closes it after each test. */
export function closeApp(): void { close?.() }

/** The moment at which it is HH:mm at the chain's stores, today or some days later. */
export const at = (time: string, days = 0): number => timeOf(`${chainTime(Date.now()).format('YYYY-MM-DD')} ${time}`) + days * 86400000

/** The stories of this file begin at noon, when every store is open, and `wait` moves their time on. */
export function startAtNoon(): void {
  beforeEach(() => { vi.useFakeTimers({ now: at('12:00') }) })
  afterEach(() => {
    closeApp()
    vi.useRealTimers()
  })
}

/** Time passes for the phone and for the back end. */
export const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Not hidden itself, nor a page below the one on top, nor going away; whatever lies in it shares that. What is held or lies behind a sheet can be read. */
const shown = (element: Element) => (element as HTMLElement).style?.display !== 'none' && !element.classList.value.includes('leave-active') && (!element.matches('.stack-page') || (element as HTMLElement).dataset.route === customer.at())

const said = (text: string | null) => (text ?? '').replace(/\s+/g, ' ').trim()

/** The innermost element that says just this, else the innermost that contains it; what lies on top comes last. */
function find(text: string): HTMLElement | undefined {
  let exact: HTMLElement | undefined
  let containing: HTMLElement | undefined
  const look = (element: Element) => {
    if (!shown(element) || element.hasAttribute('inert')) return
    const label = element.getAttribute('aria-label')
    const words = element.textContent ?? ''
    const own = said(label ?? words)
    if (own === text) exact = element as HTMLElement
    if (own.includes(text) && ![...element.children].some(child => (child.textContent ?? '').includes(text))) containing = element as HTMLElement
    for (const child of element.children) look(child)
  }
  for (const child of document.querySelector('.phone')?.children ?? []) look(child)
  return exact ?? containing
}

async function until<T>(what: string, look: () => T | undefined | false): Promise<T> {
  for (let tries = 0; tries < 200; tries++) {
    const found = look()
    if (found) return found
    // code that is on its way has arrived when time goes on
    await vi.dynamicImportSettled()
    await wait(10 + tries)
  }
  throw new Error(`${what}\n${customer.text()}`)
}

/** What the app does over a while, with the time that it takes: a test that awaits it otherwise stands still. */
export async function ended<T>(deed: Promise<T>): Promise<T> {
  let over = false
  const end = () => { over = true }
  deed.then(end, end)
  await until('it never came to an end', () => over)
  return deed
}

/** A customer, who reads what the phone shows and taps on what it says. */
export const customer = {
  /** everything that can be read at this moment */
  text(): string {
    // words within a line belong together, blocks don't
    const inline = /^(?:[BIS]|EM|SMALL|SPAN|STRONG)$/
    const read = (node: Node): string => {
      if (!(node instanceof Element)) return node.nodeType === Node.TEXT_NODE ? node.textContent ?? '' : ''
      const words = shown(node) ? [...node.childNodes].map(read).join('') : ''
      return inline.test(node.tagName) ? words : ` ${words} `
    }
    return read(document.querySelector('.phone')!).replace(/\s+/g, ' ').trim()
  },
  async sees(text: string): Promise<void> { await until(`never saw “${text}”`, () => customer.text().includes(text)) },
  async seesNo(text: string): Promise<void> { await until(`still sees “${text}”`, () => !customer.text().includes(text)) },
  /** `times`: an impatient finger is faster than the page */
  async taps(text: string, times = 1): Promise<void> {
    const element = await until(`nothing to tap says “${text}”`, () => find(text))
    for (let tap = 0; tap < times; tap++) element.click()
    await nextTick()
  },
  async types(placeholder: string, text: string): Promise<void> {
    const field = await until(`no field “${placeholder}”`, () => [...document.querySelectorAll<HTMLInputElement>(`.phone [placeholder="${placeholder}"]`)].findLast(field => !field.closest('[inert], .page-leave-active')))
    field.value = text
    field.dispatchEvent(new Event('input', { bubbles: true }))
    await nextTick()
  },
  /** the route on top */
  at(): string { return shell.pages().at(-1)?.route ?? '' },
  async comesTo(route: string): Promise<void> { await until(`never came to ${route}, is at ${customer.at()}`, () => customer.at() === route) },
}

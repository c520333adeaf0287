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
  /** mobile number of the signed-in member; by default nobody is signed in */
  as?: string
  query?: QueryInput
  phone?: Partial<PhoneState>
  /** the content of the phone's store */
  stored?: Partial<Stored>
}

let close: (() => void) | undefined

/** Starts the whole app with this page, against the sandbox in the same process. */
export async function openApp(route: Route, { as, query, phone, stored = {} }: Start = {}) {
  close?.()
  control.reset()
  control.vary(process.env.FORM as Form)
  setNetwork((url, init) => backEnd.request(url, init))
  // there is no canvas in tests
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
    // requests of the closed app get no answer
    setNetwork(() => new Promise(() => {}))
    const [wrong] = contradictions.splice(0)
    if (wrong) throw new Error(`The app has sent what contradicts itself: ${wrong}`)
  }
  // as after a reload, so that the stored order type holds
  await start(route, toQuery(query), true)
  return customer
}

/** Ends the app; called after each test of a file that uses it. */
export function closeApp(): void { close?.() }

/** The phone of somebody who has let the app find him, and is in Shanghai by now. */
export const inShanghai = (): Partial<PhoneState> =>
  ({ position: { latitude: 31.23037, longitude: 121.4737 }, permissions: { ...newPhone().permissions, location: 'granted' } })

/** The moment when it is HH:mm at the stores, today or `days` later. */
export const at = (time: string, days = 0): number => timeOf(`${chainTime(Date.now()).format('YYYY-MM-DD')} ${time}`) + days * 86400000

/** Starts each test of a file at noon, when all stores are open, with a new sandbox; `wait` then moves the time. */
export function startAtNoon(): void {
  beforeEach(() => {
    vi.useFakeTimers({ now: at('12:00') })
    control.reset()
  })
  afterEach(() => {
    closeApp()
    vi.useRealTimers()
  })
}

/** Lets time pass for the phone and the back end. */
export const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Whether an element itself is visible; its parents must be checked, too. Elements behind a sheet or on a held page count as visible. */
const shown = (element: Element) =>
  (element as HTMLElement).style?.display !== 'none'
  && !element.classList.value.includes('leave-active')
  && (!element.matches('.stack-page') || (element as HTMLElement).dataset.route === customer.at())

const said = (text: string | null) => (text ?? '').replace(/\s+/g, ' ').trim()

/** The innermost element with exactly this text, else the innermost one that contains it; the last one if there are several. */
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
    // waits for code that is being loaded
    await vi.dynamicImportSettled()
    await wait(10 + tries)
  }
  throw new Error(`${what}, is at ${customer.at()}\n${customer.text()}`)
}

/** Waits for a promise and lets time pass meanwhile; a plain `await` would stop the time. */
export async function ended<T>(deed: Promise<T>): Promise<T> {
  let over = false
  const end = () => { over = true }
  deed.then(end, end)
  await until('it never came to an end', () => over)
  return deed
}

/** A customer, who reads the texts on the phone and taps them. */
export const customer = {
  /** all visible text */
  text(): string {
    // inline elements are joined, blocks are separated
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
  /** `times`: taps faster than the page can react */
  async taps(text: string, times = 1): Promise<void> {
    const element = await until(`nothing to tap says “${text}”`, () => find(text))
    for (let tap = 0; tap < times; tap++) element.click()
    await nextTick()
  },
  async types(placeholder: string, text: string): Promise<void> {
    const field = await until(`no field “${placeholder}”`, () =>
      [...document.querySelectorAll<HTMLInputElement>(`.phone [placeholder="${placeholder}"]`)].findLast(
        field => !field.closest('[inert], .page-leave-active'),
      ))
    field.value = text
    field.dispatchEvent(new Event('input', { bubbles: true }))
    await nextTick()
  },
  /** route of the page on top */
  at(): string { return shell.pages().at(-1)?.route ?? '' },
  async comesTo(route: string): Promise<void> { await until(`never came to ${route}`, () => customer.at() === route) },
}

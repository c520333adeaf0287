import type { Component } from 'vue'
import type { IconName } from '@/styles/icons'
import { computed, reactive, shallowRef, toRaw } from 'vue'
import { prompt } from './privacy'

export interface ToastOptions {
  /** drawn above the text */
  icon?: 'success' | 'error' | 'points'
  /** ms */
  duration?: number
  /** keeps taps from the page while it is shown */
  mask?: boolean
}

export interface ModalOptions {
  /** above the title, in a circle */
  icon?: IconName
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** false: only the confirm button */
  showCancel?: boolean
}

/** A question that the phone itself asks, in a sheet: a permission, a payment, an account. */
export interface Question<T = unknown> {
  title: string
  picture?: string
  text?: string
  /** lines of name and value, such as amount and payee */
  rows?: [name: string, value: string][]
  /** the last one is taken by the back key */
  choices: { text: string, value: T, kind?: 'primary' | 'danger' }[]
  /** draws the question in place of the usual sheet; gets the question and answers it */
  screen?: Component
}

interface Messages {
  toast?: ToastOptions & { text: string, key: number }
  modal?: ModalOptions & { asker: unknown, answer: (confirmed?: boolean) => void }
  /** covers of pages, each removed by the request that put it there; `asker`: its page */
  blocks: { title: string, asker: unknown }[]
  question?: Question & { answer: (value: unknown) => void }
}

/** All that lies over the pages; drawn by `MessageLayer.vue`. */
export const messages = reactive<Messages>({ blocks: [] })

let toastCount = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** what the page has begun to show in the last second */
let onPage = ''

/** Called when the page itself shows why something failed: no toast repeats that now, as for other requests of the same page. */
export function shownByPage(text: string): void {
  if (messages.toast?.text === text) void toast('')
  onPage = text
  setTimeout(() => { onPage = '' }, 1000)
}

/** Shows a short text over the page; a newer one replaces it. Resolves when it is shown. */
export async function toast(text: string, options: ToastOptions = {}): Promise<void> {
  if (text && text === onPage) return
  clearTimeout(toastTimer)
  if (!text) { messages.toast = undefined; return }
  messages.toast = { ...options, text: String(text), key: ++toastCount }
  say(messages.toast.text)
  toastTimer = setTimeout(() => { messages.toast = undefined }, options.duration ?? 1500)
}

/** What a screen reader says next; `count` makes it say the same text again. */
export const spoken = reactive({ text: '', count: 0 })

/** what was said in the last second; a newer text alone would cut it off */
let fresh: { text: string, about: string }[] = []

/** Lets a screen reader say something that the screen shows. It replaces what was just said `about` the same, such as a former total. */
export function say(text: string, about = text): void {
  const words = { text, about }
  fresh = [...fresh.filter(former => former.about !== about), words]
  setTimeout(() => { fresh = fresh.filter(one => one !== words) }, 1000)
  Object.assign(spoken, { text: fresh.map(one => one.text).join('，'), count: spoken.count + 1 })
}

/** Shown when the reason of a failure is unknown. */
export const FAILED = '请求失败'

/** Logs an error of the app itself and shows a toast, unless another one is on the screen. */
export function tellFault(error: unknown): void {
  console.error(error)
  if (!messages.toast) void toast(FAILED)
}

/** The same for errors that nothing has caught. */
export function onFault(event: ErrorEvent | PromiseRejectionEvent): void {
  const error: unknown = 'reason' in event ? event.reason : event.error
  // notices of the browser itself, without an error
  if (!error) return
  event.preventDefault()
  tellFault(error)
}

/** Shows a text and keeps taps from the page meanwhile. */
export const showMessage = (text: string, duration = 1000): Promise<void> => toast(text, { duration, mask: true })

// Dialogs and sheets open one at a time; the others wait.
let modals: Promise<unknown> = Promise.resolve()
let questions: Promise<unknown> = Promise.resolve()
/** notices that are open or waiting, so that the same one isn't shown twice */
const notices = new Map<string, Promise<boolean | undefined>>()

/** the page on top */
const front = shallowRef<unknown>()

/** Called when another page comes to the front: closes the former page's dialog as the back key does, as it isn't about this page. */
export function turnTo(page: unknown): void {
  front.value = page
  const { modal } = messages
  if (modal && isQuestion(modal) && modal.asker !== page) modal.answer()
}

/** Whether a dialog asks something; one with a single button is a notice, which stays open when pages change. */
export const isQuestion = ({ showCancel }: ModalOptions): boolean => showCancel !== false

/** Shows a dialog. Resolves with true when confirmed, and undefined when closed by the back key or by another page. */
export function modal(options: ModalOptions): Promise<boolean | undefined> {
  const text = JSON.stringify(options)
  const told = notices.get(text)
  if (told) return told
  const asker = front.value
  const answer = modals.then(() => new Promise<boolean | undefined>(resolve => {
    if (isQuestion(options) && asker !== front.value) return resolve(undefined)
    messages.modal = { ...options, asker, answer: confirmed => { messages.modal = undefined; notices.delete(text); resolve(confirmed) } }
  }))
  if (!isQuestion(options)) notices.set(text, answer)
  modals = answer
  return answer
}

/** Shows a question of the phone; resolves with the value of the chosen answer. */
export function ask<T>(question: Question<T>): Promise<T> {
  const answer = questions.then(() => new Promise<T>(resolve => {
    messages.question = { ...question, answer: value => { messages.question = undefined; resolve(value as T) } }
  }))
  questions = answer
  return answer
}

/** Covers the page in front, but not its title bar, until the returned function is called. Leaving the page uncovers the screen. */
export function block(title: string): () => void {
  const mine = { title, asker: front.value }
  messages.blocks = [...messages.blocks, mine]
  return () => { messages.blocks = messages.blocks.filter(one => toRaw(one) !== mine) }
}

/** The covers of the page in front; the first one's title is shown. */
export const covers = computed(() => messages.blocks.filter(({ asker }) => asker === front.value))

/** Whether a dialog or a question is open. */
export const isAsking = (): boolean => !!(messages.modal ?? messages.question ?? prompt.answer)

/** Whether the page in front is covered. */
export const waiting = (): boolean => covers.value.length > 0

/** The back key: closes a dialog without an answer, or takes the last choice of a question. False: none is open. */
export function dismiss(): boolean {
  const { modal, question } = messages
  if (question) question.answer(question.choices.at(-1)!.value)
  else if (modal && isQuestion(modal)) modal.answer()
  return !!(question ?? modal)
}

export function clearMessages(): void {
  clearTimeout(toastTimer)
  onPage = ''
  fresh = []
  Object.assign(messages, { toast: undefined, modal: undefined, blocks: [], question: undefined })
  prompt.answer = undefined
  modals = questions = Promise.resolve()
  notices.clear()
}

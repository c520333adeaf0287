import type { Component } from 'vue'
import type { IconName } from '@/styles/icons'
import { computed, reactive, shallowRef, toRaw } from 'vue'

export interface ToastOptions {
  /** the tick or the cross above the text; a plain toast has neither */
  icon?: 'success' | 'error' | 'points'
  /** ms */
  duration?: number
  /** takes all taps while it is shown */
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

/** What the phone asks the person by a sheet of its own: a permission, a payment, an account. */
export interface Question<T = unknown> {
  title: string
  picture?: string
  text?: string
  /** lines of name and value, such as amount and payee */
  rows?: [name: string, value: string][]
  /** the last one is the way out */
  choices: { text: string, value: T, kind?: 'primary' | 'danger' }[]
  /** draws the question its own way; it is handed the question and answers it */
  screen?: Component
}

interface Messages {
  toast?: ToastOptions & { text: string, key: number }
  modal?: ModalOptions & { asker: unknown, answer: (confirmed?: boolean) => void }
  /** what covers the page that was in front, each lifted by nobody but who has put it there */
  blocks: { title: string, asker: unknown }[]
  question?: Question & { answer: (value: unknown) => void }
}

/** What lies over the pages at this moment; drawn by `Messages.vue`. */
export const messages = reactive<Messages>({ blocks: [] })

let toastCount = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** Shows a short text over the page; a newer one replaces it. Resolves when it is shown. */
export async function toast(text: string, options: ToastOptions = {}): Promise<void> {
  clearTimeout(toastTimer)
  if (!text) { messages.toast = undefined; return }
  messages.toast = { ...options, text: String(text), key: ++toastCount }
  say(messages.toast.text)
  toastTimer = setTimeout(() => { messages.toast = undefined }, options.duration ?? 1500)
}

/** What a screen reader says next, each time anew. */
export const spoken = reactive({ text: '', count: 0 })

/** Tells who can't see it what the screen shows by now. */
export function say(text: string): void {
  Object.assign(spoken, { text, count: spoken.count + 1 })
}

/** What is said when nothing better is known. */
export const FAILED = '请求失败'

/** A mistake in the app itself, such as one that an odd record brings out: it is logged, and told like a failed answer unless something else is being said. */
export function tellFault(error: unknown): void {
  console.error(error)
  if (!messages.toast) void toast(FAILED)
}

/** The same for what nobody waited for, of which only the window hears. */
export function onFault(event: ErrorEvent | PromiseRejectionEvent): void {
  const error: unknown = 'reason' in event ? event.reason : event.error
  // the browser's own notices have none
  if (!error) return
  event.preventDefault()
  tellFault(error)
}

/** Says what went wrong, and takes all taps for that moment. */
export const showMessage = (text: string, duration = 1000): Promise<void> => toast(text, { duration, mask: true })

// One at a time: what is asked while a dialog or sheet is open waits for its turn.
let modals: Promise<unknown> = Promise.resolve()
let questions: Promise<unknown> = Promise.resolve()
/** what only has to be read, while it is open or waits: a page that comes back to the front tells it once */
const notices = new Map<string, Promise<boolean | undefined>>()

/** the page on top */
const front = shallowRef<unknown>()

/** Another page is in front: what the one before has asked closes as by the back key, so that nobody answers it for what he sees now. */
export function turnTo(page: unknown): void {
  front.value = page
  const { modal } = messages
  if (modal && isQuestion(modal) && modal.asker !== page) modal.answer()
}

/** A notice only has to be read, wherever the customer is by then. */
export const isQuestion = ({ showCancel }: ModalOptions): boolean => showCancel !== false

/** Asks the customer; resolves with true when confirmed, with undefined when closed by the back key or by another page: that chooses nothing. */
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

/** Lets the phone itself ask the person; resolves with the value of the choice taken. */
export function ask<T>(question: Question<T>): Promise<T> {
  const answer = questions.then(() => new Promise<T>(resolve => {
    messages.question = { ...question, answer: value => { messages.question = undefined; resolve(value as T) } }
  }))
  questions = answer
  return answer
}

/** Covers the page in front until the function that it returns is called, whatever requests come and go meanwhile. Its title bar stays free, and who leaves it waits no longer. */
export function block(title: string): () => void {
  const mine = { title, asker: front.value }
  messages.blocks = [...messages.blocks, mine]
  return () => { messages.blocks = messages.blocks.filter(one => toRaw(one) !== mine) }
}

/** What covers the page in front; the first one says why. */
export const covers = computed(() => messages.blocks.filter(({ asker }) => asker === front.value))

/** A dialog or a question lies over all pages. */
export const isAsking = (): boolean => !!(messages.modal ?? messages.question)

/** The page in front is covered: the customer waits for something. */
export const waiting = (): boolean => covers.value.length > 0

/** The system's back action closes a dialog without an answer, and takes the way out of a sheet, where it has one. False: there is none. */
export function dismiss(): boolean {
  const { modal, question } = messages
  if (question) question.answer(question.choices.at(-1)!.value)
  else if (modal && isQuestion(modal)) modal.answer()
  return !!(question ?? modal)
}

export function clearMessages(): void {
  clearTimeout(toastTimer)
  Object.assign(messages, { toast: undefined, modal: undefined, blocks: [], question: undefined })
  modals = questions = Promise.resolve()
  notices.clear()
}

/*
 * Runs the page stack under a mounted `Phone` and compares what the pages go through with the
 * expected order. Screens made by `screen` write each handler call into `story`, and `happened`
 * takes the lines out again, so an assertion sees just what came since the last look. Before each
 * test the stack is rebuilt with the home page alone and an empty story. The last group replaces
 * the screens by code that fails to load and moves fake time past the waiting limits of the stack.
 */
import type { Component } from 'vue'
import type { Route } from '@/pageTable'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref } from 'vue'
import { systemBack } from './address'
import { askPermission, openPermissionSettings } from './device'
import { clearMessages, messages, modal } from './messages'
import { setNetwork } from './network'
import { Page, usePage } from './page'
import { phone } from './phone'
import Phone from './Phone.vue'
import { closeOnBack } from './sheets'
import { back, clearStack, open, openEntries, pages, redirect, relaunch, setScreens, switchTab } from './stack'

const home = 'pages/index/index/index'
const orders = 'pages/order/orderList/orderListApp'
const menu = 'packageOrder/pages/goodsList/goodsList'
const checkout = 'packageOrder/pages/orderSubmit/orderSubmit'

let root: HTMLElement
let story: string[]
/** what a page does while it is unloaded */
const whenUnloaded = new Map<string, () => unknown>()

/**
 * Makes a screen whose page logs its handlers. Whether the route is on top is read at the moment
 * of the event, so a line also shows if the stack had already changed by then.
 */
function screen(name: string, route: string) {
  const tell = (event: string) => story.push(`${name} ${event}, on top ${pages().at(-1)?.route === route}`)
  class Told extends Page {
    onLoad(query: object) { tell(`load ${JSON.stringify(query)}`) }
    onShow() { tell('show') }
    onReady() { tell('ready') }
    onHide() { tell('hide') }
    onUnload() { tell('unload'); whenUnloaded.get(name)?.() }
  }
  return defineComponent({ setup() { usePage(Told); return () => h('p', name) } })
}

/**
 * Empties the story while reading it. The usual "on top true" is cut off, so only a page that
 * wasn't on top stands out.
 */
const happened = () => story.splice(0).map(line => line.replace(', on top true', ''))

beforeEach(async () => {
  // the panel beside the phone loads the sandbox's members
  setNetwork(() => Response.json([]))
  // Closes what an earlier test left open. Requests of closing pages are ignored here, so an entry
  // still in `whenUnloaded` can't open anything.
  clearStack()
  whenUnloaded.clear()
  const screens: Partial<Record<Route, Component>> = {
    [home]: screen('home', home),
    [orders]: screen('orders', orders),
    [menu]: screen('menu', menu),
    [checkout]: screen('checkout', checkout),
  }
  setScreens(route => screens[route]!)
  story = []
  root = document.createElement('div')
  const app = createApp(Phone)
  app.mount(root)
  // `relaunch` resolves only once the page is drawn, so the app has to be mounted before.
  await relaunch(home)
  // Drops the load, show and ready of the home page itself.
  story = []
  // Vitest runs a function returned from `beforeEach` after the test.
  return () => app.unmount()
})

it('opens a page over another and goes back', async () => {
  // Signs such as "&", "=" and "%" must arrive unencoded; `undefined` is left out and the number 3
  // becomes "3".
  await open(menu, { shopSn: 'A&B座=3#1室 50%', distance: undefined, tipsIndex: 3 })
  expect(happened()).toEqual(['home hide', 'menu load {"shopSn":"A&B座=3#1室 50%","tipsIndex":"3"}', 'menu show', 'menu ready'])
  await back()
  expect(happened()).toEqual(['menu unload', 'home show'])
})

it('keeps tab pages alive when it switches between them', async () => {
  await open(menu)
  happened()
  await switchTab(orders)
  expect(happened()).toEqual(['menu unload', 'orders load {}', 'orders show', 'orders ready'])
  await switchTab(home)
  expect(happened()).toEqual(['orders hide', 'home show'])
  await relaunch(orders)
  // Orders was kept alive out of sight, so it closes after the visible home page and isn't on top;
  // then it is loaded afresh.
  expect(happened()).toEqual(['home unload', 'orders unload, on top false', 'orders load {}', 'orders show', 'orders ready'])
})

it('closes several pages, top first, and opens one in place of another', async () => {
  await open(menu)
  await open(checkout)
  happened()
  await redirect(menu, { again: true })
  expect(happened()).toEqual(['checkout unload', 'menu load {"again":"true"}', 'menu show', 'menu ready'])
  // The stack is home, menu, menu; two steps leave 3 - 2 = 1 page. The lower menu is never shown
  // on the way, so it logs only its unload.
  await back(2)
  expect(happened()).toEqual(['menu unload', 'menu unload', 'home show'])
})

it('hears a page that is left by going back, but not against a relaunch', async () => {
  // The request is made while the page closes. `back` lets it queue up behind itself, whereas
  // `relaunch` drops it.
  whenUnloaded.set('menu', () => switchTab(orders))
  await open(menu)
  await back()
  await vi.waitFor(() => expect(pages().map(page => page.route)).toEqual([orders]))
  await open(menu)
  await relaunch(home)
  // Leaves time for a wrongly accepted tab switch to happen before the check.
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(pages().map(page => page.route)).toEqual([home])
})

it('refuses what it does not know and stays', async () => {
  // The rejection comes before any change is queued, so the stack is untouched.
  await expect(switchTab('pages/order/orderList/orderList')).rejects.toThrow('no tab page')
  expect(pages()).toHaveLength(1)
})

it('lets a page do nothing more once the customer has left it', async () => {
  await open(menu)
  // The page object is kept to call it after it has been closed.
  const page = pages().at(-1)!.page!
  await open(checkout)
  // a covered page may show a toast, but can't open pages
  void page.open(orders)
  void page.toast('covered')
  expect(messages.toast?.text).toBe('covered')
  await back(2)
  let late = 0
  page.after(0, () => late++)
  void page.open(checkout)
  void page.back()
  void page.toast('closed')
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(pages().map(({ route }) => route)).toEqual([home])
  // The toast is still the one from before the page closed, and the timer set with `after` never
  // fired.
  expect([messages.toast?.text, late]).toEqual(['covered', 0])
})

it('goes back one step from a page, though two things there ask for it', async () => {
  await open(menu)
  await open(checkout)
  const page = pages().at(-1)!.page!
  // Three pages are open, so a second step would leave home alone.
  await Promise.all([page.back(), page.back()])
  expect(pages().map(({ route }) => route)).toEqual([home, menu])
})

it('closes what lies over a page before the page itself', async () => {
  const closed: string[] = []
  const sheet = ref(true)
  const Sheets = defineComponent({
    setup() {
      closeOnBack(
        () => sheet.value,
        () => {
          closed.push('sheet')
          sheet.value = false
        },
        () => null,
      )
      return () => h('p')
    },
  })
  setScreens(() => Sheets)
  await open(menu)
  const answer = modal({ content: '?' })
  await vi.waitFor(() => expect(messages.modal).toBeTruthy())
  await systemBack()
  // The first back key answers the message with `undefined` and doesn't reach the sheet below it.
  expect([await answer, closed]).toEqual([undefined, []])
  await systemBack()
  expect([closed, pages().length]).toEqual([['sheet'], 2])
  // `closeOnBack` forgets the sheet in a watcher that runs with Vue's next flush. Until then the
  // back key would still find the sheet and not close the page.
  await nextTick()
  await systemBack()
  expect(pages()).toHaveLength(1)
})

it('closes what a page has asked once another one is in front, but nothing that only has to be read', async () => {
  await open(menu)
  const [below, asked, waits, notice] = [
    pages()[0]!.page!,
    modal({ content: 'really?' }),
    modal({ content: 'and this?' }),
    modal({ content: 'read', showCancel: false }),
  ]
  await vi.waitFor(() => expect(messages.modal?.content).toBe('really?'))
  await open(checkout)
  // Both questions end without an answer, the waiting one too, and the covered home page gets none
  // for a new one.
  expect([await asked, await waits, await below.modal({ content: 'still?' })]).toEqual([undefined, undefined, undefined])
  const own = pages().at(-1)!.page!.modal({ content: 'mine?' })
  // The notice was asked before the new page's own question, so it has to be answered first.
  await vi.waitFor(() => expect(messages.modal?.content).toBe('read'))
  messages.modal!.answer(true)
  await notice
  await vi.waitFor(() => expect(messages.modal?.content).toBe('mine?'))
  messages.modal!.answer(true)
  expect(await own).toBe(true)
})

it('grants nothing by the back key', async () => {
  Object.assign(phone.permissions, { album: 'ask', camera: 'granted' })
  // Both calls start before the loop; each round dismisses one question. Dismissing turns "ask"
  // into "denied", but leaves a granted permission as it was.
  for (const asked of [askPermission('album'), openPermissionSettings('camera')]) {
    await vi.waitFor(() => expect(messages.question).toBeTruthy())
    await systemBack()
    await asked
  }
  expect(phone.permissions).toMatchObject({ album: 'denied', camera: 'granted' })
})

it('tells a mistake in a page\'s own code, and goes on', async () => {
  // An older toast could otherwise satisfy the check below.
  clearMessages()
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  // The handler fails through its promise, not by a direct throw, so the error arrives after the
  // page has been set up.
  class Odd extends Page { override async onLoad() { await Promise.reject(new Error('odd record')) } }
  setScreens(() => defineComponent({ setup() { usePage(Odd); return () => h('p') } }))
  await open(menu)
  await vi.waitFor(() => expect(messages.toast?.text).toBe('请求失败'))
  expect(logged).toHaveBeenCalledWith(new Error('odd record'))
  await back()
  expect(pages()).toHaveLength(1)
})

it('opens one page for two taps', async () => {
  // Route and query make the same path, so the second call gets the promise of the first and no
  // entry of its own.
  await Promise.all([open(menu, { a: 1 }), open(menu, { a: 1 })])
  expect(pages()).toHaveLength(2)
})

describe('on a bad line', () => {
  // Runs after the outer `beforeEach`, so the home page has already opened in real time.
  beforeEach(() => {
    vi.useFakeTimers()
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    return () => { vi.useRealTimers() }
  })

  /** Lets the code of every page fail until the returned function is called. */
  function cutLine() {
    let down = true
    setScreens(async route => {
      if (down) throw new Error('offline')
      return screen(route === menu ? 'menu' : 'checkout', route)
    })
    return () => { down = false }
  }

  it('keeps a page a while until the code of the next one comes, then says there that it still loads', async () => {
    await open(checkout)
    const mend = cutLine()
    happened()
    const done = redirect(menu, { shopSn: '1' })
    // The stack waits 4000 ms for the code: at 3000 checkout is still there, at 5000 menu has
    // replaced it.
    await vi.advanceTimersByTimeAsync(3000)
    expect(pages().at(-1)?.route).toBe(checkout)
    await vi.advanceTimersByTimeAsync(2000)
    await done
    // Menu logs nothing yet, as its handlers exist only once its code has come.
    expect([pages().at(-1)?.route, happened()]).toEqual([menu, ['checkout unload']])
    expect(root.textContent).toContain('页面仍在加载')
    mend()
    await vi.advanceTimersByTimeAsync(10000)
    expect(happened()).toEqual(['menu load {"shopSn":"1"}', 'menu show', 'menu ready'])
    expect(root.textContent).not.toContain('页面仍在加载')
  })

  it('starts the app anew by itself where a page has no code any more, but only once, and only if that loses nothing', async () => {
    const restart = vi.spyOn(location, 'reload').mockReturnValue()
    const { page } = openEntries[0]!
    const field = root.querySelector('.stack-page')!.appendChild(document.createElement('textarea'))
    cutLine()
    void open(menu)
    // each would lose something: the app, what was typed, a payment
    for (const [network, types, acts] of [
      [() => Promise.reject(new Error('offline')), false, false],
      [() => new Response('', { status: 503 }), false, false],
      [() => new Response(), true, false],
      [() => new Response(), false, true],
    ] as const) {
      setNetwork(network)
      if (types) field.dispatchEvent(new Event('input', { bubbles: true }))
      if (acts) page.value!.acting.add(Symbol('payment'))
      await vi.advanceTimersByTimeAsync(20000)
      expect(restart).not.toHaveBeenCalled()
    }
    page.value!.acting.clear()
    // Long enough for a second restart to show up, if one were made.
    await vi.advanceTimersByTimeAsync(30000)
    expect(restart).toHaveBeenCalledOnce()
  })

  it('lets the customer leave a page whose code has not come, and opens nothing there any more', async () => {
    const mend = cutLine()
    const done = open(menu)
    // Past the 4000 ms, so the page is open but still has no code.
    await vi.advanceTimersByTimeAsync(5000)
    await done
    await systemBack()
    expect(pages()).toHaveLength(1)
    mend()
    await vi.advanceTimersByTimeAsync(20000)
    // The code could load now, but the closed entry no longer takes it, so menu appears nowhere in
    // the story.
    expect(happened()).toEqual(['home hide', 'home show'])
  })
})

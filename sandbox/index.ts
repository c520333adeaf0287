/*
 * Puts the back end together and exports it as `app`. Folders such as `giftCards` and `lotteries`
 * are imported only for their side effect: they register their answers while they load, so without
 * its import a folder's paths would end in `notFound`. The `/sandbox/…` routes are thin: they read
 * a JSON body and pass its values to `control`, which does the work. `handles` tells a server in
 * front which paths belong here.
 */
import type { Ending } from './endings'
import type { Scan } from './member/till'
import type { State } from './orders/order'
import { allMembers } from './accounts'
import { app } from './backEnd'
import { control } from './control'
import { pictures } from './pictures'
import { tiles } from './stores/tiles'
import './accounts/addresses'
import './accounts/answers'
import './accounts/history'
import './accounts/pictures'
import './accounts/signIn'
import './activities'
import './collage'
import './communities'
import './decoration'
import './frontEnd'
import './giftCards'
import './lotteries'
import './mall'
import './member/benefits'
import './member/cards'
import './member/levels'
import './member/records'
import './member/till'
import './menu/nutrition'
import './menu/search'
import './menu/slots'
import './orders'
import './referrals/invitations'
import './referrals/selling'
import './referrals/withdrawals'
import './packs'
import './release'
import './subscriptions'
import './tasks'
import './wallet/codes'
import './wallet/couponLists'
import './wallet/recharge'
import './wallet/seed'
import './year'

/** The sandbox back end, with a folder for each domain. `backEnd.ts` explains how to add an answer. */
export { app }
export { listen } from './member/sockets'

app.route('/pictures', pictures)
app.route('/tiles', tiles)

// For tests and the panel of the simulated phone, see `control.ts`.
app.post('/sandbox/reset', async c => {
  // `now` may be left out, but the body must still be JSON, at least `{}`; an empty body fails to
  // parse.
  control.reset((await c.req.json<{ now?: number }>()).now)
  return c.json({})
})
app.get('/sandbox/members', c => c.json(allMembers().map(({ mobile, nickName }) => ({ mobile, nickName }))))
app.post('/sandbox/login', async c => c.json(control.login((await c.req.json()).mobile)))
app.post('/sandbox/clock', async c => {
  const { now, advance } = await c.req.json<{ now?: number, advance?: number }>()
  // `advance` wins if both are sent. An `advance` of 0 counts as absent, so the clock is then set
  // to `now`, which may be undefined.
  if (advance) control.clock.advance(advance)
  else control.clock.set(now)
  return c.json({ now: control.clock.now() })
})
app.post('/sandbox/next', async c => {
  const { path, end, times } = await c.req.json<{ path: string, end: Ending, times?: number }>()
  control.next(path, end, times)
  return c.json({})
})
app.post('/sandbox/form', async c => {
  control.vary((await c.req.json()).form)
  return c.json({})
})
app.post('/sandbox/order', async c => {
  // All fields except `orderNo` become the state, so a further field of this request has to be
  // taken out here, or it would end up in the state too.
  const { orderNo, ...state } = await c.req.json<{ orderNo: string } & State>()
  control.order(orderNo, state)
  return c.json({})
})
app.post('/sandbox/ship', async c => {
  control.ship((await c.req.json()).orderNo)
  return c.json({})
})
app.post('/sandbox/prize', async c => {
  control.sendPrize((await c.req.json()).id)
  return c.json({})
})
app.post('/sandbox/refund', async c => {
  const { orderNo, turnDownReason } = await c.req.json<{ orderNo: string, turnDownReason?: string }>()
  control.refund(orderNo, turnDownReason)
  return c.json({})
})

app.post('/sandbox/group', async c => {
  control.joinGroup((await c.req.json()).mobile)
  return c.json({})
})
app.post('/sandbox/photos', async c => {
  const { mobile, good } = await c.req.json<{ mobile: string, good?: boolean }>()
  control.judgePictures(mobile, good)
  return c.json({})
})
app.post('/sandbox/fill', async c => {
  const { gpId, people } = await c.req.json<{ gpId: string, people?: number }>()
  control.fill(gpId, people)
  return c.json({})
})

app.post('/sandbox/policy', async c => {
  control.policy((await c.req.json()).changeTips)
  return c.json({})
})
app.post('/sandbox/release', async c => {
  control.release(await c.req.json())
  return c.json({})
})
app.post('/sandbox/scan', async c => {
  const { orderNo } = control.scan(await c.req.json<Scan>())
  return c.json({ orderNo })
})

// The 404 is the `code` in the body, in the same envelope of code, message and data that the front
// end reads; no HTTP status is passed to `c.json`.
app.notFound(c => c.json({ code: 404, message: `沙箱没有这个接口：${c.req.method} ${c.req.path}`, data: null }))

/**
 * The group at the end makes the first part of the path match as a whole: `/user` and `/user/1`
 * match, `/users` does not. Upper and lower case differ, and a query must be cut off before, since
 * `/user?a=1` does not match. A route with a new first part has to be added here, or `handles`
 * leaves it to the app.
 */
const own
  = /^\/(?:corvel|scrm|Login|Order|User|Store|qrcode|user|webKvo|sandbox|kvo-login-h5|(?:kvo\w+|\w*agreement|cardrules|uploadImage)\.html|scrm-h5|captcha|chat|distribution-h5|pictures|tiles|music|css-ttf)(?:\/|$)/

/** Whether a request is for the back end or the front end's pages; all others are for the app itself. */
export const handles = (path: string): boolean => own.test(path)

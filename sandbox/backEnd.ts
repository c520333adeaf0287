import type { Context } from 'hono'
import type { Answer } from '../src/api/types'
import type { Member } from './accounts'
import { cbc } from '@noble/ciphers/aes.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { ENCRYPT_IV, ENCRYPT_KEY } from '../src/config'
import { memberOf } from './accounts'
import { clock } from './clock'
import { demand } from './demand'
import { endCall, NoAnswer } from './endings'
import { written } from './forms'
import { Refusal, refuse } from './refusal'

export { Refusal, refuse } from './refusal'

/**
 * To add an answer, declare it in the folder of its domain:
 *
 *   get<typeof api.getBalance>('/corvel/user/balance/getBalance', ({ member }) => ({ balance: toYuan(member.balance) }))
 *   post<typeof api.cancelPay>('/corvel/order/cancelPay', ({ member, body }) => cancel(orderOf(member, body.orderNo)))
 *   open.get<typeof storeApi.queryByStoreCode>('/corvel/store/queryByStoreCode', ({ body }) => findStore(body.storeCode))
 *
 * A new file must be imported by the `index.ts` of its folder, a new folder by that of the sandbox.
 * `get` and `post` answer signed-in members only; `open` answers everybody, and `member` may be undefined
 * there. The returned value becomes the `data` of the answer; `refuse(402, '…')` refuses.
 * A last argument `{ signed: true }` requires a signature.
 * `body` has the fields of query and body. Those of a query are texts, so
 * numbers are read with Number(). `demand` (demand.ts) refuses orders and payments with contradictory fields.
 *
 * Data of a domain belongs into a `state(() => …)` (state.ts); `onReset` adds data that exists from the start.
 * The time comes from `clock`; `clock.after` does something later.
 * Changes of a balance, points or growth are booked (ledger.ts). Coupons, gift cards and friendship
 * cards of all checkouts are in wallet/coupons.ts and wallet/cards.ts. Orders of all kinds are added by
 * `addOrder` and get a new state by `enter` (orders/order.ts), which returns what a closed order has used.
 * `grantPrize` (activities/prizes.ts) gives rewards, including draws in a lottery.
 * `codeFor` (member/till.ts) makes the codes to pay with in stores.
 */
export const app = new Hono()

// other web sites in the same browser must not control the sandbox
app.use('/sandbox/*', async (c, next) => {
  const origin = c.req.header('origin')
  const isOwn = !origin || origin.endsWith(`//${new URL(c.req.url).host}`)
  const isJson = c.req.method === 'GET' || c.req.header('content-type')?.startsWith('application/json')
  if (!isOwn || !isJson) return c.json({ message: 'The controls take JSON, from their own origin only' }, 403)
  await next()
})

// the app may come from another host
app.use(cors({ exposeHeaders: ['date'] }))

// the app sets its clock by this header
app.use(async (c, next) => {
  await next()
  c.header('date', new Date(clock.now()).toUTCString())
})

interface Call<M = Member> {
  member: M
  /** the fields, or the list that was sent in their place */
  body: any
  /** the request had an expired token */
  expired: boolean
  /** the fields of the path */
  path: Record<string, string>
  /** network address of the phone, the only way to identify a guest */
  client: string
}

interface Rules {
  open?: boolean
  signed?: boolean
  /** the field for the reason of a refusal; "not signed in" always stands in `message` */
  reason?: 'errorMessage'
}

async function fieldsOf(c: Context, rules: Rules): Promise<any> {
  const query = c.req.query()
  if (c.req.method === 'GET') return query
  const text = await c.req.text()
  const body = text ? JSON.parse(text) : {}
  if (rules.signed || body.isEncrypt || body.sign) checkSign(body)
  return Array.isArray(body) ? body : { ...query, ...body }
}

/** Checks the signature, which covers all fields as they were before it was added. */
function checkSign({ sign, ...data }: any) {
  const cipher = cbc(utf8ToBytes(ENCRYPT_KEY()), utf8ToBytes(ENCRYPT_IV())).encrypt(utf8ToBytes(JSON.stringify(data)))
  if (sign !== btoa(String.fromCharCode(...cipher))) refuse(500, '签名错误')
}

const answered = new Set<string>()

function answer(method: 'GET' | 'POST', path: string, work: (call: any) => unknown, rules: Rules) {
  const address = `${method} ${path.replace(/:\w+/g, ':')}`
  if (answered.has(address)) throw new Error(`The sandbox has two answers for ${method} ${path}`)
  answered.add(address)

  const carryOut = async (c: Context) => {
    clock.runDue()
    const body = await fieldsOf(c, rules)
    // these fields are only for the app's own request client
    demand(body, { isQuiet: undefined, isUnseen: undefined })
    const token = c.req.header('token') ?? ''
    const member = memberOf(token, !!body.isJava)
    if (!rules.open && !member) refuse(token ? 401 : 4404, token ? '登录已过期，请重新登录' : '请先登录')
    const data = await work({ member, expired: !member && !!token, body, path: c.req.param(), client: c.env?.incoming?.socket.remoteAddress ?? '' })
    return written({ code: 200, success: true, message: 'success', data })
  }
  app.on(method, path, c => endCall(c.req, () => carryOut(c).catch(error => failure(error, c, rules.reason))))
}

function failure(error: Error, c: Context, reason = 'message'): Response {
  if (error instanceof NoAnswer) throw error
  if (error instanceof Refusal) return written({ code: error.code, success: false, [error.code === 500 ? reason : 'message']: error.message, data: error.data })
  console.error(c.req.path, error)
  return written({ code: 500, message: '系统繁忙，请稍后重试', data: null })
}
app.onError((error, c) => failure(error, c))

/** A value in any form that the back end may use: the app converts texts and booleans to numbers where it expects them. */
type Written<T> = T extends number ? number | string | boolean : T extends object ? { [K in keyof T]: Written<T[K]> } : T

/** The answer that an endpoint of the app expects: `post<typeof api.getTaskRecord>(…)` only compiles with that type. Not checked without a type. */
type AnswerOf<E> = E extends (...sent: any) => Promise<Answer<infer T>> ? Written<T> | null | void | Promise<Written<T> | null | void> : unknown

export const get = <E>(path: string, work: (call: Call) => AnswerOf<E>) => answer('GET', path, work, {})
export const post = <E>(path: string, work: (call: Call) => AnswerOf<E>, rules: Omit<Rules, 'open'> = {}) => answer('POST', path, work, rules)

/** For endpoints that also answer guests. */
export const open = {
  get: <E>(path: string, work: (call: Call<Member | undefined>) => AnswerOf<E>) => answer('GET', path, work, { open: true }),
  post: <E>(path: string, work: (call: Call<Member | undefined>) => AnswerOf<E>) => answer('POST', path, work, { open: true }),
}

/** One page of a list, in the form of all paged answers. */
export function pageOf<T>(all: T[], { pageNum = 1, pageSize = 10 }: { pageNum?: unknown, pageSize?: unknown }) {
  const [page, size] = [Number(pageNum), Number(pageSize)]
  return { list: all.slice((page - 1) * size, page * size), total: all.length, hasNextPage: page * size < all.length }
}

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

/**
 * To add an answer, declare it in the folder of its domain:
 *
 *   get<typeof api.getBalance>('/corvel/user/balance/getBalance', ({ member }) => ({ balance: toYuan(member.balance) }))
 *   post<typeof api.cancelPay>('/corvel/order/cancelPay', ({ member, body }) => cancel(orderOf(member, body.orderNo)))
 *   open.get<typeof storeApi.queryByStoreCode>('/corvel/store/queryByStoreCode', ({ body }) => findStore(body.storeCode))
 *
 * A new file is heard once the `index.ts` of its folder, or that of the sandbox, imports it.
 * `get` and `post` answer signed-in members only; `open` answers everybody, with `member` where there
 * is one. What is returned becomes the `data` of the answer; `refuse(402, '…')` answers otherwise.
 * A last argument `{ signed: true }` asks for a signature.
 * `body` holds the fields, whether they came in the query or in the body: texts from a query, so
 * numbers are read with Number(). What somebody orders or pays with has to fit together: `demand` (demand.ts).
 *
 * What a domain remembers lives in a `state(() => …)` (state.ts), what is there from the start is put
 * there by `onReset`. The time is `clock`'s, and what happens later by itself is told to `clock.after`.
 * Whatever changes a balance, points or growth is booked (ledger.ts); coupons, gift cards and friendship
 * cards of every checkout are those of the wallet (wallet/coupons.ts, wallet/cards.ts). An order of any kind is added by
 * `addOrder` and moved by `enter` (orders/order.ts), which gives back what it held once it is closed.
 * A reward that is promised, a draw in a lottery among them, is handed out by `grantPrize` (activities/prizes.ts).
 * What pays at the tills of the stores gets its codes by `codeFor` (member/till.ts).
 */
export const app = new Hono()

// a page from elsewhere, open in the same browser, must not drive the sandbox
app.use('/sandbox/*', async (c, next) => {
  const origin = c.req.header('origin')
  const isOwn = !origin || origin.endsWith(`//${new URL(c.req.url).host}`)
  const isJson = c.req.method === 'GET' || c.req.header('content-type')?.startsWith('application/json')
  if (!isOwn || !isJson) return c.json({ message: 'The controls take JSON, from their own origin only' }, 403)
  await next()
})

// the app may have another host
app.use(cors({ exposeHeaders: ['date'] }))

// by which the app sets its clock
app.use(async (c, next) => {
  await next()
  c.header('date', new Date(clock.now()).toUTCString())
})

export class Refusal extends Error {
  constructor(readonly code: number, message: string, readonly data?: unknown) { super(message) }
}

export function refuse(code: number, message: string, data?: unknown): never {
  throw new Refusal(code, message, data)
}

interface Call<M = Member> {
  member: M
  /** the fields, or the list that was sent in their place */
  body: any
  /** a sign-in that no longer holds came with the call */
  expired: boolean
  /** the fields of the path */
  path: Record<string, string>
  /** network address of the phone; all that is known of a guest */
  client: string
}

interface Rules {
  open?: boolean
  signed?: boolean
  /** the field that says why it refuses; that somebody isn't signed in stands in `message` all the same */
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

/** The signature covers the record as it stood before it was signed. */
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
    // words of the app to itself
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

/** As the back end may write it: the app reads texts and flags as numbers where it expects one. */
type Written<T> = T extends number ? number | string | boolean : T extends object ? { [K in keyof T]: Written<T[K]> } : T

/** What an endpoint of the app expects: `post<typeof api.getTaskRecord>(…)` compiles only with an answer of that type. Where none is named, no endpoint of the app asks for it. */
type AnswerOf<E> = E extends (...sent: any) => Promise<Answer<infer T>> ? Written<T> | null | void | Promise<Written<T> | null | void> : unknown

export const get = <E>(path: string, work: (call: Call) => AnswerOf<E>) => answer('GET', path, work, {})
export const post = <E>(path: string, work: (call: Call) => AnswerOf<E>, rules: Omit<Rules, 'open'> = {}) => answer('POST', path, work, rules)

/** Answers that a guest gets too. */
export const open = {
  get: <E>(path: string, work: (call: Call<Member | undefined>) => AnswerOf<E>) => answer('GET', path, work, { open: true }),
  post: <E>(path: string, work: (call: Call<Member | undefined>) => AnswerOf<E>) => answer('POST', path, work, { open: true }),
}

/** One page of a list, as every paged answer gives it. */
export function pageOf<T>(all: T[], { pageNum = 1, pageSize = 10 }: { pageNum?: unknown, pageSize?: unknown }) {
  const [page, size] = [Number(pageNum), Number(pageSize)]
  return { list: all.slice((page - 1) * size, page * size), total: all.length, hasNextPage: page * size < all.length }
}

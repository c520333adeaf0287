import type { ApiResponse } from '@/api/types'
import type { Method } from '@/shell/network'
import { HEADER, JAVA_HTTP_REQUEST_URL } from '@/config'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { FAILED } from '@/shell/messages'

export { FAILED }

type Data = Record<string, any>

/** The back end answers this only to a member. */
export const wantsSignIn = ({ code }: { code?: number | string }): boolean => [401, 4404].includes(Number(code))

/** The main back end's token: each sign-in has another one. */
export const mainToken = (): string => globalData.java_token || shell.storage.get('java_token')

function headers(data: Data): Record<string, string> {
  // both at once: a refused sign-in removes a stored token, but the running app goes on with its copy
  globalData.token ||= shell.storage.get('token')
  globalData.java_token ||= shell.storage.get('java_token')
  HEADER.token = data.isJava ? globalData.java_token : globalData.token
  HEADER.requestParty = globalData.systemType === 0 ? 'xcx' : 'zfbxcx'
  if (globalData.blackBox) HEADER.blackBox = globalData.blackBox
  return { ...HEADER }
}

async function sign(data: Data): Promise<void> {
  const { signature } = await import('./signature')
  // a record sent a second time still carries its old signature
  delete data.sign
  data.sign = signature(data)
}

/** Such words say nothing of what was asked for, nor do those of a program ("Read timed out"): it may be done, or be done in a moment. */
const VAGUE = new RegExp([
  /系统|服务器?|后台|内部|网络|数据库?|接口|连接|调用|响应|请求|查询|获取|加载|操作|业务|订单|支付(?:正在)?处理中/,
  /正在|处理中|维护中?|升级中?|[正繁]?忙|异常|错误|失败|出错|未知?|开了?个?小差|超时|不给力|暂时?|不可用|无法使用/,
  /稍[后候等]|再试|重试|刷新|查看|检查|联系|客服|管理员|(?:勿|不要|不能|不允许)?重复(?:提交|请求|操作|点击)/,
  /[请您抱歉哎呀啦啊哦了\w\s\p{P}\p{S}]/u,
].map(({ source }) => source).join('|'), 'gu')

/** Codes that say something by themselves. */
const TELLING = [200, 400, 401, 402, 407, 409, 4403, 4404, 9002]

/** Whether the back end has said yes or no, so that a page may act on it. A refusal that gives a reason is an answer. */
export function hasDecided(answer?: ApiResponse): answer is ApiResponse {
  if (!answer?.code && answer?.success === undefined) return false
  return TELLING.includes(Number(answer.code)) || !!(answer.errorMessage || answer.message || '').replace(VAGUE, '')
}

/** An answer for a member who has gone meanwhile reaches nobody: his pages have closed. */
export function forMember<T>(answer: Promise<T>): Promise<T> {
  const member = shell.storage.get('userIDs')
  const reach = <V>(settle: (value: V) => void) => (value: V) => {
    if (!member || member === shell.storage.get('userIDs')) settle(value)
  }
  return new Promise((resolve, reject) => answer.then(reach(resolve), reach(reject)))
}

/**
 * Sends one request to the back end and completes with its answer, whatever its code; only a
 * request that got no answer fails. The request's options are fields of the data: `isShowModel` doesn't
 * cover the screen, `isQuiet` leaves it to the caller to say that there was no answer, `isUnseen` does both
 * whatever the back end is sent.
 */
export async function request<T = unknown>(path: string, method: string = 'GET', data: Data = {}): Promise<ApiResponse<T>> {
  // for the app's own ears
  const { isUnseen, isQuiet = isUnseen } = data
  delete data.isQuiet
  delete data.isUnseen
  const lift = data.isShowModel || isUnseen ? undefined : shell.block('加载中...')
  try {
    if (data.isEncrypt) await sign(data)
    const sent = headers(data)
    // asked together with what finds out that the sign-in has expired: nobody has tapped since
    const isFirst = sent.token !== globalData.refusedToken
    const { data: body } = await forMember(shell.request({ url: JAVA_HTTP_REQUEST_URL() + path, method: method.toUpperCase() as Method, headers: sent, data }))
    const answer = body as ApiResponse<T>
    heed(answer, isUnseen || isFirst ? { ...data, isShowModel: true } : data, sent.token)
    const told = answer?.message
    if (!hasDecided(answer) && !isQuiet) void shell.toast(told || FAILED)
    return answer
  } catch {
    if (!isQuiet) void shell.toast(FAILED)
    throw new Error(FAILED)
  } finally {
    lift?.()
  }
}

let askForSignIn = () => {}

/** Says how a sign-in starts once the last one has expired. */
export function onExpired(act: () => void): void {
  askForSignIn = act
}

/** The first refusal is told by the page; the next tap that needs a member starts a sign-in. What a page asks quietly doesn't. */
function noteRefusal(token: string, quiet: boolean, message = '') {
  if (!quiet && token && token === globalData.refusedToken && token === globalData.java_token) askForSignIn()
  setGlobalData({ refusedToken: token, refusal: message })
}

/** What the app itself makes of a code, before the caller reads it. */
export function heed(answer: ApiResponse, data: Data, token = '') {
  switch (Number(answer?.code)) {
    case 401: case 4404:
      if (data.isJava) noteRefusal(token, data.isShowModel || data.isJump === false, answer.message)
      // of a sign-in that another one has replaced meanwhile
      if (token !== (data.isJava ? globalData.java_token : globalData.token)) return
      if (!globalData.isJumpLogin) return
      shell.storage.remove('token')
      if (data.isJump ?? true) globalData.isJumpLogin = false
      return
    case 409: return void shell.toast(answer.message ?? '')
    case 4403: return console.info(4403, answer.message)
  }
}

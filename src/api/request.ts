import type { ApiResponse } from '@/api/types'
import type { Method } from '@/shell/network'
import { HEADER, JAVA_HTTP_REQUEST_URL } from '@/config'
import { globalData, setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { FAILED } from '@/shell/messages'

export { FAILED }

type Data = Record<string, any>

/** Whether the back end refuses since nobody is signed in. */
export const wantsSignIn = ({ code }: { code?: number | string }): boolean => [401, 4404].includes(Number(code))

/** The token of the main back end; each sign-in gets a new one. */
export const mainToken = (): string => globalData.java_token || shell.storage.get('java_token')

function headers(data: Data): Record<string, string> {
  // read once: a refused sign-in deletes the stored tokens, but the running app keeps using its copies
  globalData.token ||= shell.storage.get('token')
  if (!globalData.java_token) setGlobalData({ java_token: shell.storage.get('java_token'), mobile: shell.storage.get('userIDs') })
  HEADER.token = data.isJava ? globalData.java_token : globalData.token
  HEADER.requestParty = globalData.systemType === 0 ? 'xcx' : 'zfbxcx'
  if (globalData.blackBox) HEADER.blackBox = globalData.blackBox
  return { ...HEADER }
}

let signatureOf: (data: Data) => string

/** Sets how requests are signed. The endpoints that need it bring it with them (`signed.ts`). */
export function signWith(signature: typeof signatureOf): void {
  signatureOf = signature
}

function sign(data: Data): void {
  // a record that is sent again still has its old signature
  delete data.sign
  data.sign = signatureOf(data)
}

/** Words that give no reason ("系统繁忙", "当前访问人数过多", "Read timed out"): what was asked for may be done all the same. */
const VAGUE = new RegExp([
  /系统|服务器?|后台|内部|网络|数据库?|接口|连接|调用|响应|请求|查询|获取|加载|操作|业务|订单|支付(?:正在)?处理中/,
  /正在|处理中|维护中?|升级中?|[正繁]?忙|异常|错误|失败|出错|未知?|开了?个?小差|超时|不给力|暂时?|不可用|无法使用/,
  /稍[后候等]|再试|重试|刷新|查看|检查|联系|客服|管理员|(?:勿|不要|不能|不允许)?重复(?:提交|请求|操作|点击)/,
  /当前|访问(?:用户)?|人数|流?量|排队|耐心|等[待候]|(?:活动)?(?:过于|[太过较])?(?:多|大|频繁|火爆|拥挤)/,
  /[请您抱歉哎呀啦啊哦了\w\s\p{P}\p{S}]/u,
].map(({ source }) => source).join('|'), 'gu')

/** Codes that are a clear answer even without a message. */
const TELLING = [200, 400, 401, 402, 407, 409, 4403, 4404, 9002]

/** Whether the answer is a clear yes or no; a refusal counts if its code or message gives a reason. */
export function hasDecided(answer?: ApiResponse): answer is ApiResponse {
  if (!answer?.code && answer?.success === undefined) return false
  return TELLING.includes(Number(answer.code)) || !!(answer.errorMessage || answer.message || '').replace(VAGUE, '')
}

/** Never settles if another member has signed in meanwhile, since the pages that asked have closed. */
export function forMember<T>(answer: Promise<T>): Promise<T> {
  const member = shell.storage.get('userIDs')
  const reach = <V>(settle: (value: V) => void) => (value: V) => {
    if (!member || member === shell.storage.get('userIDs')) settle(value)
  }
  return new Promise((resolve, reject) => answer.then(reach(resolve), reach(reject)))
}

/** ms after which a request that only reads uncovers the screen, since its answer may never come */
const COVERED = 10000

/** the last reading request for each address */
const asked = new Map<string, Data>()
const pageInFront = () => shell.pages().at(-1)?.page

/**
 * Sends one request and resolves with the answer, whatever its code; rejects only if none came.
 * Options are fields of the data. `isShowModel`: doesn't cover the screen. `isQuiet`: says nothing if there is
 * no clear answer. `isUnseen`: both, without a field in what is sent. `isEncrypt`: signs the data.
 * `isJump` false: an expired sign-in starts no new one. `reads`: on a bad line it is sent again.
 */
export async function request<T = unknown>(path: string, method: string = 'GET', data: Data = {}, reads = false): Promise<ApiResponse<T>> {
  // options that aren't sent
  const { isUnseen, isQuiet = isUnseen } = data
  delete data.isQuiet
  delete data.isUnseen
  const lift = data.isShowModel || isUnseen ? undefined : shell.block('加载中...')
  const timer = reads && lift && setTimeout(lift, COVERED)
  const page = pageInFront()
  if (reads && !isQuiet) asked.set(path, data)
  const tell = (text: string) => {
    // what was only to be read is given up once the customer has gone to another page, or has asked again
    const isGivenUp = reads && (page !== pageInFront() || asked.get(path) !== data)
    if (!isQuiet && !isGivenUp) void shell.toast(text)
  }
  try {
    if (data.isEncrypt) sign(data)
    const sent = headers(data)
    // several requests of one page can meet the expired sign-in; only a later one may start a new sign-in
    const isFirst = sent.token !== globalData.refusedToken
    const url = JAVA_HTTP_REQUEST_URL() + path
    const { data: body } = await forMember(shell.request({ url, method: method.toUpperCase() as Method, headers: sent, data, reads }))
    const answer = body as ApiResponse<T>
    heed(answer, isUnseen || isFirst ? { ...data, isShowModel: true } : data, sent.token)
    const told = answer?.message
    if (!hasDecided(answer)) tell(told || FAILED)
    return answer
  } catch {
    tell(FAILED)
    throw new Error(FAILED)
  } finally {
    if (timer) clearTimeout(timer)
    lift?.()
  }
}

let askForSignIn = () => {}

/** Sets what starts a new sign-in once the last one has expired. */
export function onExpired(act: () => void): void {
  askForSignIn = act
}

/** The first refusal of a token is left to the page to show; the next one starts a sign-in, unless it was asked quietly. */
function noteRefusal(token: string, quiet: boolean, message = '') {
  if (!quiet && token && token === globalData.refusedToken && token === globalData.java_token) askForSignIn()
  setGlobalData({ refusedToken: token, refusal: message })
}

/** Reacts to the codes that concern the whole app, before the caller gets the answer. */
export function heed(answer: ApiResponse, data: Data, token = '') {
  switch (Number(answer?.code)) {
    case 401: case 4404:
      if (data.isJava) noteRefusal(token, data.isShowModel || data.isJump === false, answer.message)
      // the refused token was replaced by a new sign-in meanwhile
      if (token !== (data.isJava ? globalData.java_token : globalData.token)) return
      if (!globalData.isJumpLogin) return
      shell.storage.remove('token')
      if (data.isJump ?? true) globalData.isJumpLogin = false
      return
    case 409: return void shell.toast(answer.message ?? '')
    case 4403: return console.info(4403, answer.message)
  }
}

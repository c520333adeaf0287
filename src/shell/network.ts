import { heedDate } from './clock'

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE' | 'HEAD' | 'OPTIONS' | 'TRACE' | 'CONNECT'

interface NetworkRequest {
  url: string
  method?: Method
  headers?: Record<string, string>
  /** the query of a GET, otherwise the JSON body, which may be a list */
  data?: object
  /** ms */
  timeout?: number
  /** changes nothing, so that it can be sent again */
  reads?: boolean
}

interface NetworkAnswer {
  status: number
  /** parsed JSON, or else the text */
  data: unknown
}

/** ms */
export const TIMEOUT = 60000

type Fetch = (url: string, init: RequestInit, reads?: boolean) => Response | Promise<Response>

/** Sends a request over the phone's line. A bad one loses some, so those that only read are sent up to three times. */
export async function overLine(url: string, init: RequestInit, reads = false): Promise<Response> {
  for (let pause = 300; ; pause *= 3) {
    try { return await fetch(url, init) } catch (error) {
      if (!reads || pause > 1000 || init.signal?.aborted) throw error
      await new Promise(resolve => setTimeout(resolve, pause))
    }
  }
}

let send: Fetch = overLine

/** Sends requests elsewhere, for example to a back end in the same process. */
export function setNetwork(replacement?: Fetch): void {
  send = replacement ?? overLine
}

let running = 0
/** Whether an answer or a file is on its way. */
export const isWaiting = (): boolean => running > 0

/** Rejects if there is no complete answer within `timeout`; `alive` starts that time anew. */
async function within<T>(timeout: number, work: (signal: AbortSignal, alive: () => void) => Promise<T>): Promise<T> {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let alive = () => {}
  const late = new Promise<never>((_, reject) => {
    alive = () => {
      clearTimeout(timer)
      timer = setTimeout(() => { controller.abort(); reject(new Error('timeout')) }, timeout)
    }
    alive()
  })
  running++
  try {
    return await Promise.race([work(controller.signal, alive), late])
  } finally {
    running--
    clearTimeout(timer)
  }
}

/** Whether a server answers at an address, which a frame that shows it can't tell. A gateway's "not now" is no answer; other hosts hide their status. */
export function answers(url: string): Promise<boolean> {
  return within(TIMEOUT, async signal => {
    const response = await send(url, { method: 'HEAD', mode: 'no-cors', signal })
    await response.text()
    return response.status < 500
  }).catch(() => false)
}

function withFields(url: string, data: object = {}): string {
  const fields = new URLSearchParams()
  for (const [key, value] of Object.entries(data)) {
    if (value !== undefined && value !== null) fields.append(key, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  const text = fields.toString()
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url
}

async function read(response: Response): Promise<NetworkAnswer> {
  const text = await response.text()
  try {
    return { status: response.status, data: JSON.parse(text) }
  } catch {
    return { status: response.status, data: text }
  }
}

/** Resolves with any answer, whatever its status; rejects if none comes. */
export function request({ url, method = 'GET', headers = {}, data, timeout = TIMEOUT, reads }: NetworkRequest): Promise<NetworkAnswer> {
  const query = method === 'GET' || method === 'HEAD'
  const asked = Date.now()
  return within(timeout, async signal => {
    const response = await send(query ? withFields(url, data) : url, {
      method,
      // a kept answer has old prices, and an old time, which would set the app's clock back. Answers to others are never
      // kept, and without this the browser remembers that another host lets them in
      cache: query ? 'no-store' : 'default',
      headers: query ? { ...headers } : { 'content-type': 'application/json', ...headers },
      body: query ? undefined : JSON.stringify(data ?? {}),
      signal,
    }, reads)
    heedDate(response.headers.get('date'), asked)
    return read(response)
  })
}

/** Sends a picture as form data; `name` is the field that holds it. */
export function upload({
  url,
  file,
  name,
  fields = {},
  headers = {},
}: {
  url: string
  file: Blob
  name: string
  fields?: Record<string, string>
  headers?: Record<string, string>
}): Promise<NetworkAnswer> {
  const body = new FormData()
  for (const [key, value] of Object.entries(fields)) body.append(key, value)
  body.append(name, file)
  return within(TIMEOUT, async signal => read(await send(url, { method: 'POST', headers, body, signal })))
}

/** Downloads a file, without a limit of time while data arrives. `onProgress` gets 0 to 100; rejects unless the status is a success. */
export function download(url: string, onProgress?: (percent: number) => void): Promise<Blob> {
  return within(TIMEOUT, async (signal, alive) => {
    const response = await send(url, { signal })
    if (!response.ok || !response.body) throw new Error(`download: ${response.status}`)
    const length = Number(response.headers.get('content-length'))
    const parts: BlobPart[] = []
    let received = 0
    for (const reader = response.body.getReader(); ;) {
      const { done, value } = await reader.read()
      if (done) break
      alive()
      parts.push(value)
      received += value.length
      if (length) onProgress?.(Math.floor(received / length * 100))
    }
    onProgress?.(100)
    return new Blob(parts, { type: response.headers.get('content-type') ?? '' })
  })
}

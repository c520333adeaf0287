import type { ApiResponse } from './types'
import type { Method } from '@/shell/network'
import { request } from '@/common/request'

/** Fields of a request; its options travel among them. */
export type Fields = Record<string, any>

interface Rules {
  /** fields that the endpoint always has, whatever the caller gave */
  sets?: Fields
  /** all that is sent: the caller's fields go into the path only */
  fixed?: Fields
  /** answers to the older sign-in token */
  legacy?: boolean
}

/** Fills "{field}" in a path with the field's encoded value. */
const fill = (path: string, data: Fields): string => path.replace(/\{(\w+)\}/g, (_, field) => encodeURIComponent(String(data[field])))

function endpoints(method: Method) {
  /**
   * One operation of the back end. The data may be a list, which is then the whole body. Options
   * are written into the data itself, so that a signature covers them.
   */
  return <T = unknown>(path: string | ((data: Fields) => string), { sets, fixed, legacy }: Rules = {}) =>
    (data: Fields = {}): Promise<ApiResponse<T>> => {
      const address = typeof path === 'string' ? fill(path, data) : path(data)
      const body = fixed ? { ...fixed } : Object.assign(data, legacy ? {} : { isJava: true }, sets)
      return request<T>(address, method, body)
    }
}

export const get = endpoints('GET')
export const post = endpoints('POST')
export const put = endpoints('PUT')

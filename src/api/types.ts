/** Every answer of the back end. 200 is success, as a number or as a text. */
export interface ApiResponse<T = unknown> {
  code: number | string
  message?: string
  /** the reason of a refusal, from the nutrition calculator */
  errorMessage?: string
  /** only from endpoints with `bySuccess` */
  success?: boolean
  data?: T
}

/**
 * The result of a request, as pages get it. `data` is there only after a success: test `data` to read a record,
 * and `ok` where only the deed counts; `message` says why it failed.
 */
export interface Answer<T = unknown> {
  ok: boolean
  /** 0: success or not is unknown, as there was no answer or a vague one ("系统繁忙"); the customer has been told */
  code: number
  message: string
  data?: T
  /** data that came with a refusal */
  refused?: any
}

export interface PageResult<T> {
  list: T[]
  total: number
  hasNextPage: boolean
}

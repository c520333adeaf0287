/** Every answer of the back end. 200 is success, as a number or as a text. */
export interface ApiResponse<T = unknown> {
  code: number | string
  message?: string
  /** where the nutrition calculator says why it refuses */
  errorMessage?: string
  /** of the few answers that are judged by it */
  success?: boolean
  data?: T
}

/**
 * What came of asking the back end. `data` is there only after a success, so a page that reads a record
 * tests `data`, and one that merely wants something done tests `ok`; `message` says why not.
 */
export interface Answer<T = unknown> {
  ok: boolean
  /** 0: nobody knows. No answer came, or none that says more than "系统繁忙"; the request client has told that */
  code: number
  message: string
  data?: T
  /** what came with a refusal */
  refused?: any
}

export interface PageResult<T> {
  list: T[]
  total: number
  hasNextPage: boolean
}

import type { Answer, PageResult } from '@/api/types'
import { Model } from '@/shell/model'
import { newest } from './newest'

/** `isShowModel`: doesn't cover the screen */
export interface PageNumber { pageNum: number, pageSize: number, isShowModel?: boolean }

/**
 * A list that loads page by page, one page at a time. A new `start` discards answers to the former one, and a
 * page that failed is asked for again.
 *
 *   orders = new Pager(page => orderQueryInfo({ ...page, orderType: this.tab }))
 *   onShow() { void this.orders.start() }
 */
export class Pager<T> extends Model {
  list: T[] = []
  /** rows in all; where the back end doesn't say, those that are loaded */
  total = 0
  loading = false
  failure = ''
  ended = false
  private pages = 0
  /** the row that the customer has opened; set before its page opens */
  opened?: T
  private reading = newest()
  private renewing = newest()

  /** `refused` is called after a failure, which also shows in place of the list */
  constructor(private readonly read: (page: PageNumber) => Promise<Answer<Partial<PageResult<T>>>>, private readonly refused?: (answer: Answer) => unknown, private readonly pageSize = 10) {
    super()
  }

  /** Loads the list anew, as for another tab, month or search. */
  start(): Promise<void> {
    this.clear()
    return this.load()
  }

  clear(): void {
    this.reading.drop()
    this.renewing.drop()
    this.list = []
    this.total = 0
    this.pages = 0
    this.loading = false
    this.failure = ''
    this.ended = false
  }

  /** Loads the next page, or again the one that failed. */
  async more(): Promise<void> {
    if (!this.loading && !this.ended) await this.load()
  }

  /** For `onShow`: loads the list, or only the page of the `opened` row if the customer comes back from it. `nameOf` identifies a row. */
  resume(nameOf: (row: T) => unknown): Promise<void> {
    const index = this.opened ? this.list.indexOf(this.opened) : -1
    this.opened = undefined
    return index < 0 ? this.start() : this.renew(Math.floor(index / this.pageSize), nameOf)
  }

  /** Reloads one page in place, so that changed rows show and the list doesn't move. */
  private async renew(page: number, nameOf: (row: T) => unknown): Promise<void> {
    const { pageSize } = this
    const answer = await this.renewing(this.read({ pageNum: page + 1, pageSize, isShowModel: true }))
    if (!answer?.data) return void (answer && this.refused?.(answer))
    const [first] = answer.data.list ?? []
    // rows were added or removed, so all pages have moved
    if (!first || nameOf(first) !== nameOf(this.list[page * pageSize]!)) return this.start()
    this.list.splice(page * pageSize, pageSize, ...answer.data.list!)
  }

  /** Reads the pages from `from` up to the next one, as one answer. */
  private async readFrom(from: number): Promise<Answer<Partial<PageResult<T>>>> {
    const pages = Array.from({ length: this.pages + 1 - from }, (_, index) => this.read({ pageNum: from + index + 1, pageSize: this.pageSize }))
    const answers = await Promise.all(pages)
    const last = answers.at(-1)!
    return answers.find(({ data }) => !data) ?? { ...last, data: { ...last.data, list: answers.flatMap(({ data }) => data!.list ?? []) } }
  }

  private async load(from = this.pages): Promise<void> {
    this.loading = true
    this.failure = ''
    const answer = await this.reading(this.readFrom(from))
    if (!answer) return
    this.loading = false
    if (!answer.data) {
      this.failure = answer.message
      this.refused?.(answer)
      return
    }
    const { list: rows = [], total, hasNextPage } = answer.data
    // rows were removed, so others have moved up to pages that are already loaded
    if (from && total !== undefined && total < this.total) return this.load(0)
    this.list = from ? [...this.list, ...rows] : rows
    this.total = total ?? this.list.length
    this.pages++
    this.ended = !rows.length || !(hasNextPage ?? (total === undefined ? rows.length >= this.pageSize : this.list.length < this.total))
  }
}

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
  constructor(
    private readonly read: (page: PageNumber) => Promise<Answer<Partial<PageResult<T>>>>,
    private readonly refused?: (answer: Answer) => unknown,
    private readonly pageSize = 10,
  ) {
    super()
  }

  /** the rows; undefined while more are loading, or if that has failed */
  get found(): T[] | undefined { return this.loading || this.failure ? undefined : this.list }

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

  /**
   * For `onShow`: loads the list, or only the page of the `opened` row if the customer comes back from it. `nameOf`
   * identifies a row. `stays`: a loaded list isn't begun anew, since the phone may only have been locked.
   */
  async resume(nameOf: (row: T) => unknown, stays = false): Promise<void> {
    const { opened } = this
    this.opened = undefined
    const index = opened ? this.list.findIndex(row => nameOf(row) === nameOf(opened)) : -1
    if (index >= 0) await this.renew(Math.floor(index / this.pageSize), nameOf)
    else if (!stays || !this.list.length) await this.start()
  }

  /** Reloads one page in place, so that changed rows show and the list doesn't move. */
  private async renew(page: number, nameOf: (row: T) => unknown): Promise<void> {
    const { pageSize } = this
    const answer = await this.renewing(this.read({ pageNum: page + 1, pageSize, isShowModel: true }))
    if (!answer?.data) return void (answer && this.refused?.(answer))
    const { list: rows = [] } = answer.data
    const before = this.list.slice(page * pageSize, (page + 1) * pageSize)
    // rows were added or removed, so all pages have moved
    if (rows.length !== before.length || rows.some((row, index) => nameOf(row) !== nameOf(before[index]!))) return this.load(1, this.pages)
    this.list.splice(page * pageSize, pageSize, ...rows)
  }

  /** Reads several pages as one answer. */
  private async readPages(first: number, last: number): Promise<Answer<Partial<PageResult<T>>>> {
    const pages = Array.from({ length: last + 1 - first }, (_, index) => this.read({ pageNum: first + index, pageSize: this.pageSize }))
    const answers = await Promise.all(pages)
    const end = answers.at(-1)!
    // after an empty page there is nothing, whatever the total says
    const more = end.data?.list?.length ? {} : { hasNextPage: false }
    return answers.find(({ data }) => !data) ?? { ...end, data: { ...end.data, ...more, list: answers.flatMap(({ data }) => data!.list ?? []) } }
  }

  /** Adds the next page, or puts all pages from the first one on in place of the list. */
  private async load(first = this.pages + 1, last = first): Promise<void> {
    this.loading = true
    this.failure = ''
    this.ended = false
    const answer = await this.reading(this.readPages(first, last))
    if (!answer) return
    this.loading = false
    if (!answer.data) {
      this.failure = answer.message
      this.refused?.(answer)
      return
    }
    const { list: rows = [], total, hasNextPage } = answer.data
    // rows were added or removed, so others have moved from page to page
    if (first > 1 && total !== undefined && total !== this.total) return this.load(1, last)
    this.list = first > 1 ? [...this.list, ...rows] : rows
    this.total = total ?? this.list.length
    this.pages = last
    this.ended = !(hasNextPage ?? (total === undefined ? rows.length >= (last + 1 - first) * this.pageSize : this.list.length < this.total))
  }
}

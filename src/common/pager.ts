import type { Answer, PageResult } from '@/api/types'
import { Model } from '@/shell/model'
import { newest } from './newest'

/** `isShowModel`: without the loading overlay */
export interface PageNumber { pageNum: number, pageSize: number, isShowModel?: boolean }

/**
 * A list that comes page by page: one page at a time, a new list overtakes the one before, and a page
 * that was refused or lost is asked for again.
 *
 *   orders = new Pager(page => orderQueryInfo({ ...page, orderType: this.tab }))
 *   onShow() { void this.orders.start() }
 */
export class Pager<T> extends Model {
  list: T[] = []
  /** how many there are in all, as far as the back end says so */
  total = 0
  loading = false
  failure = ''
  ended = false
  private pages = 0
  /** the row whose own page the customer opens */
  opened?: T
  private reading = newest()
  private renewing = newest()

  /** `refused`: what the page makes of a failure, beside showing it in place of the list */
  constructor(private readonly read: (page: PageNumber) => Promise<Answer<Partial<PageResult<T>>>>, private readonly refused?: (answer: Answer) => unknown, private readonly pageSize = 10) {
    super()
  }

  /** Begins anew: with another tab, month or word. */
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

  /** The next page; after a failure the same one again. */
  async more(): Promise<void> {
    if (!this.loading && !this.ended) await this.load()
  }

  /** For `onShow`: the first time the list begins; back from a row's own page only that row's page is read again. `nameOf` tells one row from another. */
  resume(nameOf: (row: T) => unknown): Promise<void> {
    const index = this.opened ? this.list.indexOf(this.opened) : -1
    this.opened = undefined
    return index < 0 ? this.start() : this.renew(Math.floor(index / this.pageSize), nameOf)
  }

  /** Reads one page again, in place: what has happened to its rows elsewhere is seen, and the list stays where it is. */
  private async renew(page: number, nameOf: (row: T) => unknown): Promise<void> {
    const { pageSize } = this
    const answer = await this.renewing(this.read({ pageNum: page + 1, pageSize, isShowModel: true }))
    if (!answer?.data) return void (answer && this.refused?.(answer))
    const [first] = answer.data.list ?? []
    // something has been added or has gone, and every page holds other rows
    if (!first || nameOf(first) !== nameOf(this.list[page * pageSize]!)) return this.start()
    this.list.splice(page * pageSize, pageSize, ...answer.data.list!)
  }

  /** The next page, with those before it from `from` on, as one. */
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
    // rows have gone, and others have moved up to pages that were read before
    if (from && total !== undefined && total < this.total) return this.load(0)
    this.list = from ? [...this.list, ...rows] : rows
    this.total = total ?? this.list.length
    this.pages++
    this.ended = !rows.length || !(hasNextPage ?? (total === undefined ? rows.length >= this.pageSize : this.list.length < this.total))
  }
}

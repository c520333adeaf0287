/*
 * Lists the comments on the goods named in the query, with a further page each time the bottom is
 * reached until the pager has ended.
 */
import type { MallComment } from '@/api/records/mall'
import type { Query } from '@/shell'
import { listComments } from '@/api/mall'
import { Pager } from '@/common/pager'
import { Page } from '@/shell/page'

/** The customers' comments on a mall goods. */
export class EvaluationList extends Page {
  private goodsId = ''
  comments = new Pager<MallComment>(page => listComments({ goodsId: this.goodsId, ...page, sortType: 1 }), ({ message }) => this.toast(message))

  onLoad({ goodsId = '' }: Query) {
    this.goodsId = goodsId
    // Starts after `goodsId` is set, because the pager's request reads it.
    void this.comments.start()
  }

  onReachBottom() {
    if (this.comments.ended) void this.toast('没有更多数据了', { duration: 1000 })
    else void this.comments.more()
  }
}

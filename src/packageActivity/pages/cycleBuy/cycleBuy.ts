/*
 * Loads the decoration first and then, page by page, the goods that it names. The posters and the
 * goods ids are derived from modules, and the pager sends those ids with its requests, so modules
 * must be set before the pager starts. If the decoration can't be loaded, its message goes to
 * failure and no goods are requested.
 */
import type { DecorationModule } from '@/api/records/decoration'
import type { ZqgSku } from '@/api/records/subscription'
import type { Query } from '@/shell'
import { getDecorationByType } from '@/api'
import { queryList } from '@/api/cycleBuy'
import { Pager } from '@/common/pager'
import { entryOf } from '@/common/query'
import { CYCLE_BUY_HOME } from '@/features/decoration/types'
import { ZqgGoods } from '@/features/subscription/zqgGoods'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const PAGE_SIZE = 8

/** The decorated page with goods that can be subscribed to. */
export class CycleBuy extends Page {
  leadsTo = ['packageMall/pages/submitOrder/submitOrder'] as const

  modules: DecorationModule[] | undefined = undefined
  failure = ''
  subscription = new ZqgGoods(this)

  readonly posters = derived(() => this.modules?.filter(({ moduleCode }) => moduleCode === 'swiper'))
  /**
   * Joins the ids of all goods modules in page order. A module whose data is null adds none: one
   * with goodsId 5 and 7 followed by a null one gives [5, 7].
   */
  private readonly skuIds = derived(() =>
    this.modules
      ?.filter(({ moduleCode }) => moduleCode === 'goods')
      .flatMap(({ data }) => ((data as { goodsId: number }[] | null) ?? []).map(({ goodsId }) => goodsId)),
  )

  goods = new Pager<ZqgSku>(page => queryList({ ...page, skuIds: this.skuIds, templateType: 1, status: 1 }), undefined, PAGE_SIZE)

  onLoad(query: Query) {
    this.subscription.shopSn = entryOf(query).shopSn ?? ''
    void this.load()
  }

  async load() {
    this.failure = ''
    const { data, message } = await getDecorationByType({ pageType: Number(CYCLE_BUY_HOME) })
    if (!data) return void (this.failure = message)
    // An answer without the list counts as an empty page, so the derived lists are empty instead
    // of undefined.
    this.modules = data.diypagePageDetailDTOList ?? []
    await this.goods.start()
  }

  onReachBottom() {
    void this.goods.more()
  }

  toDetail({ goodsId }: ZqgSku) {
    void this.open('packageMall/pages/goodsDetail/goodsDetail', { g: goodsId })
  }
}

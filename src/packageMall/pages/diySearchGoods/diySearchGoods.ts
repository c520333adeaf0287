import type { MallGoodsTile } from '@/api/records/mall'
import type { ModuleHost } from '@/features/decoration/types'
import type { Query } from '@/shell'
import { searchList } from '@/api/mall'
import { Pager } from '@/common/pager'
import { isSignedIn } from '@/common/session'
import { currentGoods } from '@/features/mall/tiles'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const PAGE_SIZE = 8

/** Finds goods of the mall by a word. */
export class DiySearchGoods extends Page {
  searchKey = ''
  /** 1 goods with variants, 2 prepaid packs, 3 both */
  searchType: 1 | 2 | 3 = 3
  /** the list was read by a member: prices are his own */
  private forMember = false
  readonly host = derived((): ModuleHost => ({ page: this }))

  goodsList = new Pager<MallGoodsTile>(async page => {
    const { searchKey: codeOrName, searchType } = this
    const answer = await searchList({ ...page, templateType: 1, status: 1, codeOrName, salesPlatformList: [1, 2, 3], ...searchType < 3 && { goodsType: searchType } })
    return answer.data ? { ...answer, data: { ...answer.data, list: await currentGoods(answer.data.list ?? []) } } : answer
  }, undefined, PAGE_SIZE)

  /** `type`: the kind of search that the search bar of a page is set to */
  onLoad({ type }: Query) {
    this.searchType = type === '0' || type === '' ? 1 : type === '1' ? 2 : 3
  }

  onShow() {
    const { forMember } = this
    this.forMember = isSignedIn()
    return forMember === this.forMember ? this.goodsList.resume(({ goodsId }) => goodsId) : this.goodsList.start()
  }

  /** The tap that leaves the field may be on one of the goods, which has to stay until then. */
  search() {
    this.after(300, () => this.goodsList.start())
  }

  onReachBottom() {
    void this.goodsList.more()
  }
}

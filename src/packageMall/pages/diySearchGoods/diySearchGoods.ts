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

/** Searches mall goods by a word. */
export class DiySearchGoods extends Page {
  searchKey = ''
  /** 1 goods with variants, 2 prepaid packs, 3 both */
  searchType: 1 | 2 | 3 = 3
  /** the list has the prices of a member */
  private forMember = false
  readonly host = derived((): ModuleHost => ({ page: this }))

  goodsList = new Pager<MallGoodsTile>(async page => {
    const { searchKey: codeOrName, searchType } = this
    const answer = await searchList({
      ...page,
      templateType: 1,
      status: 1,
      codeOrName,
      salesPlatformList: [1, 2, 3],
      ...(searchType < 3 && { goodsType: searchType }),
    })
    return answer.data ? { ...answer, data: { ...answer.data, list: await currentGoods(answer.data.list ?? []) } } : answer
  }, undefined, PAGE_SIZE)

  /** `type`: the kind of search that is set for the search field of a decorated page */
  onLoad({ type }: Query) {
    this.searchType = type === '0' || type === '' ? 1 : type === '1' ? 2 : 3
  }

  onShow() {
    const { forMember } = this
    this.forMember = isSignedIn()
    return forMember === this.forMember ? this.goodsList.resume(({ goodsId }) => goodsId, true) : this.goodsList.start()
  }

  /** Waits a moment: the tap that closes the keyboard may be on a goods, which must not move before. */
  search() {
    this.after(300, () => this.goodsList.start())
  }

  onReachBottom() {
    void this.goodsList.more()
  }
}

import type { LinkItem } from '@/api/records/decoration'
import { getDecorationByType } from '@/api'
import { idOf } from '@/api/numbers'
import { Model } from '@/shell/model'

/** A picture above the goods that stands for one of them. */
export interface GoodsBanner extends LinkItem { goodsId?: number, goodsType?: number }

/** What the chain shows above its menus. */
export class MenuBanner extends Model {
  shopImgs: GoodsBanner[] = []
  /** one below the other */
  goodsType = false
  /** not answered yet: its room is kept */
  coming = true

  /** `say` shows what the back end has against it */
  constructor(private readonly say: (message: string) => unknown) {
    super()
  }

  /** `pageId`: a printed code may name an arrangement of its own. */
  async getDecorationByType(pageId?: string): Promise<void> {
    const { ok, data, message } = await getDecorationByType({ pageType: 1, pageId: idOf(pageId), isShowModel: true })
    this.coming = false
    if (!ok) return void this.say(message)
    const module = data?.diypagePageDetailDTOList?.findLast(({ moduleCode }) => moduleCode === 'banner_goods')
    if (!module) return
    this.shopImgs = module.data ?? []
    this.goodsType = module.showType === 1
  }
}

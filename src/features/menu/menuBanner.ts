import type { LinkItem } from '@/api/records/decoration'
import { getDecorationByType } from '@/api'
import { Model } from '@/shell/model'
import { bannersOf } from './menuRequests'

/** A banner that opens a goods. */
export interface GoodsBanner extends LinkItem { goodsId?: number, goodsType?: number }

/** The banners above a menu. */
export class MenuBanner extends Model {
  shopImgs: GoodsBanner[] = []
  /** one below the other, not in a carousel */
  goodsType = false
  /** still loading; keeps their space free */
  coming = true

  /** `say` shows a refusal of the back end */
  constructor(private readonly say: (message: string) => unknown) {
    super()
  }

  /** `pageId`: a printed code can name other banners. */
  async getDecorationByType(pageId?: string): Promise<void> {
    const { ok, data, message } = await getDecorationByType(bannersOf(pageId))
    this.coming = false
    if (!ok) return void this.say(message)
    const module = data?.diypagePageDetailDTOList?.findLast(({ moduleCode }) => moduleCode === 'banner_goods')
    if (!module) return
    this.shopImgs = module.data ?? []
    this.goodsType = module.showType === 1
  }
}

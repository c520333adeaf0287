import type { Query } from '@/shell'
import { getDecorationByType } from '@/api'
import { IN_PASSING } from '@/api/endpoint'
import { idOf } from '@/api/numbers'
import { getGoodsByShopCodeV2 } from '@/api/store'
import * as shell from '@/shell'

/** The fields of the request for the goods of a store, named by the last four characters of its code. */
export const goodsOf = (shortCode: string) => ({
  shopCode: shortCode,
  latitude: shell.storage.get('latitude'),
  longitude: shell.storage.get('longitude'),
  isVerified: 1,
  ...IN_PASSING,
})

/** The same for the banners above the goods; `pageId`: a printed code can name others. */
export const bannersOf = (pageId?: string) => ({ pageType: 1, pageId: idOf(pageId), isShowModel: true })

/** Asks for what a link to the menu shows while the code of the menu is still loading. */
export function askAhead({ shopSn, pageId }: Query): void {
  if (!shopSn) return
  getGoodsByShopCodeV2.ahead(goodsOf(shopSn.slice(-4)))
  getDecorationByType.ahead(bannersOf(pageId))
}

/*
 * Looks up as many as five stores to offer in place of a closed one. Opening clears the former
 * result, searches around a delivery's destination or else around the closed store, then fills
 * either the list or the failure text. An undefined answer changes neither, so the list stays as
 * if loading.
 */
import type { MenuStore } from './menuStore'
import type { StoreInfo } from '@/api/records/store'
import type { Position } from '@/shell'
import { queryNearbyStoreByCollect, queryNearlyEnableStore } from '@/api/store'
import { bd09togcj02 } from '@/common/geo'
import { newest } from '@/common/newest'
import { storedPosition } from '@/features/place/locationFlow'
import { seenFrom } from '@/features/store/store'
import { Model } from '@/shell/model'

/** Open stores near a closed one. */
export class NearbyStores extends Model {
  shown = false
  /** undefined while loading, and if that failed */
  storeList: StoreInfo[] | undefined = undefined
  failure = ''
  private asking = newest()

  /** `destination`: where a delivery goes, so that only stores are listed that deliver there */
  constructor(private readonly destination: () => Position | undefined) {
    super()
  }

  async openPopup2({ shopInfo, delivery }: MenuStore): Promise<void> {
    this.shown = true
    this.storeList = undefined
    this.failure = ''
    const [longitude, latitude] = bd09togcj02(shopInfo.longitude ?? 0, shopInfo.latitude ?? 0)
    const ask = delivery ? queryNearlyEnableStore : queryNearbyStoreByCollect
    // A delivery whose destination is unknown still asks for delivering stores, but around the
    // closed store.
    const destination = delivery ? this.destination() : undefined
    const point = destination ?? { latitude, longitude }
    const answer = await this.asking(ask({ ...point, pageNum: 1, pageSize: 5, isVerified: 1, isHeader: 1, isShowModel: true }))
    // The closed store can be among the five, so four may remain. Without a destination,
    // `seenFrom` gets the stored position, not `point`.
    if (answer?.data) this.storeList = seenFrom(destination ?? storedPosition(), answer.data.filter(({ storeCode }) => storeCode !== shopInfo.storeCode))
    else if (answer) this.failure = answer.message
  }

  close(): void {
    this.asking.drop()
    this.shown = false
  }
}

import type { StoreInfo } from '@/api/records/store'
import { getCollectShop } from '@/api'
import { OrderType, setOrderType } from '@/common/orderType'
import { Pager } from '@/common/pager'
import { leavesCart } from '@/features/store/leavesCart'
import { MENU, STORE_PICKER } from '@/features/store/nearestStore'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** The member's favourite stores; a tap opens the menu. */
export class MyCollect extends Page {
  leadsTo = [MENU] as const

  stores = new Pager<StoreInfo>(async ({ pageNum }) => {
    const place = { longitude: shell.storage.get('longitude'), latitude: shell.storage.get('latitude') }
    const answer = await getCollectShop({ pageNum, pageSize: '10', ...place, isVerified: 1 })
    // the back end answers 400 at the end of the list
    const list = answer.code === 400 ? [] : answer.data
    return { ...answer, data: list && { list } }
  })

  onLoad() { void this.stores.start() }
  onSignedIn() { this.onLoad() }
  onReachBottom() { void this.stores.more() }

  /** The button of an empty list. */
  goShopping() {
    setOrderType()
    void this.open(STORE_PICKER)
  }

  async choose({ storeCode }: StoreInfo) {
    if (!await leavesCart(this, storeCode)) return
    setOrderType(OrderType.dineIn)
    shell.storage.set('indexFlag', 2)
    void this.open(MENU, { shopSn: storeCode })
  }
}

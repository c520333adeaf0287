import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { queryByStoreCode, queryNearlyStore } from '@/api/store'
import { LocationFlow } from '@/features/place/locationFlow'
import { rememberedStore } from '@/features/store/store'
import { derived, Model } from '@/shell/model'

/** The store where the goods of a pack are collected: the one in the page's query, else the nearest. */
export class PickUpStore extends Model {
  /** short code of the store in the query */
  private code = ''
  private name = ''
  private distance = ''
  /** nearest first; undefined until loaded */
  nearby: StoreInfo[] | undefined = undefined

  location = new LocationFlow({ located: () => this.queryNearlyStore() })

  /** the store on the page */
  readonly shown = derived(() => {
    const found = this.nearby?.find(({ storeShortCode }) => !this.code || String(storeShortCode) === this.code)
    const storeName = this.name || found?.storeName
    return storeName ? { storeName, distance: this.distance || found?.distanceStr } : undefined
  })

  /** short code for the order, which needs one even if nothing is collected */
  readonly shopCode = derived(() => this.code || String(this.nearby?.[0]?.storeShortCode ?? '').slice(-4) || rememberedStore())

  constructor(private readonly page: Page) { super() }

  /** Sets the store from a query. A printed code has no name of it; the back end's name replaces others. */
  async open({ shopCode = '', storeName = '', distance = '' }): Promise<void> {
    this.code = shopCode.slice(-4)
    this.name = storeName
    this.distance = distance
    void this.location.start()
    if (!shopCode) return
    const { data, message } = await queryByStoreCode({ storeCode: shopCode, isShowModel: true })
    if (data) this.name = data.storeName
    else if (!storeName) void this.page.toast(message)
  }

  private async queryNearlyStore() {
    const { lng: longitude, lat: latitude, city } = this.location
    const { data, message } = await queryNearlyStore({ longitude, latitude, city })
    if (data) this.nearby = data
    else void this.page.toast(message)
  }
}

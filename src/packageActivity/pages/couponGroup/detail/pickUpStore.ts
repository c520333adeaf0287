import type { StoreInfo } from '@/api/records/store'
import type { Page } from '@/shell/page'
import { queryByStoreCode, queryNearlyStore } from '@/api/store'
import { LocationFlow } from '@/features/place/locationFlow'
import { rememberedStore } from '@/features/store/store'
import { derived, Model } from '@/shell/model'

/** Where the goods of a pack are collected: at the store that the page was opened for, else at the nearest one. */
export class PickUpStore extends Model {
  /** of the store that was named */
  private code = ''
  private name = ''
  private distance = ''
  /** the nearest first; undefined until they are known */
  nearby: StoreInfo[] | undefined = undefined

  location = new LocationFlow({ located: () => this.queryNearlyStore() })

  /** the store on the screen */
  readonly shown = derived(() => {
    const found = this.nearby?.find(({ storeShortCode }) => !this.code || String(storeShortCode) === this.code)
    const storeName = this.name || found?.storeName
    return storeName ? { storeName, distance: this.distance || found?.distanceStr } : undefined
  })

  /** its short code, as orders name it; one is sent also where nothing is collected */
  readonly shopCode = derived(() => this.code || String(this.nearby?.[0]?.storeShortCode ?? '').slice(-4) || rememberedStore())

  constructor(private readonly page: Page) { super() }

  /** A store from the picker comes with its name, one from a printed code without; the back end has the last word. */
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

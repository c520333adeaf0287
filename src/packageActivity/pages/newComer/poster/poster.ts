import type { StoreCommunityInfo, StoreInfo } from '@/api/records/store'
import type { Query } from '@/shell'
import { getStoreCommunityInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { Reading } from '@/common/reading'
import { LocationFlow } from '@/features/place/locationFlow'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { groupsNearby } from '../groupsNearby'

type GroupStore = Pick<StoreInfo, 'address' | 'storeName' | 'storeShortCode'>

/** 1: the guide's own code, 2: that of the group */
const kindOf = ({ isAddGuider, basicSetting }: StoreCommunityInfo) => isAddGuider ? 2 : Number(basicSetting?.guideTo)

/** The way into the customer group of a store: the nearest one, or one that the customer has looked for. */
export class Poster extends Page {
  leadsTo = ['packageActivity/pages/newComer/newComerSearch/newComerSearch'] as const

  /** of the customer, or of the store that he has chosen */
  addressInfo = ''
  store: Pick<GroupStore, 'storeName' | 'storeShortCode'> | undefined = undefined

  location = new LocationFlow({ located: () => this.arrive(), unnamed: () => this.arrive() })
  nearby = new Reading(this, () => groupsNearby({ latitude: Number(this.location.lat), longitude: Number(this.location.lng) }))
  community = new Reading(this, () => getStoreCommunityInfo({ storeShortCode: this.store?.storeShortCode, ...USUAL, isShowModel: true }), () => this.store?.storeShortCode)

  /** address of the picture with the code; nothing where the store has none */
  readonly groupChatQrCode = derived(() => {
    const info = this.community.data
    if (!info) return ''
    return { 1: info.guideQrCode, 2: info.groupChatQrCode }[kindOf(info)] ?? ''
  })

  onLoad({ address, storeName, storeShortCode }: Query) {
    if (address && storeName && storeShortCode) void this.changeStore({ address, storeName, storeShortCode })
    else void this.location.start()
  }

  /** The customer has been found, though maybe not the name of the place. */
  private async arrive() {
    if (this.location.userLocationFlag === '1') this.addressInfo = this.location.addressInfo
    if (!this.store) await this.findStore()
  }

  async findStore() {
    const answer = await this.nearby.load()
    const nearest = answer?.data?.[0]
    // he may have chosen one himself meanwhile
    if (!nearest || this.store) return
    this.addressInfo ||= nearest.address
    await this.show(nearest)
  }

  private async show({ storeName, storeShortCode }: GroupStore) {
    this.store = { storeName, storeShortCode }
    await this.community.load()
  }

  /** The search hands over the store that was chosen there. */
  async changeStore(store: GroupStore) {
    this.addressInfo = store.address
    await this.show(store)
  }

  toSearch = locked(() => this.open('packageActivity/pages/newComer/newComerSearch/newComerSearch'))
}

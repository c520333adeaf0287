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

/** 1: code of the store's adviser, 2: code of the group */
const kindOf = ({ isAddGuider, basicSetting }: StoreCommunityInfo) => isAddGuider ? 2 : Number(basicSetting?.guideTo)

/** The QR code of a store's community group: that of the nearest store, or of a chosen one. */
export class Poster extends Page {
  leadsTo = ['packageActivity/pages/newComer/newComerSearch/newComerSearch'] as const

  /** address of the customer, or of the chosen store */
  addressInfo = ''
  store: Pick<GroupStore, 'storeName' | 'storeShortCode'> | undefined = undefined

  location = new LocationFlow({ located: () => this.arrive(), unnamed: () => this.arrive() })
  nearby = new Reading(this, () => groupsNearby({ latitude: Number(this.location.lat), longitude: Number(this.location.lng) }))
  community = new Reading(
    this,
    () => getStoreCommunityInfo({ storeShortCode: this.store?.storeShortCode, ...USUAL, isShowModel: true }),
    () => this.store?.storeShortCode,
  )

  /** address of the QR code picture; empty if the store has none */
  readonly groupChatQrCode = derived(() => {
    const info = this.community.data
    if (!info) return ''
    return { 1: info.guideQrCode, 2: info.groupChatQrCode }[kindOf(info)] ?? ''
  })

  onLoad({ address, storeName, storeShortCode }: Query) {
    if (address && storeName && storeShortCode) void this.changeStore({ address, storeName, storeShortCode })
    else void this.location.start()
  }

  /** The position was found, maybe without its address. */
  private async arrive() {
    if (this.location.userLocationFlag === '1') this.addressInfo = this.location.addressInfo
    if (!this.store) await this.findStore()
  }

  async findStore() {
    const answer = await this.nearby.load()
    const nearest = answer?.data?.[0]
    // not if the customer has chosen a store meanwhile
    if (!nearest || this.store) return
    this.addressInfo ||= nearest.address
    await this.show(nearest)
  }

  private async show({ storeName, storeShortCode }: GroupStore) {
    this.store = { storeName, storeShortCode }
    await this.community.load()
  }

  /** Called by the search page with the chosen store. */
  async changeStore(store: GroupStore) {
    this.addressInfo = store.address
    await this.show(store)
  }

  toSearch = locked(() => this.open('packageActivity/pages/newComer/newComerSearch/newComerSearch'))
}

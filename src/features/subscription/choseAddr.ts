import type { PlaceSuggestion } from '@/api/records/address'
import type { ServedAddress, ServedPlace } from '@/api/records/subscription'
import type { Position } from '@/shell'
import type { Page } from '@/shell/page'
import { getDefaultAddressStore } from '@/api/cycleBuy'
import { locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { isSignedIn } from '@/common/session'
import { storeBook } from '@/features/address/addressBook'
import { AddressSheet } from '@/features/address/addressSheet'
import { servedPlace, storeInUse } from '@/features/address/delivery'
import { LocationFlow } from '@/features/place/locationFlow'
import { PlaceSearch } from '@/features/place/placeSearch'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { agreesTo, isServed, listServed } from './served'

/** An address of the book, or any other place, with the store that would bring a subscription there. */
export type SubscriptionPlace = ServedAddress & { shopCode?: string, shopName?: string } | ServedPlace

function withStore(address: ServedAddress): SubscriptionPlace {
  const { storeCode: shopCode, storeName: shopName } = address.zqgStoreStoreResult ?? {}
  return { ...address, shopCode, shopName, supportDelivery: isServed(address) }
}

/**
 * Where a subscription is brought to. A page owns it and places `ChoseAddr.vue`. The checkout hears of it by the order's
 * line: in the phone's store other pages would take it for an address of the mall's book.
 */
export class ChoseAddr extends Model {
  /** undefined until one is known */
  address: SubscriptionPlace | undefined = undefined

  sheet: AddressSheet<ServedAddress>
  location = new LocationFlow({ located: () => this.address || this.stay() })
  /** looking for a place by its name */
  searching = false
  places: PlaceSearch
  private finding = newest()
  /** chosen for other goods: asked about before it counts for these */
  private before: SubscriptionPlace | undefined = undefined
  private position: Position | undefined = undefined

  readonly chosenId = derived(() => this.address && 'id' in this.address ? this.address.id : 0)
  /** there is one in the book */
  readonly hasDefault = derived(() => [...this.sheet.near, ...this.sheet.far].some(address => address.default))

  constructor(private readonly page: Page, private readonly activityId: () => number | string) {
    super()
    this.sheet = new AddressSheet(page, () => listServed(this.about()), () => this.renew())
    this.places = new PlaceSearch(message => this.page.toast(message))
  }

  private about() { return { activityId: this.activityId(), shopCode: storeInUse() } }

  /** Nothing that was asked for earlier replaces a choice. */
  private take(address: SubscriptionPlace | undefined): void {
    this.finding.drop()
    this.address = address
    this.before = undefined
  }

  /** Other goods may be brought there by another store, or by none. */
  release(): void {
    const before = this.address ?? this.before
    this.take(undefined)
    this.before = before
  }

  /** The member's default address, else where the customer is, unless there is a choice already. */
  async find(): Promise<void> {
    if (this.address) return
    const { before, position } = this
    if (before && !('id' in before) && position) return void await this.goTo(before, position)
    if (isSignedIn()) {
      if (before && 'id' in before) {
        const answer = await this.finding(listServed(this.about()))
        if (!answer) return
        if (!answer.data) return this.page.toast(answer.message)
        const kept = answer.data.flat().find(({ id }) => id === before.id)
        if (kept) return this.take(withStore(kept))
      }
      const answer = await this.finding(getDefaultAddressStore(this.about()))
      if (!answer) return
      if (answer.data) return this.take(withStore(answer.data))
      if (!answer.ok) return this.page.toast(answer.message)
    }
    await (this.location.recall() ? this.stay() : this.location.start())
  }

  async open(): Promise<void> {
    this.searching = false
    this.sheet.open()
    // who has agreed to it before is found without being asked
    if (!this.location.recall() && shell.storage.get('locationAuth')) await this.location.start()
    this.places.city ||= this.location.city
  }

  /** The address in use, as the book has it by now. */
  private renew(): void {
    if (!this.chosenId) return
    const kept = [...this.sheet.near, ...this.sheet.far].find(({ id }) => id === this.chosenId)
    this.take(kept && withStore(kept))
  }

  // --- a choice ---

  choose = locked(async (address: ServedAddress) => {
    if (!await agreesTo(this.page, address)) return
    this.take(withStore(address))
    this.sheet.shown = false
  }, 0)

  /** Where the customer is; whether that is known. */
  private async stay(): Promise<boolean> {
    const { lat, lng, city, address, addressInfo } = this.location
    return this.goTo({ city, address, addressInfo: addressInfo.replace(address, '') }, { latitude: Number(lat), longitude: Number(lng) })
  }

  private async goTo(place: Pick<ServedPlace, 'city' | 'address' | 'addressInfo'>, position: Position): Promise<boolean> {
    const answer = await this.finding(servedPlace(place, position, this.activityId()))
    if (answer?.data) {
      this.take(answer.data)
      this.position = position
    } else if (answer) {
      void this.page.toast(answer.message)
    }
    return !!answer?.data
  }

  goHere = locked(async () => {
    if (await this.stay()) this.sheet.shown = false
  }, 0)

  goToPlace = locked(async ({ name, address, lat, lng }: PlaceSuggestion) => {
    if (await this.goTo({ city: this.places.city, address, addressInfo: name }, { latitude: lat, longitude: lng })) this.searching = this.sheet.shown = false
  }, 0)

  // --- the book ---

  setDefault = locked(async (address: ServedAddress) => {
    const { ok, message } = await storeBook.save({ ...address, default: true })
    void this.page.toast(ok ? '设为默认值成功' : message, ok ? { icon: 'success' } : {})
    if (ok) await this.sheet.load()
  }, 0)

  remove = locked(async ({ id }: ServedAddress) => {
    if (!await this.sheet.form.remove(id)) return
    void this.page.toast('删除成功')
    this.sheet.drop(id)
    await this.sheet.load()
  }, 0)
}

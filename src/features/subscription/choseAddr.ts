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
import { LocationFlow, storedPosition } from '@/features/place/locationFlow'
import { PlaceSearch } from '@/features/place/placeSearch'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { agreesTo, isServed, listServed } from './served'

/** An address of the member or any other place, with the store that delivers subscriptions there. */
export type SubscriptionPlace = ServedAddress & { shopCode?: string, shopName?: string } | ServedPlace

function withStore(address: ServedAddress): SubscriptionPlace {
  const { storeCode: shopCode, storeName: shopName } = address.zqgStoreStoreResult ?? {}
  return { ...address, shopCode, shopName, supportDelivery: isServed(address) }
}

/**
 * The destination of a subscription. The page that creates it places `ChoseAddr.vue`. It reaches the checkout in the order's
 * line and not by the phone's store, where other pages would take it for an address of the mall's book.
 */
export class ChoseAddr extends Model {
  /** undefined until there is one */
  address: SubscriptionPlace | undefined = undefined

  sheet: AddressSheet<ServedAddress>
  location = new LocationFlow({ located: () => this.address || this.stay() })
  /** the search for a place is open */
  searching = false
  places: PlaceSearch
  private finding = newest()
  /** the destination of the former goods; used again if these goods can be delivered there */
  private before: SubscriptionPlace | undefined = undefined
  private position: Position | undefined = undefined

  readonly chosenId = derived(() => this.address && 'id' in this.address ? this.address.id : 0)
  /** the member has a default address */
  readonly hasDefault = derived(() => [...this.sheet.near, ...this.sheet.far].some(address => address.default))

  constructor(private readonly page: Page, private readonly activityId: () => number | string) {
    super()
    this.sheet = new AddressSheet(page, () => listServed(this.about()), () => this.renew())
    this.places = new PlaceSearch(message => this.page.toast(message))
  }

  private about() { return { activityId: this.activityId(), shopCode: storeInUse() } }

  /** Sets the destination, and ignores answers that are still on their way. */
  private take(address: SubscriptionPlace | undefined): void {
    this.finding.drop()
    this.address = address
    this.before = undefined
  }

  /** For a change of goods: the destination must be checked again, since the store may be another one. */
  release(): void {
    const before = this.address ?? this.before
    this.take(undefined)
    this.before = before
  }

  /** Proposes a destination if there is none: the former goods' one, the default address, or the customer's position. */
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
    // he may have chosen a destination meanwhile
    if (storedPosition() && !await this.finding(this.location.renew())) return
    await (this.location.recall() ? this.stay() : this.location.start())
  }

  async open(): Promise<void> {
    this.searching = false
    this.sheet.open()
    // the customer has allowed it before, so his position is used without a question
    if (this.location.recall()) {
      const { city } = this.location
      this.places.city ||= city
      await this.location.renew()
      this.location.recall()
      // unless he has chosen another one meanwhile
      if (this.places.city === city) this.places.city = this.location.city
    } else if (shell.storage.get('locationAuth')) {
      await this.location.start()
    }
    this.places.city ||= this.location.city
  }

  /** Updates the destination after the addresses were loaded again. */
  private renew(): void {
    if (!this.chosenId) return
    const kept = [...this.sheet.near, ...this.sheet.far].find(({ id }) => id === this.chosenId)
    this.take(kept && withStore(kept))
  }

  // --- choosing a destination ---

  choose = locked(async (address: ServedAddress) => {
    if (!await agreesTo(this.page, address)) return
    this.take(withStore(address))
    this.sheet.shown = false
  }, 0)

  /** Uses the customer's position; false if that failed. */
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

  // --- the member's addresses ---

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

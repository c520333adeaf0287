import { getCurrentCity } from '@/api'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/**
 * Finds out where the customer is: consent, one explanation, the phone's location service, the
 * position, and the city it lies in. The result is kept in the phone's store, in GCJ-02.
 *
 *   location = new LocationFlow({ located: () => this.loadNearby() })
 *   onShow() { void this.location.start() }
 *
 * The page places `<LocationAuth :location="page.location" />`, which shows the explanation, and says
 * what `userLocationFlag` means to it: "1" located, "0" off or refused, "2" the city is unknown.
 * A link that lets the customer try again calls `reAuthorize()`.
 */
interface LocationOptions {
  /** what the page does once the customer has been found */
  located?: () => unknown
  /** what it does when the place was found, but not its name */
  unnamed?: () => unknown
  /** what it does when the stored position had to be forgotten */
  cleared?: () => unknown
  /** asks at once, without consent, explanation and service check, and counts as off until it has an answer */
  direct?: boolean
}

const TOO_OFTEN = /^getLocation:fail 频繁调用会增加电量损耗,可考虑使用 ?onChange 监听地理位置变化$/

export class LocationFlow extends Model {
  userLocationFlag: '0' | '1' | '2' = '1'
  lat: number | '' = ''
  lng: number | '' = ''
  city = ''
  address = ''
  addressInfo = ''

  /** the explanation is on the screen */
  explaining = false
  /** the customer is being looked for, and then what the page does about it */
  locating = false

  constructor(private readonly options: LocationOptions = {}) {
    super()
  }

  /** Each time the page comes to the front. */
  async start(): Promise<void> {
    if (this.options.direct) {
      this.userLocationFlag = '0'
      return this.getLocation()
    }
    if (!await this.hasConsent()) return
    if (shell.storage.get('locationAuth')) await this.getLocation()
    else this.explain()
  }

  /** Goes on from where the customer was found last; false when nobody knows. */
  recall(): boolean {
    this.lat = shell.storage.get('latitude') ?? ''
    this.lng = shell.storage.get('longitude') ?? ''
    this.city = shell.storage.get('city') ?? ''
    this.address = shell.storage.get('address') ?? ''
    this.addressInfo = shell.storage.get('address_detail') ?? ''
    const known = !!this.lat && !!this.lng && !!this.addressInfo
    this.userLocationFlag = known ? '1' : '0'
    return known
  }

  /** The customer asks to be found after all. */
  async reAuthorize(): Promise<void> {
    if (!this.options.direct) {
      if (!await this.hasConsent()) return
      if (!shell.storage.get('locationAuth')) return this.explain()
    }
    if (this.needsSettings()) await shell.openLocationSettings()
    await this.getLocation()
  }

  /** Android doesn't tell why a position could not be had, so its settings open after any failure. */
  private needsSettings(): boolean {
    if (!shell.locationServiceOn()) return true
    return shell.phone.platform === 'ios' ? !!this.options.direct : this.userLocationFlag === '0'
  }

  /** Android's runtime starts anew once the customer has agreed to the privacy policy. */
  private async hasConsent(): Promise<boolean> {
    if (shell.privacyAgreed()) return true
    const { code } = await shell.askPrivacy()
    if (code === 1) shell.restart()
    return false
  }

  /** iOS explains by itself. */
  private explain(): void {
    if (shell.phone.platform === 'ios') void this.authSubmit()
    else this.explaining = true
  }

  async authSubmit(): Promise<void> {
    this.explaining = false
    shell.storage.set('locationAuth', 1)
    if (shell.locationServiceOn()) await this.getLocation()
    else this.lose()
  }

  authClose(): void {
    this.explaining = false
    this.lose()
  }

  async getLocation(): Promise<void> {
    this.locating = true
    try {
      if (await this.findPosition()) await this.getCurrentCity()
    } finally {
      this.locating = false
    }
  }

  private async findPosition(): Promise<boolean> {
    try {
      const { latitude, longitude } = await shell.getLocation()
      shell.storage.set('latitude', latitude)
      shell.storage.set('longitude', longitude)
      this.lat = latitude
      this.lng = longitude
      this.addressInfo = '定位中'
      return true
    } catch (error) {
      if (!TOO_OFTEN.test((error as Error).message) && this.userLocationFlag === '1') this.lose()
      return false
    }
  }

  private async getCurrentCity(): Promise<void> {
    const answer = await getCurrentCity({ longitude: this.lng, latitude: this.lat, isShowModel: false })
    if (!answer.data) {
      this.userLocationFlag = '2'
      await this.options.unnamed?.()
      return
    }
    const { shop_province, shop_city = '', shop_area, shop_address } = answer.data
    // a municipality has districts in place of a city
    this.city = Array.isArray(shop_city) ? shop_province : shop_city
    this.address = `${shop_province}${Array.isArray(shop_city) ? '' : shop_city}${shop_area}`
    this.addressInfo = shop_address
    shell.storage.set('city', this.city)
    shell.storage.set('address', this.address)
    shell.storage.set('address_detail', shop_address)
    this.userLocationFlag = '1'
    await this.options.located?.()
  }

  /** No position: what is known of an earlier one no longer holds. */
  private lose(): void {
    this.userLocationFlag = '0'
    this.lat = ''
    this.lng = ''
    this.city = ''
    this.address = ''
    this.addressInfo = ''
    for (const key of ['latitude', 'longitude', 'city', 'address', 'address_detail'] as const) shell.storage.set(key, '')
    void this.options.cleared?.()
  }
}

/** Where to look when nobody knows where the customer is. */
export const DEFAULT_POSITION = { latitude: 30.25961, longitude: 120.13026 }
export const DEFAULT_CITY = '杭州市'

export function knownPosition(): shell.Position {
  const latitude = Number(shell.storage.get('latitude'))
  const longitude = Number(shell.storage.get('longitude'))
  return latitude && longitude ? { latitude, longitude } : DEFAULT_POSITION
}

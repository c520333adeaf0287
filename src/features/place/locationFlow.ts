import type { CurrentCity } from '@/api/records/address'
import { getCurrentCity } from '@/api'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

interface LocationOptions {
  /** called once the position and its city are found */
  located?: () => unknown
  /** called if the position was found, but not its city */
  unnamed?: () => unknown
  /** called if the stored position was deleted */
  cleared?: () => unknown
  /** called if no position was found, and nothing is deleted for it */
  missed?: () => unknown
  /** called if the customer doesn't agree to the privacy policy */
  refused?: () => unknown
  /** asks at once, without consent and explanation; `userLocationFlag` is "0" until the answer comes */
  direct?: boolean
}

const TOO_OFTEN = /^getLocation:fail 频繁调用会增加电量损耗,可考虑使用 ?onChange 监听地理位置变化$/

/** Asks for consent to the privacy policy. The app restarts after it, so that all of it runs with consent. */
export async function hasConsent(): Promise<boolean> {
  if (shell.privacyAgreed()) return true
  if (await shell.askPrivacy()) shell.restart()
  return false
}

/**
 * Finds the customer's position and its city, after consent, an explanation and a look at the phone's location
 * service. The result is stored on the phone, in GCJ-02.
 *
 *   location = new LocationFlow({ located: () => this.loadNearby() })
 *   onShow() { void this.location.start() }
 *
 * The page places `<LocationAuth :location="page.location" />`, which shows the explanation, and
 * reads `userLocationFlag`: "1" found, "0" off or refused, "2" found, but the city is unknown.
 * A link to try again calls `reAuthorize()`.
 */
export class LocationFlow extends Model {
  userLocationFlag: '0' | '1' | '2' = '1'
  lat: number | '' = ''
  lng: number | '' = ''
  city = ''
  address = ''
  addressInfo = ''

  /** the explanation is open */
  explaining = false
  /** the position is being searched, or `located` is running */
  locating = false

  constructor(private readonly options: LocationOptions = {}) {
    super()
  }

  /** To be called whenever the page shows. `declined`: the customer has just said no elsewhere, so he is only asked again at a tap. */
  async start(declined = false): Promise<void> {
    if (this.options.direct) {
      this.userLocationFlag = '0'
      return this.getLocation()
    }
    if (declined && !(shell.privacyAgreed() && shell.storage.get('locationAuth'))) return void (this.userLocationFlag = '0')
    if (!await this.agrees()) return
    if (shell.storage.get('locationAuth')) await this.getLocation()
    else this.explain()
  }

  /** Uses the stored position; false if there is none. */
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

  /** `currentPosition()`, with `locating` set meanwhile. */
  async renew(): Promise<shell.Position | undefined> {
    this.locating = true
    try { return await currentPosition() } finally { this.locating = false }
  }

  /** To be called when the customer asks to try again. */
  async reAuthorize(): Promise<void> {
    if (!this.options.direct) {
      if (!await this.agrees()) return
      if (!shell.storage.get('locationAuth')) return this.explain()
    }
    if (this.needsSettings()) await shell.openLocationSettings()
    await this.getLocation()
  }

  /** Like `hasConsent`, but the page is told if the customer refuses. */
  private async agrees(): Promise<boolean> {
    const agreed = await hasConsent()
    // who has just agreed sees the app restart
    if (!shell.privacyAgreed()) await this.options.refused?.()
    return agreed
  }

  /** Android doesn't say why a position couldn't be found, so its settings open after any failure. */
  private needsSettings(): boolean {
    if (!shell.locationServiceOn()) return true
    return shell.phone.platform === 'ios' ? !!this.options.direct : this.userLocationFlag === '0'
  }

  /** iOS shows the explanation itself. */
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
      if (!TOO_OFTEN.test((error as Error | undefined)?.message ?? '') && this.userLocationFlag === '1') this.lose()
      else await this.options.missed?.()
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
    const names = namesOf(answer.data)
    shell.storage.setAll(names)
    this.city = names.city
    this.address = names.address
    this.addressInfo = names.address_detail
    this.userLocationFlag = '1'
    await this.options.located?.()
  }

  /** No position was found: deletes the stored one. */
  private lose(): void {
    this.userLocationFlag = '0'
    this.lat = ''
    this.lng = ''
    this.city = ''
    this.address = ''
    this.addressInfo = ''
    forgetPosition()
    void this.options.cleared?.()
  }
}

/** The names of a position, as they are stored. */
function namesOf({ shop_province, shop_city = '', shop_area, shop_address }: CurrentCity) {
  // municipalities have a list of districts in place of a city
  const isMunicipality = Array.isArray(shop_city)
  return {
    city: isMunicipality ? shop_province : shop_city,
    address: `${shop_province}${isMunicipality ? '' : shop_city}${shop_area}`,
    address_detail: shop_address,
  }
}

/** Whether the customer has let the app find him before, so that it can look again without a question. */
const mayLook = (): boolean =>
  !!storedPosition() && shell.privacyAgreed() && !!shell.storage.get('locationAuth') && shell.phone.permissions.location === 'granted'

/** ms to look for the customer again */
const LOOK = 2000

/**
 * The customer's position, for what depends on where he is now: the stored one may be days old, so it is looked for again.
 * If that fails or takes too long, the stored one has to do. `covered`: covers the screen meanwhile.
 */
export async function currentPosition(covered = false): Promise<shell.Position | undefined> {
  if (!mayLook()) return storedPosition()
  let late = false
  const look = async () => {
    const { latitude, longitude } = await shell.getLocation()
    const { data } = await getCurrentCity({ longitude, latitude, isUnseen: true })
    if (data && !late && mayLook()) shell.storage.setAll({ latitude, longitude, ...namesOf(data) })
  }
  const lift = covered ? shell.block('加载中...') : undefined
  await Promise.race([look().catch(() => {}), new Promise(resolve => setTimeout(resolve, LOOK))])
  late = true
  lift?.()
  return storedPosition()
}

/** Deletes the position and its address from the phone. */
export function forgetPosition(): void {
  for (const key of ['latitude', 'longitude', 'city', 'address', 'address_detail'] as const) shell.storage.set(key, '')
}

/** Used if the customer's position is unknown. */
export const DEFAULT_POSITION = { latitude: 30.25961, longitude: 120.13026 }
export const DEFAULT_CITY = '杭州市'

/** The customer's stored position, if there is one. */
export function storedPosition(): shell.Position | undefined {
  const longitude = shell.storage.get('longitude')
  const latitude = shell.storage.get('latitude')
  return longitude && latitude ? { longitude, latitude } : undefined
}

export const knownPosition = (): shell.Position => storedPosition() ?? DEFAULT_POSITION

import type { Address, AddressBook } from './addressBook'
import type { AddressNews } from './delivery'
import type { Answer } from '@/api/types'
import type { Place } from '@/features/place/place'
import type { Page } from '@/shell/page'
import { getCurrentCity, getDefaultAddress } from '@/api'
import { USUAL } from '@/api/endpoint'
import { getNewAddressDefaultInfo } from '@/api/store'
import { locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isGone } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { currentPosition, hasConsent } from '@/features/place/locationFlow'
import { placeOf } from '@/features/place/place'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { regionText } from './address'
import { storeBook } from './addressBook'
import { renewKept } from './delivery'

const MOBILE = /^1[3-9]\d{9}$/

interface Endings {
  /** called once the back end has saved the address */
  saved: (address: Address) => unknown
  removed: (id: number) => unknown
  /** called when an address for deliveries has changed or may have changed */
  changed?: (id: number, news: AddressNews) => unknown
  /** runs before the map opens */
  beforeMap?: () => Promise<unknown>
}

/** The state of the address form. The page or sheet that creates it places `AddressForm.vue`. */
export class AddressForm extends Model {
  detailInfo: Address = {}
  /** why the address to edit couldn't be loaded */
  failure = ''
  /** there is no such address any more */
  gone = false
  /** the receiver's name and number were proposed by the back end */
  promptFlag = false
  /** the place was proposed by the phone's position */
  promptPlace = false

  /** the explanation of why the app needs the position is open */
  explaining = false
  /** the map is open */
  placing = false

  readonly complete = derived(() => this.book.needs.every(field => String(this.detailInfo[field] ?? '').trim()))

  /** the address was saved or deleted */
  private finished = false
  /** counts the addresses that were opened, so that answers about an earlier one are ignored */
  private turn = 0
  /** no answer came to saving the new address */
  private lost = false
  private filling = newest()

  constructor(private readonly page: Page, readonly book: AddressBook, private readonly endings: Endings) {
    super()
  }

  private say(message: string): void { void this.page.toast(message, { duration: 2000, mask: true }) }

  private begin(address: Address): void {
    this.leave()
    this.detailInfo = address
    this.failure = ''
    this.promptFlag = false
    this.promptPlace = false
    this.finished = false
    this.lost = false
  }

  /** The customer has closed the form. */
  leave(): void {
    this.turn++
    this.filling.drop()
  }

  /** Starts a new address. */
  async add(): Promise<void> {
    this.begin({})
    await this.proposeDefault()
  }

  /** Marks a member's first address as the default. */
  private async proposeDefault(isShowModel = true): Promise<void> {
    if (this.book !== storeBook || !isSignedIn()) return
    const answer = await this.filling(getDefaultAddress({ isShowModel }))
    if (answer?.ok) this.detailInfo.default ??= !answer.data
  }

  /** Proposes the usual receiver and the customer's position, in fields that he hasn't filled in himself. */
  async propose(): Promise<void> {
    await Promise.all([this.proposeReceiver(), this.proposePlace()])
  }

  private async proposeReceiver(): Promise<void> {
    const { detailInfo, turn } = this
    const { data } = await getNewAddressDefaultInfo({ ...USUAL, isShowModel: true })
    if (turn !== this.turn || !data || detailInfo.name || detailInfo.mobile) return
    Object.assign(detailInfo, data)
    this.promptFlag = true
  }

  private async proposePlace(): Promise<void> {
    const { detailInfo, turn } = this
    const position = await currentPosition()
    if (turn !== this.turn || !position) return
    const { data } = await getCurrentCity({ ...position, isShowModel: true })
    if (turn !== this.turn || !data || detailInfo.business) return
    Object.assign(detailInfo, placeOf(position, data))
    this.promptPlace = true
  }

  /** Opens a stored address. */
  async edit(id: number): Promise<void> {
    this.begin({ id })
    const answer = await this.filling(this.book.read(id))
    if (!answer) return
    this.gone = isGone(answer)
    if (answer.data) this.detailInfo = { ...answer.data, id }
    else this.failure = answer.message
  }

  // --- the place on the map ------------------------------------------------------------------

  async chooseAddress(): Promise<void> {
    if (!await hasConsent()) return
    if (!shell.storage.get('locationAuth')) {
      this.explaining = true
      return
    }
    await this.endings.beforeMap?.()
    this.placing = true
  }

  /** The map opens even if the customer refuses the permission. */
  async authSubmit(): Promise<void> {
    this.explaining = false
    shell.storage.set('locationAuth', 1)
    await shell.askPermission('location')
    await this.chooseAddress()
  }

  takePlace(place: Place): void {
    this.placing = false
    this.promptPlace = false
    Object.assign(this.detailInfo, place)
    if (this.book === storeBook) return
    // the mall wants the place in one text, and codes of the region, which `RegionField.vue` finds by its names
    const name = place.estate === place.business ? '' : place.estate
    Object.assign(this.detailInfo, { address: `${place.business.replace(regionText(place), '')}${name}`, provinceCode: '', cityCode: '', districtCode: '' })
  }

  // --- saving and deleting -------------------------------------------------------------------

  formSubmit = locked(async () => {
    if (this.finished) return
    if (!isSignedIn()) return getLoginToken_ali()
    const { turn } = this
    if (!this.complete) return this.say('请填写完整')
    if (!MOBILE.test(this.detailInfo.mobile!)) return this.say('电话格式错误')
    // if he has signed in only now, he may have a default address already
    if (!this.detailInfo.id && this.detailInfo.default === undefined) await this.proposeDefault(false)
    if (turn !== this.turn) return
    const refusal = await this.book.prepare?.(this.detailInfo)
    if (turn !== this.turn) return
    if (refusal) return this.say(refusal)
    const address = { ...this.detailInfo }
    const { ok, code, message } = await this.save(address)
    if (this.book === storeBook && address.id && (ok || !code)) {
      const news = ok ? address : { isOld: true }
      renewKept(address.id, news)
      this.endings.changed?.(address.id, news)
    }
    if (!ok) return this.say(message)
    if (turn !== this.turn) return
    this.finished = true
    this.endings.saved(address)
  }, 0)

  /** After a lost answer, first looks whether the new address was saved, so that it isn't saved twice. */
  private async save(address: Address): Promise<Pick<Answer, 'ok' | 'code' | 'message'>> {
    const taken = { ok: true, code: 200, message: '' }
    if (this.lost && await this.isKept(address)) return taken
    const answer = await this.book.save(address)
    this.lost = !answer.code && !address.id
    return this.lost && await this.isKept(address) ? taken : answer
  }

  private async isKept(address: Address): Promise<boolean> {
    const { data } = await this.book.all()
    return !!data?.some(other => this.book.needs.every(field => other[field] === address[field]))
  }

  delAddress = locked(async () => {
    const { detailInfo: { id }, turn } = this
    if (this.finished || !id || !await this.remove(id)) return
    this.finished = turn === this.turn
    if (this.finished) this.endings.removed(id)
  }, 0)

  /** Deletes an address after a question; true if it was deleted. */
  async remove(id: number): Promise<boolean> {
    if (!await this.page.modal({ title: '提示', content: '确定是否删除？' })) return false
    const { ok, message } = await this.book.remove(id)
    if (!ok) this.say(message)
    else if (this.book === storeBook) renewKept(id)
    return ok
  }
}

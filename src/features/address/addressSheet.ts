import type { DeliveryAddress } from '@/api/records/address'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { LocationFlow, storedPosition } from '@/features/place/locationFlow'
import * as shell from '@/shell'
import { storeBook } from './addressBook'
import { Addresses } from './addresses'
import { AddressForm } from './addressForm'

/** Lets the customer choose, add and edit delivery addresses in a sheet. The page that creates it places `AddressSheet.vue`. */
export class AddressSheet<T extends DeliveryAddress = DeliveryAddress> extends Addresses<T> {
  shown = false
  formShown = false
  form: AddressForm

  constructor(page: Page, read: () => Promise<Answer<T[][]>>, renewed?: () => unknown) {
    super(page, read, renewed)
    this.form = new AddressForm(page, storeBook, {
      saved: () => this.backToList(),
      changed: (id, news) => this.change(id, news),
      removed: id => { this.drop(id); this.backToList() },
      beforeMap: () => this.findCustomer(),
    })
  }

  /** Finds the position, which is stored for the page below as well. */
  private async findCustomer(): Promise<void> {
    if (storedPosition()) return
    const lift = shell.block('正在打开地图...')
    await new LocationFlow().getLocation()
    lift()
  }

  open(): void {
    this.shown = true
    void this.load()
  }

  private backToList(): void {
    this.formShown = false
    this.open()
  }

  goAddAddress(): void {
    this.formShown = true
    void this.form.add()
    void this.form.propose()
  }

  async goDetail(id: number): Promise<void> {
    this.formShown = true
    await this.form.edit(id)
    if (!this.form.gone || !this.form.failure) return
    // deleted elsewhere, so it leaves the list as well
    this.drop(id)
    this.backToList()
    void this.page.toast('没有找到这个地址')
  }

  async closeAddReceivingPop(): Promise<void> {
    if (!await this.page.modal({ title: this.form.detailInfo.id ? '确认放弃编辑地址？' : '确认放弃新增地址？' })) return
    this.form.leave()
    this.backToList()
  }
}

import type { Address, AddressBook } from '@/features/address/addressBook'
import type { Query } from '@/shell'
import { idOf } from '@/api/numbers'
import { storeBook } from '@/features/address/addressBook'
import { AddressForm } from '@/features/address/addressForm'
import { PrizeAddress } from '@/features/address/prizeAddress'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Adds or changes an address; a new one can be for a prize. */
export class AddressAdd extends Page {
  protected book(): AddressBook { return storeBook }

  form = new AddressForm(this, this.book(), {
    saved: address => this.saved(address),
    removed: () => this.leave('删除成功'),
    beforeMap: () => this.checkPosition(),
  })

  prize: PrizeAddress | undefined = undefined

  onLoad({ id, lotteryRecordId }: Query) {
    if (lotteryRecordId) this.prize = new PrizeAddress(this, lotteryRecordId)
    void (id ? this.form.edit(idOf(id)!) : this.form.add())
  }

  /** Keeps what was typed; loads the address again if that failed without a sign-in. */
  onSignedIn() { if (this.form.failure) void this.form.edit(this.form.detailInfo.id!) }

  private saved(address: Address) {
    if (this.prize && !address.id) this.prize.ask(address)
    else this.leave(address.id ? '修改成功' : '新增成功')
  }

  private leave(message: string) {
    void this.toast(message, { duration: 1000 })
    this.after(1000, () => this.back())
  }

  /** Asks for the position before the map opens, so that it starts there. */
  protected async checkPosition() {
    const lift = shell.block('正在打开地图...')
    const found = await shell.getLocation().then(() => true, () => false)
    lift()
    if (found) return
    await this.modal({ title: '提示', content: '请打开定位服务功能', showCancel: false })
    await shell.openLocationSettings()
  }

  /** Lets the member choose another address for the prize; the new one stays in his address book. */
  chooseOther() {
    const { lotteryRecordId } = this.prize!
    void this.redirect('packageActivity/pages/bill/addressSelect/addressSelect', { from: 'lotteryRecord', lotteryRecordId })
  }
}

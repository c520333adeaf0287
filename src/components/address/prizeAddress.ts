import type { Address } from './addressBook'
import type { Page } from '@/shell/page'
import { saveLotteryAddress } from '@/api/activ'
import { locked } from '@/common/locked'
import * as shell from '@/shell'
import { Model } from '@/shell/model'

/** Where a prize is sent. It can't be changed once it is confirmed; `PrizeAddress.vue` asks for that. */
export class PrizeAddress extends Model {
  /** waits for the member's word */
  address: Address | undefined = undefined

  constructor(private readonly page: Page, readonly lotteryRecordId: string) {
    super()
  }

  confirm = locked(async () => {
    const { name, mobile, province, city, district, address, estate, business } = this.address!
    const { ok, message } = await saveLotteryAddress({
      id: this.lotteryRecordId,
      addressName: name,
      addressMobile: mobile,
      addressProvince: province,
      addressCity: city,
      addressDistrict: district,
      addressAddress: address,
      addressEstate: estate,
      addressBusiness: business,
    })
    if (!ok) return this.page.toast(message)
    this.address = undefined
    shell.storage.set('lottery', 1)
    void this.page.toast('保存成功', { icon: 'success', duration: 2000 })
    this.page.after(1000, () => this.page.back())
  }, 0)
}

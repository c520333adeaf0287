import type { Address } from './addressBook'
import type { Page } from '@/shell/page'
import { saveLotteryAddress } from '@/api/activ'
import { held } from '@/common/locked'
import { Model } from '@/shell/model'

/** Where a prize is sent. It can't be changed once it is confirmed; `PrizeAddress.vue` asks for that. */
export class PrizeAddress extends Model {
  /** waits for the member's word */
  address: Address | undefined = undefined

  constructor(private readonly page: Page, readonly lotteryRecordId: string) {
    super()
  }

  ask(address: Address): void { this.address = address }

  confirm = held(() => this.page, async () => {
    const { name, mobile, province, city, district, address, estate, business } = this.address!
    const { ok, code, message } = await saveLotteryAddress({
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
    void this.page.toast(ok ? '保存成功' : message, ok ? { icon: 'success', duration: 2000 } : {})
    // it may have been saved before, although nobody said so: the list of prizes knows
    if (!ok && code) return
    this.address = undefined
    this.page.after(1000, () => this.page.back())
  })
}

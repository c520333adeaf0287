import type { Address } from './addressBook'
import type { Page } from '@/shell/page'
import { saveLotteryAddress } from '@/api/activ'
import { held } from '@/common/locked'
import { Model } from '@/shell/model'

/** Sets the delivery address of a prize, which can't be changed later; `PrizeAddress.vue` asks to confirm it. */
export class PrizeAddress extends Model {
  /** the address that the member has still to confirm */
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
    // a refusal keeps the question open; a lost answer doesn't, since the list of prizes will show whether it was saved
    if (!ok && code) return
    this.address = undefined
    this.page.after(1000, () => this.page.back())
  })
}

import type { AnnualBillPrize } from '@/api/records/bill'
import type { Query } from '@/shell'
import { getAnnualBill, getAnnualBillPrize, saveAddress } from '@/api/activ'
import { saveToAlbum } from '@/common/album'
import { locked } from '@/common/locked'
import { endMusic } from '@/common/music'
import { posterCanvas } from '@/common/posterCanvas'
import { Reading } from '@/common/reading'
import { globalData, setGlobalData } from '@/globalData'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { energyOf, energyPoster } from './energy'

/** What the energy of a member's year was good for, and a prize. */
export class BillEnergy extends Page {
  bill = new Reading(this, () => getAnnualBill())
  energy = derived(() => energyOf(this.bill.data ?? {}))
  /** what was won, while that is told */
  prize: AnnualBillPrize | undefined = undefined
  /** where the prize is sent, while that is told */
  address = ''
  canvasImg = ''

  onLoad({ from, addrInfo }: Query) {
    if (from === 'AddressSelect' && addrInfo) void this.sendTo(addrInfo)
  }

  onShow() { void this.bill.load() }
  onUnload() { endMusic() }

  /** The address is saved once, for the prize that the member has chosen it for. */
  private async sendTo(address: string) {
    const { prizeType, prizeName } = globalData
    if (prizeType === undefined) return
    const { ok, message } = await saveAddress({ address, prizeType, prizeName, isShowModel: true })
    if (!ok) return this.toast(message)
    setGlobalData({ prizeType: undefined, prizeName: '' })
    this.address = address
  }

  draw = locked(async () => {
    const { data, message } = await getAnnualBillPrize({ totalCost: this.bill.data?.totalCost ?? 0, isShowModel: true })
    if (!data) return this.toast(message)
    if (data.address && Number(data.isGift) === 1) this.address = data.address
    else this.prize = { ...data, prizeType: Number(data.prizeType) }
  }, 0)

  chooseAddress() {
    setGlobalData({ prizeType: this.prize!.prizeType, prizeName: this.prize!.prizeName })
    this.prize = undefined
    void this.open('packageActivity/pages/bill/addressSelect/addressSelect')
  }

  print = locked(async () => {
    if (!this.bill.data) return this.toast('账单打印失败')
    this.canvasImg = await posterCanvas(this, energyPoster(this.energy), { title: '账单打印中...', failure: '账单打印失败' })
  }, 0)

  savePoster = locked(async () => {
    if (await saveToAlbum(this, this.canvasImg, 'brenvolarkmoor-energy')) this.canvasImg = ''
  }, 0)
}

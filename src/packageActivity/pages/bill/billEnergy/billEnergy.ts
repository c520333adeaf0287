import type { AnnualBill, AnnualBillPrize } from '@/api/records/bill'
import type { Query } from '@/shell'
import { getAnnualBill, getAnnualBillPrize, saveAddress } from '@/api/activ'
import { held, locked } from '@/common/locked'
import { endMusic } from '@/common/music'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import { globalData, setGlobalData } from '@/globalData'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { energyOf, energyPoster } from './energy'

const PICKER = 'packageActivity/pages/bill/addressSelect/addressSelect'

/** Compares the energy of all drinks of a member's year with something, and draws a prize. */
export class BillEnergy extends Page {
  bill = new Reading(this, () => getAnnualBill())
  readonly energy = derived(() => energyOf(this.bill.data ?? {}))
  /** the prize in the open pop-up, with its address if it is sent by post */
  prize: AnnualBillPrize | undefined = undefined
  canvasImg = ''

  onLoad({ from, addrInfo }: Query) { if (from === 'AddressSelect' && addrInfo) void this.sendTo(addrInfo) }

  onShow() { void this.bill.load() }
  onUnload() { endMusic() }

  /** Loads the bill first, since the prize and the poster depend on it. */
  private async billThere(): Promise<AnnualBill | undefined> {
    if (!isSignedIn()) {
      getLoginToken_ali()
      return undefined
    }
    if (!this.bill.data) await this.bill.load()
    if (!this.bill.data) void this.toast(this.bill.failure)
    return this.bill.data
  }

  /** Draws the member's prize; a second draw shows the same one. */
  draw = held(this, async () => {
    const bill = await this.billThere()
    if (!bill) return
    const { data, message } = await getAnnualBillPrize({ totalCost: bill.totalCost ?? 0, isShowModel: true })
    if (!data) return this.toast(message)
    const prizeType = data.prizeType
    setGlobalData({ prizeType, prizeName: data.prizeName })
    this.prize = { ...data, prizeType, address: data.isGift === 1 ? data.address : '' }
  })

  chooseAddress() {
    this.prize = undefined
    void this.open(PICKER)
  }

  /** Sets the prize's address. If that failed, loads the prize, which may have the address all the same. */
  private sendTo = held(this, async (address: string) => {
    const { prizeType, prizeName } = globalData
    if (prizeType === undefined) return
    const { ok, message } = await saveAddress({ address, prizeType, prizeName, isShowModel: true, isQuiet: true })
    if (ok) this.prize = { address }
    else await this.draw()
    if (this.prize?.address !== address) void this.toast(message)
  })

  print = locked(async () => {
    if (!await this.billThere()) return
    this.canvasImg = await posterCanvas(this, energyPoster(this.energy), { title: '账单打印中...', failure: '账单打印失败' })
  }, 0)

  savePoster = locked(async () => {
    if (await saveToAlbum(this, this.canvasImg, 'brenvolarkmoor-energy')) this.canvasImg = ''
  }, 0)
}

import { endMusic, startMusic } from '@/common/music'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { YEAR_MUSIC } from '@/config'
import { Page } from '@/shell/page'

const BILL = 'packageActivity/pages/bill/billSwiper/billSwiper'

/** The cover of the yearly bill, where the member first agrees that his orders are used. */
export class BillIndex extends Page {
  leadsTo = [BILL] as const
  isAgree = false
  /** the text of the agreement is open */
  agreementShown = false

  onReady() { startMusic(YEAR_MUSIC()) }
  onUnload() { endMusic() }

  agree() {
    this.isAgree = true
    this.agreementShown = false
  }

  start() {
    if (!isSignedIn()) return getLoginToken_ali()
    if (!this.isAgree) return this.toast('请先同意授权协议')
    return this.open(BILL)
  }
}

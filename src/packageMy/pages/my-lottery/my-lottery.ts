import type { PrizeRecord } from '@/api/records/lottery'
import { getPrizeAll } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { Pager } from '@/common/pager'
import { Claims } from '@/features/lottery/claims'
import { Page } from '@/shell/page'

const idOf = ({ recordId }: PrizeRecord) => recordId

/** All lottery prizes of the member. */
export class MyLottery extends Page {
  scrolled = false
  prizes = new Pager<PrizeRecord>(page => getPrizeAll({ ...page, ...USUAL, isShowModel: true }))
  // anew, so that points aren't offered again if the list can't be loaded
  claims = new Claims(this, { idOf, renew: () => this.prizes.start() })

  onShow() { void this.prizes.resume(idOf) }
  onPageScroll(top: number) { this.scrolled = top > 40 }
  onReachBottom() { void this.prizes.more() }

  /** Remembers the prize, so that it is loaded again when the member comes back from its page. */
  claim(record: PrizeRecord) {
    this.prizes.opened = record
    void this.claims.claim(record)
  }
}

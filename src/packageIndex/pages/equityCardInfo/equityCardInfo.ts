/*
 * Shows one friendship card and, on request, its payments in pages. Both requests read the card
 * number when they run, so onLoad has to set it before either starts.
 */
import type { FriendShipCard, FriendShipCardRecord } from '@/api/records/purse'
import type { Query } from '@/shell'
import { selectCardInfoByCardNo, selectCardPeyInfoByCardNo } from '@/api'
import { Pager } from '@/common/pager'
import { Reading } from '@/common/reading'
import { Page } from '@/shell/page'

/** A friendship card of the member with its last payments. */
export class EquityCardInfo extends Page {
  private friendShipCardNo = ''
  card = new Reading<Partial<FriendShipCard>>(this, () => selectCardInfoByCardNo({ friendShipCardNo: this.friendShipCardNo }))
  showsRecords = false

  records = new Pager<FriendShipCardRecord>(page => selectCardPeyInfoByCardNo({ ...page, friendShipNo: this.friendShipCardNo }))

  onLoad({ friendShipCardNo = '' }: Query) {
    this.friendShipCardNo = friendShipCardNo
    if (friendShipCardNo) return this.card.load()
    // Without a number nothing is requested, and an empty record stands in for the card; Partial
    // in its type allows that.
    this.card.data = {}
  }

  onSignedIn() { return this.card.load() }

  showRecords() {
    this.showsRecords = true
    void this.records.start()
  }
}

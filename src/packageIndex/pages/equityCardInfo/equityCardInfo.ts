import type { FriendShipCard, FriendShipCardRecord } from '@/api/records/purse'
import type { Query } from '@/shell'
import { selectCardInfoByCardNo, selectCardPeyInfoByCardNo } from '@/api'
import { Pager } from '@/common/pager'
import { Page } from '@/shell/page'

/** A friendship card of the member, and what it has paid lately. */
export class EquityCardInfo extends Page {
  private friendShipCardNo = ''
  /** undefined until it is known */
  card: Partial<FriendShipCard> | undefined = undefined
  failure = ''
  showsRecords = false

  records = new Pager<FriendShipCardRecord>(page => selectCardPeyInfoByCardNo({ ...page, friendShipNo: this.friendShipCardNo }))

  onLoad({ friendShipCardNo = '' }: Query) {
    this.friendShipCardNo = friendShipCardNo
    return this.load()
  }

  async load() {
    const { friendShipCardNo } = this
    if (!friendShipCardNo) {
      this.card = {}
      return
    }
    const { data, message } = await selectCardInfoByCardNo({ friendShipCardNo })
    this.card = data
    this.failure = data ? '' : message
  }

  onSignedIn() { return this.load() }

  showRecords() {
    this.showsRecords = true
    void this.records.start()
  }
}

import { getMembershipCardInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { Page } from '@/shell/page'

/** The campaign is over; whoever has ordered a card still sees it. */
export class VipCardIndex extends Page {
  async onShow() {
    const { data } = await getMembershipCardInfo({ ...USUAL, isJump: false })
    if (data) await this.open('packageActivity/pages/vipCard/succDone/succDone', { cardImg: data.memberUrl })
  }
}

import { getMembershipCardInfo } from '@/api/activ'
import { Page } from '@/shell/page'

/** The campaign is over; whoever has ordered a card still sees it. */
export class VipCardIndex extends Page {
  async onShow() {
    const { data } = await getMembershipCardInfo({ isHeader: true, isVerified: 1, isJump: false })
    if (data) await this.open('packageActivity/pages/vipCard/succDone/succDone', { cardImg: data.memberUrl })
  }
}

import { getMembershipCardInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { Page } from '@/shell/page'

/** The campaign for cards is over; members who have ordered one can still see it. */
export class VipCardIndex extends Page {
  async onShow() {
    const { data } = await getMembershipCardInfo({ ...USUAL, isJump: false })
    if (data) await this.open('packageActivity/pages/vipCard/succDone/succDone', { cardImg: data.memberUrl })
  }
}

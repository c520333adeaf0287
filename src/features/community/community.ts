import { getStoreCommunityInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { Model } from '@/shell/model'

/** The customer group of an order's store: a poster and the code that leads into it. */
export class Community extends Model {
  posterUrl = ''
  chatQrCode = ''
  /** once shown, the card stays as long as the page is open */
  showFlag = false

  async getStoreCommunityInfo(storeShortCode: string): Promise<void> {
    const { data } = await getStoreCommunityInfo({ storeShortCode, ...USUAL, isShowModel: true })
    if (!data) return
    const { posterUrl = '', guideSwitch, guideTo } = data.basicSetting ?? {}
    this.posterUrl = posterUrl
    if (guideSwitch === 1) this.chatQrCode = (guideTo === 1 ? data.guideQrCode : data.groupChatQrCode) ?? ''
    if (this.chatQrCode && this.posterUrl) this.showFlag = true
  }
}

import { getStoreCommunityInfo } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { Model } from '@/shell/model'

/** The community group of the store of an order: its poster and QR code. */
export class Community extends Model {
  posterUrl = ''
  chatQrCode = ''
  /** stays true, so that the card doesn't disappear again */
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

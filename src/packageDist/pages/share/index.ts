/*
 * Builds the poster of one goods and shares the goods as a card whose link carries the
 * distributor's id. `compose` loads the goods, its QR code and the member at the same time, and
 * keeps the goods and the member for `share`. Without the goods there is no poster, only the
 * server's message; without the code or a nickname it is still composed, with that part left
 * empty.
 */
import type { DistGoods } from '@/api/records/invitation'
import type { UserProfile } from '@/api/records/member'
import type { Poster } from '@/features/poster/posterCanvas'
import type { Query } from '@/shell'
import { getUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { getDistGoodsInfo, getDistItemQRcode } from '@/api/referral'
import { locked } from '@/common/locked'
import { linkTo } from '@/common/query'
import { PosterPage } from '@/features/poster/posterPage'
import * as shell from '@/shell'
import { priceText } from './price'

/** A goods that a distributor recommends. */
export class ShareGoods extends PosterPage {
  private itemId = ''
  private user: Partial<UserProfile> = {}
  goodsInfo: DistGoods | undefined = undefined

  onLoad({ itemId = '' }: Query) {
    this.itemId = itemId
    return this.initcanvas()
  }

  private async findMember() {
    const { data } = await getUserInfo({ ...USUAL, ...IN_PASSING })
    // A lookup without a result leaves an empty object, so that `share` can tell by the absent id
    // that it has to ask again.
    this.user = data?.user ?? {}
  }

  protected async compose(): Promise<Poster | string> {
    const { itemId } = this
    // `findMember` yields nothing here but sets `user`. It has to be awaited with the others,
    // since the line with the nickname is composed from it below.
    const [goods, code] = await Promise.all([
      getDistGoodsInfo({ itemId, isJump: false }),
      getDistItemQRcode({ itemId, isJump: false }),
      this.findMember(),
    ])
    if (!goods.data) return goods.message
    if (!code.data) void this.toast(code.message)
    this.goodsInfo = goods.data
    this.shortLink = code.data?.url ?? ''
    const { itemImage, itemName = '' } = goods.data
    return {
      width: 281,
      height: 416,
      parts: [
        { fill: '--milk', x: 0, y: 0, width: 281, height: 416 },
        { picture: '/pictures/logo.svg', x: 82, y: 10, width: 117, height: 22 },
        { picture: itemImage, x: 13, y: 40, width: 255, height: 255, radius: 8 },
        { text: priceText(goods.data), x: 12, y: 326, width: 165, size: 18, weight: 700, figure: true },
        { text: itemName, x: 15, y: 349, width: 155, size: 14, weight: 500, lines: 2, lineHeight: 20, colour: '--ink-2' },
        { text: this.user.nickName ? `来自${this.user.nickName}的分享` : '', x: 15, y: 398, width: 155, size: 12, colour: '--ink-3' },
        { picture: code.data?.qrCode, x: 185, y: 317, width: 83, height: 83 },
      ],
    }
  }

  /**
   * Looks the member up again if no id is known yet, and shares nothing if that fails too.
   */
  share = locked(async () => {
    // the card must name the distributor, or he gets nothing for the purchase
    if (!this.user.id) await this.findMember()
    if (!this.user.id) return this.toast('获取用户信息失败')
    await shell.shareCard({
      title: this.goodsInfo?.itemName ?? '',
      picture: this.goodsInfo?.itemImage,
      path: linkTo('/packageMall/pages/goodsDetail/goodsDetail', { distributionInviteUserId: this.user.id, g: this.itemId }),
    })
  }, 0)
}

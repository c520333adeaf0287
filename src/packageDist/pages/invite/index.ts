/*
 * Describes the poster of an invitation card with a name, a QR code and, for the distributor
 * himself, a portrait. The type from the query decides whom the data is requested for; `compose`
 * then returns the parts to draw or, if no data came, the server's message.
 */
import type { Poster } from '@/features/poster/posterCanvas'
import type { Query } from '@/shell'
import { getInviteInfo } from '@/api/referral'
import { PosterPage } from '@/features/poster/posterPage'

/** A distributor's invitation card; customers who scan it are bound to him. */
export class InviteCustomers extends PosterPage {
  /** 1 the distributor himself, 2 his shop */
  private type = 1

  onLoad({ type }: Query) {
    // A type that is missing, zero or not a number becomes 1.
    this.type = Number(type) || 1
    return this.initcanvas()
  }

  protected async compose(): Promise<Poster | string> {
    const { data, message } = await getInviteInfo({ roleType: this.type, isJump: false })
    if (!data) return message
    this.shortLink = data.url ?? ''
    const person = this.type === 1
    // The portrait spans 16 to 58, so beside it the texts begin at 67; type 2 has none, and they
    // begin at 17. The name ends at 193 either way, being 126 or 176 wide.
    const x = this.type === 2 ? 17 : 67
    return {
      width: 304,
      height: 364,
      parts: [
        { fill: '--milk', x: 0, y: 0, width: 304, height: 364 },
        { picture: '/pictures/head-invite.svg', x: 0, y: 0, width: 304, height: 70 },
        {
          picture: person ? data.picture : undefined,
          otherwise: person ? '/pictures/avatar-0.svg' : undefined,
          x: 16,
          y: 14,
          width: 42,
          height: 42,
          radius: 21,
        },
        { text: data.name ?? '', x, y: 32, width: 193 - x, size: 14, weight: 800 },
        { text: '邀请你注册加入Brenvo商城', x, y: 51, size: 11, colour: '--ink-2' },
        { picture: data.qrCode, x: 53, y: 92, width: 198, height: 198 },
        { text: '长按识别二维码', x: 152, y: 326, size: 14, colour: '--ink-2', align: 'center' },
      ],
    }
  }
}

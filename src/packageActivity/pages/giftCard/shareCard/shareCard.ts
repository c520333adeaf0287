import type { GiftCard, GiftCardGift } from '@/api/records/giftCard'
import type { Answer } from '@/api/types'
import type { Query } from '@/shell'
import { getRedisByUserInfo } from '@/api'
import { getDetailByGiftCardNo, getGiveRecordByKey, receive } from '@/api/activ'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { isHolder, isPack } from '@/features/giftCard/standing'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const flags = { isVerified: true, isHeader: true, isShowModel: true } as const

/** `card` is missing if the giver has taken it back, `userId` if nobody could say who looks at it. */
interface Shown { gift: GiftCardGift, card?: GiftCard, userId?: number | string }

/** A gift card for a friend, with the button to receive it. */
export class ShareCard extends Page {
  private giftCardNo = ''
  private giveKey = ''
  record = new Reading(this, () => this.read())
  readonly card = derived(() => this.record.data?.card)
  /** the member has just received the card, though its record may still be the old one */
  private taken = false

  private readonly urlFlag = derived(() => this.record.data?.gift.urlFlag)
  readonly canReceive = derived(() => !this.taken && this.urlFlag === 1 && Number(this.card?.status) < 2)
  /** the member has the card */
  readonly received = derived(() => this.card?.status === 2 && (this.taken || isHolder(this.card, this.record.data?.userId)))
  /** he has it or may have it, but that couldn't be read */
  readonly unsure = derived(() => !this.received && (this.taken || (this.card?.status === 2 && this.record.data?.userId === undefined && isSignedIn())))
  /** the giver has taken the card back; after it was received the link is invalid as well, which doesn't matter then */
  readonly dead = derived(() => this.urlFlag === 0 && !this.received && !this.unsure)

  asking = false
  thanking = false
  titled = false

  onLoad({ giftCardNo = '', giveKey = '' }: Query) { this.giftCardNo = giftCardNo; this.giveKey = giveKey }
  onShow() { return this.load() }
  onPageScroll(top: number) { this.titled = top > 40 }

  async load() {
    await this.record.load()
    // closes the question if somebody else has received the card
    if (!this.canReceive) this.asking = false
  }

  private async read(): Promise<Answer<Shown>> {
    const [{ data: gift, ...told }, { data: card, ...refusal }, user] = await Promise.all([
      getGiveRecordByKey({ ...flags, giftCardGiveKey: this.giveKey }),
      getDetailByGiftCardNo({ ...flags, giftCardNo: this.giftCardNo }),
      getRedisByUserInfo({ ...flags, isJump: false }),
    ])
    if (!gift) return told
    const isBack = gift.urlFlag === 0 && !!refusal.code
    return card || isBack ? { ...told, data: { gift, card, userId: user.data?.id } } : refusal
  }

  receive = held(this, async () => {
    if (!isSignedIn()) return getLoginToken_ali()
    const { ok, message } = await receive({ ...flags, isQuiet: true, giftCardGiveKey: this.giveKey })
    this.taken ||= ok
    // also after a refusal, since somebody else may have received the card
    await this.load()
    if (!ok && !this.received) return this.toast(message)
    this.asking = false
    this.thanking = true
  })

  /** Opens the wallet: at the coupons of a pack, or at the card, which may have to be activated first. */
  goUse(card: GiftCard) { return this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: isPack(card) ? 0 : 1 }) }
  goHome() { return this.switchTab(HOME) }
}

import type { Query } from '@/shell'
import { getRedisByUserInfo } from '@/api'
import { getDetailByGiftCardNo, getGiveRecordByKey, receive } from '@/api/activ'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { CardUse } from '@/features/giftCard/cardUse'
import { isHolder } from '@/features/giftCard/standing'
import { HOME } from '@/pageTable'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const flags = { isVerified: true, isHeader: true, isShowModel: true } as const

/** A gift card for a friend, with the button to receive it. */
export class ShareCard extends Page {
  private giftCardNo = ''
  private giveKey = ''
  card = new Reading(this, () => getDetailByGiftCardNo({ ...flags, giftCardNo: this.giftCardNo }))
  gift = new Reading(this, () => getGiveRecordByKey({ ...flags, giftCardGiveKey: this.giveKey }))
  private userId: number | string | undefined = undefined
  private readonly urlFlag = derived(() => this.gift.data?.urlFlag ?? NaN)
  readonly canReceive = derived(() => this.urlFlag === 1 && Number(this.card.data?.status) < 2)
  /** the member has received the card */
  readonly received = derived(() => !!this.card.data && this.card.data.status === 2 && isHolder(this.card.data, this.userId))
  /** he may have: it couldn't be found out who is signed in */
  readonly unsure = derived(() => this.card.data?.status === 2 && this.userId === undefined && isSignedIn())
  use = new CardUse(this, () => this.load())

  /** the giver has taken the card back */
  dead = false
  asking = false
  thanking = false
  titled = false

  onLoad({ giftCardNo = '', giveKey = '' }: Query) { this.giftCardNo = giftCardNo; this.giveKey = giveKey }

  onShow() {
    this.use.code.resume()
    return this.load()
  }

  onHide() { this.use.code.rest() }
  onPageScroll(top: number) { this.titled = top > 40 }

  async load() {
    const user = getRedisByUserInfo({ ...flags, isJump: false })
    await Promise.all([this.card.load(), this.gift.load()])
    this.userId = (await user).data?.id ?? this.userId
    // after the card was received, the link is invalid as well, which doesn't matter then
    this.dead = this.urlFlag === 0 && !this.received && !this.unsure
    // closes the question if somebody else has received the card
    if (!this.canReceive) this.asking = false
  }

  receive = held(this, async () => {
    if (!isSignedIn()) return getLoginToken_ali()
    const { ok, message } = await receive({ ...flags, isQuiet: true, giftCardGiveKey: this.giveKey })
    // also after a refusal, since somebody else may have received the card
    await this.load()
    if (!ok && !this.received) return this.toast(message)
    this.asking = false
    this.thanking = true
  })

  goHome() { return this.switchTab(HOME) }
}

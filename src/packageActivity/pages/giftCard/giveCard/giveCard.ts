import type { Query } from '@/shell'
import { getDetailByGiftCardNo, getGiveRecordByKey, giveCard } from '@/api/activ'
import { held, locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { newGiftKey } from '@/features/giftCard/giftKey'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const flags = { isVerified: true, isHeader: true, isShowModel: true } as const

export const LONGEST = 100
export const blessings = [
  '愿你早起有奶,晚起有爱',
  '最鲜的奶送给最美的你',
  '新的一年助你实现喝奶自由啦！',
  '这桶奶,你先干为敬！',
  'Brenvo牛奶,送给奶里奶气的你哟~',
]

/** Gives a gift card to a friend with a message. */
export class GiveCard extends Page {
  private giftCardNo = ''
  card = new Reading(this, () => getDetailByGiftCardNo({ ...flags, giftCardNo: this.giftCardNo }))
  msg = ''
  /** index of the chosen preset message */
  chip = -1
  sharing = false
  /** key of the last attempt to give the card, whatever its result */
  private giveKey = ''

  onLoad({ giftCardNo = '' }: Query) {
    const blessing = shell.storage.get('blessing')
    this.giftCardNo = giftCardNo
    Object.assign(this, blessing && blessing.giftCardNo === giftCardNo && blessing)
  }

  async onShow() {
    await this.card.load()
    // the card was given or received meanwhile
    if (!((this.card.data?.status ?? 0) > 0)) return
    shell.storage.remove('blessing')
    void this.back()
  }

  write(words: string) { this.note(words.slice(0, LONGEST), words ? this.chip : -1) }

  choose(index: number) {
    const chip = index === this.chip ? -1 : index
    this.note(blessings[chip] ?? '', chip)
  }

  /** Stores the message until the card is given. */
  private note(msg: string, chip: number) {
    this.msg = msg
    this.chip = chip
    shell.storage.set('blessing', { giftCardNo: this.giftCardNo, msg, chip })
  }

  openShare = locked(() => { this.sharing = true })

  /** Gives the card and sends its link. If the link isn't sent, the card stays given; its page can take it back. */
  share = held(this, async () => {
    if (!isSignedIn()) return getLoginToken_ali()
    const { sharePic, cardBuyerId, orderNo = '' } = this.card.data!
    if (!await this.give(this.msg) || this.closed) return
    // not awaited, since some phones never say that the customer has come back
    void shell.shareCard({
      title: '送你一张礼品卡,请收下！',
      picture: sharePic,
      path: `packageActivity/pages/giftCard/paySucc/paySucc?cardBuyerId=${cardBuyerId}&orderNo=${orderNo}&giveKey=${this.giveKey}`,
    })
  })

  /** Gives the card; true once it is given under `giveKey`. Checks that first, since an earlier attempt may have succeeded late. */
  private async give(leaveWords: string): Promise<boolean> {
    if (this.giveKey) {
      const { data, code, message } = await this.readGift()
      if (data?.urlFlag === 1) return true
      if (!code) {
        void this.toast(message)
        return false
      }
      if (this.closed) return false
    }
    this.giveKey = newGiftKey(this.giftCardNo)
    const { data: given, message } = await giveCard({ ...flags, isQuiet: true, giftCardGiveKey: this.giveKey, giftCardNo: this.giftCardNo, leaveWords })
    if (given) return true
    const { data, code } = await this.readGift()
    if (data?.urlFlag === 1) return true
    void this.toast(message)
    // after a lost answer the page stays, and the next tap sends the link if the card was given
    if (code) await this.onShow()
    return false
  }

  private readGift() { return getGiveRecordByKey({ ...flags, isQuiet: true, giftCardGiveKey: this.giveKey }) }
}

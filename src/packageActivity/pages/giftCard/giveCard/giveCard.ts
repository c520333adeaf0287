import type { Query } from '@/shell'
import { getDetailByGiftCardNo, getGiveRecordByKey, giveCard } from '@/api/activ'
import { now } from '@/common/clock'
import { locked } from '@/common/locked'
import { Reading } from '@/common/reading'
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

/** Gives a card to a friend, with a few words. */
export class GiveCard extends Page {
  private giftCardNo = ''
  card = new Reading(this, () => this.read())
  msg = ''
  /** index of the preset words that were taken */
  chip = -1
  sharing = false
  /** under which the card is given; `sent`: nobody knows yet whether it is */
  private giveKey = ''
  private sent = ''

  onLoad({ giftCardNo = '' }: Query) { this.giftCardNo = giftCardNo }

  async onShow() {
    await this.card.load()
    // on its way already, or received
    if (Number(this.card.data?.status) > 0) void this.back()
  }

  private ask() { return getDetailByGiftCardNo({ ...flags, giftCardNo: this.giftCardNo }) }

  /** Each look at the card begins the words anew. */
  private async read() {
    const answer = await this.ask()
    if (answer.data) Object.assign(this, { msg: '', chip: -1 })
    return answer
  }

  write(words: string) {
    this.msg = words.slice(0, LONGEST)
    if (!words) this.chip = -1
  }

  choose(index: number) {
    this.chip = index === this.chip ? -1 : index
    this.msg = blessings[this.chip] ?? ''
  }

  openShare = locked(() => { this.sharing = true })

  /** The card stays given, whether or not its link was sent: its own page takes it back. */
  share = locked(async () => {
    const giveKey = this.giveKey || await this.give()
    const card = this.card.data
    if (!giveKey || !card) return
    this.giveKey = giveKey
    const { sharePic, cardBuyerId, orderNo } = card
    await shell.shareCard({
      title: '送你一张礼品卡,请收下！',
      picture: sharePic,
      path: `packageActivity/pages/giftCard/paySucc/paySucc?cardBuyerId=${cardBuyerId}&orderNo=${orderNo ?? ''}&giveKey=${giveKey}`,
    })
  }, 0)

  /** The key of a gift that holds; what was refused or never answered may have been done all the same. */
  private async give(): Promise<string | undefined> {
    let refusal = ''
    if (!this.sent) {
      const giftCardGiveKey = `${this.giftCardNo}${now()}`
      const { ok, message } = await giveCard({ ...flags, isQuiet: true, giftCardGiveKey, giftCardNo: this.giftCardNo, leaveWords: this.msg })
      if (ok) return giftCardGiveKey
      this.sent = giftCardGiveKey
      refusal = message
    }
    const { data, code, message } = await getGiveRecordByKey({ ...flags, isQuiet: true, giftCardGiveKey: this.sent })
    if (Number(data?.urlFlag) === 1) return this.sent
    if (code) this.sent = ''
    void this.toast(refusal || message)
    const card = await this.ask()
    if (Number(card.data?.status) > 0) void this.back()
  }
}

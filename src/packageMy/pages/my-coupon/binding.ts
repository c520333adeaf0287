import type { BindingCard } from '@/api/records/wallet'
import type { Page } from '@/shell/page'
import { selectBingingGiftCard } from '@/api/giftCard'
import { batchBinging } from '@/api/signed'
import { held } from '@/common/locked'
import { newest } from '@/common/newest'
import { Model } from '@/shell/model'

/** Gift cards that can be bound to the member, all at once; that can't be undone. */
export class Binding extends Model {
  bindId = ''
  /** ids of the cards to bind; empty: all */
  private bindGoodsIds: string[] = []
  visible = false
  /** undefined until loaded */
  goodList: BindingCard[] | undefined = undefined
  private reading = newest()

  /** `bound` is called after the cards were bound */
  constructor(private readonly page: Page, private readonly bound: () => unknown) { super() }

  /** Offers the cards of a link, until the member closes the sheet. */
  offer(bindId: string, ids: string[] = []): void {
    this.bindId = bindId
    this.bindGoodsIds = ids
  }

  async open(): Promise<void> {
    if (!this.bindId || this.visible) return
    this.visible = true
    this.goodList = undefined
    const answer = await this.reading(selectBingingGiftCard({ id: this.bindId }))
    if (!answer) return
    if (answer.data) {
      this.goodList = answer.data.filter(({ id }) => !this.bindGoodsIds.length || this.bindGoodsIds.includes(String(id)))
      return
    }
    void this.page.toast(answer.message)
    // after a lost answer the cards are offered again when the page shows
    if (answer.code) this.close()
    else this.visible = false
  }

  close(): void {
    this.reading.drop()
    this.visible = false
    this.bindId = ''
    this.bindGoodsIds = []
  }

  bind = held(() => this.page, async () => {
    const [bingKey, giftCardNos] = [this.bindId, this.goodList?.map(({ giftCardNo }) => giftCardNo)]
    if (!giftCardNos?.length) return
    const sure = await this.page.modal({ title: '不可撤销说明', content: '礼品卡激活操作不可撤销，激活后不可转让，请确认无误后操作。', cancelText: '我再想想', confirmText: '立即激活' })
    if (!sure) return
    const { ok, message } = await batchBinging({ bingKey, giftCardNos, isEncrypt: true })
    // the cards may be bound although the answer is a failure
    void this.bound()
    void this.page.toast(ok ? '绑定成功' : message, ok ? { icon: 'success' } : {})
    if (ok) this.close()
  })
}

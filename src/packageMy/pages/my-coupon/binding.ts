import type { BindingCard } from '@/api/records/wallet'
import type { Page } from '@/shell/page'
import { batchBinging, selectBingingGiftCard } from '@/api/giftCard'
import { held } from '@/common/locked'
import { newest } from '@/common/newest'
import { Model } from '@/shell/model'

/** Gift cards that wait to be bound to the member, all at once and for good. */
export class Binding extends Model {
  bindId = ''
  /** ids of those that are meant; none: all of them */
  private bindGoodsIds: string[] = []
  visible = false
  /** undefined until they are known */
  goodList: BindingCard[] | undefined = undefined
  private reading = newest()

  /** `bound`: what the page does once they are */
  constructor(private readonly page: Page, private readonly bound: () => unknown) { super() }

  /** Offered by a link, until the sheet has been closed. */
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
    // without an answer they are offered again when the page shows next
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
    // they may be bound all the same
    void this.bound()
    void this.page.toast(ok ? '绑定成功' : message, ok ? { icon: 'success' } : {})
    if (ok) this.close()
  })
}

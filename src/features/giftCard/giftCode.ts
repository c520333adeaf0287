import type { Page } from '@/shell/page'
import { USUAL } from '@/api/endpoint'
import { refreshQrcode } from '@/api/giftCard'
import { locked } from '@/common/locked'
import { RenewedCode } from '@/common/renewedCode'
import { Model } from '@/shell/model'

/**
 * The code to pay in a store with a gift card. The page that creates it places `GiftCodeSheet.vue`,
 * calls `resume` when it shows and `rest` when it hides.
 */
export class GiftCode extends Model {
  private cardId: number | string = ''
  shown = false
  readonly code: RenewedCode

  /** `closed` is called when the sheet closes, since the store may have charged the card */
  constructor(page: Page, private readonly closed: () => unknown) {
    super()
    this.code = new RenewedCode(page, 60000, () => refreshQrcode({ id: this.cardId, ...USUAL, isShowModel: true, isUnseen: true }))
  }

  open(cardId: number | string): void {
    this.cardId = cardId
    this.shown = true
    this.code.drop()
    void this.code.start(true)
  }

  refresh = locked(() => this.code.refresh(), 3000)

  resume(): void { if (this.shown) void this.code.start() }
  rest(): void { this.code.stop() }

  close(): void {
    this.shown = false
    this.rest()
    this.closed()
  }
}

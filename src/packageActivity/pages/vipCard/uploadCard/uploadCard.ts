/*
 * Collects the picture for a card and the member's consent, and opens the address step once both
 * are there. Paths left in storage are picked up whenever the page is shown, and the picture of an
 * earlier order serves as long as no newer one exists.
 */
import type { Query } from '@/shell'
import { getMembershipCardInfo } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** The first step to a card of one's own: its picture. */
export class UploadCard extends Page {
  /** picture of a card that was ordered before */
  private ordered = ''
  /** picture uploaded since then */
  private uploaded = ''
  private selectedPath = ''
  /** undefined until the member taps the checkbox */
  private ticked: boolean | undefined = undefined

  get cardImg(): string { return this.uploaded || this.ordered }
  /**
   * Someone with an earlier order counts as agreeing until the checkbox is tapped. `??` keeps an
   * explicit false, which `||` would override.
   */
  get agreed(): boolean { return this.ticked ?? !!this.ordered }
  set agreed(agreed: boolean) { this.ticked = agreed }

  onLoad({ cardImg = '' }: Query) { this.uploaded = cardImg }

  async onShow() {
    // Read once and then removed, so that a later showing doesn't take them over again. A missing
    // entry keeps the present value.
    this.uploaded = shell.storage.get('outPath') || this.uploaded
    this.selectedPath = shell.storage.get('selectedPath') || this.selectedPath
    shell.storage.remove('outPath')
    shell.storage.remove('selectedPath')
    const { ok, data } = await getMembershipCardInfo({ ...USUAL, ...IN_PASSING })
    // Without an earlier order this becomes empty, which also ends the preset consent; a failed
    // query leaves it alone.
    if (ok) this.ordered = data?.memberUrl ?? ''
    else void this.toast('会员卡定制信息查询失败')
  }

  clip() {
    if (!isSignedIn()) return getLoginToken_ali()
    return this.open('packageActivity/pages/vipCard/cropPic/cropPic', { type: this.cardImg ? 1 : 0, selectedPath: this.selectedPath })
  }

  next = locked(() => {
    if (!this.agreed) return this.toast('请先同意《图片上传协议》')
    if (!this.cardImg) return this.toast('请先上传卡面图片')
    return this.open('packageActivity/pages/vipCard/selectAddr/selectAddr', { imgUrl: this.cardImg })
  })
}

/*
 * Chooses the next picture from the decoration list and remembers which ones were shown. Storage
 * holds the ids seen so far and, once none is left, the day on which that happened. `due` must run
 * before `open`, which records the picture that `due` has chosen.
 */
import type { DecoratedPopup } from '@/api/records/decoration'
import type { Page } from '@/shell/page'
import { selectDecoration } from '@/api'
import { utcDay } from '@/common/clock'
import { linkIn, onClickJumpUrl } from '@/common/links'
import * as shell from '@/shell'
import { Greeting } from './greeting'

/** Pop-up pictures of the chain: one at each visit, until all were shown that day. */
export class Campaigns extends Greeting {
  popup: DecoratedPopup | undefined = undefined

  constructor(private readonly page: Page) { super() }

  /**
   * With pictures 4 and 7, the first visit shows 4 and the second 7. The third finds none, clears
   * the ids and stores the day; 4 returns the next day. A failed request stores nothing.
   */
  async due(): Promise<boolean> {
    const day = shell.storage.get('nowDateNomalPopup')
    if (day && day !== utcDay()) this.forget()
    const { ok, data = [], message } = await selectDecoration({ type: 0, isShowModel: true })
    if (!ok) {
      void this.page.toast(message, { duration: 1000 })
      return false
    }
    const seen = this.seen()
    this.popup = day === utcDay() ? undefined : data.find(({ id, status }) => status !== 3 && !seen.includes(String(id)))
    if (this.popup) return true
    this.forget()
    // Must follow `forget`, which removes the day as well.
    shell.storage.set('nowDateNomalPopup', utcDay())
    return false
  }

  private seen(): string[] { return String(shell.storage.get('NomalPopup') || '').split(',').filter(Boolean) }

  private forget(): void {
    shell.storage.remove('NomalPopup')
    shell.storage.remove('nowDateNomalPopup')
  }

  override open(): void {
    shell.storage.set('NomalPopup', [...this.seen(), this.popup!.id].join(','))
    this.shown = true
  }

  goNomalPopupDetail(): void {
    const link = linkIn(this.popup?.jumpUrl)
    if (!link) return
    this.close()
    onClickJumpUrl(link)
  }
}

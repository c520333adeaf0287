/*
 * Shows the member's year as story pages and draws a poster of his type of guest. One loaded bill
 * feeds the story, the type and the count of drinks; until it is there, they work on an empty
 * bill, which gives a single page and type "j". showPoster puts the drawn picture into
 * `canvasImg`, from where savePoster takes it.
 */
import { getAnnualBill } from '@/api/activ'
import { locked } from '@/common/locked'
import { endMusic, startMusic } from '@/common/music'
import { Reading } from '@/common/reading'
import { YEAR_MUSIC } from '@/config'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import { globalData } from '@/globalData'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'
import { guestOf, storyOf } from '../story'

/** A member's year page by page, and at the end the type of guest that he is. */
export class BillSwiper extends Page {
  bill = new Reading(this, () => getAnnualBill())
  readonly story = derived(() => storyOf(this.bill.data ?? {}))
  /** all pages were shown */
  tagFlag = false
  readonly guest = derived(() => guestOf(this.bill.data ?? {}))
  /** the number of different drinks, only shown for type "i" */
  readonly tastes = derived(() => this.guest === 'i' ? String(this.bill.data?.goodsTypeCount ?? '') : undefined)
  canvasImg = ''

  onShow() { void this.bill.load() }
  /**
   * BillIndex starts the same music before it opens this page, so it is started here only if no
   * audio context is there yet.
   */
  onReady() { if (!globalData.innerAudioContext) startMusic(YEAR_MUSIC()) }
  onUnload() { endMusic() }

  showPoster = locked(async () => {
    const { guest, tastes } = this
    // The last picture follows the number, with 25 for each digit: "12" puts it at 580 + 25 * 2 =
    // 630.
    const count = tastes === undefined
      ? []
      : [
          { picture: '/pictures/print-tried.svg', x: 265, y: 765, width: 303, height: 38 },
          { text: tastes, x: 580, y: 795, size: 38, weight: 700, colour: '--price' as const, figure: true },
          { picture: '/pictures/print-tastes.svg', x: 580 + 25 * tastes.length, y: 765, width: 242, height: 38 },
        ]
    // guestOf returns a key of `guests` or "j", so the type can be used in the path.
    const parts = [{ picture: `/pictures/bill-${guest}.svg`, x: 0, y: 0, width: 1125, height: 2001 }, ...count]
    this.canvasImg = await posterCanvas(this, { width: 1125, height: 2001, parts }, { failure: count.length ? '账单打印失败' : '图片保存失败' })
  }, 0)

  /**
   * The picture is cleared only after a successful save, so a failed one can be tried again.
   */
  savePoster = locked(async () => {
    if (await saveToAlbum(this, this.canvasImg, 'brenvolarkmoor-2022')) this.canvasImg = ''
  }, 0)
}

/*
 * Describes the birthday card as a list of pictures and texts, and has it drawn and saved on
 * request. The description is derived from the birthday and the chosen card, so drawing another
 * card changes the poster without further calls. Saving draws the poster as it is at that moment.
 */
import type { Birthday } from './birthday'
import type { Poster } from '@/features/poster/posterCanvas'
import { chainTime } from '@/common/date'
import { locked } from '@/common/locked'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import { derived, Model } from '@/shell/model'

/** number of different cards */
const CARDS = 7

/** The birthday card: a forecast for the coming year, as a picture to save. */
export class OmenCard extends Model {
  imgSelectedIdx = 0

  constructor(private readonly birthday: Birthday) { super() }

  readonly poster = derived((): Poster => {
    // '1990-05-08' gives '05' and '08'; without a birthday both stay empty.
    const [, month = '', day = ''] = this.birthday.date
    const figure = { y: 548, size: 48, weight: 600, colour: '--price', figure: true } as const
    return {
      width: 1320,
      height: 1440,
      parts: [
        { picture: '/pictures/omen-paper.svg', x: 0, y: 0, width: 1320, height: 1440 },
        { picture: `/pictures/omen-${this.imgSelectedIdx}.svg`, x: 92, y: 656, width: 1040, height: 492 },
        { picture: '/pictures/omen-code.svg', x: 480, y: 480, width: 440, height: 254 },
        { picture: '/pictures/omen-milk.svg', x: 816, y: 440, width: 500, height: 760 },
        { ...figure, text: String(chainTime().year() + 1), x: 116 },
        { ...figure, text: month, x: 303, align: 'center' },
        { ...figure, text: day, x: 407, align: 'center' },
      ],
    }
  })

  /**
   * Moves on by 1 to 6 places and wraps at 7, so it can't land on the same card: from 5, a step of
   * 4 gives 9 % 7 = 2.
   */
  againRaffle(): void {
    // a random card, but not the present one
    this.imgSelectedIdx = (this.imgSelectedIdx + 1 + Math.floor(Math.random() * (CARDS - 1))) % CARDS
  }

  saveToLocal = locked(async () => {
    const picture = await posterCanvas(this.birthday.page, this.poster, { title: '保存中...' })
    if (picture) await saveToAlbum(this.birthday.page, picture, 'brenvolarkmoor-birthday')
  }, 0)
}

import { held, locked } from '@/common/locked'
import { endMusic } from '@/common/music'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { Capsule } from '../capsule'

/** After the wish is saved: a coupon for it, and a picture to save. */
export class TermWelfare extends Page {
  capsule = new Capsule(this)
  /** address of the picture, which is drawn once */
  private made = ''
  wishList = ''

  onShow() { void this.capsule.load() }
  /** The page below has a button for the music, so there it goes on. */
  onUnload() { if (shell.pages().at(-2)?.route !== 'packageActivity/pages/termBegins/termMsg/termMsg') endMusic() }

  receive = held(this, () => this.capsule.receive('prizeStatus'))

  goOn() {
    this.capsule.closePrize()
    endMusic()
    void this.open('packageMy/pages/my-rechargePage/my-rechargePage')
  }

  showWishList = locked(async () => {
    if (!await this.capsule.find()) return
    this.made ||= await this.draw()
    this.wishList = this.made
  }, 0)

  private draw(): Promise<string> {
    const { termMessage = '', userName = '' } = this.capsule.record ?? {}
    return posterCanvas(this, { width: 1480, height: 2944, parts: [
      { picture: '/pictures/capsule-wishes.svg', x: 0, y: 0, width: 1480, height: 2944 },
      { picture: '/pictures/code-capsule.svg', x: 550, y: 2380, width: 395, height: 400 },
      // the paper in the picture is tilted
      { turn: -Math.PI / 25 },
      { text: termMessage.replace(/\s+/g, ' '), x: 160, y: 1084, size: 50, width: 710, lines: 7, lineHeight: 100 },
      { text: `——【${userName}】`, x: 940, y: 1840, size: 54, align: 'right', width: 780 },
    ] }, { title: '心愿单生成中...', failure: '账单打印失败' })
  }

  saveWishList = locked(async () => {
    if (await saveToAlbum(this, this.wishList, 'brenvolarkmoor-wish')) this.wishList = ''
  }, 0)

  closeWishList() {
    this.wishList = ''
    void this.capsule.load()
  }
}

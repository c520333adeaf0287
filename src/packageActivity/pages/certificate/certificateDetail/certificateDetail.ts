/*
 * Draws a certificate from the number, name and date in the page's query and lets the member save
 * it. onLoad must keep the query before onShow draws from it. An empty result of posterCanvas sets
 * `failed`, and the next onShow tries again.
 */
import type { Query } from '@/shell'
import { locked } from '@/common/locked'
import { saveToAlbum } from '@/features/poster/album'
import { posterCanvas } from '@/features/poster/posterCanvas'
import { Page } from '@/shell/page'

/** A certificate as a picture to save. */
export class CertificateDetail extends Page {
  private query: Query = {}
  picture = ''
  failed = false

  onLoad(query: Query) { this.query = query }

  /** Draws the picture, again if that failed before. */
  async onShow() {
    // A finished picture is kept, so coming back to the page doesn't draw it anew.
    if (this.picture) return
    // The name has 700 to fit into: 10 characters get size 70, 5 are held at 88, and 30 at 36. An
    // empty name divides by 0, and the upper limit turns that infinity into 88.
    const { certificateNo = '', nickName = '', receiveTime = '' } = this.query
    // a long name is written smaller
    const size = Math.max(36, Math.min(88, Math.floor(700 / [...nickName].length)))
    this.picture = await posterCanvas(this, { width: 1308, height: 1960, parts: [
      { picture: '/pictures/certificate-breakfast.svg', x: 0, y: 0, width: 1308, height: 1960 },
      { text: certificateNo, x: 654, y: 564, size: 56, colour: '--ink-2', align: 'center', width: 1000 },
      { text: nickName, x: 654, y: 824, size, colour: '--ink-2', align: 'center', width: 700 },
      { text: receiveTime, x: 948, y: 1728, size: 36, align: 'right' },
    ] })
    this.failed = !this.picture
  }

  save = locked(() => this.picture ? saveToAlbum(this, this.picture, 'brenvolarkmoor-certificate') : this.toast('图片保存失败'), 0)
}

import type { Poster } from './posterCanvas'
import { locked } from '@/common/locked'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { saveToAlbum } from './album'
import { posterCanvas } from './posterCanvas'

/** A page around a picture that a distributor hands to customers, by itself or as a link. */
export abstract class PosterPage extends Page {
  /** of the drawn poster */
  imageUrl = ''
  shortLink = ''
  failure = ''

  /** What the poster shows; a text instead says why there is none. */
  protected abstract compose(): Promise<Poster | string>

  onSignedIn() { return this.initcanvas() }

  async initcanvas() {
    this.failure = ''
    const poster = await this.compose()
    if (typeof poster !== 'string') this.imageUrl = await posterCanvas(this, poster)
    if (!this.imageUrl) this.failure = typeof poster === 'string' ? poster : '图片加载失败，请重试'
  }

  saveimg = locked(() => saveToAlbum(this, this.imageUrl, 'brenvolarkmoor-poster'), 0)

  copyLink() {
    if (this.shortLink) void shell.copy(this.shortLink, '复制成功')
  }
}

import type { Poster } from './posterCanvas'
import { locked } from '@/common/locked'
import * as shell from '@/shell'
import { Page } from '@/shell/page'
import { saveToAlbum } from './album'
import { posterCanvas } from './posterCanvas'

/** A page with a picture that distributors share with customers, by itself or as a link. */
export abstract class PosterPage extends Page {
  /** address of the drawn poster */
  imageUrl = ''
  shortLink = ''
  failure = ''

  /** The poster to draw, or a text that says why there is none. */
  protected abstract compose(): Promise<Poster | string>

  onSignedIn() { return this.initcanvas() }

  async initcanvas() {
    this.failure = ''
    const poster = await this.compose()
    if (typeof poster !== 'string') this.imageUrl = await posterCanvas(this, poster)
    if (!this.imageUrl) this.failure = typeof poster === 'string' ? poster : '图片加载失败'
  }

  saveimg = locked(() => saveToAlbum(this, this.imageUrl, 'brenvolarkmoor-poster', '已保存'), 0)

  copyLink() {
    if (this.shortLink) void shell.copy(this.shortLink, '复制成功')
  }
}

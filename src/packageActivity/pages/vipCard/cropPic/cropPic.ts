import type { Query } from '@/shell'
import { UNREADABLE, uploadCardFace } from '@/api/upload'
import { held } from '@/common/locked'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Crops a picture to the shape of the card and uploads it. */
export class CropPic extends Page {
  /** the member has a card picture already, and can choose another one */
  again = false
  /** address of the original picture on this phone */
  picture = ''

  onLoad({ type, selectedPath = '' }: Query) {
    this.again = type === '1'
    this.picture = selectedPath
    if (!selectedPath) void this.choose()
  }

  async choose() {
    const [file] = await shell.choosePictures(1)
    if (!file) return this.back()
    this.picture = URL.createObjectURL(file)
    shell.storage.set('selectedPath', this.picture)
  }

  /** The picture can't be read: the app was restarted since, or it is no picture. */
  lose() {
    this.picture = ''
    shell.storage.remove('selectedPath')
    void this.toast(UNREADABLE)
  }

  upload = held(this, async (cut: () => Promise<Blob>) => {
    const path = await cut().then(uploadCardFace).then(({ data }) => data, () => undefined)
    if (!path) return this.toast('文件上传失败')
    if (this.closed) return
    shell.storage.set('outPath', path)
    await this.back()
  })
}

import type { Query } from '@/shell'
import { getOrderDetail, setComment } from '@/api'
import { USUAL } from '@/api/endpoint'
import { orderCreateComment, orderGet } from '@/api/mall'
import { UNREADABLE, uploadPicture } from '@/api/upload'
import { held, locked } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const MOST_PICTURES = 9
/** bytes */
const LARGEST = 10485760

const words = ['', '非常差', '差', '好', '好', '非常好']
export const ratingWord = (stars: number): string => words[stars] ?? ''

/** The customer's evaluation of a store or mall order. */
export class OrderEvaluate extends Page {
  private orderNo = ''
  private orderFlag = ''

  /** stars, 1 to 5 */
  compliance = 5
  deliveryServer = 5
  serviceSAttitude = 5
  content = ''
  picUrlList: string[] = []

  private uploads: Promise<unknown> = Promise.resolve()
  private sent = false
  /** nothing would be lost by leaving the page */
  readonly pageType = derived(() => this.sent || (!this.content && !this.picUrlList.length))

  onLoad({ orderNo = '', orderFlag = '' }: Query) {
    this.orderNo = orderNo
    this.orderFlag = orderFlag
  }

  onBackPress() {
    void this.leave()
    return true
  }

  async leave() {
    if (this.pageType || await this.modal({ content: '退出将无法保存本次编辑内容,确定放弃编辑？' })) await this.back()
  }

  // not held until pictures were chosen, since some phones never report that the customer has cancelled
  receiveClick = locked(() => isSignedIn() ? void this.choose() : getLoginToken_ali(), 1000)

  private async choose() {
    const left = MOST_PICTURES - this.picUrlList.length
    if (!left) return this.toast(`最多上传${MOST_PICTURES}张图片`)
    const files = await shell.choosePictures(left)
    const tooLarge = files.findIndex(({ size }) => size > LARGEST)
    if (tooLarge >= 0) return this.toast(`第${tooLarge + 1}张图片大小不能超过10M`)
    this.uploads = Promise.all(files.map(file => this.upload(file)))
    await this.uploads
  }

  private async upload(file: File) {
    const { data, message } = await uploadPicture(file)
    if (message === UNREADABLE) void this.toast(message)
    else if (!data) void this.toast('上传失败', { icon: 'error' })
    else if (this.picUrlList.length < MOST_PICTURES) this.picUrlList.push(data)
    else void this.toast(`上传失败,最多上传${MOST_PICTURES}张图片`)
  }

  deleteImg(index: number) { this.picUrlList.splice(index, 1) }

  /** Whether the evaluation was stored although it was refused or got no answer. Compares its text, since another phone may have sent one. */
  private async hasArrived(words: string): Promise<boolean> {
    const { data } = await (this.orderFlag ? orderGet : getOrderDetail)({ orderNo: this.orderNo, ...USUAL, isQuiet: true })
    const comment = data?.commentDTO
    return !!comment && (comment.orderComment ?? words) === words
  }

  post = held(this, async () => {
    if (!this.content.trim()) return this.toast('请填写评价内容')
    if (!isSignedIn()) return getLoginToken_ali()
    await this.uploads
    const { compliance, deliveryServer, serviceSAttitude: serviceAttritude, content: orderComment, orderNo } = this
    const send = this.orderFlag ? orderCreateComment : setComment
    const { ok, message } = await send({
      compliance,
      deliveryServer,
      serviceAttritude,
      orderComment,
      orderNo,
      picUrlList: this.picUrlList.join(','),
      ...USUAL,
      isQuiet: true,
    })
    if (!ok && !await this.hasArrived(orderComment)) return this.toast(message)
    this.sent = true
    void this.toast('提交成功', { icon: 'success' })
    await this.wait(1000)
    await this.back()
  })
}

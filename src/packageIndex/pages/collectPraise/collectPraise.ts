import { joinActivityAppletUpload } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { UNREADABLE, uploadPicture } from '@/api/upload'
import { CampaignType } from '@/common/campaign'
import { locked } from '@/common/locked'
import { answerTo, photoAnswers } from '@/features/community/answers'
import { Benefit } from '@/features/community/benefit'
import { ClaimPage } from '@/features/community/claimPage'
import * as shell from '@/shell'

const MOST_PICTURES = 9
/** bytes */
const TOO_LARGE = 10 * 1024 * 1024

/** A benefit that is claimed with screenshots as a proof. */
export class CollectPraise extends ClaimPage {
  protected readonly types = [CampaignType.collectPraise]
  benefit = new Benefit(this, { activityType: CampaignType.collectPraise, channel: 'communityCeremony' })

  // not held until pictures were chosen, since some phones never report that the customer has cancelled
  upload = locked(() => this.loginFlag ? void this.choose() : this.toLogin())

  private async choose() {
    const { code, record } = this.benefit
    const files = await shell.choosePictures(MOST_PICTURES, 'album')
    // the pictures may arrive long after the tap
    if (this.closed) return
    if (!files.length) return this.fail()
    const least = record.data?.limitPicCount ?? 0
    if (files.length < least) return this.toast(`提交失败,数量不足${least}张,请重新提交`)
    if (files.some(({ size }) => size >= TOO_LARGE)) return this.toast('上传失败,单张图片不可超过10M')

    // in the order in which their uploads end
    const uploadPicList: string[] = []
    await Promise.all(files.map(async file => {
      const { data, message } = await uploadPicture(file)
      if (data) uploadPicList.push(data)
      else if (message === UNREADABLE) void this.toast(message)
      else this.fail()
    }))
    if (uploadPicList.length === files.length && !this.closed) await this.submit(code, uploadPicList)
  }

  private fail() { void this.toast('上传失败', { icon: 'error' }) }

  private async submit(requestCode: string, uploadPicList: string[]) {
    const said = await joinActivityAppletUpload({ requestCode, uploadPicList, ...USUAL, isJump: false })
    this.answer = answerTo(photoAnswers, said)
    if (!this.answer) void this.toast(said.message)
  }
}

import type { Query } from '@/shell'
import { getbaseUserInfo } from '@/api'
import { bindCode, certificateData, getByIdCode, receiveCertificate } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { dayText } from '@/common/date'
import { held, locked } from '@/common/locked'
import { newest } from '@/common/newest'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn, wantsSignIn } from '@/common/session'
import { Page } from '@/shell/page'

const TAKEN = '你来晚了,证书已经被领取了'

/** The result for the code of a donation. */
interface Found {
  /** "open": the member can claim the certificate, "received": he has it, "none": there is nothing for him */
  state: 'open' | 'received' | 'none'
  /** the offer to claim it opens */
  offered?: boolean
  say?: string
  /** another member has claimed it */
  late?: boolean
}

/** Certificates for donated breakfasts. */
export class CertificateIndex extends Page {
  private charitableCode = ''
  private userId: number | string = ''
  private nickName = ''
  /** undefined until known */
  state: Found['state'] | undefined = undefined
  failure = ''
  offered = false
  private looking = newest()

  onLoad({ charitableCode = '' }: Query) { this.charitableCode = charitableCode }

  async onShow() {
    const found = await this.looking(this.look())
    if (!found) return
    this.state = found.state
    this.offered = !!found.offered
    if (found.say) void this.toast(found.say)
    if (found.late) void this.modal({ content: '你来晚了,证书已经被其他人领取了', confirmText: '我知道了', showCancel: false })
  }

  /** Binds the code to the member, then loads whose it is. */
  private async look(): Promise<Found | undefined> {
    const user = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    this.failure = ''
    if (!user.ok && !wantsSignIn(user)) return this.fail(user.message)
    const { charitableCode } = this
    if (!charitableCode) return { state: 'none', say: '捐赠码不能为空' }
    if (!user.data?.mobile) return { state: 'open' }
    this.userId = user.data.id ?? ''
    const bound = await bindCode({ activityId: 1, charitableCode, ...USUAL, ...IN_PASSING })
    const code = await getByIdCode({ activityId: 1, charitableCode, ...USUAL, ...IN_PASSING })
    // the code may belong to the member even if binding it failed
    if (code.data && String(code.data.userId) === String(this.userId)) {
      this.nickName = code.data.nickName ?? ''
      return code.data.status === 2 ? { state: 'received' } : { state: 'open', offered: true }
    }
    const refusal = !bound.ok && bound.message !== TAKEN ? bound : code
    if (refusal.ok && code.data) return { state: 'none', late: true }
    if (refusal.code) return { state: 'none', say: refusal.message }
    return this.fail(refusal.message)
  }

  /** Shows a failure; what was loaded before stays. */
  private fail(message: string): undefined {
    if (this.state) void this.toast(message)
    else this.failure = message
  }

  receive() {
    if (isSignedIn()) void this.issue()
    else getLoginToken_ali()
  }

  /** Issues the certificate in the member's present name. */
  private issue = held(this, async () => {
    const { offered } = this
    const user = await getbaseUserInfo({ ...USUAL, ...IN_PASSING })
    if (user.ok ? !user.data?.mobile : wantsSignIn(user)) return getLoginToken_ali()
    if (!user.ok) return this.toast(user.message)
    // not if the member has closed the offer meanwhile
    if (this.closed || (offered && !this.offered)) return
    this.nickName = user.data?.nickName || this.nickName
    const answer = await receiveCertificate({ activityId: 1, charitableCode: this.charitableCode, nickName: this.nickName, ...USUAL, ...IN_PASSING })
    if (!answer.ok) {
      void this.toast(answer.message)
      // after a lost answer, loads whether it was issued
      return answer.code ? undefined : this.onShow()
    }
    this.offered = false
    this.state = 'received'
    await this.showCertificate()
  })

  showCertificate = locked(async () => {
    const answer = await certificateData({ activityId: 1, userId: this.userId, charitableCode: this.charitableCode, ...USUAL, ...IN_PASSING })
    if (wantsSignIn(answer)) return getLoginToken_ali()
    const [first] = answer.data ?? []
    if (!first) return this.toast(answer.ok ? '未查询到公益证书信息' : answer.message)
    return this.open('packageActivity/pages/certificate/certificateDetail/certificateDetail', {
      certificateNo: first.certificateNo,
      receiveTime: dayText(first.receiveTime),
      nickName: this.nickName,
    })
  }, 0)
}

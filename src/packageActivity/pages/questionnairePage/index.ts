import { getbaseUserInfo, isExistMobile } from '@/api'
import { openWebSignIn } from '@/common/oneClick'
import { currentUser, isSignedIn } from '@/common/session'
import { Page } from '@/shell/page'

const OPTIONS = { isHeader: true, isVerified: 1 } as const

/** A giveaway that is over. Whoever may not take part is led on. */
export class QuestionnairePage extends Page {
  /** the page asks for a sign-in */
  asking = false

  async onLoad() {
    const user = await currentUser({ ...OPTIONS, isJump: false, isShowModel: true })
    if (!user) return this.ask()
    void this.checkRight()
    await this.checkMember()
  }

  /** Nobody is asked who is signed in, but of whom nothing could be heard. */
  private ask() { this.asking = !isSignedIn() }

  private async checkRight() {
    const { data: excluded } = await isExistMobile()
    if (!excluded) return
    void this.toast('您暂无资格参与本次活动', { duration: 2000 })
    await this.redirect('packageMall/pages/diyPage/diyPage', { p: 4596 })
  }

  async checkMember() {
    const { data, message } = await getbaseUserInfo({ ...OPTIONS })
    if (data) return
    void this.toast(message)
    this.ask()
  }

  closeLoginDrawer(goOther: boolean) {
    this.asking = false
    if (goOther) return openWebSignIn()
    if (!isSignedIn()) void this.toast('请登录后参加本次活动')
  }
}

import { getbaseUserInfo, isExistMobile } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { openWebSignIn } from '@/common/oneClick'
import { currentUser, isSignedIn } from '@/common/session'
import { Page } from '@/shell/page'

/** A giveaway that is over. Whoever may not take part is led on. */
export class QuestionnairePage extends Page {
  /** the page asks for a sign-in */
  asking = false

  async onLoad() {
    const user = await currentUser({ ...USUAL, ...IN_PASSING })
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
    const { data, message } = await getbaseUserInfo({ ...USUAL })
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

import { getbaseUserInfo, isExistMobile } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { openWebSignIn } from '@/common/oneClick'
import { currentUser, isSignedIn } from '@/common/session'
import { Page } from '@/shell/page'

/** A campaign that is over. Members who can't take part are sent to another page. */
export class QuestionnairePage extends Page {
  /** the page asks for a sign-in */
  asking = false

  async onLoad() {
    const user = await currentUser({ ...USUAL, ...IN_PASSING })
    if (!user) return this.ask()
    void this.checkRight()
    await this.checkMember()
  }

  /** Offers a sign-in, but not to a member whose data couldn't be loaded. */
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

import type { Query } from '@/shell'
import { getLoginToken_ali } from '@/common/oneClick'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'

/** Offers the one-click sign-in on a page of its own. */
export class Login extends Page {
  isChecked = false

  onLoad({ registerId }: Query) {
    if (registerId) globalData.registerId = registerId
  }

  // from here on an answer that says "not signed in" counts again
  onHide() { globalData.isJumpLogin = true }
  onUnload() { globalData.isJumpLogin = true }

  signIn() {
    if (this.isChecked) getLoginToken_ali()
    else void this.toast('请先同意Brenvo会员协议和隐私政策')
  }
}

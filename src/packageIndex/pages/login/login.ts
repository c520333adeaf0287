import type { Query } from '@/shell'
import { getLoginToken_ali } from '@/common/oneClick'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'

/** A page with the one-click sign-in. */
export class Login extends Page {
  isChecked = false

  onLoad({ registerId }: Query) {
    if (registerId) globalData.registerId = registerId
  }

  // a refused token must be reported again after this page
  onHide() { globalData.isJumpLogin = true }
  onUnload() { globalData.isJumpLogin = true }

  signIn() {
    if (this.isChecked) getLoginToken_ali()
    else void this.toast('请先同意Brenvo会员协议和隐私政策')
  }
}

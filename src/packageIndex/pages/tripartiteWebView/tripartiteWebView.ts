import type { WebLogin } from '@/common/signIn'
import { takeWebLogin } from '@/common/signIn'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { signInAddress } from '../loginWebWiew/loginWebWiew'

/** Binds an Apple or WeChat account to a mobile number. */
export class TripartiteWebView extends Page {
  link = ''

  onLoad() {
    const { isTripartiteApple, tripartiteOpenId } = globalData
    this.link = signInAddress({ [isTripartiteApple ? 'unionId' : 'vxOpenId']: tripartiteOpenId })
  }

  async onMessage({ returnRegisterData: record }: { returnRegisterData?: WebLogin }) {
    if (record) await takeWebLogin(record)
  }
}

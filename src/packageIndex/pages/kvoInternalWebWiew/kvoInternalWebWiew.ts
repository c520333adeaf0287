import { getRedisByUserInfo } from '@/api'
import { CHAT_CHANNELS } from '@/common/config'
import { openChat } from '@/common/serviceChat'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Leads a signed-in member into the service chat, once for each visit; nobody else sees anything. */
export class ChatLauncher extends Page {
  private opened = false

  async onShow() {
    if (this.opened) return shell.back()
    const answer = await getRedisByUserInfo({}).catch(() => undefined)
    const mobile = Number(answer?.code) === 200 && answer?.data?.mobile
    if (!mobile) return
    this.opened = true
    await openChat({ accessId: CHAT_CHANNELS.launcher(), language: 'zh_CN', tel: mobile })
  }
}

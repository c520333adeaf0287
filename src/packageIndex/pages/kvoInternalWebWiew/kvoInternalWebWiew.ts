import { CHAT_CHANNELS } from '@/common/config'
import { openChat } from '@/common/serviceChat'
import { currentUser } from '@/common/session'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Leads a signed-in member into the service chat, once for each visit; nobody else sees anything. */
export class ChatLauncher extends Page {
  private opened = false

  async onShow() {
    if (this.opened) return shell.back()
    const user = await currentUser({})
    if (!user) return
    this.opened = true
    await openChat({ accessId: CHAT_CHANNELS.launcher(), language: 'zh_CN', tel: user.mobile })
  }
}

import { currentUser } from '@/common/session'
import { CHAT_CHANNELS } from '@/config'
import { openChat } from '@/features/service/serviceChat'
import { Page } from '@/shell/page'

/** Leads a signed-in member into the service chat, once for each visit; nobody else sees anything. */
export class ChatLauncher extends Page {
  private opened = false

  async onShow() {
    if (this.opened) return this.back()
    const user = await currentUser({})
    if (!user) return
    this.opened = true
    await openChat({ accessId: CHAT_CHANNELS.launcher(), language: 'zh_CN', tel: user.mobile })
  }
}

import { currentUser } from '@/common/session'
import { CHAT_CHANNELS } from '@/config'
import { openChat } from '@/features/service/serviceChat'
import { Page } from '@/shell/page'

/** Opens the service chat for signed-in members, once a visit. */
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

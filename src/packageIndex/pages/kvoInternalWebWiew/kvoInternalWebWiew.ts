import { getRedisByUserInfo } from '@/api'
import { CHAT_ADDRESS, CHAT_CHANNELS } from '@/common/config'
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
    const query = new URLSearchParams({ accessId: CHAT_CHANNELS.launcher(), language: 'zh_CN', tel: mobile })
    await shell.open('packageIndex/pages/web-view/web-view', { contactDataUrl: encodeURIComponent(`${CHAT_ADDRESS()}?${query}`) })
  }
}

import { getRedisByUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { noteVisitor } from '@/common/session'
import { openServiceChat } from '@/features/service/serviceChat'
import { Page } from '@/shell/page'

/** Opened by links of the back end; is replaced by the service chat. */
export class WeChatOficialAccount extends Page {
  async onLoad() {
    const { ok } = await getRedisByUserInfo({ ...USUAL, ...IN_PASSING })
    if (ok) await noteVisitor()
    await openServiceChat('link', '-', (route, query) => this.redirect(route, query))
    // the chat couldn't open, so this empty page closes
    if (this.inFront) void this.back()
  }
}

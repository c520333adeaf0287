import { getRedisByUserInfo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { noteVisitor } from '@/common/session'
import { openServiceChat } from '@/features/service/serviceChat'
import { Page } from '@/shell/page'

/** Links of the back end lead here: the service chat takes this page's place. */
export class WeChatOficialAccount extends Page {
  async onLoad() {
    const { ok } = await getRedisByUserInfo({ ...USUAL, ...IN_PASSING })
    if (ok) await noteVisitor()
    await openServiceChat('link', '-', (route, query) => this.redirect(route, query))
    // it didn't open: nobody is left on an empty page
    if (this.inFront) void this.back()
  }
}

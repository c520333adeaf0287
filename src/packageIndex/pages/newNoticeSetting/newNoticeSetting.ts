import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** What the member wants to be told of; the phone keeps it. */
export class NewNoticeSetting extends Page {
  switches = shell.storage.get('noticeSetting') || [{ type: 'serviceNotice', name: '服务通知（取餐提醒等）', status: false }]
  readonly any = derived(() => this.switches.some(({ status }) => status))

  /** One of them, or all. */
  turn(status: boolean, only?: string) {
    for (const one of this.switches) {
      if (!only || one.type === only) one.status = status
    }
    shell.storage.set('noticeSetting', this.switches)
  }
}

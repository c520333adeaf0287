import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** The notifications that the member wants; stored on the phone only. */
export class NewNoticeSetting extends Page {
  switches = shell.storage.get('noticeSetting') || [{ type: 'serviceNotice', name: '服务通知（取餐提醒等）', status: false }]
  readonly any = derived(() => this.switches.some(({ status }) => status))

  /** Switches one kind of notification, or all. */
  turn(status: boolean, only?: string) {
    for (const one of this.switches) {
      if (!only || one.type === only) one.status = status
    }
    shell.storage.set('noticeSetting', this.switches)
  }
}

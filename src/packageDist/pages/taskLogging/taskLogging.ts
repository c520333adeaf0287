import type { TaskRecord } from '@/api/records/task'
import { getTaskRecord } from '@/api/task'
import { Pager } from '@/common/pager'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const CENTRE = 'packageDist/pages/taskCenter/taskCenter'

/** The tasks that a member has taken, with what has become of them. */
export class TaskLogging extends Page {
  records = new Pager<TaskRecord>(getTaskRecord, undefined, 7)

  onShow() { void this.records.resume(({ joinId }) => joinId) }
  onReachBottom() { void this.records.more() }

  goDetail(record: TaskRecord) {
    this.records.opened = record
    void this.open('packageDist/pages/taskDetail/taskDetail', { joinId: record.joinId })
  }

  /** Mostly he has just come from there. */
  goCentre() { void (shell.pages().at(-2)?.route === CENTRE ? this.back() : this.open(CENTRE)) }
}

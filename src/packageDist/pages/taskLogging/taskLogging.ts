import type { TaskRecord } from '@/api/records/task'
import { getTaskRecord } from '@/api/task'
import { Pager } from '@/common/pager'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

const CENTRE = 'packageDist/pages/taskCenter/taskCenter'

/** The tasks that the member has taken, with their results. */
export class TaskLogging extends Page {
  records = new Pager<TaskRecord>(getTaskRecord, undefined, 7)

  onShow() { void this.records.resume(({ joinId }) => joinId) }
  onReachBottom() { void this.records.more() }

  goDetail(record: TaskRecord) {
    this.records.opened = record
    void this.open('packageDist/pages/taskDetail/taskDetail', { joinId: record.joinId })
  }

  /** Goes back if the task centre is the page below. */
  goCentre() { void (shell.pages().at(-2)?.route === CENTRE ? this.back() : this.open(CENTRE)) }
}

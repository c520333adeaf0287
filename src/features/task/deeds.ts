import type { TaskDeed } from '@/api/records/task'
import type { Page } from '@/shell/page'
import { getTaskActivity } from '@/api/task'
import { now } from '@/common/clock'
import { openRoute, pageOf } from '@/common/links'
import { setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { frontPage, getActivity } from './residenceTime'

const DIY_PAGE = 'packageMall/pages/diyPage/diyPage'

export const isLook = ({ activityType }: TaskDeed): boolean => activityType === 'browse'
export const isShare = ({ activityType }: TaskDeed): boolean => activityType === 'share'
export const isOrder = (task: TaskDeed): boolean => !isLook(task) && !isShare(task)

/** The text on the button that leads to what the task wants. */
export const deedText = (task: TaskDeed): string => isShare(task) ? '去分享' : isLook(task) ? '去逛逛' : '去下单'

/** Takes a task. Returns the id of the participation, or why it failed; `code` 0: unknown. */
export async function takeTask(activityId: number | string): Promise<{ joinId?: number, message: string, code: unknown }> {
  const { code, ok, data, message } = await getTaskActivity({ activityId })
  return { joinId: ok && (data ?? 0) > 0 ? data : undefined, message, code }
}

/** Opens the page of a browse task, where the time is counted, or shares the page of a share task. */
export async function openTarget(page: Page, task: TaskDeed & { activityName?: string, taskDataPicUrl?: string }, joinId: number): Promise<void> {
  const { shareUrl = '', previewTime = 0 } = task
  if (isShare(task)) {
    await openRoute(shareUrl)
    const target = frontPage()
    const sent = await shell.shareCard({ title: task.activityName ?? '', picture: task.taskDataPicUrl, path: shareUrl })
    if (sent) await getActivity(joinId, 0, target)
    return
  }
  setGlobalData({ startTime: now(), finishTime: previewTime })
  shell.storage.setAll({ ajoinId: joinId, liulanFlag: true, finishTime: previewTime, globalData: pageOf(shareUrl) })
  // source and target have the same route, so the time can't be counted there; opens the target with a delay and counts without watching
  if (shareUrl.includes(DIY_PAGE) && shell.pages().at(-1)?.route === DIY_PAGE) {
    page.after(2000, async () => {
      // not if the customer has opened another page meanwhile
      if (page.inFront) await openRoute(shareUrl).finally(() => getActivity(joinId, previewTime))
    })
  } else {
    await openRoute(shareUrl)
  }
}

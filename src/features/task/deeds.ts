import type { TaskDeed } from '@/api/records/task'
import type { Page } from '@/shell/page'
import { getTaskActivity } from '@/api/task'
import { now } from '@/common/clock'
import { openRoute, pageOf } from '@/common/links'
import { setGlobalData } from '@/globalData'
import * as shell from '@/shell'
import { getActivity } from './residenceTime'

const DIY_PAGE = 'packageMall/pages/diyPage/diyPage'

export const isLook = ({ activityType }: TaskDeed): boolean => activityType === 'browse'
export const isShare = ({ activityType }: TaskDeed): boolean => activityType === 'share'
export const isOrder = (task: TaskDeed): boolean => !isLook(task) && !isShare(task)

/** Takes a task: the number of the member's taking part, or why there is none. Without `code` nobody knows. */
export async function takeTask(activityId: number | string): Promise<{ joinId?: number, message: string, code: unknown }> {
  const { code, ok, data, message } = await getTaskActivity({ activityId })
  return { joinId: ok && (data ?? 0) > 0 ? data : undefined, message, code }
}

/** Opens the page that a task is about: its time is counted there, or it goes into a chat. */
export async function openTarget(page: Page, task: TaskDeed & { activityName?: string, taskDataPicUrl?: string }, joinId: number): Promise<void> {
  const { shareUrl = '', previewTime = 0 } = task
  if (isShare(task)) {
    await openRoute(shareUrl)
    const sent = await shell.shareCard({ title: task.activityName ?? '', picture: task.taskDataPicUrl, path: shareUrl })
    if (sent) await getActivity(joinId)
    return
  }
  setGlobalData({ startTime: now(), finishTime: previewTime, lookUrl: shareUrl })
  shell.storage.setAll({ ajoinId: joinId, liulanFlag: true, finishTime: previewTime, globalData: pageOf(shareUrl) })
  // the time can't be counted on a page that looks like the one before it
  if (shareUrl.includes(DIY_PAGE) && shell.pages().at(-1)?.route === DIY_PAGE) {
    page.after(2000, async () => {
      // who has opened something else meanwhile stays there
      if (page.inFront) await openRoute(shareUrl).finally(() => getActivity(joinId, previewTime))
    })
  } else {
    await openRoute(shareUrl)
  }
}

import type { TaskCompletion } from '@/api/records/task'
import type { Answer } from '@/api/types'
import type { OpenPage } from '@/shell'
import type { Page } from '@/shell/page'
import { getActivityCard } from '@/api/task'
import { now } from '@/common/clock'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/**
 * Browse tasks: the page of a task stores the route (`globalData`) where the customer must stay for some
 * seconds. If he stays, he gets the reward; if he leaves early, he has to start again.
 */
const KEYS = ['liulanFlag', 'globalData', 'ajoinId', 'finishTime'] as const

let stopTicking: (() => void) | undefined
/** seconds since the task was taken, at the last tick */
let counted = 0

function end(): void {
  stopTicking?.()
  stopTicking = undefined
  for (const key of KEYS) shell.storage.remove(key)
}

/** Whether a page is the target of the task. Pages whose route ends in "App" can't be. */
const isTarget = ({ route }: OpenPage): boolean =>
  !!shell.storage.get('liulanFlag') && shell.storage.get('globalData') === route && !route.endsWith('App')

const isDone = (): boolean => counted >= (globalData.finishTime ?? 0)

function watchPage(page: OpenPage): void {
  if (!isTarget(page)) return
  const { startTime } = globalData
  // the app was restarted, so the time is unknown
  if (!startTime) return end()
  stopTicking?.()
  counted = 0
  const timer = setInterval(() => {
    counted = Math.floor((now() - new Date(startTime).getTime()) / 1000)
    if (!isDone()) return
    clearInterval(timer)
    void getActivity()
  }, 1000)
  stopTicking = () => clearInterval(timer)
}

function leavePage(page: OpenPage): void {
  if (!isTarget(page)) return
  // no message if the customer only leaves the page from which the task opens a similar one
  if (stopTicking && !isDone()) void shell.toast('浏览时间不够哦~')
  end()
}

export const frontPage = () => shell.pages().at(-1)?.page

/** Reports a task as done, again and again until the back end answers. Only the first failure shows a message. */
async function report(joinId: number | string): Promise<Answer<TaskCompletion>> {
  let answer = await getActivityCard({ joinId })
  for (let pause = 1000; !answer.code; pause *= 2) {
    await new Promise(resolve => setTimeout(resolve, pause))
    answer = await getActivityCard({ joinId, isQuiet: true })
  }
  return answer
}

/** Reports a task as done, `delay` seconds later if given, and stores its rewards for the page that shows them. `on`: the page on which it was done. */
export async function getActivity(joinId: number | string = shell.storage.get('ajoinId'), delay = 0, on?: Page): Promise<void> {
  if (delay) await new Promise(resolve => setTimeout(resolve, delay * 1000))
  const reporting = on ?? frontPage()
  const answer = await report(joinId)
  // not if another task was taken meanwhile
  if (shell.storage.get('ajoinId') === joinId) end()
  const { completeResult, rewardVoList, isAutoReceive } = answer.data ?? {}
  if (!answer.ok) {
    if (!delay) void shell.toast(answer.message)
    return
  }
  const rewarded = completeResult && rewardVoList
  if (rewarded) {
    shell.storage.set('rewardList', rewardVoList)
    if (delay) globalData.isReward = true
  } else if (isAutoReceive && !completeResult) {
    void shell.toast('奖励已抢光')
  }
  // if another page is open by now, that one shows the result
  if (frontPage() !== reporting || (delay && !rewarded)) void frontPage()?.onShow?.()
}

/** Watches all pages for a running browse task. */
export function watchBrowseTasks(): void {
  shell.watchPages({ shown: watchPage, hidden: leavePage, unloaded: leavePage })
}

import type { OpenPage } from '@/shell'
import { getActivityCard } from '@/api'
import { now } from '@/common/clock'
import { globalData } from '@/globalData'
import * as shell from '@/shell'

/**
 * Browse tasks: a task page names a page (`globalData` in the phone's store) on which the customer is
 * to stay for some seconds. Whoever stays is rewarded; whoever leaves early starts again.
 */
const KEYS = ['liulanFlag', 'globalData', 'ajoinId', 'finishTime']

interface Completion { completeResult?: boolean, rewardVoList?: unknown[] | null, isAutoReceive?: boolean }

let stopTicking: (() => void) | undefined

function end(): void {
  stopTicking?.()
  stopTicking = undefined
  for (const key of KEYS) shell.storage.remove(key)
}

const isTarget = ({ route }: OpenPage): boolean => !!shell.storage.get('liulanFlag') && shell.storage.get('globalData') === route

const isDone = (): boolean => now() - new Date(globalData.startTime!).getTime() >= Number(globalData.finishTime ?? 0) * 1000

function watchPage(page: OpenPage): void {
  if (!isTarget(page)) return
  // the app was started again meanwhile: nobody knows how long the page was seen
  if (!globalData.startTime) return end()
  stopTicking?.()
  let reporting = false
  const timer = setInterval(async () => {
    if (reporting || !isDone()) return
    reporting = true
    // without an answer the next tick reports again
    await getActivity(shell.storage.get('ajoinId')).catch(() => {})
    reporting = false
  }, 1000)
  stopTicking = () => clearInterval(timer)
}

function leavePage(page: OpenPage): void {
  if (!isTarget(page)) return
  if (!globalData.startTime || !isDone()) void shell.toast('浏览时间不够哦~')
  end()
}

/** Reports a task as done, at once or after some seconds, and keeps its rewards for the page that shows them. */
export async function getActivity(joinId: number | string = shell.storage.get('ajoinId'), delay = 0): Promise<void> {
  if (delay) await new Promise(resolve => setTimeout(resolve, delay * 1000))
  const { code, data, message = '' } = await getActivityCard({ joinId })
  const { completeResult, rewardVoList, isAutoReceive } = (data ?? {}) as Completion
  end()
  if (Number(code) !== 200) {
    if (!delay) void shell.toast(message)
  } else if (completeResult && rewardVoList) {
    shell.storage.set('rewardList', rewardVoList)
    if (delay) globalData.isReward = true
  } else {
    if (isAutoReceive) void shell.toast('奖励已抢光')
    if (delay) shell.pages().at(-1)?.page?.onShow?.()
  }
}

/** Watches every page for a running browse task. */
export function watchBrowseTasks(): void {
  shell.watchPages({ shown: watchPage, hidden: leavePage, unloaded: leavePage })
}

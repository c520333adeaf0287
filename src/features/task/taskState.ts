import type { TaskRecord } from '@/api/records/task'
import { deedText } from './deeds'

type Tone = 'going' | 'waiting' | 'past'

/** The texts of a state in the list of records and on the task's page, and its button. */
interface TaskState { chip: string, tone: Tone, title: string, subtitle: string, button?: string }

const failed = (chip: string, subtitle = chip): TaskState => ({ chip, tone: 'past', title: '任务失败', subtitle })

const states: Record<number, TaskState> = {
  2: { chip: '任务进行中', tone: 'going', title: '任务进行中', subtitle: '完成任务后可领取奖励' },
  3: { chip: '奖励待领取', tone: 'waiting', title: '奖励待领取', subtitle: '请尽快领取奖励', button: '领取奖励' },
  4: failed('超时未完成'),
  5: failed('奖品被领光', '奖励已被领光'),
  7: { chip: '奖励已发放', tone: 'waiting', title: '任务成功', subtitle: '奖励已发放' },
  8: { chip: '今日已完成', tone: 'past', title: '今日已完成', subtitle: '今日已完成', button: '今日已完成' },
}

export function taskState(record: TaskRecord): TaskState {
  const state = states[record.status] ?? failed('奖励领取超时')
  return record.status === 2 ? { ...state, button: deedText(record) } : state
}

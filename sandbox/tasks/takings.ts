import type { RewardPrize } from '../../src/api/records/reward'
import type { Member, Order } from '../records'
import type { Reward, Task } from './catalogue'
import { chainTime } from '../../src/common/date'
import { memberById } from '../accounts'
import { grantPrize } from '../activities/prizes'
import { clock, DAY } from '../clock'
import { on } from '../events'
import { isPurchaseOfValue } from '../orders/order'
import { onReset, state } from '../state'
import { findTask, isVisit, tasks } from './catalogue'

/** A purchase or refund that counts for a task; money in fen. */
interface Bought { orderNo?: string, shopName: string, time: string, orders: number, pieces: number, money: number }

/** A member's participation in a task. Times in ms. */
export interface Taking {
  joinId: number
  task: Task
  memberId: number
  taken: number
  bought: Bought[]
  /** when the task was completed */
  done?: number
  issued?: { time: number, reward: Reward, prize: RewardPrize }
}

/** days in which a reward can be claimed */
const FETCHED_WITHIN = 7

const kept = state(() => ({
  takings: [] as Taking[],
  /** number of given pieces by reward id */
  given: new Map(tasks.flatMap(({ rewards }) => rewards).map(({ id, given = 0 }) => [id, given])),
}))

export const givenOf = ({ id }: Reward): number => kept.given.get(id) ?? 0
export const isGone = (reward: Reward): boolean => givenOf(reward) >= reward.rewardCount

export function issue(taking: Taking, reward: Reward): void {
  const { prize } = reward
  kept.given.set(reward.id, givenOf(reward) + 1)
  grantPrize(memberById(taking.memberId)!, prize)
  // a coupon has a period of validity
  taking.issued = {
    time: clock.now(),
    reward,
    prize: prize.type === 1 ? { ...prize, enableDate: clock.text().slice(0, 10), validDate: clock.text(30 * DAY).slice(0, 10) } : prize,
  }
}

/** The end of the time for a task. */
export const endOf = ({ days = 0 }: Task, taken = clock.now()): number => chainTime(taken + days * DAY).endOf('day').startOf('second').valueOf()

/** 2 running, 3 reward can be claimed, 4 not done in time, 5 no rewards left, 7 rewarded, 9 reward not claimed in time */
export function statusOf({ task, taken, done, issued }: Taking): number {
  if (issued) return 7
  const gone = task.rewards.every(isGone)
  if (done) return gone ? 5 : clock.now() > done + FETCHED_WITHIN * DAY ? 9 : 3
  if (clock.now() >= endOf(task, taken)) return 4
  return gone ? 5 : 2
}

/** What a task counts: orders, pieces or money in fen. */
const measureOf = ({ addUpType = 1 }: Task) => ({ 1: 'orders', 2: 'pieces' } as const)[addUpType] ?? 'money'
const targetOf = ({ addUpType, thresholdConsumed = 1 }: Task) => addUpType === 3 ? thresholdConsumed * 100 : thresholdConsumed
export const reachedOf = ({ task, bought }: Taking): number => bought.reduce((sum, one) => sum + one[measureOf(task)], 0)

export const takingsOf = (member: Pick<Member, 'id'>): Taking[] => kept.takings.filter(({ memberId }) => memberId === member.id)
export const findTaking = (member: Member, joinId: unknown): Taking | undefined => takingsOf(member).find(one => String(one.joinId) === String(joinId))

/** The running participation, or one that was rewarded today; after that the task can be taken again. */
export const currentTaking = (member: Member | undefined, task: Task): Taking | undefined => member && takingsOf(member).findLast(one =>
  one.task === task && (one.issued ? chainTime(one.issued.time).isSame(chainTime(clock.now()), 'day') : [2, 3].includes(statusOf(one))))

export function take(memberId: number, task: Task): Taking {
  const taking: Taking = { joinId: kept.takings.length + 1, task, memberId, taken: clock.now(), bought: [] }
  kept.takings.push(taking)
  return taking
}

/** The way to order for a scene of a task. */
const wayOf = (scene: string) => ({ 1: 'code', 6: 'code', 2: 'store', 3: 'delivery' } as Record<string, string>)[scene] ?? 'mall'
const wayOfOrder = ({ mall, orderNo, orderType }: Order) => mall ? 'mall' : orderNo.startsWith('pos') ? 'code' : Number(orderType) === 3 ? 'delivery' : 'store'

function count(taking: Taking, bought: Bought): void {
  taking.bought.push(bought)
  const done = reachedOf(taking) >= targetOf(taking.task)
  taking.done = done ? taking.done ?? clock.now() : undefined
}

/** Purchases count for all running tasks of a member; refunds are deducted until the reward is claimed. */
on('spent', ({ order, ...spending }) => {
  if (order.memberId === undefined || isPurchaseOfValue(order)) return
  for (const taking of takingsOf({ id: order.memberId })) {
    const { task, issued, bought } = taking
    const paid = spending.orders === 1
    const counts = paid
      ? [2, 3].includes(statusOf(taking)) && task.sceneList?.map(wayOf).includes(wayOfOrder(order))
      : bought.some(({ orderNo }) => orderNo === order.orderNo)
    if (counts && !issued && !isVisit(task)) count(taking, { ...spending, orderNo: order.orderNo, shopName: order.shopName ?? '', time: clock.text() })
  }
})

/** A participation from some days ago; `fen` were spent in two orders. */
function seed(memberId: number, id: number, days = 0, fen = 0, rewarded = false) {
  clock.at(clock.now() - days * DAY, () => {
    const taking = take(memberId, findTask(id)!)
    const parts = fen ? [Math.trunc(fen * 0.4), fen - Math.trunc(fen * 0.4)] : []
    for (const [index, money] of parts.entries()) count(taking, { shopName: ['曙光路店', '黄龙店'][index]!, time: clock.text(), orders: 1, pieces: 8, money })
    if (!rewarded) return
    taking.done ??= clock.now()
    issue(taking, taking.task.rewards[0]!)
  })
}

/** Described in sandbox/README.md. */
onReset(() => {
  seed(5, 602, 20, 1800)
  seed(5, 602, 12)
  seed(5, 634, 3, 1200)
  seed(5, 603, 9, 5600, true)
  seed(5, 622, 6, 3200, true)
  seed(5, 601, 2, 0, true)
  seed(5, 621, 1, 3800)
  seed(5, 603, 0, 5200)
  seed(1, 602, 0, 1600)
  seed(1, 603, 0, 3600)
})

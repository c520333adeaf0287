import { state } from '../state'

/** How often each member may draw in each lottery for free. */
const kept = state(() => ({ chances: new Map<string, number>() }))

const keyOf = ({ id }: { id: number }, lotteryId: number) => `${id}-${lotteryId}`

export const chancesOf = (member: { id: number }, lotteryId: number): number => kept.chances.get(keyOf(member, lotteryId)) ?? 0

/** For whoever promises a draw; a negative number uses chances up. */
export function grantChance(member: { id: number }, lotteryId: number, times = 1): void {
  kept.chances.set(keyOf(member, lotteryId), chancesOf(member, lotteryId) + times)
}

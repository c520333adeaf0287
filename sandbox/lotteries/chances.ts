import { state } from '../state'

/** Number of free draws for each member and lottery. */
const FREE = 1

const kept = state(() => ({ chances: new Map<string, number>() }))

const keyOf = ({ id }: { id: number }, lotteryId: number) => `${id}-${lotteryId}`

/** The free draws that a member has left. */
export const chancesOf = (member: { id: number }, lotteryId: number): number => kept.chances.get(keyOf(member, lotteryId)) ?? FREE

/** Gives a member draws; a negative number takes them away. */
export function grantChance(member: { id: number }, lotteryId: number, times = 1): void {
  kept.chances.set(keyOf(member, lotteryId), chancesOf(member, lotteryId) + times)
}

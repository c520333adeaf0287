import { state } from '../state'

/** Every lottery gives each member so many draws. */
const FREE = 1

const kept = state(() => ({ chances: new Map<string, number>() }))

const keyOf = ({ id }: { id: number }, lotteryId: number) => `${id}-${lotteryId}`

/** How often a member may draw for free. */
export const chancesOf = (member: { id: number }, lotteryId: number): number => kept.chances.get(keyOf(member, lotteryId)) ?? FREE

/** For whoever promises a draw; a negative number uses chances up. */
export function grantChance(member: { id: number }, lotteryId: number, times = 1): void {
  kept.chances.set(keyOf(member, lotteryId), chancesOf(member, lotteryId) + times)
}

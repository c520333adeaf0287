import type { GroupActivity, GroupEntry, MallGoods, MallGoodsSku } from '@/api/records/mall'

/** Somebody else's group that a customer joins. */
export interface JoinedGroup { clubGroupId: string, ladderId?: number | string, ladderNum?: number | string }

/** The group activity of a goods, announced or running. */
export function groupActivityOf({ clubTogetherMallDetail: activity }: MallGoods): GroupActivity | undefined {
  return activity && [1, 2].includes(activity.status) ? activity : undefined
}

/** The sizes of group that a variant can be had in; of a group that is joined only its own. */
export function entriesOf(activity: GroupActivity | undefined, variant: MallGoodsSku | undefined, joined?: JoinedGroup): GroupEntry[] {
  const size = Number(joined?.ladderNum ?? activity?.ladderList?.find(({ id }) => String(id) === String(joined?.ladderId))?.number)
  return (activity?.goodSkuList ?? []).filter(({ skuId, number }) => skuId === variant?.id && (!size || number === size))
}

/** The ladder of a size; undefined when the activity no longer has it. */
export const ladderOf = (activity: GroupActivity | undefined, { number }: GroupEntry): number | undefined =>
  activity?.ladderList?.find(ladder => ladder.number === number)?.id

/** The lowest of several prices. */
export const lowest = (prices: number[]): { fen: number, from: boolean } => ({ fen: prices.length ? Math.min(...prices) : 0, from: prices.length > 1 })

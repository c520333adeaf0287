import type { GroupActivity, GroupEntry, MallGoods, MallGoodsSku } from '@/api/records/mall'

/** Another customer's group that is joined. */
export interface JoinedGroup { clubGroupId: string, ladderId?: number | string, ladderNum?: number | string }

/** The group activity of a goods, if it is running or announced. */
export function groupActivityOf({ clubTogetherMallDetail: activity }: MallGoods): GroupActivity | undefined {
  return activity && [1, 2].includes(activity.status) ? activity : undefined
}

/** The group sizes for a variant; when a group is joined, only its size. */
export function entriesOf(activity: GroupActivity | undefined, variant: MallGoodsSku | undefined, joined?: JoinedGroup): GroupEntry[] {
  const size = Number(joined?.ladderNum ?? activity?.ladderList?.find(({ id }) => String(id) === String(joined?.ladderId))?.number)
  return (activity?.goodSkuList ?? []).filter(({ skuId, number }) => skuId === variant?.id && (!size || number === size))
}

/** The id of a group size; undefined if the activity doesn't have it any more. */
export const ladderOf = (activity: GroupActivity | undefined, { number }: GroupEntry): number | undefined =>
  activity?.ladderList?.find(ladder => ladder.number === number)?.id

/** The lowest of several prices; `from`: there are others. */
export const lowest = (prices: number[]): { fen: number, from: boolean } => ({ fen: prices.length ? Math.min(...prices) : 0, from: prices.length > 1 })

/*
 * Looks up goods by id in the cycle-buy list and unwraps the list from the answer.
 */
import type { ZqgSku } from '@/api/records/subscription'
import type { Answer } from '@/api/types'
import { queryList } from '@/api/cycleBuy'

/** Those of the goods that can be subscribed to. */
export async function subscriptionsOf(goodsIds: (number | string)[], options: object = {}): Promise<Answer<ZqgSku[]>> {
  const { data, ...answer } = await queryList({ templateType: 1, status: 1, skuIds: goodsIds, isShowModel: true, ...options })
  // No `list` becomes an empty array; missing `data` stays missing.
  return { ...answer, data: data && (data.list ?? []) }
}

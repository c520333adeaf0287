import type { StoreInfo } from '@/api/records/store'
import type { Answer } from '@/api/types'
import type { Position } from '@/shell'
import { queryNearlyStoreWithCommunity } from '@/api/store'

/** The stores around the customer that have a group; where there are none, the back end may leave the list out. */
export async function groupsNearby({ latitude, longitude }: Position): Promise<Answer<StoreInfo[]>> {
  const answer = await queryNearlyStoreWithCommunity({ latitude, longitude, isVerified: 1 })
  return answer.ok ? { ...answer, data: answer.data ?? [] } : answer
}

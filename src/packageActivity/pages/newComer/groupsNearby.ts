import type { StoreInfo } from '@/api/records/store'
import type { Answer } from '@/api/types'
import type { Position } from '@/shell'
import { queryNearlyStoreWithCommunity } from '@/api/store'

/** Nearby stores that have a community group. */
export const groupsNearby = ({ latitude, longitude }: Position): Promise<Answer<StoreInfo[]>> =>
  queryNearlyStoreWithCommunity({ latitude, longitude, isVerified: 1 })

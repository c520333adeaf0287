/*
 * Asks the back end about several variants in one request, after cutting the lines down to the
 * fields it takes.
 */
import type { MallSkuCheck } from '@/api/records/mall'
import type { Answer } from '@/api/types'
import { checkStockAndUpDownStatus } from '@/api/mall'

interface Sku { goodsId: number, goodsType: number, skuCode: string, activityId?: number | '', activityType?: number | string }

/** Asks for the status, stock and buy limit of variants. */
export function checkSkus(lines: Sku[]): Promise<Answer<MallSkuCheck[]>> {
  // An `activityId` of undefined, 0 or '' drops both activity fields, so a type isn't sent without
  // its activity.
  const skuList = lines.map(({ goodsId, goodsType, skuCode, activityId, activityType }) => ({
    goodsId,
    goodsType,
    skuCode,
    ...(activityId && { activityId, activityType }),
  }))
  return checkStockAndUpDownStatus({ checkLocked: true, checkModel: 0, skuList, isShowModel: true })
}

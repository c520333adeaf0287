import type { PointsLogEntry } from '@/api/records/wallet'
import { chainTime } from '@/common/date'

const labels: Record<string, string> = { 5: '积分过期', 6: '积分兑换', 7: '积分兑换', 8: '积分校正', 9: '积分校正', 10: '积分校正', 98: '积分校正', 99: '积分校正' }

/** The name for a change of the points. */
export function pointsLabel({ businessType, beforeIntegral, afterIntegral }: PointsLogEntry): string {
  if ([1, 2, 3, 4].includes(businessType ?? 0)) return afterIntegral < beforeIntegral ? '积分扣减' : '积分增加'
  return labels[businessType ?? 0] ?? ''
}

/** The last day on which points are valid: the end of the month two years later; points from before 2023 don't expire. */
export function getCountDays(changeTime: string): string {
  const credited = chainTime(changeTime)
  return credited.year() < 2023 ? '永久' : credited.add(2, 'year').endOf('month').format('YYYY-M-D')
}

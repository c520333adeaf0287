import type { RewardPrize } from '@/api/records/reward'
import * as shell from '@/shell'

const kinds = {
  1: { icon: 'coupon', button: '去使用' },
  2: { icon: 'gift', button: '去抽奖' },
  3: { icon: 'points', button: '去查看' },
} as const

export const kindOf = ({ type }: RewardPrize) => kinds[type as 1 | 2 | 3] ?? { icon: 'gift', button: '去使用' }

/** The name of a coupon or lottery; points have none. */
export const nameOf = ({ type, couponsName, lotteryName }: RewardPrize): string | undefined => type === 1 ? couponsName : lotteryName

/** Opens the page where a prize is used or seen. */
export function usePrize({ type, lotteryId }: RewardPrize): void {
  if (type === 1) void shell.open('packageMy/pages/my-coupon/my-coupon')
  if (type === 2) void shell.open('packageActivity/pages/lottery/lottery/lottery', { activityId: lotteryId })
  if (type === 3) void shell.open('packageIndex/pages/integralList/integralList')
}

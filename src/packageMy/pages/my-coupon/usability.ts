import type { UserCoupon } from '@/api/records/wallet'
import { chainTime } from '@/common/date'

/** Why a coupon can't be used at a moment (YYYY-MM-DD HH:mm:ss), or undefined if it can. */
export function canotUseText({ enableDate = '', timePeriodValid }: Pick<UserCoupon, 'enableDate' | 'timePeriodValid'>, now: string): string {
  const [start = '00:00:00', end = '24:00:00'] = timePeriodValid?.split('-').map(time => `${time}:00`) ?? []
  const isOutside = (moment: string) => {
    const [early, late] = [moment.slice(11) < start, moment.slice(11) > end]
    // the hours may go past midnight
    return start > end ? early && late : early || late
  }
  if (now < enableDate) {
    // moves the first day into the coupon's daily hours
    const day = enableDate.slice(11) > start ? chainTime(enableDate).add(1, 'day').format('YYYY-MM-DD') : enableDate.slice(0, 10)
    const first = isOutside(enableDate) ? `${day} ${start}` : enableDate
    return `未到可用时间，${first.slice(0, 16).replaceAll('-', '.')}可用`
  }
  return isOutside(now) ? `不在使用时段，${timePeriodValid}可用` : ''
}

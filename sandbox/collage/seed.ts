import type { Order } from '../records'
import { memberById } from '../accounts'
import { clock, DAY } from '../clock'
import { onReset } from '../state'
import { activityOf } from './activities'
import { findGroup, letJoin, openGroup } from './groups'
import { collageLine } from './ordering'

/** Groups opened by others; listed in sandbox/README.md. */
onReset(() => {
  const opened = (daysAgo: number, activity: number, gpId: string, people: number) =>
    clock.at(clock.now() - daysAgo * DAY, () => letJoin(openGroup(activityOf(activity)!, gpId), people))
  opened(1 / 6, 61, 'G61', 1)
  findGroup('G61')!.places.push({ orderNo: 'mm88830041', headPortrait: memberById(5)!.headPortrait })
  opened(9.5, 61, 'G62', 3)
  opened(0.5, 61, 'G63', 2)
  opened(0.5, 61, 'G64', 3)
  opened(2, 61, 'G65', 1)
  opened(0.1, 62, 'G66', 4)
  opened(0.1, 63, 'G67', 1)
  opened(1.5, 64, 'G68', 2)
})

/** The fields of an order in one of these groups, for orders that exist from the start. */
export function boughtIn(gpId: string): Partial<Order> {
  const activity = activityOf(61)!
  return { realTotalMoney: activity.price, detailGroupDTOList: [collageLine(activity, gpId)] }
}

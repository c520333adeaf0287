/*
 * Lists the selectable times for today and the next two days, leaving out days without any; a
 * store that doesn't offer the service gets an empty list.
 */
import type * as storeApi from '../../src/api/store'
import { chainTime } from '../../src/common/date'
import { open, refuse } from '../backEnd'
import { clock } from '../clock'
import { findStore } from '../stores/data'

const DAYS = ['今天', '明天', '后天']

/** The times for pick-up or delivery: each quarter of an hour within the store's hours. */
open.post<typeof storeApi.getDeliveryTime>('/corvel/store/getDeliveryTime', ({ body }) => {
  const store = findStore(body.storeCode) ?? refuse(500, '门店不存在')
  const delivery = Number(body.orderType) === 3
  if (Number(delivery ? store.isSupportDelivery : store.isBusiness) !== 1) return []
  const windows = (delivery ? store.deliveryTime! : store.openTime!).split(',').map(window => window.split('-'))
  // Preparation takes 45 minutes for delivery, otherwise 15. The limit itself is excluded: at
  // exactly 10:00, pick-up in a window from 09:00 starts at 10:30.
  const first = clock.now() + (delivery ? 45 : 15) * 60000

  return DAYS.flatMap((word, index) => {
    const day = chainTime(clock.now()).add(index, 'day').startOf('day')
    const deliveryTimeList = windows.flatMap(([start, end]) => {
      const at = (text: string) => day.valueOf() + Number(text.slice(0, 2)) * 3600000 + Number(text.slice(3)) * 60000
      const times: string[] = []
      // Steps count from the window's start, so one opening at 09:10 offers 09:10 and 09:25. The
      // closing time is not offered.
      for (let moment = at(start!); moment < at(end!); moment += 15 * 60000) {
        if (moment > first) times.push(chainTime(moment).format('HH:mm'))
      }
      return times
    })
    return deliveryTimeList.length ? [{ dateStr: day.format('YYYY-MM-DD'), time: `${day.format('MM-DD')}(${word})`, deliveryTimeList }] : []
  })
})

import type { PrizeRecord } from '@/api/records/lottery'
import type { Query } from '@/shell'
import { timeOf } from '@/common/date'
import { recordOf } from '@/common/query'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** there is no data about parcels of earlier prizes */
const PARCELS_SINCE = Date.UTC(2025, 6, 7)

/** The delivery address of a prize, and the transport of its parcel. */
export class MyLotteryAddress extends Page {
  prize: Partial<PrizeRecord> = {}

  readonly hasParcel = derived(() => {
    const { lotteryDate, logisticsName, logisticsNo, expectShippingDate } = this.prize
    return timeOf(lotteryDate) >= PARCELS_SINCE && !!(logisticsName || logisticsNo || expectShippingDate)
  })

  /** turns 07-15 into 7月15日 */
  readonly shippingDay = derived(() => `${(this.prize.expectShippingDate ?? '').split('-').map(Number).join('月')}日`)

  onLoad({ item }: Query) { this.prize = recordOf<PrizeRecord>(item) ?? {} }
}

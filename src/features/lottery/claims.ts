import type { LotteryActivity, PrizeRecord } from '@/api/records/lottery'
import type { Page } from '@/shell/page'
import { getAddressList } from '@/api'
import { getActivityCode, receiveMemberIntegral } from '@/api/activ'
import { USUAL } from '@/api/endpoint'
import { isOver } from '@/common/date'
import { held } from '@/common/locked'
import { recordText } from '@/common/query'
import { addressText } from '@/features/address/address'
import { purse } from '@/features/member/purse'
import { Model } from '@/shell/model'
import { hasAddress } from './prizeRecord'

/** days after the end of a lottery in which its parcels can still be asked for */
const CLAIMED_UNTIL = 10
const LAPSED = '奖品领取已过期，无法领取'

interface Host {
  /** the name that the page's list has for a record */
  idOf: (record: PrizeRecord) => number | undefined
  /** reads the list again */
  renew: () => unknown
  /** hears how the lottery is now */
  told?: (activity: LotteryActivity, record: PrizeRecord) => void
}

/** What a member does about a prize that he has won. A page owns it and places `ReceiveRule.vue`. */
export class Claims extends Model {
  /** how a prize is collected in a store */
  receiveExplain = ''
  explaining = false

  constructor(private readonly page: Page, private readonly host: Host) { super() }

  claim = held(() => this.page, async (record: PrizeRecord) => {
    if (record.activityStatus !== 2 && !hasAddress(record) && isOver(record.deadlineDate)) return this.page.toast(LAPSED)
    if (record.prizeType === 3) return this.receivePoints(record)
    if (record.receiveType === 1) {
      this.explaining = true
      this.receiveExplain = record.receiveExplain ?? ''
      return
    }
    if (record.addressName || record.logisticsNo) return this.page.open('packageMy/pages/my-lottery-address/my-lottery-address', { item: recordText(record) })
    return this.chooseAddress(record)
  })

  /** Whatever the answer says, only the list tells whether they have arrived. */
  private async receivePoints({ id }: PrizeRecord) {
    const { ok, message } = await receiveMemberIntegral({ id })
    void this.page.toast(ok ? '领取成功' : message, ok ? { icon: 'success' } : {})
    void purse.sums.read()
    await this.host.renew()
  }

  private async chooseAddress(record: PrizeRecord) {
    const [{ data: addresses }, { data: activity, message }] = await Promise.all([getAddressList({ ...USUAL, isShowModel: true }), getActivityCode({ id: `lottery${record.activityId}`, ...USUAL, isShowModel: true })])
    if (!activity) return this.page.toast(message)
    this.host.told?.(activity, record)
    if (activity.activityStatus !== 2 && isOver(activity.endTime, CLAIMED_UNTIL)) return this.page.toast(LAPSED, { duration: 3000 })

    const lotteryRecordId = this.host.idOf(record)
    // where nobody knows of any address, the list of addresses says why
    if (addresses && !addresses.length) return this.page.open('packageMy/pages/addressAdd/addressAdd', { addressFlag: 0, lotteryRecordId })
    return this.page.open('packageActivity/pages/bill/addressSelect/addressSelect', {
      from: 'lotteryRecord',
      lotteryRecordId,
      lotteryAddr: addressText(record),
      lotteryAddrName: `${record.addressName ?? ''}${record.addressMobile ?? ''}`,
    })
  }
}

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

/** days after the end of a lottery during which its parcels can be claimed */
const CLAIMED_UNTIL = 10
const LAPSED = '奖品领取已过期，无法领取'

interface Host {
  /** the id of a record in the page's list */
  idOf: (record: PrizeRecord) => number | undefined
  /** loads the list again */
  renew: () => unknown
  /** called with the present state of the lottery */
  told?: (activity: LotteryActivity, record: PrizeRecord) => void
}

/** Claims prizes that a member has won. The page that creates it places `ReceiveRule.vue`. */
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

  /** loads the list in any case, since only the list says whether the points were credited */
  private async receivePoints(record: PrizeRecord) {
    const { ok, message } = await receiveMemberIntegral({ id: this.host.idOf(record) })
    void this.page.toast(ok ? '领取成功' : message, ok ? { icon: 'success' } : {})
    void purse.sums.read()
    await this.host.renew()
  }

  private async chooseAddress(record: PrizeRecord) {
    const [{ data: addresses }, { data: activity, message }] = await Promise.all([
      getAddressList({ ...USUAL, isShowModel: true }),
      getActivityCode({ id: `lottery${record.activityId}`, ...USUAL, isShowModel: true }),
    ])
    if (!activity) return this.page.toast(message)
    this.host.told?.(activity, record)
    if (activity.activityStatus !== 2 && isOver(activity.endTime, CLAIMED_UNTIL)) return this.page.toast(LAPSED, { duration: 3000 })

    const lotteryRecordId = this.host.idOf(record)
    // if the addresses couldn't be loaded, the page with their list says so
    if (addresses && !addresses.length) return this.page.open('packageMy/pages/addressAdd/addressAdd', { addressFlag: 0, lotteryRecordId })
    return this.page.open('packageActivity/pages/bill/addressSelect/addressSelect', {
      from: 'lotteryRecord',
      lotteryRecordId,
      lotteryAddr: addressText(record),
      lotteryAddrName: `${record.addressName ?? ''}${record.addressMobile ?? ''}`,
    })
  }
}

import type { InviteeRecord, InviteRecordList } from '@/api/records/invitation'
import { inviteGift } from '@/api'
import { Pager } from '@/common/pager'
import { derived, Model } from '@/shell/model'

/** Friends of one kind, which the back end knows by a number. */
interface Kind { type: number, name: string, state: string, sum: 'noConsumeSum' | 'consumeSum' | 'registerSum' | 'oldUserSum' }

/** asked for also where no kind is shown: each answer counts all coupons */
const REGISTERED = 3

const old: Kind = { type: 4, name: '老用户', state: '老用户', sum: 'oldUserSum' }

/** By what brings the member a gift: a registration, or a first purchase. */
const kinds: Record<string, Kind[]> = {
  1: [{ type: REGISTERED, name: '已完成', state: '已注册', sum: 'registerSum' }, old],
  2: [{ type: 1, name: '未消费', state: '未消费', sum: 'noConsumeSum' }, { type: 2, name: '已完成', state: '已消费', sum: 'consumeSum' }, old],
}

/** "2023-05-01 10:20:30", whatever stands between and behind. */
export const timeOf = ({ createTime = '' }: InviteeRecord): string => `${createTime.slice(0, 10)} ${createTime.slice(11, 19)}`

/** The friends whom a member has invited in one activity. */
export class Invitees extends Model {
  private query = {}
  /** nothing as long as it isn't known who came */
  private records: InviteRecordList | undefined = undefined
  kinds: Kind[] = []
  chosen = 0

  readonly kind = derived(() => this.kinds[this.chosen])
  readonly names = derived(() => this.kinds.map(({ name, sum }) => this.records ? `${name}(${this.records[sum] ?? 0})` : name))
  readonly couponSum = derived(() => this.records ? this.records.couponSum ?? 0 : '-')

  pager: Pager<InviteeRecord> = new Pager(async page => {
    const answer = await inviteGift({ ...page, ...this.query, inviteGiftType: this.kind?.type ?? REGISTERED })
    if (!answer.data) return { ...answer, data: undefined }
    if (page.pageNum === 1) this.records = answer.data
    const { pages = 0, list = [] } = answer.data.marketInviteRecordPageInfo ?? {}
    return { ...answer, data: { list, hasNextPage: page.pageNum < pages } }
  })

  /** From the first page on, with the kind that was chosen last. */
  start(query: { activityId: number | string, userId: number | string }, giftGrantType: number | string = ''): Promise<void> {
    this.query = query
    this.kinds = kinds[giftGrantType] ?? []
    this.chosen = Math.min(this.chosen, Math.max(0, this.kinds.length - 1))
    return this.pager.start()
  }

  choose(index: number): void {
    this.chosen = index
    void this.pager.start()
  }
}

import type { InviteeRecord, InviteRecordList } from '@/api/records/invitation'
import { inviteGift } from '@/api'
import { Pager } from '@/common/pager'
import { derived, Model } from '@/shell/model'

/** A kind of invited friends; `type` is its number in requests. */
interface Kind { type: number, name: string, state: string, sum: 'noConsumeSum' | 'consumeSum' | 'registerSum' | 'oldUserSum' }

/** the kind to load if the page shows none, since each answer has the total number of coupons */
const REGISTERED = 3

const old: Kind = { type: 4, name: '老用户', state: '老用户', sum: 'oldUserSum' }

/** The kinds by `giftGrantType`: gifts for a registration (1), or for a first purchase (2). */
const kinds: Record<string, Kind[]> = {
  1: [{ type: REGISTERED, name: '已完成', state: '已注册', sum: 'registerSum' }, old],
  2: [{ type: 1, name: '未消费', state: '未消费', sum: 'noConsumeSum' }, { type: 2, name: '已完成', state: '已消费', sum: 'consumeSum' }, old],
}

/** The time of a record as "2023-05-01 10:20:30". */
export const timeOf = ({ createTime = '' }: InviteeRecord): string => `${createTime.slice(0, 10)} ${createTime.slice(11, 19)}`

/** The friends whom the member has invited in one activity. */
export class Invitees extends Model {
  private query = {}
  /** undefined until loaded */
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

  /** Loads the first page for the kind chosen last. */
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

import type { Fields } from '@/api/endpoint'
import type { ClubTogetherPageInfo } from '@/api/records/clubTogether'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { now } from '@/common/clock'
import { getDate, timeOf } from '@/common/date'
import { newest } from '@/common/newest'
import { recordText } from '@/common/query'
import { isGone } from '@/common/reading'
import { derived, Model } from '@/shell/model'
import { membersOf, offersOthers, standingOf } from './clubStanding'
import { OpenGroups } from './openGroups'

/** ms until the group is loaded again when its result is still open; the pauses grow from SETTLED to LATE */
const SETTLED = 3000
const LATE = 300_000

/** The group of a page, and other groups that can be joined if it has failed. */
export class ClubGroup extends Model {
  info: ClubTogetherPageInfo | undefined = undefined
  /** why the group couldn't be loaded */
  failure = ''
  /** it failed since there is no such group */
  gone = false
  private time = ''
  private reading = newest()
  private stop = () => {}
  others: OpenGroups

  readonly standing = derived(() => this.info && standingOf(this.info, this.time))
  readonly members = derived(() => membersOf(this.info?.clubOrderList))
  readonly captain = derived(() => this.members[0])
  readonly activity = derived(() => this.info?.clubTogetherDetail)
  readonly goods = derived(() => this.activity?.goodsList?.[0])
  readonly offersOthers = derived(() => !!this.info && offersOthers(this.info, this.standing!))

  /** `order`: sorting of the other groups */
  constructor(
    private readonly page: Page,
    private readonly read: (isQuiet: boolean) => Promise<Answer<ClubTogetherPageInfo>>,
    private readonly order: Fields = {},
  ) {
    super()
    this.others = new OpenGroups(page)
  }

  /** `again`: no toast if it fails, since nobody asked for it */
  async load(again = false): Promise<void> {
    const answer = await this.reading(this.read(again))
    if (!answer) return
    const { data, message } = answer
    this.time = getDate('time')
    if (data) this.info = data
    this.failure = this.info ? '' : message
    this.gone = isGone(answer)
    if (!data && this.info && !again) void this.page.toast(message)
    if (this.standing === 'unsettled') this.loadLater()
    if (data && this.offersOthers) await this.loadOthers()
  }

  private async loadOthers() {
    const answer = await this.others.load({ clubTogetherId: this.captain!.clubTogetherId, goodsId: this.goods?.goodId, ...this.order })
    if (answer && !answer.ok) void this.page.toast(answer.message)
  }

  private loadLater() {
    this.stop()
    const since = now() - timeOf(this.info!.clubEndTime)
    this.stop = this.page.after(Math.min(Math.max(SETTLED, since || 0), LATE), () => { if (this.page.inFront) void this.load(true) })
  }

  /** The countdown has ended: nobody can join any more, and the back end is asked whether the group has failed. */
  timeUp(): void {
    this.time = this.info!.clubEndTime!
    this.loadLater()
  }

  // --- opening the goods ---

  private openGoods(wanted: object) {
    void this.page.open('packageMall/pages/goodsDetail/goodsDetail', { toClubDetailObj: recordText(wanted) })
  }

  join(): void {
    const { clubGroupId, clubTogetherId, ladderId, userAvatar, needNumber } = this.captain!
    this.openGoods({
      clubGroupId,
      clubTogetherId,
      ladderId,
      openGroup: 2,
      goodsId: this.goods?.goodId,
      avaterUrl: userAvatar,
      nickName: this.info!.commanderNickName,
      ladderNum: needNumber,
      groupToDetailFlag: !!this.activity?.goodSkuList?.length,
    })
  }

  reGroup(): void { this.openGoods({ groupToDetailFlag: false, goodsId: this.goods?.goodId }) }
  buyOriginalPrice(): void { this.openGoods({ OriginalPriceFlag: true, goodsId: this.goods?.goodId }) }
  toShare(): void { void this.page.toast('暂不支持分享') }
}

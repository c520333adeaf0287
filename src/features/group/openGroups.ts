import type { Fields } from '@/api/endpoint'
import type { ClubOrder, OpenClub } from '@/api/records/clubTogether'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { listOrderByGoodsIdAndExtraCond, showClubTogetherPageInfo } from '@/api/clubTogether'
import { getDate } from '@/common/date'
import { held } from '@/common/locked'
import { newest } from '@/common/newest'
import { recordText } from '@/common/query'
import { Model } from '@/shell/model'
import { captainOf, isIn } from './clubStanding'

/** ms for which an ended group stays in the list */
const LEAVES = 1500

/** Open groups of other customers for a goods. The page that creates it places `<OpenGroups :groups="page.others" />`. */
export class OpenGroups extends Model {
  list: OpenClub[] = []
  private asked: Fields = {}
  private reading = newest()

  /** `here`: joins a group on the present page; without it a tap opens the page of the goods */
  constructor(private readonly page: Page, private readonly here?: (captain: ClubOrder) => void) { super() }

  async load(asked: Fields = this.asked): Promise<Answer<OpenClub[]> | undefined> {
    this.asked = asked
    const answer = await this.reading(listOrderByGoodsIdAndExtraCond({ filterStatus: [2, 3, 4], filterTogether: true, isShowModel: true, ...asked }))
    if (answer?.data) this.list = answer.data
    this.dropEnded()
    return answer
  }

  private dropEnded() {
    const time = getDate('time')
    this.list = this.list.filter(({ orderList, endTime }) => captainOf(orderList) && endTime > time)
  }

  timeUp(): void { this.page.after(LEAVES, () => this.dropEnded()) }

  /** Joins a group if it still has a free place. */
  join = held(() => this.page, async (group: OpenClub) => {
    const captain = captainOf(group.orderList)!
    const { clubGroupId, clubTogetherId, ladderId, needNumber, userAvatar, userNickname } = captain
    const { data, message } = await showClubTogetherPageInfo({ clubGroupId, checkSeat: true })
    if (!data) {
      void this.page.toast(message)
      return void this.load()
    }
    if (isIn(data)) return void this.page.open('packageMall/pages/groupDetails/groupDetails', { orderNo: data.selfOrder!.orderNo })
    const { goodsList, goodSkuList = [] } = data.clubTogetherDetail ?? {}
    if (!goodSkuList.length) return void this.page.toast('拼团活动信息变更，请刷新页面')
    if (this.here) return this.here(captain)
    const wanted = { clubGroupId, clubTogetherId, ladderId, openGroup: 2, goodsId: goodsList?.[0]?.goodId }
    if (goodSkuList.length === 1) return void this.page.open('packageMall/pages/submitOrder/submitOrder', { toClubOrderSubmitObj: recordText(wanted) })
    const toClubDetailObj = recordText({ ...wanted, groupToDetailFlag: true, ladderNum: needNumber, avaterUrl: userAvatar, nickName: userNickname })
    void this.page.open('packageMall/pages/goodsDetail/goodsDetail', { toClubDetailObj })
  })
}

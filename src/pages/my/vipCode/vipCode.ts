import type { DecorationModule, LinkItem } from '@/api/records/decoration'
import type { UserSummary } from '@/api/records/member'
import type { FriendShipCard } from '@/api/records/purse'
import type { Query } from '@/shell'
import { getDecorationByType, getPayBarCode, getUserInfo, selectCardInfoByMobile, selectCardQrByCardNo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { locked } from '@/common/locked'
import { Pager } from '@/common/pager'
import { entryOf, recordOf } from '@/common/query'
import { RenewedCode } from '@/common/renewedCode'
import { currentUser, isSignedIn } from '@/common/session'
import { purse } from '@/features/member/purse'
import { PayResultChannel } from '@/features/payment/payResult'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** ms after which a code is replaced */
const RENEWAL = 59000

/** The number that stands for the balance among the cards. */
const BALANCE = '1'

/** The code with which a member pays in a store: from the balance or with a friendship card. */
export class VipCode extends Page {
  signedIn = derived(isSignedIn)
  user: Partial<UserSummary['user']> = {}

  code = new RenewedCode(this, RENEWAL, () => this.getPayBarCode())
  /** what it pays with */
  card: FriendShipCard = { cardNo: BALANCE }
  /** handed over by the page before, and chosen whenever this one shows */
  private queryCard: Partial<FriendShipCard> = {}
  cards = new Pager<FriendShipCard>(page => selectCardInfoByMobile({ ...page, sort: 'DESC' }), ({ code, message }) => { if (code) void this.toast(message) }, 5)
  choosing = false

  private pageId = ''
  modules: DecorationModule[] = []

  private channel = new PayResultChannel(this)

  isVipCard = derived(() => String(this.card.cardNo) === BALANCE)
  swiper = derived(() => this.modules.findLast(({ moduleCode }) => moduleCode === 'swiper'))
  /** the second of exactly two entries is the text that runs across the page */
  broadcast = derived(() => {
    const data = this.modules.findLast(({ moduleCode, data }) => moduleCode === 'vipCode_broadcast' && data?.length === 2)?.data
    return (data?.[1] as LinkItem & { contentText?: string } | undefined)?.contentText ?? ''
  })

  onLoad(query: Query) {
    const entry = entryOf(query)
    this.pageId = entry.pageId ?? ''
    this.queryCard = recordOf(entry.cradItem) ?? {}
  }

  onShow() {
    void purse.read()
    void this.getUserInfo()
    void this.getRedisByUserInfo()
    this.websocketConnect()
    this.choose(this.queryCard.cardId && this.queryCard.cardNo ? this.queryCard as FriendShipCard : this.card)
    void this.getDecorationByType()
    void this.showCode()
  }

  onSignedIn() {
    void purse.read()
    void this.getUserInfo()
    void this.showCode()
    this.websocketConnect()
    void this.getDecorationByType()
    void this.getRedisByUserInfo()
  }

  onHide() {
    this.channel.websocketClose()
    this.code.stop()
  }

  onUnload() { this.onHide() }

  websocketConnect() { this.channel.websocketConnect() }

  // --- who pays ---

  // Asked quietly: nothing may cover a code that a store is about to scan.

  /** An account without a number is nobody's yet. */
  async getRedisByUserInfo() { await currentUser({ ...IN_PASSING }) }

  async getUserInfo() {
    const { data } = await getUserInfo({ ...USUAL, ...IN_PASSING })
    if (data?.user?.mobile) this.user = data.user
  }

  // --- the code ---

  private async showCode() { if (this.signedIn) await this.code.start() }

  private async getPayBarCode() {
    const { card } = this
    const answer = await (this.isVipCard ? getPayBarCode({ ...USUAL, isJump: false }) : selectCardQrByCardNo({ friendShipCardNo: card.cardNo, validTime: 2, isJump: false }))
    if (!answer.data && answer.code && this.signedIn && card === this.card) void this.toast(answer.message)
    return answer
  }

  refreshCode = locked(() => this.showCode(), 2000)

  // --- the card that pays ---

  switchCard() {
    this.choosing = true
    void this.cards.start()
  }

  cardSelect(card: FriendShipCard) {
    this.choose(card)
    void this.showCode()
  }

  closePop() { this.choosing = false }

  private choose(card: FriendShipCard) {
    // no code of one card under another
    if (String(card.cardNo) !== String(this.card.cardNo)) this.code.val = ''
    this.card = card
    // it may have paid since it was handed over
    if (!this.isVipCard) void purse.friendshipCard(card.cardNo).read()
  }

  // --- what the chain shows here ---

  async getDecorationByType() {
    const { code, data, message } = await getDecorationByType({ pageType: 3, pageId: this.pageId ? Number(this.pageId) : undefined, isShowModel: true })
    if (data) this.modules = data.diypagePageDetailDTOList ?? []
    else if (code) void this.toast(message, { duration: 1000 })
  }
}

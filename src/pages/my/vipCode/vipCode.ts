import type { DecorationModule, LinkItem } from '@/api/records/decoration'
import type { UserSummary } from '@/api/records/member'
import type { FriendShipCard } from '@/api/records/purse'
import type { Query } from '@/shell'
import { getDecorationByType, getPayBarCode, getUserInfo, selectCardInfoByMobile, selectCardQrByCardNo } from '@/api'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { idOf } from '@/api/numbers'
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

/** Nothing covers the code while a store scans it; the page shows failures beside it. */
const QUIETLY = { ...IN_PASSING, isQuiet: true } as const

/** The `cardNo` that stands for the balance. */
const BALANCE = '1'

/** The member's pay code for stores, from the balance or a friendship card. */
export class VipCode extends Page {
  readonly signedIn = derived(isSignedIn)
  user: Partial<UserSummary['user']> = {}

  code = new RenewedCode(this, RENEWAL, () => this.getPayBarCode())
  /** the card that pays */
  card: FriendShipCard = { cardNo: BALANCE }
  cards = new Pager<FriendShipCard>(page => selectCardInfoByMobile({ ...page, sort: 'DESC' }), ({ code, message }) => { if (code) void this.toast(message) }, 5)
  choosing = false

  private pageId = ''
  modules?: DecorationModule[] = undefined

  private channel = new PayResultChannel(this, this.code)

  readonly isVipCard = derived(() => String(this.card.cardNo) === BALANCE)
  readonly swiper = derived(() => this.modules?.findLast(({ moduleCode }) => moduleCode === 'swiper'))
  /** the text that runs across the page: the second entry of a module with exactly two */
  readonly broadcast = derived(() => {
    const data = this.modules?.findLast(({ moduleCode, data }) => moduleCode === 'vipCode_broadcast' && data?.length === 2)?.data
    return (data?.[1] as LinkItem & { contentText?: string } | undefined)?.contentText ?? ''
  })

  onLoad(query: Query) {
    const entry = entryOf(query)
    this.pageId = entry.pageId ?? ''
    const card: Partial<FriendShipCard> = recordOf(entry.cradItem) ?? {}
    if (card.cardId && card.cardNo) this.card = card as FriendShipCard
  }

  onShow() {
    void this.getUserInfo()
    void this.getRedisByUserInfo()
    this.websocketConnect()
    void this.getDecorationByType()
    void this.showCode()
  }

  onSignedIn() {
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

  /** Also finds accounts without a number, which aren't members yet. */
  async getRedisByUserInfo() { await currentUser({ ...QUIETLY }) }

  async getUserInfo() {
    const { data } = await getUserInfo({ ...USUAL, ...QUIETLY })
    if (data?.user?.mobile) this.user = data.user
  }

  // --- the code ---

  private async showCode() { if (this.signedIn) await this.code.start() }

  private getPayBarCode() {
    const { cardNo } = this.card
    // there may have been a payment of which the phone wasn't told
    void purse.read(QUIETLY)
    if (this.isVipCard) return getPayBarCode({ ...USUAL, isJump: false, isUnseen: true })
    void purse.friendshipCard(cardNo).read(QUIETLY)
    return selectCardQrByCardNo({ friendShipCardNo: cardNo, validTime: 2, isJump: false, isUnseen: true })
  }

  refreshCode = locked(() => this.code.refresh(), 2000)

  // --- the card that pays ---

  switchCard() {
    this.choosing = true
    void this.cards.start()
  }

  cardSelect(card: FriendShipCard) {
    this.closePop()
    // the code of the former card must not stay
    if (String(card.cardNo) !== String(this.card.cardNo)) this.code.drop()
    this.card = card
    void this.code.refresh()
  }

  closePop() { this.choosing = false }

  // --- decoration ---

  async getDecorationByType() {
    const { code, data, message } = await getDecorationByType({ pageType: 3, pageId: idOf(this.pageId), isShowModel: true, isQuiet: true })
    this.modules = data ? data.diypagePageDetailDTOList ?? [] : this.modules ?? []
    if (!data && code) void this.toast(message, { duration: 1000 })
  }
}

/*
 * Takes a card's picture from the query, adds a delivery address and orders the card. When the
 * page is shown, the address of an earlier order is fetched, unless the query has just brought one
 * back from the address page. Submitting checks the picture, the address and the sign-in in that
 * order, then orders and leads on to the success page.
 */
import type { MembershipCard } from '@/api/records/member'
import type { Query } from '@/shell'
import { createMembershipCard, getMembershipCardInfo } from '@/api/activ'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { held } from '@/common/locked'
import { getLoginToken_ali } from '@/common/oneClick'
import { isSignedIn } from '@/common/session'
import { Page } from '@/shell/page'

type Address = Omit<MembershipCard, 'memberUrl'>

const UNKNOWN = '会员卡定制信息查询失败'

/** The second step to a card of one's own: the delivery address. */
export class SelectAddr extends Page {
  cardImg = ''
  address: Address | undefined = undefined
  /** the address was chosen just now, so that of an earlier order isn't shown */
  private chosen = false

  onLoad({ imgUrl = '', from, cardImg = '', vipAddr = '', vipName = '', addrPhone = '' }: Query) {
    // The upload step hands the picture over as `imgUrl`; `cardImg` is the name under which
    // `choose` passes it to the address page.
    this.cardImg = imgUrl || cardImg
    this.chosen = from === 'AddressSelect'
    if (this.chosen) this.address = { addressAddress: vipAddr, addressName: vipName, addressMobile: addrPhone }
  }

  async onShow() {
    if (this.chosen) return
    const { ok, data } = await getMembershipCardInfo({ ...USUAL, ...IN_PASSING })
    if (!ok) return this.toast(UNKNOWN)
    // An ok answer without data means that there is no earlier order, and the address stays as it
    // is.
    if (data) this.address = data
  }

  choose() {
    void this.open('packageActivity/pages/bill/addressSelect/addressSelect', { from: 'vipCard', cardImg: this.cardImg })
  }

  goBack() {
    void this.relaunch('packageActivity/pages/vipCard/uploadCard/uploadCard', { from: 'backTo', cardImg: this.cardImg })
  }

  submit = held(this, async () => {
    if (!this.cardImg) return this.toast('请上传卡面图片')
    if (!this.address) return this.toast('请添加收卡地址')
    if (!isSignedIn()) return getLoginToken_ali()
    // Picked one by one, since an address taken from an earlier order can still carry that order's
    // `memberUrl`, and `order` compares exactly the fields of this object.
    const { addressAddress, addressName, addressMobile } = this.address
    const card = { addressAddress, addressName, addressMobile, memberUrl: this.cardImg }
    const failure = await this.order(card)
    if (failure) return this.toast(failure)
    void this.toast('保存成功')
    this.after(1500, () => this.open('packageActivity/pages/vipCard/succDone/succDone', { cardImg: card.memberUrl }))
  })

  /** Orders the card; returns why that failed, else "". Looks first whether an earlier order without an answer exists. */
  private async order(card: MembershipCard): Promise<string> {
    const { ok, data } = await getMembershipCardInfo({ ...USUAL, ...IN_PASSING })
    if (!ok) return UNKNOWN
    if (this.closed) return ''
    // A stored card that equals this one in all four fields counts as already ordered, so it isn't
    // created twice. If just the phone number differs, the order is sent.
    if (data && (Object.keys(card) as (keyof MembershipCard)[]).every(field => data[field] === card[field])) return ''
    const answer = await createMembershipCard({ ...card, ...USUAL, ...IN_PASSING })
    return answer.ok ? '' : answer.code ? answer.message : '保存失败'
  }
}

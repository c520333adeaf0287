/*
 * Loads the gift-card shop's data through one `Reading` and derives the posters and card groups
 * from it. Long groups start folded; `fold` changes `unfolded`, from which `groups` works out
 * again which cards are shown. Taps lead to a card's detail page or the coupon page.
 */
import { getGiftCardHomePage } from '@/api/activ'
import { getLoginToken_ali } from '@/common/oneClick'
import { Reading } from '@/common/reading'
import { isSignedIn } from '@/common/session'
import { shownGroups } from '@/features/giftCard/offer'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

const DETAIL = 'packageActivity/pages/giftCard/cardDetail/cardDetail'
/** number of cards shown of a folded group */
const FOLDED = 4

/** The gift-card shop. */
export class CardIndex extends Page {
  leadsTo = [DETAIL] as const

  shop = new Reading(this, () => getGiftCardHomePage({ isVerified: true, isHeader: true, isShowModel: true }))
  /**
   * An entry without a picture becomes an empty array, which `flatMap` drops.
   */
  readonly posters = derived(() => (this.shop.data?.giftGroupPosterList ?? []).flatMap(({ posterPic }) => posterPic ?? []))
  /** ids of the groups that show all their cards */
  private unfolded: (number | string)[] = []
  readonly groups = derived(() => shownGroups(this.shop.data ?? {}).map(group => {
    // A group of 4 cards isn't long and shows them all; one of 5 shows 4 until it is unfolded.
    const isLong = group.cards.length > FOLDED
    const isOpen = this.unfolded.includes(group.id)
    return { ...group, isLong, isOpen, shown: isLong && !isOpen ? group.cards.slice(0, FOLDED) : group.cards }
  }))

  onShow() {
    this.unfolded = []
    return this.shop.load()
  }

  fold(id: number | string) {
    // Ids are compared strictly, so 7 and '7' differ: with [7], `fold(7)` gives [] and `fold('7')`
    // gives [7, '7'].
    this.unfolded = this.unfolded.includes(id) ? this.unfolded.filter(one => one !== id) : [...this.unfolded, id]
  }

  goDetail(id: number | string) { return this.open(DETAIL, { id }) }

  /** 1: bought cards, 2: received cards */
  goRecords(Inv: 1 | 2) {
    // A signed-out customer only gets the login; this method doesn't open the records afterwards.
    return isSignedIn() ? this.open('packageMy/pages/my-coupon/my-coupon', { activeIndex: 1, Inv }) : getLoginToken_ali()
  }
}

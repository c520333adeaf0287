import type { CardCoupon, GiftCardPack, GiftCardProduct, GiftCardShop, GiftCardTile } from '@/api/records/giftCard'
import { toFen } from '@/common/money'

/** A group of the shop with at least one card. */
interface ShownGroup { id: number, name: string, cards: GiftCardTile[] }

export function shownGroups({ giftGroupDTOList = [], giftGroupList = [] }: GiftCardShop): ShownGroup[] {
  return giftGroupDTOList
    .filter(({ id, showStatus }) => (giftGroupList.find(one => one.id === id) ?? { showStatus }).showStatus === 1)
    .map(({ id, name, giftCardDTOList: cards = [] }) => ({ id, name, cards }))
    .filter(({ cards }) => cards.length)
}

/** A value that a card can have: an amount, or a pack of coupons. Money in fen. */
export interface Content {
  /** identifies it in a list */
  key: string
  name: string
  price: number
  was?: number
  note?: string
  coupons?: CardCoupon[]
  pack?: GiftCardPack
  available: boolean
}

/** The values that a card can have; those that can be bought come first. */
export function contentsOf({ type, parValueEditDTOList = [], mallGoodsList = [] }: GiftCardProduct): Content[] {
  if (type !== 2)
    return parValueEditDTOList.map(({ perValue }) => ({ key: String(perValue), name: `${perValue}元Brenvo礼品卡`, price: toFen(perValue), available: true }))
  const packs = mallGoodsList.map(pack => ({
    // variants of one goods only differ in their code
    key: `${pack.mallGoodsId} ${pack.goodsSkuCode}`,
    name: pack.goodsName,
    price: pack.salePrice || 0,
    was: pack.scribedPrice,
    note: pack.description,
    coupons: pack.couponInfoList ?? [],
    pack,
    available: pack.status === 1 && (pack.goodsStock ?? 0) > 0,
  }))
  return [...packs.filter(({ available }) => available), ...packs.filter(({ available }) => !available)]
}

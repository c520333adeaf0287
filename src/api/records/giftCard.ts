// Gift cards: what is on sale, one that was bought, and one that is given to a friend.
// Money in fen unless said otherwise, times YYYY-MM-DD HH:mm:ss.

import type { Options } from '@/api/endpoint'

/** The gift-card shop; `giftGroupList` says which card groups are shown. */
export interface GiftCardShop {
  giftGroupDTOList?: { id: number, name: string, showStatus?: number, giftCardDTOList?: GiftCardTile[] }[]
  /** `showStatus` 1: shown */
  giftGroupList?: { id: number, showStatus?: number }[]
  giftGroupPosterList?: { posterPic?: string }[]
}

export interface GiftCardTile { id: number, name: string, surfacePic?: string }

export interface GiftCardProduct {
  id: number
  name: string
  /** 1 holds money, 2 coupons */
  type: number
  /** the most cards of one order; 0: any number */
  limitCnt?: number
  /** 1: each face has its name below it */
  showStatus?: number
  groupDTO?: { name?: string }
  cardSurfaceBOList?: CardFace[]
  parValueEditDTOList?: { /** yuan */ perValue: number }[]
  mallGoodsList?: GiftCardPack[]
}

export interface CardFace { surfacePic?: string, /** for the chat */ sharePic?: string, name?: string }

/** Coupons that a card can hold. */
export interface GiftCardPack {
  mallGoodsId: number
  goodsSkuCode: string
  goodsName: string
  description?: string
  salePrice: number
  scribedPrice?: number
  goodsStock?: number
  /** 1 on sale */
  status?: number
  couponInfoList?: CardCoupon[]
}

export interface CardCoupon { couponsName: string, validDate?: string, issueQty?: number }

/** The order of gift cards, sent as it stands on the screen. */
export interface GiftCardOrderRequest extends Options {
  giftCardType: number
  giftCardId: number
  /** of a pack, else empty */
  goodsSkuCode: string
  mallGoodsId: number | ''
  giftCardGroupName?: string
  goodsName: string
  surfaceName: string
  /** yuan, of all cards together */
  parValue: number
  totalMoney: number
  quantity: number
  payType: string
  sharePic?: string
  surfacePic?: string
  showStatus?: number
}

/** A bought gift card. */
export interface GiftCard {
  id: number
  giftCardNo: string
  orderNo?: string
  cardBuyerId?: number
  /** the buyer until a friend has received it */
  cardHolderId?: number
  cardBuyerNickName?: string
  cardHolderNickName?: string
  /** 0 can be given, 1 on its way to a friend, 2 received or activated, 3 and 4 expired */
  status: number
  /** 1 bought, 2 got for an exchange code */
  exchangeType?: number
  /** 1 holds money, 2 coupons */
  giftCardType: number
  giftCardName?: string
  parValue?: number
  surfacePic?: string
  sharePic?: string
  couponInfoList?: CardCoupon[]
  validStartTime?: string
  validEndTime?: string
  createTime?: string
  receiveTime?: string
  activationTime?: string
}

/** A gift card on its way to a friend, as its link names it. */
export interface GiftCardGift {
  id: number
  giveUserHeadPortrait?: string
  giveUserNickName?: string
  giveTime?: string
  leaveWords?: string
  /** 0 taken back, 1 can be received, 2 was received */
  urlFlag?: number
}

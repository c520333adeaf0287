// Gift cards: what is on sale, one that was bought, and one that is given to a friend.
// Money in fen unless said otherwise, times YYYY-MM-DD HH:mm:ss.

import type { Options } from '@/api/endpoint'

type Code = number | string

/** The shop. Which groups are shown says the second list. */
export interface GiftCardShop {
  giftGroupDTOList?: { id: Code, name: string, showStatus?: Code, giftCardDTOList?: GiftCardTile[] }[]
  /** `showStatus` 1: shown */
  giftGroupList?: { id: Code, showStatus?: Code }[]
  giftGroupPosterList?: { posterPic?: string }[]
}

export interface GiftCardTile { id: Code, name: string, surfacePic?: string }

export interface GiftCardProduct {
  id: Code
  name: string
  /** 1 holds money, 2 coupons */
  type: Code
  /** the most cards of one order; 0: any number */
  limitCnt?: number
  /** 1: each face has its name below it */
  showStatus?: Code
  groupDTO?: { name?: string }
  cardSurfaceBOList?: CardFace[]
  parValueEditDTOList?: { /** yuan */ perValue: Code }[]
  mallGoodsList?: GiftCardPack[]
}

export interface CardFace { surfacePic?: string, /** for the chat */ sharePic?: string, name?: string }

/** Coupons that a card can hold. */
export interface GiftCardPack {
  mallGoodsId: Code
  goodsSkuCode: string
  goodsName: string
  description?: string
  salePrice: number
  scribedPrice?: number
  goodsStock?: number
  /** 1 on sale */
  status?: Code
  couponInfoList?: CardCoupon[]
}

export interface CardCoupon { couponsName: string, validDate?: string, issueQty?: number }

/** The order of gift cards, sent as it stands on the screen. */
export interface GiftCardOrderRequest extends Options {
  giftCardType: Code
  giftCardId: Code
  /** of a pack, else empty */
  goodsSkuCode: string
  mallGoodsId: Code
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
  showStatus?: Code
}

/** A bought gift card. */
export interface GiftCard {
  id: Code
  giftCardNo: string
  orderNo?: string
  cardBuyerId?: Code
  /** the buyer until a friend has received it */
  cardHolderId?: Code
  cardBuyerNickName?: string
  cardHolderNickName?: string
  /** 0 can be given, 1 on its way to a friend, 2 received or activated, 3 and 4 expired */
  status: Code
  /** 1 bought, 2 got for an exchange code */
  exchangeType?: Code
  /** 1 holds money, 2 coupons */
  giftCardType: Code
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
  id: Code
  giveUserHeadPortrait?: string
  giveUserNickName?: string
  giveTime?: string
  leaveWords?: string
  /** 0 taken back, 1 can be received, 2 was received */
  urlFlag?: Code
}

/** An activity in which members invite friends. */
export interface InviteGiftActivity {
  /** what brings the member a gift: 1 a friend's registration, 2 his first purchase */
  giftGrantType?: number
  /** 1 not begun, 2 running, 3 and 4 over */
  status?: number
  headPic?: string
  posterPic?: string
  /** 1: staff may not take part */
  blacklistType?: number
  /** gifts that one member gets; without it there is no limit */
  limitGiftCount?: number
  /** friends of one member that get theirs */
  limitInviteCount?: number
  /** of the lottery that goes with it */
  lotteryId?: number
  marketProtocol?: { protocolName?: string, protocolContent?: string }
}

/** Friends who came, one kind of them, with the counts of all kinds. */
export interface InviteRecordList {
  /** coupons that they have brought */
  couponSum?: number
  noConsumeSum?: number
  consumeSum?: number
  registerSum?: number
  oldUserSum?: number
  marketInviteRecordPageInfo?: { pages?: number, list?: InviteeRecord[] }
}

export interface InviteeRecord {
  headPortrait?: string
  nickName?: string
  /** ISO, or with a blank in the middle */
  createTime?: string
}

/** What a distributor shows to a customer. */
export interface DistInvitation {
  name?: string
  picture?: string
  /** address of the code's picture */
  qrCode?: string
  /** short link */
  url?: string
}

/** A goods that distributors sell; prices and discounts in fen. */
export interface DistGoods {
  itemName?: string
  itemImage?: string
  itemPriceMin?: number
  itemPriceMax?: number
  discountsPriceMin?: number
  discountsPriceMax?: number
}

export interface DistGoodsCode {
  qrCode?: string
  url?: string
}

/** What a withdrawal costs; money in fen, rates in percent. */
export interface WithdrawCost {
  handlingFee: number
  handlingFeeRate: number
  taxes: number
  taxesRate: number
}

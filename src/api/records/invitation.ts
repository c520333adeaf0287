/** An activity in which members invite friends. */
export interface InviteGiftActivity {
  /** when the member gets a gift: 1 a friend registers, 2 a friend buys for the first time */
  giftGrantType?: number
  /** 1 not begun, 2 running, 3 and 4 over */
  status?: number
  headPic?: string
  posterPic?: string
  /** 1: staff may not take part */
  blacklistType?: number
  /** gifts that one member can get; absent: no limit */
  limitGiftCount?: number
  /** friends of one member who can get a gift */
  limitInviteCount?: number
  /** the lottery that belongs to it */
  lotteryId?: number
  marketProtocol?: { protocolName?: string, protocolContent?: string }
}

/** Invited friends of one kind, with the counts of all kinds. */
export interface InviteRecordList {
  /** coupons that the member got for them */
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
  /** ISO, or with a blank in place of the "T" */
  createTime?: string
}

/** A distributor's invitation card. */
export interface DistInvitation {
  name?: string
  picture?: string
  /** address of the QR code picture */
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

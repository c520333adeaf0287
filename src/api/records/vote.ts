/** One of the two sides of a vote. */
export interface VoteOption {
  id: number
  voteDetailName: string
  /** its picture */
  background?: string
}

/** Times are YYYY-MM-DD HH:mm:ss. */
export interface VoteActivity {
  startTime: string
  endTime: string
  background?: string
  /** votes left to the member; absent: only the back end knows */
  numberTimes?: number
  marketPayPolitelyVoteDetailDTOList?: VoteOption[]
  protocolDTO?: { protocolContent?: string }
}

/** A coupon given for a vote. */
export interface VoteCoupon {
  name: string
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue?: number
  /** yuan, if there is no face value */
  price?: number
}

export interface VoteOutcome {
  startTime: string
  endTime: string
  background?: string
  /** 2: the member's side hasn't won */
  voteResult: number
  marketPayPolitelyVoteDetailDTO?: {
    /** 3: a draw */
    result?: number
    voteDetailName?: string
    /** votes */
    number?: number
    winPic?: string
    drawPicture?: string
  }
  marketPayPolitelyVotePrizeDTO?: { awardName?: string, lotteryActivityId?: number }
}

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
  /** the member's chances; absent: the back end decides at the vote */
  numberTimes?: number
  marketPayPolitelyVoteDetailDTOList?: VoteOption[]
  protocolDTO?: { protocolContent?: string }
}

/** What a vote brings. */
export interface VoteCoupon {
  name: string
  couponType: number
  /** fen, or percent paid for a discount */
  faceValue?: number
  /** yuan, where it has no face value */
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

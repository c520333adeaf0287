/** A donation's code, which one member can take up. */
export interface CharityCodeRecord {
  userId?: number
  nickName?: string
  /** 2: its certificate was received */
  status?: number
}

export interface CharityCertificate {
  certificateNo: string
  /** YYYY-MM-DD HH:mm:ss */
  receiveTime?: string
}

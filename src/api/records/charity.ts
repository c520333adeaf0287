/** The code of a donation; one member can bind it. */
export interface CharityCodeRecord {
  userId?: number
  nickName?: string
  /** 2: the certificate was claimed */
  status?: number
}

export interface CharityCertificate {
  certificateNo: string
  /** YYYY-MM-DD HH:mm:ss */
  receiveTime?: string
}

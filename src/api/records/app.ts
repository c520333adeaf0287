/** What the back end says about newer versions of the app, as kept by the launch. */
export interface VersionPolicy {
  needUpdate?: boolean
  forceVersion?: number
  status?: number
  showPrompt?: boolean
  description?: string
  descriptionList?: string[]
  /** in bytes; the digest as hexadecimal text */
  fileInfo?: { size?: number, sha256?: string }
  apkUrl?: string
}

/** What the chain tells some of its customers, on some of its pages, for some time. */
export interface AppNotice {
  id: number
  startTime: string
  endTime: string
  /** 1 a banner on top, 2 a picture in the middle */
  noticeStyle: number
  picture: string
  title?: string
  content?: string
  /** JSON texts: the pages on which it shows, and where it leads */
  ejectPageUrl?: string
  jumpPageUrl?: string
}

/** The newest version of the app and whether it must be installed. */
export interface VersionPolicy {
  needUpdate?: boolean
  forceVersion?: number
  status?: number
  showPrompt?: boolean
  description?: string
  descriptionList?: string[]
  /** `size` in bytes, `sha256` in hexadecimal */
  fileInfo?: { size?: number, sha256?: string }
  apkUrl?: string
}

/** A notice for some customers, shown on some pages for some time. */
export interface AppNotice {
  id: number
  startTime: string
  endTime: string
  /** 1 a banner on top, 2 a picture in the middle */
  noticeStyle: number
  picture: string
  title?: string
  content?: string
  /** JSON text: the pages that show it */
  ejectPageUrl?: string
  /** JSON text: the page that a tap opens */
  jumpPageUrl?: string
}

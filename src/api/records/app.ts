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

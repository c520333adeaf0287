/** What the back end says about newer versions of the app, as kept by the launch. */
export interface VersionPolicy {
  needUpdate?: boolean
  forceVersion?: unknown
  status?: string
  showPrompt?: unknown
  description?: string
  descriptionList?: string[]
  fileInfo?: { size?: number, [field: string]: unknown }
  apkUrl?: string
}

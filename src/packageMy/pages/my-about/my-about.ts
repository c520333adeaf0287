import { PrivacyPolicy } from '@/features/privacy/privacyPolicy'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Page } from '@/shell/page'

/** The app's version, the company, and the privacy policy. */
export class MyAbout extends Page {
  policy = new PrivacyPolicy()
  readonly version = derived(() => globalData.version)
  /** short name of the commit that was built; absent in development, and where the build had no git */
  readonly commit: string | undefined = import.meta.env.COMMIT
  readonly needUpdate = derived(() => !!globalData.hotUpdata.needUpdate)
  canInstall = !!shell.phone.install

  onShow() { void this.policy.read() }

  /** `install` downloads the new version; phones that can't do that use their app store. */
  checkUpdate(install: () => void) {
    if (!this.needUpdate) void this.toast('当前已为最新版本')
    else if (this.canInstall) install()
    else void shell.openApp(globalData.hotUpdata.apkUrl ?? '')
  }
}

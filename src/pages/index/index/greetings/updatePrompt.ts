import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** Offers a new version of the app, once after each start. */
export class UpdatePrompt extends Greeting {
  /** warns that the download isn't over Wi-Fi */
  warning = false
  /** the download runs, and shows its own progress */
  installing = false
  readonly forced = derived(() => globalData.updateType !== 1)

  due(): boolean { return !!globalData.hotUpdata.showPrompt && globalData.hotUpdata.status === 1 }

  /** Comes before all other greetings. */
  urgent(): boolean { return !!globalData.hotUpdata.showPrompt && (globalData.hotUpdata.status === 2 || this.forced) }

  override open(): void {
    globalData.hotUpdata = { ...globalData.hotUpdata, showPrompt: false }
    this.warning = false
    this.shown = true
  }

  /** `anyway`: also without Wi-Fi. */
  updateApp(anyway = false): void {
    this.warning = !anyway && shell.phone.network !== 'wifi'
    if (this.warning) return
    this.installing = true
    this.close()
  }

  closeApp(): void { shell.quit() }
}

import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { derived } from '@/shell/model'
import { Greeting } from './greeting'

/** A newer version of the app, offered once a start. */
export class UpdatePrompt extends Greeting {
  /** without Wi-Fi the package costs something */
  warning = false
  /** the package is being fetched, which shows by itself */
  installing = false
  readonly forced = derived(() => globalData.updateType !== 1)

  due(): boolean { return !!globalData.hotUpdata.showPrompt && globalData.hotUpdata.status === 1 }

  /** Nothing else is worth telling before it. */
  urgent(): boolean { return !!globalData.hotUpdata.showPrompt && (globalData.hotUpdata.status === 2 || this.forced) }

  override open(): void {
    globalData.hotUpdata = { ...globalData.hotUpdata, showPrompt: false }
    this.warning = false
    this.shown = true
  }

  /** `anyway`: over whatever network there is. */
  updateApp(anyway = false): void {
    this.warning = !anyway && shell.phone.network !== 'wifi'
    if (this.warning) return
    this.installing = true
    this.close()
  }

  closeApp(): void { shell.quit() }
}

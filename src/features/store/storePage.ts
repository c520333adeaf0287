import { Regions } from '@/features/place/regions'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** What pages with a choice of cities have in common. Those for stores have a twin that runs on the web. */
export abstract class StorePage extends Page {
  web = false
  regions = new Regions(message => this.say(message))

  /** The web twin goes on taking taps while a message is shown. */
  protected say(message: string): void {
    void (this.web ? this.toast(message) : shell.showMessage(message))
  }
}

import { Regions } from '@/features/place/regions'
import * as shell from '@/shell'
import { Page } from '@/shell/page'

/** Base of pages with a choice of cities. Those for stores come in two versions; `web` marks the second. */
export abstract class StorePage extends Page {
  web = false
  regions = new Regions(message => this.say(message))

  /** In the web version the page can be used while a message shows. */
  protected say(message: string): void {
    void (this.web ? this.toast(message) : shell.showMessage(message))
  }
}

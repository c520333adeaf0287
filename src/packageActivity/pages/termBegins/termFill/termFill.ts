import { locked } from '@/common/locked'
import { endMusic, startMusic } from '@/common/music'
import { SCHOOL_MUSIC } from '@/config'
import { Page } from '@/shell/page'
import { Capsule } from '../capsule'

const WISH = 'packageActivity/pages/termBegins/termMsg/termMsg'
const LAST = 'packageActivity/pages/termBegins/termLast/index'

/** The closed capsule; a tap opens this term's wish, or that of the last term first. */
export class TermFill extends Page {
  leadsTo = [WISH] as const
  capsule = new Capsule(this)

  onShow() {
    startMusic(SCHOOL_MUSIC())
    void this.capsule.load()
  }

  onUnload() { endMusic() }

  tap = locked(async () => {
    if (!await this.capsule.find()) return
    const { record } = this.capsule
    await this.open(!record || record.isNew === 1 ? WISH : LAST)
  }, 0)
}

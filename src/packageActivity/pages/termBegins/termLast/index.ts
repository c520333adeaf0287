import { held } from '@/common/locked'
import { endMusic, startMusic } from '@/common/music'
import { SCHOOL_MUSIC } from '@/config'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { Capsule, EMPTY } from '../capsule'

/** What the member wished for last term, and what he says of it now. */
export class TermLast extends Page {
  capsule = new Capsule(this)
  commenting = false
  /** what the member has written here; nothing as long as he hasn't */
  private written: string | undefined = undefined

  get comment(): string { return this.written ?? this.capsule.record?.comment ?? '' }
  set comment(text: string) { this.written = text }

  onShow() { void this.capsule.load() }
  onReady() { if (!globalData.innerAudioContext) startMusic(SCHOOL_MUSIC()) }
  onUnload() { endMusic() }

  submit = held(this, async () => {
    const { comment } = this
    if (!comment) return this.toast(EMPTY)
    if (await this.capsule.put({ comment })) await this.capsule.receive('prizeStatus2')
  })

  goOn() {
    this.capsule.closePrize()
    void this.open('packageActivity/pages/termBegins/termMsg/termMsg')
  }
}

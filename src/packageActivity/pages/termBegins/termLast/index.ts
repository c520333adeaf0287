/*
 * Shows the saved comment until the member types his own; submitting stores it through the
 * capsule, then claims the second prize.
 */
import { held } from '@/common/locked'
import { endMusic, startMusic } from '@/common/music'
import { SCHOOL_MUSIC } from '@/config'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { Capsule, EMPTY } from '../capsule'

/** The member's wish of the last term, with his comment on it. */
export class TermLast extends Page {
  capsule = new Capsule(this)
  commenting = false
  /** the text typed here; undefined until he types */
  private written: string | undefined = undefined

  /**
   * With `??`, a field the member has emptied stays empty instead of showing the saved comment
   * again.
   */
  get comment(): string { return this.written ?? this.capsule.record?.comment ?? '' }
  set comment(text: string) { this.written = text }

  onShow() { void this.capsule.load() }
  /**
   * Music already started by an earlier page plays on.
   */
  onReady() { if (!globalData.innerAudioContext) startMusic(SCHOOL_MUSIC()) }
  onUnload() { endMusic() }

  submit = held(this, async () => {
    const { comment } = this
    if (!comment) return this.toast(EMPTY)
    // The prize is requested only once the comment is saved.
    if (await this.capsule.put({ comment })) await this.capsule.receive('prizeStatus2')
  })

  goOn() {
    this.capsule.closePrize()
    void this.open('packageActivity/pages/termBegins/termMsg/termMsg')
  }
}

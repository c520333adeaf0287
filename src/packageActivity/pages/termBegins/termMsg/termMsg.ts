/*
 * Edits the wish on top of the loaded capsule, saves it, and then leads to the page with the
 * coupon.
 */
import { held } from '@/common/locked'
import { endMusic, startMusic } from '@/common/music'
import { SCHOOL_MUSIC } from '@/config'
import { globalData } from '@/globalData'
import { Page } from '@/shell/page'
import { Capsule, EMPTY } from '../capsule'

/** The member's wish for this term. */
export class TermMsg extends Page {
  capsule = new Capsule(this)
  /** the text typed here; undefined until he types */
  private written: string | undefined = undefined

  get termMessage(): string { return this.written ?? this.capsule.record?.termMessage ?? '' }
  set termMessage(text: string) { this.written = text }

  /**
   * Loading again on return doesn't overwrite typed text, since `written` wins over the record.
   */
  onShow() { void this.capsule.load() }
  onReady() { if (!globalData.innerAudioContext) startMusic(SCHOOL_MUSIC()) }
  onUnload() { endMusic() }

  save = held(this, async () => {
    const { termMessage } = this
    if (!termMessage) return this.toast(EMPTY)
    // `isNew: 1` lets `TermFill` open this page directly next time, not last term's wish.
    if (await this.capsule.put({ termMessage, isNew: 1 })) await this.open('packageActivity/pages/termBegins/termWelfare/termWelfare')
  })
}

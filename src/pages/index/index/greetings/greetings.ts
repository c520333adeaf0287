import type { HomeMember } from '../homeMember'
import type { Greeting } from './greeting'
import type { HomeWithCard } from './pointCard'
import type { LocationFlow } from '@/features/place/locationFlow'
import { nextTick, watch } from 'vue'
import { cameBy, CampaignType } from '@/common/campaign'
import { utcDay } from '@/common/clock'
import { isSignedIn } from '@/common/session'
import { Rewards } from '@/features/reward/rewards'
import { globalData } from '@/globalData'
import * as shell from '@/shell'
import { Model } from '@/shell/model'
import { Birthday } from './birthday'
import { Campaigns } from './campaigns'
import { Consent } from './consent'
import { LevelUp } from './levelUp'
import { PointCardGreeting } from './pointCard'
import { RegisterPopup } from './registerPopup'
import { RewardGreeting } from './rewardGreeting'
import { UpdatePrompt } from './updatePrompt'

/** What the greetings need of the home tab. */
interface Home extends HomeWithCard {
  member: HomeMember
  location: LocationFlow
  lockOrderBtn: boolean
  showPopupFlag: number
}

/** Opens a greeting if it is due, and resolves when it is closed; true: it was opened. */
type Say = (greeting: Greeting, due?: () => boolean | Promise<boolean>) => Promise<boolean>

/** a new promise each time, since a shared one would keep everything that waits for it in memory */
const never = () => new Promise<never>(() => {})

/** ms between two greetings */
const BREATH = 300

const closed = (greeting: Greeting | undefined) => new Promise<void>(resolve => {
  if (greeting?.shown) watch(() => greeting.shown, () => resolve(), { once: true, flush: 'sync' })
  else resolve()
})

/**
 * The queue of the home tab's pop-ups: never two at once. Each pop-up is a model of its own; this class
 * decides on their order.
 */
export class Greetings extends Model {
  consent: Consent
  update = new UpdatePrompt()
  registerPopup: RegisterPopup
  levelUp: LevelUp
  birthday: Birthday
  pointCard: PointCardGreeting
  campaigns: Campaigns
  reward: RewardGreeting

  private turn = 0
  private last: Greeting | undefined = undefined
  private say: Say = async () => false
  private round: Promise<unknown> = Promise.resolve()

  constructor(private readonly page: Home) {
    super()
    this.consent = new Consent(page, page.location)
    this.registerPopup = new RegisterPopup(page)
    this.levelUp = new LevelUp(page, page.member)
    this.birthday = new Birthday(page, page.member)
    this.pointCard = new PointCardGreeting(page)
    this.campaigns = new Campaigns(page)
    this.reward = new RewardGreeting(new Rewards(page))
    // a new version may only be found after the home tab has opened
    page.atEnd(watch(() => globalData.hotUpdata.showPrompt, due => due && this.add(this.update, () => this.update.due() || this.update.urgent())))
  }

  /** Starts the queue anew, whenever the tab shows and after a sign-in. `known`: resolves once the member is loaded. */
  start(known: Promise<void>): void {
    this.say = this.begin()
    this.round = this.greet(known)
  }

  /** Adds a greeting at the end of the queue. */
  add(greeting: Greeting, due?: () => boolean): void {
    const { say } = this
    this.round = this.round.then(() => say(greeting, due))
  }

  /** The tab was left: closes offers, but not questions without an answer, nor rewards that weren't seen. */
  stop(): void {
    this.turn++
    for (const offer of [this.registerPopup, this.campaigns, this.pointCard]) {
      if (offer.shown) offer.close()
    }
  }

  /** The customer has opened something, waits for an answer, or is about to order. */
  private busy(): boolean { return this.page.lockOrderBtn || shell.waiting() || shell.sheetOpen() }

  /** Starts a round of the queue. When the next round starts, this one stops for good. */
  private begin(): Say {
    const mine = ++this.turn
    const still = async <T>(answer: T | Promise<T>): Promise<T> => {
      const value = await answer
      return mine === this.turn ? value : never()
    }
    return async (greeting, due = () => greeting.due()) => {
      await still(closed(this.last))
      if (!await still(due())) return false
      await still(nextTick())
      if (this.busy()) {
        // stops this round; greetings that are added later can still open
        this.round = Promise.resolve()
        return never()
      }
      this.page.showPopupFlag = 0
      this.last = greeting
      greeting.open()
      await still(closed(greeting))
      await still(this.page.wait(BREATH))
      return true
    }
  }

  private async greet(known: Promise<void>): Promise<void> {
    const { say } = this
    await say(this.consent)
    await known
    const calm = await this.tellNews(say)
    await say(this.reward)
    if (calm) this.page.showPopupFlag = 1
  }

  /** Shows the first greeting that is due. True: there was none, so campaigns may follow. */
  private async tellNews(say: Say): Promise<boolean> {
    const { update, page: { member } } = this
    if (await say(update, () => update.urgent())) return false
    if (await say(this.registerPopup)) return false
    if (isSignedIn()) {
      // without the member's data only the invitation can be shown
      if (!member.userinfoData && globalData.inviteFlag !== '1') return false
      if (await say(this.levelUp)) {
        await member.getShowMember()
        await say(update)
        return false
      }
      if (await say(this.birthday)) return false
      await say(update)
      if (await say(this.pointCard)) return false
    }
    return !this.invites() && !await say(this.campaigns) && !await say(update)
  }

  /** A campaign for invitations replaces other campaigns, and opens its page once a day. */
  private invites(): boolean {
    if (!cameBy(CampaignType.invitation) || !globalData.promotionChannel) return false
    if (shell.storage.get('activityType6') !== utcDay() && !this.busy()) {
      shell.storage.set('activityType6', utcDay())
      void this.page.open('packageMy/pages/my-invite/my-invite')
    }
    return true
  }
}

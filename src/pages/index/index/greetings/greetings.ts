import type { HomeMember } from '../homeMember'
import type { Greeting } from './greeting'
import type { HomeWithCard } from './pointCard'
import type { LocationFlow } from '@/features/place/locationFlow'
import { nextTick, watch } from 'vue'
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

/** The home tab, as far as its greetings need it. */
interface Home extends HomeWithCard {
  member: HomeMember
  location: LocationFlow
  lockOrderBtn: boolean
  showPopupFlag: number
}

/** Opens what is due and waits until it is closed; true: there was something. */
type Say = (greeting: Greeting, due?: () => boolean | Promise<boolean>) => Promise<boolean>

/** a new one each time: one for all would keep whoever waits for it */
const never = () => new Promise<never>(() => {})

/** ms between two of them */
const BREATH = 300

const closed = (greeting: Greeting | undefined) => new Promise<void>(resolve => {
  if (greeting?.shown) watch(() => greeting.shown, () => resolve(), { once: true, flush: 'sync' })
  else resolve()
})

/**
 * What the home tab says by itself: one thing after the other, never two at once. Each is a model of its
 * own; when it comes, and what comes after it, is decided here.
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
    // the app learns of a newer version after its first page has opened
    page.atEnd(watch(() => globalData.hotUpdata.showPrompt, due => due && this.add(this.update, () => this.update.due() || this.update.urgent())))
  }

  /** From the top: each time the tab is shown, and once somebody has signed in on it. `known`: the member has been looked up. */
  start(known: Promise<void>): void {
    this.say = this.begin()
    this.round = this.greet(known)
  }

  /** One more thing, after all the others. */
  add(greeting: Greeting, due?: () => boolean): void {
    const { say } = this
    this.round = this.round.then(() => say(greeting, due))
  }

  /** The tab is left: what was merely an offer closes; a question stays until it is answered, a reward until it is seen. */
  stop(): void {
    this.turn++
    for (const offer of [this.registerPopup, this.campaigns, this.pointCard]) {
      if (offer.shown) offer.close()
    }
  }

  /** The customer has opened something himself, waits for it, or is on the way to a store. */
  private busy(): boolean { return this.page.lockOrderBtn || shell.waiting() || shell.sheetOpen() }

  /** What a later turn has overtaken is never heard of again. */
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
        // the rest waits until the tab shows again; only what is added later is still told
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

  /** True: there was nothing to tell. After something that a customer has to take in, the rest waits until the tab shows again. */
  private async tellNews(say: Say): Promise<boolean> {
    const { update, page: { member } } = this
    if (await say(update, () => update.urgent())) return false
    if (await say(this.registerPopup)) return false
    if (isSignedIn()) {
      // without the member's record only an invitation goes on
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

  /** A campaign of invitations takes the place of the others, and leads to its page once a day. */
  private invites(): boolean {
    if (String(globalData.activityType) !== '6' || !globalData.promotionChannel) return false
    if (shell.storage.get('activityType6') !== utcDay() && !this.busy()) {
      shell.storage.set('activityType6', utcDay())
      void this.page.open('packageMy/pages/my-invite/my-invite')
    }
    return true
  }
}

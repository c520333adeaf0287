import type { Options } from '@/api/endpoint'
import type { FriendShipCard } from '@/api/records/purse'
import type { Answer } from '@/api/types'
import type { Page } from '@/shell/page'
import { getBalance, getMemberInfo, selectCardInfoByCardNo } from '@/api'
import { getHomePageUserData } from '@/api/activ'
import { getUserCouponSumPointsAPI } from '@/api/coupon'
import { IN_PASSING, USUAL } from '@/api/endpoint'
import { mainToken } from '@/api/request'
import { known, toFen, yuanText } from '@/common/money'
import { isSignedIn } from '@/common/session'
import * as shell from '@/shell'
import { derived, Model } from '@/shell/model'
import { isBirthdayWeek } from './member'

/** ms until a failed request is repeated; the pauses grow from SOON to LATE */
const SOON = 5000
const LATE = 3600_000

/**
 * One thing that a member has, as the back end last said. It survives a failed request, is never replaced by an
 * older answer, and is hidden from other members. A failed request is repeated
 * while the page that asked is open, since most pages have no button for that.
 */
class Holding<T> extends Model {
  /** the request under way that later calls join, with its member */
  private joined: { owner: string, answer: Promise<Answer<T>> } | undefined = undefined
  private kept: { owner: string, data: T } | undefined = undefined
  private asked = 0
  /** number of the newest request that was answered */
  private answered = 0
  /** until the next repetition */
  private pause = SOON
  private stop = () => {}

  /** `joins`: a call doesn't send a request while another one is under way */
  constructor(private readonly ask: (options: Options) => Promise<Answer<T>>, private readonly joins = false) { super() }

  get data(): T | undefined { return this.kept?.owner === mainToken() ? this.kept.data : undefined }

  async read(options: Options = {}): Promise<Answer<T>> {
    const page = shell.pages().at(-1)?.page
    // a page that asks every few seconds does so quietly
    if (!options.isQuiet) this.pause = SOON
    const [mine, owner] = [++this.asked, mainToken()]
    const answer = await (this.joins ? this.join(options, owner) : this.ask(options))
    if (answer.data && mine > this.answered) { this.answered = mine; this.kept = { owner, data: answer.data } }
    this.stop()
    if (page && !answer.code && this.data === undefined) this.insist(page)
    return answer
  }

  private join(options: Options, owner: string): Promise<Answer<T>> {
    if (this.joined?.owner !== owner) {
      const answer = this.ask(options).finally(() => { if (this.joined?.answer === answer) this.outdate() })
      this.joined = { owner, answer }
    }
    return this.joined.answer
  }

  /** No later call joins the request under way, since its answer may be outdated. */
  outdate(): void { this.joined = undefined }

  private insist(page: Page): void {
    this.stop = page.after(this.pause, () => {
      if (!isSignedIn()) return
      if (!page.inFront || !shell.running.front) return this.insist(page)
      this.pause = Math.min(2 * this.pause, LATE)
      void this.read({ isQuiet: true })
    })
  }

  /** Forgets the value because it has changed; requests sent before don't count. */
  forget(): void {
    this.stop()
    this.outdate()
    this.answered = this.asked
    this.kept = undefined
  }
}

const birthday = async (options: Options) => shell.storage.get('birthday') || ((await getHomePageUserData({ ...IN_PASSING, ...options })).data?.birthday ?? '')

/** fen; a recharge can't raise the balance above it */
export const HIGHEST_BALANCE = 90000

/**
 * What the member has: balance, points, coupons, level. Every page shows it from here and loads it again when it
 * shows; an unknown figure is "-".
 *
 *   onShow() { void purse.read() }
 */
class Purse extends Model {
  /** token of the member whose balance account was seen */
  private accountOf = ''
  /** the balance */
  readonly account = new Holding(async options => {
    const owner = mainToken()
    const answer = await getBalance({ ...USUAL, ...IN_PASSING, ...options })
    if (answer.data) this.accountOf = owner
    // 402: he has no balance account, unless that was seen before; his first recharge opens it
    return answer.code === 402 && isSignedIn() && owner !== this.accountOf ? { ...answer, ok: true, data: { balance: 0 } } : answer
  })

  /** points and coupons */
  readonly sums = new Holding(options => getUserCouponSumPointsAPI({ ...IN_PASSING, ...options }))
  /** level and growth values, with the birthday */
  readonly standing = new Holding(async options => {
    const [answer, born] = await Promise.all([getMemberInfo({ phone: '', ...IN_PASSING, ...options }), birthday(options)])
    return { ...answer, data: answer.data && { ...answer.data, birthday: born } }
  }, true)

  private friendshipCards: Record<string, Holding<FriendShipCard>> = {}

  /** fen; undefined: unknown */
  readonly balance = derived(() => {
    const yuan = known(this.account.data?.balance)
    return yuan === '-' ? undefined : toFen(yuan)
  })

  /** yuan */
  readonly balanceText = derived(() => this.balance === undefined ? '-' : yuanText(this.balance))
  readonly points = derived(() => known(this.sums.data?.availablePoints))
  readonly coupons = derived(() => known(this.sums.data?.sum))
  /** coupons that are about to expire */
  readonly expiring = derived(() => this.sums.data?.toExpireCount ?? 0)
  /** 0: unknown */
  readonly level = derived(() => this.standing.data?.level ?? 0)
  /** points for every 10 yuan paid from the balance */
  readonly pointsRate = derived(() => isBirthdayWeek(this.standing.data?.birthday) ? { 3: '1.5', 4: '2' }[this.level] ?? '1' : '1')

  friendshipCard(friendShipCardNo: string): Holding<FriendShipCard> {
    return this.friendshipCards[friendShipCardNo] ??= new Holding(options => selectCardInfoByCardNo({ friendShipCardNo, ...IN_PASSING, ...options }))
  }

  /** Points missing for a price; 0 if unknown. */
  lacks(points: number): number { return Math.max(0, points - Number(this.points)) || 0 }

  /** Why the member can't pay a price in points, or "". Loads the points again first, as he may have earned some. */
  async refuse(points: number): Promise<string> {
    if (this.lacks(points)) await this.sums.read()
    return this.lacks(points) ? `积分不足，还需要${this.lacks(points)}积分` : ''
  }

  async read(options?: Options): Promise<void> {
    if (isSignedIn()) await Promise.all([this.account.read(options), this.sums.read(options), this.standing.read(options)])
  }

  /** Loads only the balance, and shows a toast on the page if it fails. */
  async readBalance(page: Page): Promise<void> {
    if (!isSignedIn()) return
    const { ok, message } = await this.account.read()
    if (!ok) void page.toast(message)
  }

  /** To be called after each payment, also if its result is unknown. */
  spent(): void {
    for (const holding of [this.account, this.sums, ...Object.values(this.friendshipCards)]) holding.forget()
    // what is known of it stays on the screen until the new level comes
    this.standing.outdate()
    void this.read()
  }
}

export const purse = new Purse()

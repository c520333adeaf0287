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

/** ms until something that nobody could say is asked for again, at first and at last */
const SOON = 5000
const LATE = 3600_000

/**
 * Something that a member has, as the back end said last. A read that fails leaves it, an older answer
 * never takes the place of a newer one, and another member doesn't see it. Where it stands no button asks
 * for another try, so what is missing comes by itself, as long as the page that has asked is open.
 */
class Holding<T> extends Model {
  private kept: { owner: string, data: T } | undefined = undefined
  private asked = 0
  /** number of the newest question that was answered */
  private answered = 0
  private stop = () => {}

  constructor(private readonly ask: (options: Options) => Promise<Answer<T>>) { super() }

  get data(): T | undefined { return this.kept?.owner === mainToken() ? this.kept.data : undefined }

  async read(options: Options = {}, pause = SOON): Promise<Answer<T>> {
    const page = shell.pages().at(-1)?.page
    const [mine, owner] = [++this.asked, mainToken()]
    const answer = await this.ask(options)
    if (answer.data && mine > this.answered) { this.answered = mine; this.kept = { owner, data: answer.data } }
    this.stop()
    if (page && !answer.code && this.data === undefined) this.insist(page, pause)
    return answer
  }

  private insist(page: Page, pause: number): void {
    this.stop = page.after(pause, () => {
      if (!isSignedIn()) return
      if (page.inFront && shell.running.front) void this.read({ isUnseen: true }, Math.min(2 * pause, LATE))
      else this.insist(page, pause)
    })
  }

  /** Something has changed it: nobody knows it until it is read again, and what was asked before doesn't count. */
  forget(): void {
    this.stop()
    this.answered = this.asked
    this.kept = undefined
  }
}

const birthday = async (options: Options) => shell.storage.get('birthday') || ((await getHomePageUserData({ ...IN_PASSING, ...options })).data?.birthday ?? '')

/** fen; no recharge may lead beyond it */
export const HIGHEST_BALANCE = 90000

/**
 * What the member has. Every page shows it from here and reads it anew when it shows; a figure that
 * nobody knows is "-".
 *
 *   onShow() { void purse.read() }
 */
class Purse extends Model {
  /** the balance */
  readonly account = new Holding(options => getBalance({ ...USUAL, ...IN_PASSING, ...options }))

  /** points and coupons */
  readonly sums = new Holding(options => getUserCouponSumPointsAPI({ ...IN_PASSING, ...options }))
  /** where he stands among the levels */
  readonly standing = new Holding(async options => {
    const [answer, born] = await Promise.all([getMemberInfo({ phone: '', ...IN_PASSING, ...options }), birthday(options)])
    return { ...answer, data: answer.data && { ...answer.data, birthday: born } }
  })

  private friendshipCards: Record<string, Holding<FriendShipCard>> = {}

  /** fen; undefined: nobody knows */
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
  /** 0: nobody knows */
  readonly level = derived(() => this.standing.data?.level ?? 0)
  /** points for every 10 yuan paid from the balance */
  readonly pointsRate = derived(() => isBirthdayWeek(this.standing.data?.birthday) ? { 3: '1.5', 4: '2' }[this.level] ?? '1' : '1')

  friendshipCard(friendShipCardNo: string): Holding<FriendShipCard> {
    return this.friendshipCards[friendShipCardNo] ??= new Holding(options => selectCardInfoByCardNo({ friendShipCardNo, ...IN_PASSING, ...options }))
  }

  /** Points that are missing for something; 0 while nobody knows. */
  lacks(points: number): number { return Math.max(0, points - Number(this.points)) || 0 }

  /** Why something can't be had for so many points. He may have earned some since they were read. */
  async refuse(points: number): Promise<string> {
    if (this.lacks(points)) await this.sums.read()
    return this.lacks(points) ? `积分不足，还需要${this.lacks(points)}积分` : ''
  }

  async read(options?: Options): Promise<void> {
    if (isSignedIn()) await Promise.all([this.account.read(options), this.sums.read(options), this.standing.read(options)])
  }

  /** Reads the balance alone, and says on the page why nobody knows it. */
  async readBalance(page: Page): Promise<void> {
    if (!isSignedIn()) return
    const { ok, message } = await this.account.read()
    if (!ok) void page.toast(message)
  }

  /** A payment was made, or may have been. */
  spent(): void {
    for (const holding of [this.account, this.sums, ...Object.values(this.friendshipCards)]) holding.forget()
    void this.read()
  }
}

export const purse = new Purse()

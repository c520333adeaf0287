/*
 * Answers what a member's level is, how growth led to it and which gifts can be claimed. Level,
 * its start and its end come from standingOf, while single amounts come from the growth entries of
 * the ledger. Gifts for levels and birthdays are each noted in claimed, which keeps them from
 * being granted twice.
 */
import type * as api from '../../src/api'
import type { Member } from '../accounts'
import { chainTime } from '../../src/common/date'
import { toYuan } from '../../src/common/money'
import { isBirthdayWeek, lastBirthday, MemberLevel } from '../../src/features/member/member'
import { get, pageOf, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { entriesOf } from '../ledger'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import { standingOf } from './standing'

/** Coupons for reaching a level; face values in fen or percent. */
const gifts: Partial<Record<number, { name: string, couponType: number, faceValue: number }[]>> = {
  2: [{ name: '银卡升级礼·鲜奶茶立减券', couponType: 1, faceValue: 300 }],
  3: [{ name: '金卡升级礼·全场8.5折券', couponType: 2, faceValue: 85 }, { name: '金卡升级礼·鲜奶茶立减券', couponType: 1, faceValue: 500 }],
  4: [{ name: '黑金升级礼·全场8折券', couponType: 2, faceValue: 80 }, { name: '黑金升级礼·免配送费券', couponType: 3, faceValue: 0 }],
}

/**
 * The keys contain the occasion and not just the member, so a later rise or the next birthday can
 * be claimed again.
 */
const claimed = state(() => ({
  /** member and time of the level */
  levels: new Set<string>(),
  /** member and year of the birthday */
  birthdays: new Set<string>(),
}))

/**
 * The 30 days run from the claim, not from the day the level was reached.
 */
const grant = (member: Member, list: { name: string, couponType: number, faceValue: number }[]) => {
  for (const coupon of list) grantCoupon(member, { ...coupon, from: 0, validTo: clock.text(30 * DAY) })
}

/** The coupons for the member's last new level, which can be claimed for a month. */
function waiting(member: Member) {
  const { level, before, since } = standingOf(member)
  // Only a rise counts, and only the level reached: from 1 straight to 3 gives the gifts of level
  // 3 but not those of 2.
  return level > before && since > clock.text(-30 * DAY) && !claimed.levels.has(`${member.id} ${since}`) ? gifts[level] ?? [] : []
}

get<typeof api.getMemberInfo>('/corvel/member/memberInfo', ({ member }) => {
  const { level, before, since, until, growth } = standingOf(member)
  // This is the member's running growth; growthValue below is the figure from standingOf, and the
  // two can differ.
  const rolling = toYuan(member.growth)
  const coupons = waiting(member)
  return {
    level,
    phone: member.mobile,
    currentLevelConsume: rolling,
    nextLevelConsume: MemberLevel[level + 1]?.from,
    userLevelInfoResponse: { level, beforeLevel: before, growthValue: toYuan(growth), growthValueUpgrade: rolling, upgradeTime: since, expirationTime: until },
    waitReceiveLevelBenefitsResponse: {
      isShowBirthdayPopup: coupons.length ? 1 : 0,
      levelBenefitsCouponList: coupons.map(({ name, couponType, faceValue }) => ({ couponName: name, couponType, faceValue, availableTime: '领取后30天内有效' })),
    },
  }
})

post<typeof api.receiveWaitReceiveLevelBenefits>('/corvel/lumeth/receiveWaitReceiveLevelBenefits', ({ member }) => {
  // Must come before the claim is noted, since waiting returns nothing afterwards. For the same
  // reason a second call grants nothing, yet isn't refused.
  grant(member, waiting(member))
  claimed.levels.add(`${member.id} ${standingOf(member).since}`)
})

// --- growth ---

/** The phone sends dates without leading zeros. */
const moment = (text: unknown) => chainTime(String(text).replace(/-/g, '/')).format('YYYY-MM-DD HH:mm:ss')
/**
 * Both ends of the period are included.
 */
const growthIn = (member: Member, { startTime, endTime }: any) =>
  entriesOf(member, 'growth').filter(({ time }) => time >= moment(startTime) && time <= moment(endTime))

post<typeof api.getGrowthValueByUser>('/corvel/user/getGrowthValueByUser', ({ member, body }) => {
  const { level, growth } = standingOf(member)
  // The bound is in yuan and growth in fen: 200 means 20000. Levels without a bound use 0.
  const keepLevel = growth >= (MemberLevel[level]!.keep ?? 0) * 100
  // The sum covers the period asked for, but whether the level is kept depends on the growth from
  // standingOf.
  return { growthValue: toYuan(growthIn(member, body).reduce((sum, { amount }) => sum + amount, 0)), keepLevel, reduceLevel: keepLevel ? level : level - 1 }
})

post<typeof api.getGrowthValueListByUser>('/corvel/user/getGrowthValueListByUser', ({ member, body }) => {
  const { since } = standingOf(member)
  const yearAgo = clock.text(-365 * DAY)
  // The phone names its page fields differently here, so they are renamed for pageOf.
  const { list, total } = pageOf(growthIn(member, body), { pageNum: body.pageIndex, pageSize: body.pageSize })
  // Entries older than 365 days are marked with 1, as are those up to and including the moment the
  // level began.
  return { list: { total, list: list.map(({ amount, time, kind }) => ({
    growthValue: toYuan(amount),
    orderTime: time,
    platform: kind === 'correction' ? 'kvoadmin' : 'kvo-plus',
    isConsumerOneYear: time < yearAgo ? 1 : 0,
    isBeforeLevelUp: time <= since ? 1 : 0,
  })) } }
})

// --- birthdays ---

const thisBirthday = ({ id, birthday }: Member) => `${id} ${lastBirthday(birthday, clock.now())}`
/** Also true without a birthday, since the app then asks for it first. */
const hasGift = (member: Member) => !member.birthday || (isBirthdayWeek(member.birthday, clock.now()) && !claimed.birthdays.has(thisBirthday(member)))

get<typeof api.getShowReceiveBirthdayBenefits>('/corvel/member/showReceiveBirthdayBenefits', ({ member }) => hasGift(member))
post<typeof api.getReceiveBirthdayBenefits>('/corvel/member/receiveBirthdayBenefits', ({ member }) => {
  // The birthday is tested separately because hasGift is also true without one.
  if (!member.birthday || !hasGift(member)) refuse(500, '生日礼已领取或尚未到领取时间')
  claimed.birthdays.add(thisBirthday(member))
  grant(member, [{ name: '生日快乐·任意饮品兑换券', couponType: 6, faceValue: 0 }])
})

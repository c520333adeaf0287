/*
 * Keeps the benefits for community members, shows them to the app and hands out their coupons. A
 * direct claim passes checkClaim, is recorded and grants the coupons at once. With pictures the
 * claim is recorded in the same way, but the coupons wait in `sent` until judgePictures decides.
 * Both ways share the set `claimed`, which stops second claims and also counts against the stock.
 */
import type { CommunityActivity } from '../../src/api/records/community'
import type { CouponKind, Member } from '../records'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import { joinedAt } from './groups'

/**
 * `num` is how many coupons of this kind one claim gives; without it, one.
 */
interface Gift extends CouponKind { num?: number }

/** Benefits for members of a community group, once for each; face values in fen or percent. */
interface Benefit extends Pick<CommunityActivity, 'indexBackPic' | 'kvoBackPic' | 'limitPicCount' | 'pageTitle'> {
  code: string
  id: number
  /** 2 running, 3 paused, 4 over */
  status?: number
  gifts: Gift[]
  /** number of members who can get it */
  stock?: number
  /** the lowest member level that can claim it */
  level?: number
  /** only for members who joined a group less than a day ago */
  newcomers?: boolean
}

/**
 * Takes 5.50 yuan off a purchase from 20 yuan: 550 and 2000 fen.
 */
const milk: Gift = { name: '社群专享·鲜奶茶立减券', couponType: 1, faceValue: 550, from: 2000 }
/**
 * 85 percent is what remains to pay, and each claim gives two of these coupons.
 */
const breakfast: Gift = { name: '社群专享·早餐8.5折券', couponType: 2, faceValue: 85, from: 0, num: 2 }
/**
 * `scenario` is the index in PLACES, so 1 is shown as 外送可用; without it 0 applies.
 */
const brought: Gift = { name: '社群专享·外送立减6元券', couponType: 1, faceValue: 600, from: 2500, scenario: 1 }
const mall: Gift = { name: '社群专享·会员商城满50减10元券', couponType: 1, faceValue: 1000, from: 5000, scenario: 3 }
const GROUND = { indexBackPic: '/pictures/strip-member.svg', kvoBackPic: '/pictures/page-member.svg' }
const NEWCOMER = { indexBackPic: '/pictures/strip-newcomer.svg', kvoBackPic: '/pictures/page-newcomer.svg' }

/** Listed in sandbox/README.md. */
const benefits: Benefit[] = [
  { code: 'SQ01', id: 801, ...GROUND, gifts: [milk, breakfast] },
  {
    code: 'SQ02',
    id: 802,
    ...GROUND,
    gifts: [
      milk,
      brought,
      mall,
      { ...mall, name: '社群专享·牛奶杯兑换券', couponType: 6, faceValue: 0, url: '/packageMall/pages/goodsDetail/goodsDetail?g=7001' },
      { ...milk, name: '社群专享·充值加赠20元券', faceValue: 2000, from: 30000, scenario: 2 },
    ],
  },
  { code: 'SQ03', id: 803, ...GROUND, gifts: [milk], stock: 1 },
  { code: 'SQ04', id: 804, ...GROUND, gifts: [milk], status: 3 },
  { code: 'SQ05', id: 805, ...GROUND, gifts: [brought], level: 4 },
  { code: 'SQ06', id: 806, ...GROUND, gifts: [milk], status: 4 },
  { code: 'XR01', id: 811, ...NEWCOMER, gifts: [milk, breakfast], newcomers: true },
  { code: 'JZ01', id: 821, ...GROUND, gifts: [milk, brought], limitPicCount: 2, pageTitle: '集赞领好券' },
  { code: 'JZ02', id: 822, ...NEWCOMER, gifts: [milk], newcomers: true, level: 2 },
]

/**
 * An entry of `claimed` is the code, a space and the member's id, such as "SQ01 5". checkClaim and
 * judgePictures build the same text, so its form must change everywhere at once.
 */
const kept = state(() => ({
  /** benefits that were claimed, with their member */
  claimed: new Set<string>(),
  /** uploaded pictures that must be checked */
  sent: [] as { member: Member, code: string, pictures: string[] }[],
}))

export const benefitOf = (code: unknown): Benefit => benefits.find(one => one.code === code) ?? refuse(500, '活动不存在')

const PLACES = ['到店可用', '外送可用', '充值可用', '商城可用']
const RULES
  = '<p><b>一、活动对象</b></p><p>已加入门店福利群的会员，每人限领一次。<\\/p><p><b>二、使用说明</b></p><p>优惠券自领取之日起30天内有效，每单限用一张，不与其他优惠同享。<\\/p><p><b>三、其他</b></p><p>优惠券数量有限，先到先得。<\\/p>'

/**
 * `stock`, `newcomers` and `code` are taken out only to keep them from `more`, which goes to the
 * app as it is. A new internal field of Benefit must be taken out here too.
 */
export function shownTo(
  member: Member | undefined,
  { id, status = 2, gifts, stock: _, level = 0, newcomers: __, code: ___, ...more }: Benefit,
): CommunityActivity {
  // levelLimitFlag is true if the level suffices. Visitors get true as well, since their level
  // isn't known yet.
  return {
    ...more,
    id,
    activityStatus: status,
    context: RULES,
    levelLimitFlag: !member || member.level >= level,
    couponsDTOList: gifts.map(({ name, couponType, faceValue, scenario = 0, url, num = 1 }) => ({
      name,
      couponType,
      faceValue,
      num,
      url,
      writeOffScenario: scenario,
      ableChannels: PLACES[scenario],
      validTime: '领取后30天内有效',
    })),
  }
}

/** Refuses a claim, with messages that the app knows. */
function checkClaim(member: Member, { code, status = 2, stock = Infinity, newcomers, level = 0 }: Benefit, again = '您已经领取过了,不能重复领取'): void {
  const joined = joinedAt(member)
  if (status !== 2) refuse(500, '哎呀,活动结束了！')
  if (!joined) refuse(500, '用户未加入社群')
  // Compares times as text, so clock.text must give a form that sorts by time. Who joined two
  // hours ago passes, who joined 25 hours ago is refused.
  if (newcomers && joined < clock.text(-DAY)) refuse(500, '用户未加入社群或进群时间超过24小时')
  if (member.level < level) refuse(500, '用户不满足活动参与条件')
  if (kept.claimed.has(`${code} ${member.id}`)) refuse(500, again)
  // The space after the code keeps a longer code with the same start from being counted. With a
  // stock of 1 the first claim passes, and the next member finds one entry and is refused.
  if ([...kept.claimed].filter(one => one.startsWith(`${code} `)).length >= stock) refuse(500, '哎呀,您来晚了,券已经被领完啦！')
}

function grant(member: Member, { gifts }: Benefit): void {
  // Takes `num` out, so that it isn't passed on as a field of the coupon.
  for (const { num = 1, ...gift } of gifts) {
    for (let count = 0; count < num; count++) grantCoupon(member, { ...gift, validTo: clock.text(30 * DAY) })
  }
}

export function claim(member: Member, benefit: Benefit, again?: string): void {
  checkClaim(member, benefit, again)
  kept.claimed.add(`${benefit.code} ${member.id}`)
  grant(member, benefit)
}

export function sendPictures(member: Member, benefit: Benefit, pictures: string[]): void {
  checkClaim(member, benefit)
  // Without a limit one picture is still needed; JZ01 needs two.
  if (!pictures.length || pictures.length < (benefit.limitPicCount ?? 0)) refuse(500, '图片数量不足')
  // Recorded before the pictures are checked, so the member can't send twice and his share of the
  // stock is reserved.
  kept.claimed.add(`${benefit.code} ${member.id}`)
  kept.sent.push({ member, code: benefit.code, pictures })
}

/** The pictures of a member were checked: if they are good he gets the coupons, else he can send others. */
export function judgePictures(mobile: string, good = true): void {
  for (const { member, code } of kept.sent.filter(one => one.member.mobile === mobile)) {
    // Doesn't call checkClaim again: the claim is already recorded and would be refused as a
    // repetition.
    if (good) grant(member, benefitOf(code))
    else kept.claimed.delete(`${code} ${member.id}`)
  }
  // Judged pictures leave the list in either case, so a second call grants nothing more.
  kept.sent = kept.sent.filter(one => one.member.mobile !== mobile)
}

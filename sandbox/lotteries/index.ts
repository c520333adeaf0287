/*
 * Answers the requests of the lottery pages: the board, draws, further chances and the prizes won.
 * A draw first passes `openFor`, then pays with a free chance or with points, and only then
 * `drawn` takes a cell from the stock and has a prize recorded by `win`. Free chances are counted
 * in `chances.ts`; the state here only remembers printed codes and who has shared, so that neither
 * gives a chance twice.
 */
import type * as activApi from '../../src/api/activ'
import type { DrawResult } from '../../src/api/records/lottery'
import type { Member } from '../accounts'
import type { Lottery } from './lotteries'
import { get, open, pageOf, post, refuse } from '../backEnd'
import { book } from '../ledger'
import { state } from '../state'
import { chancesOf, grantChance } from './chances'
import { drawCell, lotteryByCode, lotteryById } from './lotteries'
import { claimPoints, prizesOf, sendTo, win, winnersOf } from './prizes'

const kept = state(() => ({
  /** printed codes with the id of their lottery; 0: used */
  codes: new Map<string, number>([['MILK8A', 8], ['MILK8B', 8], ['MILK8USED', 0]]),
  /** members who have shared a lottery */
  shared: new Set<string>(),
}))

const byCode = ({ activityCode }: any) => lotteryByCode(activityCode) ?? refuse(500, '抽奖活动不存在')

/**
 * Has no text for 2, the status in which draws are possible; any other status needs one, as
 * `openFor` looks it up without a fallback.
 */
const REASONS: Record<number, string> = { 1: '活动未开始', 3: '活动已暂停', 4: '活动已结束' }

// --- the board ---

open.get<typeof activApi.getActivityCode>('/corvel/market/lotteryActivity/getActivityCode', ({ body }) => {
  // The id arrives as `lottery8`, of which `8` is looked up. `cells` and `drawn` are taken out
  // because they are the sandbox's own bookkeeping, with stocks and the next turn.
  const { cells: _, drawn: __, ...activity } = lotteryById(/^lottery(.+)/.exec(body.id)?.[1]) ?? refuse(500, '抽奖活动不存在')
  return activity
})
// Only the first cell carries the background, two pictures in one string with a comma between
// them.
open.get<typeof activApi.getDrawData>('/corvel/market/getPrizeByCode', ({ body }) => byCode(body).cells.map(({ prizeId, picture }, index) =>
  ({ prizeId, image: `/pictures/prize-${picture}.svg`, ...(!index && { background: '/pictures/ground-lottery.svg,/pictures/banner-lottery.svg' }) })))
open.get<typeof activApi.getPrizedList>('/corvel/market/getPrizeUsers', ({ body }) => winnersOf(byCode(body)))
open.get<typeof activApi.getRule>('/corvel/market/getLotteryProtocol', ({ body }) => ({
  protocolContent: `<p><b>${byCode(body).name}</b></p><p>1、活动期间，每位会员可免费抽奖1次；分享活动给好友，可再得1次。</p><p>2、免费次数用完后，部分活动可用积分继续抽奖，积分一经使用不退还。</p><p>3、优惠券与积分自动发放到账户；实物奖品请在“我的奖品”中领取，<span style=\\"color:#c93c0c\\">逾期视为放弃</span>。</p><p>4、每份奖品数量有限，抽完即止。</p>`,
}))

// --- drawing ---

get<typeof activApi.getDrawTime>('/corvel/market/getLotteryNumber', ({ member, body }) => chancesOf(member, byCode(body).id))

/**
 * Always gets a cell, even when the prizes run out: the blank one, 806, has an infinite stock,
 * which also ends the loop in `drawCell`. A blank is not recorded. The `prizeType` here has other
 * numbers than the one in `win`: a coupon is 4 here and 1 there, while points are 3 and goods 2 in
 * both.
 */
function drawn(member: Member, lottery: Lottery): DrawResult {
  const cell = drawCell(lottery)
  const { prizeId, name: prizeName, picture, coupon, points, collected, posted } = cell
  const isPrize = coupon || points || collected || posted
  if (isPrize) win(member, lottery, cell)
  return { prizeId, prizeType: !isPrize ? 1 : coupon ? 4 : points ? 3 : 2, prizeName, prizeImage: `/pictures/prize-${picture}.svg` }
}

/** The lottery for a draw; refuses before the draw costs anything. */
function openFor(member: Member, body: any): Lottery {
  const lottery = byCode(body)
  if (lottery.activityStatus !== 2) refuse(500, REASONS[lottery.activityStatus]!)
  return lottery
}

get<typeof activApi.draw>('/corvel/market/getLotteryPrize', ({ member, body }) => {
  const lottery = openFor(member, body)
  if (chancesOf(member, lottery.id) < 1) refuse(500, '用户已没有抽奖次数')
  grantChance(member, lottery.id, -1)
  return drawn(member, lottery)
})
get<typeof activApi.getIntegralLotteryPrize>('/corvel/market/getIntegralLotteryPrize', ({ member, body }) => {
  const lottery = openFor(member, body)
  // Refuses if the switch is off or no price is set. Lottery 8 costs 10 points; lottery 9 has
  // neither setting and is refused.
  const price = (lottery.integralRuleSwitch && lottery.integralRuleContent?.integralNumForOneTimes) || refuse(500, '该活动不支持积分抽奖')
  // Has to come before `book`, which adds the entry without looking at what the member has.
  if (member.points < price) refuse(500, '积分不足')
  book(member, 'points', -price, 'draw')
  return drawn(member, lottery)
})

// --- more chances ---

get<typeof activApi.addTime>('/corvel/market/shareActivity', ({ member, body }) => {
  const { id, accessRules } = byCode(body)
  const key = `${member.id}-${id}`
  // Sharing gives one chance per member and lottery, and only with `accessRules` 2. In lottery 8 a
  // new member goes from 1 to 2 chances and stays at 2 after sharing again.
  if (accessRules === 2 && !kept.shared.has(key)) grantChance(member, id)
  kept.shared.add(key)
  return chancesOf(member, id)
})

/**
 * Returns the id of the code's lottery, or 0 for a used code. 0 is accepted before the comparison,
 * since a used code no longer names its lottery and could not match `activityId`.
 */
const codeOf = ({ activityId, lotteryCode }: any) => {
  const lotteryId = kept.codes.get(lotteryCode)
  return lotteryId === 0 || String(lotteryId) === String(activityId) ? lotteryId! : refuse(500, '抽奖码不存在')
}
open.get<typeof activApi.lotteryCodeStatus>('/corvel/market/lotteryCodeStatus', ({ body }) => codeOf(body) ? 0 : 1)
get<typeof activApi.lotteryCodeExchange>('/corvel/market/lotteryCodeExchange', ({ member, body }) => {
  const lotteryId = codeOf(body) || refuse(500, '该抽奖码已使用')
  // Set to 0 instead of deleted, so that the code is later reported as used and not as unknown.
  kept.codes.set(body.lotteryCode, 0)
  grantChance(member, lotteryId)
})

// --- what was won ---

get<typeof activApi.getRecordList>('/corvel/market/getPrizeByLottery', ({ member, body }) => prizesOf(member, byCode(body)))
post<typeof activApi.getPrizeAll>('/corvel/market/getPrizeAll', ({ member, body }) => pageOf(prizesOf(member), body))
get<typeof activApi.receiveMemberIntegral>('/corvel/market/receiveMemberIntegral', ({ member, body }) => claimPoints(member, body.id))
post<typeof activApi.saveLotteryAddress>('/corvel/market/saveAddress', ({ member, body }) => {
  // Picks the address fields one by one because `sendTo` copies all it gets onto the record; other
  // fields of the body must not get there.
  const { addressName, addressMobile, addressProvince, addressCity, addressDistrict, addressAddress, addressEstate, addressBusiness } = body
  sendTo(member, body.id, { addressName, addressMobile, addressProvince, addressCity, addressDistrict, addressAddress, addressEstate, addressBusiness })
})

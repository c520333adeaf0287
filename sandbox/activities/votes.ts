import type * as activApi from '../../src/api/activ'
import type { VoteActivity, VoteOption } from '../../src/api/records/vote'
import type { CouponKind, Member } from '../records'
import { memberById } from '../accounts'
import { open, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { grantChance } from '../lotteries/chances'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

/** Two cooks, of whom the members choose one. */
interface Vote {
  id: number
  startTime: string
  endTime: string
  /** votes for each option */ counts: [number, number]
  /** what each member has voted for */ sides: Map<number, number[]>
  chances: Map<number, number>
  /** winners who have got their draw */ thanked: Set<number>
}

/** id of the lottery for the winners */
const LOTTERY = 8

const options: [VoteOption, VoteOption] = [
  { id: 1, voteDetailName: '现烤吐司队', background: '/pictures/character-f.svg' },
  { id: 2, voteDetailName: '鲜奶摩卡队', background: '/pictures/character-h.svg' },
]

const vote = (id: number, from: number, to: number, counts: Vote['counts'], more: Partial<Vote> = {}): Vote =>
  ({ id, startTime: clock.text(from * DAY), endTime: clock.text(to * DAY), counts, sides: new Map(), chances: new Map(), thanked: new Set(), ...more })

/** Described in sandbox/README.md. */
const kept = state(() => ({ votes: [
  vote(2, -1, 7, [1288, 1305], { chances: new Map([[1, 3], [3, 1]]) }),
  vote(3, -20, -10, [5210, 4986], { sides: new Map([[1, [1]], [5, [2]]]) }),
  vote(4, -40, -30, [3000, 3000], { sides: new Map([[1, [2]]]) }),
  vote(5, 1, 8, [0, 0]),
] }))

const voteOf = (id: unknown): Vote => kept.votes.find(one => one.id === Number(id)) ?? refuse(500, '未查询到活动信息')

/** A payment gives a vote in this activity. */
const PAID_VOTE = 2
export function grantVote(memberId: unknown): void {
  const member = memberById(memberId)
  const { chances } = voteOf(PAID_VOTE)
  if (member) chances.set(member.id, (chances.get(member.id) ?? 0) + 1)
}
export const paidVote = (): Pick<Vote, 'id' | 'startTime' | 'endTime'> & { activityName: string } => ({ ...voteOf(PAID_VOTE), activityName: '早餐厨神挑战赛' })

const RULES = '<p><b>投票机会</b></p><p>活动期间单笔实付满100元，即得1次投票机会。</p><p><b>投票奖励</b></p><p>首次投票送优惠券；获胜一方的支持者可参加幸运抽奖。</p>'

open.post<typeof activApi.getVoteById>('/corvel/activity/getByActivityId', ({ member, body }): VoteActivity => {
  const { startTime, endTime, chances } = voteOf(body.voteId)
  return {
    startTime,
    endTime,
    background: '/pictures/ground-breakfast.svg',
    numberTimes: member && (chances.get(member.id) ?? 0),
    marketPayPolitelyVoteDetailDTOList: options,
    protocolDTO: { protocolContent: RULES },
  }
})

const presents: CouponKind[] = [
  { name: '厨神推荐·现烤吐司立减券', couponType: 1, faceValue: 500, from: 1500 },
  { name: '厨神推荐·早餐8.5折券', couponType: 2, faceValue: 85, from: 0 },
]

/** The first vote is rewarded with coupons. */
function thank(member: Member) {
  for (const coupon of presents) grantCoupon(member, { ...coupon, validTo: clock.text(30 * DAY) })
  return presents
}

post<typeof activApi.voteCreate>('/corvel/activity/voteRecordsCreate', ({ member, body }) => {
  const { startTime, endTime, chances, counts, sides } = voteOf(body.voteId)
  const option = options.findIndex(({ id }) => id === Number(body.voteDetailId))
  const left = chances.get(member.id) ?? 0
  if (clock.text() < startTime) refuse(500, '活动还未开启')
  if (clock.text() >= endTime) refuse(500, '投票已结束')
  if (option < 0) refuse(500, '投票选项不存在')
  if (left <= 0) refuse(500, '您暂无投票机会')
  const before = sides.get(member.id) ?? []
  chances.set(member.id, left - 1)
  counts[option]!++
  sides.set(member.id, [...before, options[option]!.id])
  return before.length ? [] : thank(member)
})

open.post<typeof activApi.voteResult>('/corvel/activity/getVoteResult', ({ member, body }) => {
  const { startTime, endTime, counts: [first, second], sides, thanked } = voteOf(body.voteId)
  if (clock.text() < endTime) refuse(500, '该活动正在进行中或活动不存在或活动未开始')
  const own = (member && sides.get(member.id)) ?? []
  const draw = first === second
  const winner = options[first > second ? 0 : 1]
  const hasWon = draw ? own.length > 0 : own.includes(winner.id)
  if (member && hasWon && !thanked.has(member.id)) {
    thanked.add(member.id)
    grantChance(member, LOTTERY)
  }
  return {
    startTime,
    endTime,
    background: '/pictures/ground-breakfast.svg',
    voteResult: hasWon ? 1 : 2,
    marketPayPolitelyVoteDetailDTO: {
      result: draw ? 3 : 1,
      voteDetailName: winner.voteDetailName,
      number: Math.max(first, second),
      winPic: winner.background,
      drawPicture: '/pictures/strip-bakery.svg',
    },
    marketPayPolitelyVotePrizeDTO: { awardName: '会员日幸运转盘抽奖', lotteryActivityId: LOTTERY },
  }
})

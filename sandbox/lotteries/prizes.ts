/*
 * Keeps the prizes that members have won and follows each until it is received. `win` records a
 * prize and grants a coupon at once, while points may have to be claimed and parcels need `sendTo`
 * and then `sendPrize`. Records are only added, at the end, and both lists rely on that order
 * instead of sorting by date. After a reset, a set of prizes in different stages is given to some
 * members.
 */
import type { PrizeRecord } from '../../src/api/records/lottery'
import type { Member } from '../accounts'
import type { Cell, Lottery } from './lotteries'
import { memberById } from '../accounts'
import { refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { book } from '../ledger'
import { onReset, state } from '../state'
import { grantCoupon } from '../wallet/coupons'
import { lotteryById } from './lotteries'

interface Won extends PrizeRecord { memberId: number, points: number }

/** Added to the ids of prizes in the list of all lotteries. */
const ELSEWHERE = 9000

const kept = state(() => ({
  records: [] as Won[],
  /** the next claim of points fails */
  creditFails: true,
}))

/** A member's prizes, newest first. */
export const prizesOf = (member: { id: number }, lottery?: Lottery): PrizeRecord[] => kept.records
  .filter(({ memberId, activityId }) => memberId === member.id && (!lottery || activityId === lottery.id))
  .map(({ memberId: _, points: __, ...record }) => ({ ...record, activityStatus: lotteryById(record.activityId)!.activityStatus }))
  .reverse()

/**
 * Takes the ten latest records before reversing them. The middle four digits of the mobile number
 * are hidden: 12345678901 becomes 123****8901.
 */
export const winnersOf = (lottery: Lottery) =>
  kept.records
    .filter(({ activityId }) => activityId === lottery.id)
    .slice(-10)
    .reverse()
    .map(({ memberId, prizeName }) => ({ mobile: memberById(memberId)!.mobile.replace(/^(\d{3})\d{4}/, '$1****'), prizeName }))

/**
 * `receivingStatus` guards against booking the points of a prize twice, whether `win` or the
 * member's claim comes first.
 */
function credit(member: Member, record: Won): void {
  if (record.receivingStatus === 1) refuse(500, '该奖品已领取')
  record.receivingStatus = 1
  book(member, 'points', record.points, 'activity')
}

/** Gives a member the prize of a cell, and records it. */
export function win(member: Member, { id: activityId }: Lottery, { name, picture, coupon, points = 0, collected, posted }: Cell): PrizeRecord {
  // Unique as long as no record is removed. The first prize has id 700 and recordId 9700;
  // `recordOf` accepts both.
  const id = 700 + kept.records.length
  const record: Won = {
    id,
    recordId: ELSEWHERE + id,
    memberId: member.id,
    activityId,
    prizeType: coupon ? 1 : points ? 3 : 2,
    prizeName: name,
    image: `/pictures/prize-${picture}.svg`,
    lotteryDate: clock.text(),
    points,
    ...(points && { receivingStatus: 0 }),
    ...((collected || posted) && { receiveType: posted ? 2 : 1, receiveExplain: collected, deadlineDate: clock.text(30 * DAY) }),
  }
  kept.records.push(record)
  if (coupon) grantCoupon(member, { name, ...coupon, from: 0, validTo: clock.text(30 * DAY) })
  // The flag is read before the next line clears it. So the first prize of points stays at
  // `receivingStatus` 0 until the member claims it, and the next one is booked at once.
  if (points && !kept.creditFails) credit(member, record)
  if (points) kept.creditFails = false
  return record
}

const recordOf = (member: Member, id: unknown) =>
  kept.records.find(one => one.memberId === member.id && [one.id, one.recordId].includes(Number(id))) ?? refuse(500, '奖品不存在')

export const claimPoints = (member: Member, id: unknown): void => credit(member, recordOf(member, id))

type Address = Pick<
  PrizeRecord,
  'addressName' | 'addressMobile' | 'addressProvince' | 'addressCity' | 'addressDistrict' | 'addressBusiness' | 'addressEstate' | 'addressAddress'
>

/** Sets the delivery address of a prize; possible once. */
export function sendTo(member: Member, id: unknown, address: Address): void {
  const record = recordOf(member, id)
  if (record.receiveType !== 2) refuse(500, '该奖品无需邮寄')
  // `addressName` doubles as the mark that an address was submitted, here and in `sendPrize`; that
  // is why the next check does not let it be empty.
  if (record.addressName) refuse(500, '收货地址已提交，无法修改')
  if (!address.addressName || !address.addressMobile || !address.addressAddress) refuse(500, '收货信息不完整')
  // The slice cuts MM-DD out of YYYY-MM-DD HH:mm:ss.
  Object.assign(record, address, { expectShippingDate: clock.text(7 * DAY).slice(5, 10) })
}

/** Sends the parcel with a prize. */
export function sendPrize(id: number): void {
  const record = kept.records.find(one => one.id === id && one.addressName) ?? refuse(404, `Nobody waits for a parcel with prize ${id}`)
  Object.assign(record, { logisticsName: '城际速递', logisticsNo: `CJ${20260000 + id}` })
}

/** Described in sandbox/README.md. */
onReset(() => {
  const [today, past] = [lotteryById(8)!, lotteryById(12)!]
  // Calls `win` directly, without a draw: stocks and turns stay as they are, and lottery 12 can
  // have winners although it has ended. `cell` is an index, not a `prizeId`. The id is returned
  // after `clock.at`, which must therefore have run the callback by then.
  const give = (memberId: number, days: number, lottery: Lottery, cell: number) => {
    let id = 0
    clock.at(clock.now() - days * DAY, () => { id = win(memberById(memberId)!, lottery, lottery.cells[cell]!).id })
    return id
  }
  const home = {
    addressName: '常来来',
    addressMobile: '13800000005',
    addressProvince: '浙江省',
    addressCity: '杭州市',
    addressDistrict: '西湖区',
    addressBusiness: '浙江省杭州市西湖区曙光路122号',
    addressEstate: '黄龙时代广场',
    addressAddress: 'A座301',
  }
  const owner = memberById(5)!
  // Within a lottery and for each member, older prizes have to be given first, because the lists
  // show the records in reverse order.
  give(2, 4, today, 4)
  for (const cell of [0, 2, 7]) give(5, 30, past, cell)
  give(5, 29, past, 4)
  give(3, 3, today, 2)
  // Given twice on purpose of the flag: the first 10 points wait for a claim, the second are
  // already booked.
  give(5, 3, today, 1)
  give(5, 3, today, 1)
  give(4, 3, today, 3)
  const sent = give(5, 2, today, 6)
  sendTo(owner, sent, home)
  sendPrize(sent)
  // Has an address but is not sent, so this parcel still waits for `sendPrize`, unlike the one
  // before.
  sendTo(owner, give(5, 2, today, 4), home)
  for (const cell of [4, 3, 0]) give(5, 1, today, cell)
  // The prizes of points above have cleared the flag; set again, it makes the next one won wait
  // for a claim.
  kept.creditFails = true
})

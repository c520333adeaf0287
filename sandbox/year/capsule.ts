/*
 * Answers requests about a member's time capsule from memory: reading it, burying one, changing it
 * and drawing a coupon. The handlers find the capsule by the member who asks, pass texts through
 * one check and share a single stock of coupons for wishes and comments. A capsule has to be
 * created before it can be updated or earn a coupon.
 */
import type * as api from '../../src/api/activ'
import type { TermBeginsRecord } from '../../src/api/records/capsule'
import type { Member } from '../accounts'
import { get, post, refuse } from '../backEnd'
import { clock, DAY } from '../clock'
import { state } from '../state'
import { grantCoupon } from '../wallet/coupons'

interface Buried { memberId: number, termMessage: string, isNew: number, comment: string, received: { wish?: boolean, comment?: boolean } }

const kept = state(() => ({
  capsules: [
    { memberId: 3, termMessage: '新学期想每天早起十分钟，好好吃一顿早餐。', isNew: 0, comment: '', received: {} },
    {
      memberId: 4,
      termMessage:
        '希望这学期能考过驾照，能跑完人生第一个半程马拉松，能把书架上那些只拆了封的书都读完，也能常常回家陪爸妈吃早饭，听他们说说话。愿一切都来得及，也愿我不着急。',
      isNew: 1,
      comment: '',
      received: { wish: true },
    },
    { memberId: 5, termMessage: '少喝一点奶茶，多喝一点牛奶。', isNew: 0, comment: '没有做到，但是很开心。', received: { comment: true } },
  ] as Buried[],
  /** number of coupons left */
  left: 2,
}))

const ofMember = (member: Member) => kept.capsules.find(({ memberId }) => memberId === member.id)
/**
 * 1 is received, 0 still to be had, 2 none left: once `left` is 0, a member who has the coupon
 * still sees 1, the others 2.
 */
const status = (received?: boolean) => received ? 1 : kept.left ? 0 : 2

function checked(text: unknown): string {
  if (typeof text !== 'string' || !text || text.length > 80) return refuse(500, '请填写1到80个字')
  return text
}

const path = '/corvel/termBeginsRecord'

get<typeof api.getTermBegins>(`${path}/getTermBegins`, ({ member }): TermBeginsRecord | null => {
  const capsule = ofMember(member)
  if (!capsule) return null
  const { received, memberId: _, ...record } = capsule
  return { ...record, userName: member.nickName, prizeStatus: status(received.wish), prizeStatus2: status(received.comment) }
})
post<typeof api.createMsg>(`${path}/create`, ({ member, body }) => {
  if (ofMember(member)) refuse(500, '您已经埋下时间胶囊了')
  kept.capsules.push({ memberId: member.id, termMessage: checked(body.termMessage), isNew: 1, comment: '', received: {} })
})
post<typeof api.updateMsg>(`${path}/update`, ({ member, body }) => {
  const capsule = ofMember(member) ?? refuse(500, '您还没有时间胶囊')
  // `checked` runs before anything is assigned, so a refused text leaves the capsule as it was. A
  // missing comment clears the earlier one; `received` stays, so an edit earns no second coupon of
  // the same kind.
  Object.assign(capsule, { termMessage: checked(body.termMessage), isNew: Number(body.isNew), comment: body.comment ? checked(body.comment) : '' })
})

/** A coupon for this term's wish, and one for the comment on the last, while there are any. */
get<typeof api.getTermBeginsPrize>(`${path}/getTermBeginsPrize`, ({ member }) => {
  const capsule = ofMember(member) ?? refuse(500, '您还没有时间胶囊')
  const earned = capsule.isNew === 1 ? 'wish' : 'comment'
  if (earned === 'comment' && !capsule.comment) refuse(500, '请先写下您的评价')
  // Ends without an error: member 4, whose wish is marked as received from the start, gets nothing
  // more and `left` stays the same.
  if (capsule.received[earned] || !kept.left) return
  capsule.received[earned] = true
  kept.left--
  grantCoupon(member, { name: '开学季充值立减5元券', couponType: 1, faceValue: 500, from: 2000, scenario: 2, validTo: clock.text(30 * DAY) })
})

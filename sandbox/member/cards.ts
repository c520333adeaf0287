import type { Member } from '../accounts'
import { toYuan } from '../../src/common/money'
import { pageOf, post, refuse } from '../backEnd'
import { clock } from '../clock'
import { on } from '../events'
import { state } from '../state'

/** A prepaid card: whoever knows its number and key binds it to the account. */
export interface FriendshipCard {
  cardId: number
  cardNo: string
  key: string
  /** undefined: nobody has bound it yet */
  memberId?: number
  boundAt?: string
  /** it can't pay in a store, or online */
  frozen?: 'store' | 'online'
  /** fen that came (+) and went (-), the newest first; together they are what the card holds */
  records: { recordNumber: string, amount: number, time: string }[]
}

const DAY = 86400000

/** sandbox/README.md lists them. */
const wallet = state(() => {
  const card = (cardId: number, fen: number, memberId?: number, more: Partial<FriendshipCard> = {}): FriendshipCard => ({
    cardId,
    cardNo: `6688${String(cardId).padStart(8, '0')}`,
    key: String(800000 + cardId),
    memberId,
    boundAt: memberId ? clock.text(-cardId * DAY) : undefined,
    records: [{ recordNumber: `LY${cardId}`, amount: fen, time: clock.text(-200 * DAY) }],
    ...more,
  })
  const used = card(1, 20000, 1)
  for (let i = 0; i < 12; i++) used.records.unshift({ recordNumber: `pos8800${20 + i}`, amount: i === 6 ? 880 : -880, time: clock.text((i - 14) * DAY / 2) })
  return { cards: [
    used,
    card(2, 5000, 1, { frozen: 'store' }),
    ...Array.from({ length: 7 }, (_, i) => card(11 + i, 10000 * (i + 1), 4)),
    card(101, 10000),
    card(102, 30000),
  ] }
})

export const worth = (card: FriendshipCard): number => card.records.reduce((sum, { amount }) => sum + amount, 0)

const isOwn = (member: Member, number: unknown) => (card: FriendshipCard) => card.memberId === member.id && card.cardNo === String(number)
export const cardOf = (member: Member, number: unknown): FriendshipCard => wallet.cards.find(isOwn(member, number)) ?? refuse(500, '未查询到该联谊卡')

/** Money onto a card or from it. */
export function bookCard(card: FriendshipCard, recordNumber: string, amount: number): void {
  card.records.unshift({ recordNumber, amount, time: clock.text() })
}

// an order that came to nothing gives back what its card has paid
on('orderClosed', ({ orderNo }) => {
  for (const card of wallet.cards) {
    const paid = card.records.filter(({ recordNumber }) => recordNumber === orderNo).reduce((sum, { amount }) => sum + amount, 0)
    if (paid) bookCard(card, orderNo, -paid)
  }
})

const recordOf = (card: FriendshipCard) => ({
  cardId: card.cardId,
  cardNo: card.cardNo,
  balance: toYuan(worth(card)),
  bingTime: card.boundAt,
  scanningFreezing: card.frozen === 'store' ? 1 : 0,
  inLineFreezing: card.frozen === 'online' ? 1 : 0,
})

const path = '/corvel/public/friendShipCard'

post(`${path}/bingingCard`, ({ member, body }) => {
  const card = wallet.cards.find(({ cardNo, key }) => cardNo === String(body.friendShipNo).trim() && key === String(body.friendShipPassWord).trim()) ?? refuse(500, '卡号或密钥不正确')
  if (card.memberId) refuse(500, card.memberId === member.id ? '您已绑定过这张卡' : '该卡已被其他会员绑定')
  Object.assign(card, { memberId: member.id, boundAt: clock.text() })
  return recordOf(card)
})
post(`${path}/selectCardInfoByMobile`, ({ member, body }) => {
  const page = pageOf(wallet.cards.filter(({ memberId }) => memberId === member.id).sort((a, b) => b.boundAt!.localeCompare(a.boundAt!)), body)
  return { ...page, list: page.list.map(recordOf) }
})
post(`${path}/selectCardInfoByCardNo`, ({ member, body }) => recordOf(cardOf(member, body.friendShipCardNo)))
post(`${path}/selectCardPeyInfoByCardNo`, ({ member, body }) => {
  const card = cardOf(member, body.friendShipNo)
  let after = worth(card)
  const records = card.records.map(({ amount, recordNumber, time }) => {
    const merBalance = toYuan(after)
    after -= amount
    return { recordNumber, useBalanceType: amount > 0 ? 1 : 0, useBalance: toYuan(Math.abs(amount)), createTime: time, merBalance }
  })
  return pageOf(records.filter(({ createTime }) => createTime > clock.text(-7 * DAY)), body)
})

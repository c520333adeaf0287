/*
 * Answers the gift card requests: it lists a member's cards, issues a payment code for a card, and
 * binds cards in two steps through a link. Offering stores only the ids of the cards under a key;
 * selecting and binding look the key up again and check every card anew for the member who asks.
 * So a key has to be offered before it can be used, and a card held by someone else is refused
 * even with a known key.
 */
import type * as giftCardApi from '../../src/api/giftCard'
import type * as signedApi from '../../src/api/signed'
import type { Member } from '../accounts'
import type { GiftCard } from './giftCards'
import { toYuan } from '../../src/common/money'
import { pageOf, post, refuse } from '../backEnd'
import { codeFor } from '../member/till'
import { PayType } from '../orders/payTypes'
import { state } from '../state'
import { cardBalance, payFromCard } from './cards'
import { bindGiftCard, giftCardFor, giftCardsOf } from './giftCards'

/** Cards that a link offers together, by the key in the link. */
const kept = state(() => ({ bindings: new Map<string, number[]>(), count: 0 }))

export function offerBinding(cards: GiftCard[], key = `bd${(++kept.count * 7919).toString(36)}${Math.random().toString(36).slice(2)}`): string {
  kept.bindings.set(key, cards.map(({ id }) => id))
  return key
}

/**
 * The whole request is refused if one of the ids belongs to another member by now. An offer of no
 * cards is still a known key and gives an empty list.
 */
function cardsBehind(member: Member, key: unknown): GiftCard[] {
  const ids = kept.bindings.get(String(key)) ?? refuse(500, '绑定链接已失效')
  return ids.map(id => giftCardFor(member, id))
}

function recordOf(member: Member, card: GiftCard) {
  // A pack has no money of its own, so it counts as empty once the member has no unused coupon
  // with the name of one of its parts.
  const isEmpty = card.pack ? !member.coupons.some(({ usedBy, name }) => !usedBy && card.pack!.some(one => one.name === name)) : cardBalance(card) === 0
  return {
    id: card.id,
    giftCardNo: card.no,
    giftCardType: card.pack ? 2 : 1,
    exchangeType: card.exchanged ? 2 : 1,
    giftCardName: card.name,
    surfacePic: card.picture,
    giveSourceFlag: card.fromCompany ? 1 : 0,
    giveNickName: card.nickName,
    leaveWords: card.words,
    mallGoodsName: card.pack?.map(({ name, count }) => `${name}×${count}`).join('、'),
    mallGoodsPic: card.pack?.flatMap(({ picture }) => picture ?? []),
    receivedStatus: card.offered ? '赠送中' : card.boundAt ? '已绑定' : '未绑定',
    parValue: card.value,
    balance: toYuan(cardBalance(card)),
    couponStatus: card.boundAt ? (isEmpty ? 0 : 1) : undefined,
  }
}

post<typeof giftCardApi.getGiftCardBuyTypeMainList>('/corvel/giftCard/giftCardBuyRecord/getGiftCardBuyTypeMainList', ({ member, body }) => {
  const page = pageOf(giftCardsOf(member), body)
  return { ...page, list: page.list.map(card => recordOf(member, card)) }
})

post<typeof giftCardApi.refreshQrcode>('/corvel/giftCard/giftCardBuyRecord/refreshQrcode', ({ member, body }) => {
  const card = giftCardFor(member, body.id)
  if (!card.boundAt || card.pack) refuse(500, '该卡不能出示付款码')
  // `holds` is a function, so the balance is read when it is called and not fixed when the code is
  // made.
  return codeFor({ memberId: member.id, payType: PayType.giftCard, holds: () => cardBalance(card), take: order => payFromCard(card, order) })
})

post<typeof giftCardApi.goToBinging>('/corvel/giftCard/giftCardBindingUserRecord/goToBinging', ({ member, body }) =>
  offerBinding((body.giftCardIds ?? []).map((id: unknown) => giftCardFor(member, id))))

post<typeof giftCardApi.selectBingingGiftCard>('/corvel/giftCard/giftCardBindingUserRecord/selectBingingGiftCard', ({ member, body }) =>
  cardsBehind(member, body.id).filter(({ boundAt }) => !boundAt).map(card => {
    const { id, giftCardNo, giftCardType, giftCardName, mallGoodsPic } = recordOf(member, card)
    return { id, giftCardNo, giftCardType, giftCardName, giftCardPic: mallGoodsPic }
  }))

/** Binds cards; a repeated request changes nothing. */
post<typeof signedApi.batchBinging>('/corvel/giftCard/giftCardBuyRecord/batchBinging', ({ member, body }) => {
  // Numbers that the link doesn't offer are dropped silently; a request without a list leaves no
  // card and is refused next.
  const cards = cardsBehind(member, body.bingKey).filter(({ no }) => body.giftCardNos?.includes(no))
  if (!cards.length) refuse(500, '请选择要绑定的礼品卡')
  for (const card of cards) bindGiftCard(member, card)
}, { signed: true })
